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

export const hasCropArea = (image: Size, frame: Size) =>
  [image.width, image.height, frame.width, frame.height].every(
    (side) => Number.isFinite(side) && side > 0,
  );

/** Points per pixel at which the picture just covers the frame; 0 where one of them has no size. */
export const baseScale = (image: Size, frame: Size) =>
  hasCropArea(image, frame) ? Math.max(frame.width / image.width, frame.height / image.height) : 0;

/** The nearest state in which the picture covers the whole frame. */
export function clampCrop(state: CropState, image: Size, frame: Size): CropState {
  if (!hasCropArea(image, frame)) return { zoom: 1, tx: 0, ty: 0 };
  const zoom = holdZoom(state.zoom);
  const scale = baseScale(image, frame) * zoom;
  const limitX = Math.max(0, (image.width * scale - frame.width) / 2);
  const limitY = Math.max(0, (image.height * scale - frame.height) / 2);
  return { zoom, tx: hold(state.tx, -limitX, limitX), ty: hold(state.ty, -limitY, limitY) };
}

/** The pixels of the picture that lie in the frame. */
export function cropRectFor(state: CropState, image: Size, frame: Size): CropRect | undefined {
  if (!hasCropArea(image, frame)) return undefined;
  const { zoom, tx, ty } = clampCrop(state, image, frame);
  const scale = baseScale(image, frame) * zoom;
  const width = Math.min(image.width, Math.round(frame.width / scale));
  const height = Math.min(image.height, Math.round(frame.height / scale));
  const start = (side: number, frameSide: number, offset: number) =>
    Math.round(((side * scale - frameSide) / 2 - offset) / scale);
  return {
    originX: hold(start(image.width, frame.width, tx), 0, image.width - width),
    originY: hold(start(image.height, frame.height, ty), 0, image.height - height),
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
