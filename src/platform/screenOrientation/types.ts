/** "default" is what the app was built for: it undoes "landscape". */
export type ScreenOrientation = 'landscape' | 'default';

/** Fails where the device refuses to turn. */
export type LockScreen = (orientation: ScreenOrientation) => Promise<void>;
