import { AccessibilityInfo } from 'react-native';

import { createStore } from '@/store/createStore';

import type { AccessibilitySetting } from './types';

export type { AccessibilitySetting } from './types';

function followSetting(
  changeEvent: 'screenReaderChanged' | 'reduceMotionChanged',
  ask: () => Promise<boolean>,
): AccessibilitySetting {
  const setting = createStore(true);
  let hasChanged = false;
  AccessibilityInfo.addEventListener(changeEvent, (isOn) => {
    hasChanged = true;
    setting.set(isOn);
  });
  ask().then(
    // A change that came in meanwhile is newer than the answer.
    (isOn) => {
      if (!hasChanged) setting.set(isOn);
    },
    () => {}, // without an answer it goes on counting as on
  );
  return { getSnapshot: setting.getSnapshot, subscribe: setting.subscribe };
}

export const screenReader = followSetting('screenReaderChanged', () =>
  AccessibilityInfo.isScreenReaderEnabled(),
);
export const reducedMotion = followSetting('reduceMotionChanged', () =>
  AccessibilityInfo.isReduceMotionEnabled(),
);
