import { lockAsync, OrientationLock } from 'expo-screen-orientation';

import type { LockScreen } from './types';

export type { LockScreen, ScreenOrientation } from './types';

// Desktop browsers refuse both.
export const lockScreen: LockScreen = (orientation) =>
  lockAsync(orientation === 'landscape' ? OrientationLock.LANDSCAPE : OrientationLock.DEFAULT);
