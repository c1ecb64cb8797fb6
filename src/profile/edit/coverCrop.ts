import type { CropRect } from '@/platform/pictureEncoder';

/** Width to height of every cover. */
export const COVER_ASPECT = 3;
const MAX_ZOOM = 5;

export type Size = { width: number; height: number };

/**
 * How the picture lies behind the frame: 1 just covers it. The offsets lead from the centre of the
 * frame to that of the picture, in points.
 */
export type CropState = { zoom: number; tx: number; ty: number };

const hold = (value: number, min: number, max: number) => Math.min(max, Math.max(min, value));

export const holdZoom = (zoom: number) => hold(zoom, 1, MAX_ZOOM);

export const hasCropArea = (
  imageWidth: number,
  imageHeight: number,
  frameWidth: number,
  frameHeight: number,
) =>
  [imageWidth, imageHeight, frameWidth, frameHeight].every(
    (side) => Number.isFinite(side) && side > 0,
  );

/** Points per pixel at which the picture just covers the frame; 0 where one of them has no size. */
export const baseScale = (
  imageWidth: number,
  imageHeight: number,
  frameWidth: number,
  frameHeight: number,
) =>
  hasCropArea(imageWidth, imageHeight, frameWidth, frameHeight)
    ? Math.max(frameWidth / imageWidth, frameHeight / imageHeight)
    : 0;

/** The nearest state in which the picture covers the whole frame. */
export function clampCrop(
  state: CropState,
  imageWidth: number,
  imageHeight: number,
  frameWidth: number,
  frameHeight: number,
): CropState {
  const base = baseScale(imageWidth, imageHeight, frameWidth, frameHeight);
  if (base === 0) return { zoom: 1, tx: 0, ty: 0 };
  const zoom = holdZoom(state.zoom);
  const limitX = Math.max(0, (imageWidth * base * zoom - frameWidth) / 2);
  const limitY = Math.max(0, (imageHeight * base * zoom - frameHeight) / 2);
  return { zoom, tx: hold(state.tx, -limitX, limitX), ty: hold(state.ty, -limitY, limitY) };
}

/** The pixels of the picture that lie in the frame. */
export function cropRectFor(
  state: CropState,
  imageWidth: number,
  imageHeight: number,
  frameWidth: number,
  frameHeight: number,
): CropRect | undefined {
  const base = baseScale(imageWidth, imageHeight, frameWidth, frameHeight);
  if (base === 0) return undefined;
  const { zoom, tx, ty } = clampCrop(state, imageWidth, imageHeight, frameWidth, frameHeight);
  const scale = base * zoom;
  const width = Math.min(imageWidth, Math.round(frameWidth / scale));
  const height = Math.min(imageHeight, Math.round(frameHeight / scale));
  const start = (side: number, frameSide: number, offset: number) =>
    Math.round(((side * scale - frameSide) / 2 - offset) / scale);
  return {
    originX: hold(start(imageWidth, frameWidth, tx), 0, imageWidth - width),
    originY: hold(start(imageHeight, frameHeight, ty), 0, imageHeight - height),
    width,
    height,
  };
}

/** The frame between the sides of the window, with room for the hint and the buttons below it. */
export function cropFrame(
  window: Size,
  insets: { top: number; bottom: number; left: number; right: number },
): Size {
  const byHeight = Math.max(1, window.height - insets.top - insets.bottom - 160) * COVER_ASPECT;
  const byWidth = window.width - insets.left - insets.right - 32;
  const width = Math.max(1, Math.min(byWidth, byHeight));
  return { width, height: width / COVER_ASPECT };
}
