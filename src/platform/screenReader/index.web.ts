import type { Accessibility } from './types';

export type { Accessibility } from './types';

const reducedMotion = matchMedia('(prefers-reduced-motion: reduce)');

export const accessibility: Accessibility = {
  // A page can't tell whether it is read aloud.
  isScreenReaderOn: async () => false,
  isMotionReduced: async () => reducedMotion.matches,
  onScreenReaderChange: () => () => {},
  onReducedMotionChange(listener) {
    const onChange = ({ matches }: MediaQueryListEvent) => listener(matches);
    reducedMotion.addEventListener('change', onChange);
    return () => reducedMotion.removeEventListener('change', onChange);
  },
};
