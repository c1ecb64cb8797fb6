import Constants from 'expo-constants';
import { lockAsync, OrientationLock } from 'expo-screen-orientation';

import type { LockScreen } from './types';

export type { LockScreen, ScreenOrientation } from './types';

// Without a lock Android would turn the whole app with the phone, also one that is built upright.
const builtFor =
  Constants.expoConfig?.orientation === 'portrait'
    ? OrientationLock.PORTRAIT_UP
    : OrientationLock.DEFAULT;

export const lockScreen: LockScreen = (orientation) =>
  lockAsync(orientation === 'landscape' ? OrientationLock.LANDSCAPE : builtFor);
