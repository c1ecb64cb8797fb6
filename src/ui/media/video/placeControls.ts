type Size = { width: number; height: number };

const MARGIN = 16;
const BAR_HEIGHT = 60;

/** How far above the lower edge the controls sit: in the black band under a wide picture, if there is one. */
export function placeControls({
  viewport,
  pictureSize,
  bottomInset,
}: {
  viewport: Size;
  pictureSize: Size | null;
  bottomInset: number;
}) {
  const isKnown = pictureSize !== null && pictureSize.width > 0 && pictureSize.height > 0;
  const pictureHeight = isKnown
    ? Math.min(viewport.height, (viewport.width * pictureSize.height) / pictureSize.width)
    : viewport.height;
  return Math.max(bottomInset + MARGIN, (viewport.height - pictureHeight) / 2 - BAR_HEIGHT);
}
