import { AccessibilityInfo } from 'react-native';

import type { Accessibility } from './types';

export type { Accessibility } from './types';

const listen =
  (event: 'screenReaderChanged' | 'reduceMotionChanged') => (listener: (isOn: boolean) => void) => {
    const subscription = AccessibilityInfo.addEventListener(event, listener);
    return () => subscription.remove();
  };

export const accessibility: Accessibility = {
  isScreenReaderOn: () => AccessibilityInfo.isScreenReaderEnabled(),
  isMotionReduced: () => AccessibilityInfo.isReduceMotionEnabled(),
  onScreenReaderChange: listen('screenReaderChanged'),
  onReducedMotionChange: listen('reduceMotionChanged'),
};
