import { createStore } from '@/store/createStore';

import { clampCrop, type CropState, holdZoom, type Size } from './coverCrop';

type Finger = { pageX: number; pageY: number };

const distance = ([a, b]: readonly Finger[]) =>
  a && b ? Math.hypot(a.pageX - b.pageX, a.pageY - b.pageY) : 0;

/** One picture behind one frame, moved by one finger and zoomed by two. */
export function createCropGesture(image: Size, firstFrame: Size) {
  let frame = firstFrame;
  const store = createStore<CropState>({ zoom: 1, tx: 0, ty: 0 });
  /** Where the present phase of the gesture began. */
  let base = store.getSnapshot();
  /** Between the fingers when their pinch began; 0 without one. */
  let pinchedFrom = 0;

  const apply = (next: CropState) =>
    store.set(clampCrop(next, image.width, image.height, frame.width, frame.height));

  return {
    getSnapshot: store.getSnapshot,
    subscribe: store.subscribe,

    start() {
      base = store.getSnapshot();
      pinchedFrom = 0;
    },

    /** `dx` and `dy` count from the start of the gesture. */
    move(fingers: readonly Finger[], dx: number, dy: number): void {
      const state = store.getSnapshot();
      if (fingers.length >= 2) {
        const apart = distance(fingers);
        if (pinchedFrom === 0) {
          pinchedFrom = apart;
          base = state;
          return;
        }
        const zoom = (base.zoom * apart) / pinchedFrom;
        const ratio = holdZoom(zoom) / base.zoom;
        apply({ zoom, tx: base.tx * ratio, ty: base.ty * ratio });
        return;
      }
      if (pinchedFrom !== 0) {
        pinchedFrom = 0;
        base = { ...state, tx: state.tx - dx, ty: state.ty - dy }; // goes on from here, without a jump
      }
      // What a finger travels beyond a limit it has to travel back first.
      apply({ zoom: base.zoom, tx: base.tx + dx, ty: base.ty + dy });
    },

    /** Keeps the same part of the picture in another frame. */
    fit(next: Size): void {
      const { zoom, tx, ty } = store.getSnapshot();
      const former = frame;
      frame = next;
      apply({
        zoom,
        tx: (tx * next.width) / former.width,
        ty: (ty * next.height) / former.height,
      });
    },
  };
}
