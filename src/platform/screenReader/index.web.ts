/*
 * Answers the screen reader setting as constantly off, and reduced motion live from the browser's
 * media query.
 */
import type { AccessibilitySetting } from './types';

export type { AccessibilitySetting } from './types';

/** A page can't tell whether it is read aloud. */
export const screenReader: AccessibilitySetting = {
  getSnapshot: () => false,
  subscribe: () => () => {},
};

/**
 * Shared, so that snapshots and change events come from the same object.
 */
const query = matchMedia('(prefers-reduced-motion: reduce)');

export const reducedMotion: AccessibilitySetting = {
  getSnapshot: () => query.matches,
  subscribe(listener) {
    query.addEventListener('change', listener);
    return () => query.removeEventListener('change', listener);
  },
};
