/** The data part of a push message. It comes from outside: check each value before use. */
export type PushMessageData = { readonly [name: string]: unknown };

type Remove = () => void;

export type PushMessages = {
  /** Whether the app may show notifications, without a question to the person. */
  hasPermission(): Promise<boolean>;
  /** Asks for the right to show notifications where the system wants that (Android 13 and later). */
  requestPermission(): Promise<boolean>;
  getDeviceToken(): Promise<string>;
  /**
   * Nothing that is sent to the device's present token arrives from then on. The next question for it gives
   * a new one. Fails without a network.
   */
  deleteDeviceToken(): Promise<void>;
  /** Called when the push service gives the device another token. */
  onDeviceToken(listener: (token: string) => void): Remove;
  /** Called for each message that arrives while the app is in the foreground. */
  onForegroundMessage(listener: (data: PushMessageData | undefined) => void): Remove;
  /** Called when a tapped notification brings the app back from the background. */
  onNotificationTapped(listener: (data: PushMessageData | undefined) => void): Remove;
  /**
   * The notification that launched the app, if one did. To be asked once: a phone names it for ever,
   * and later the last one that was tapped while the app was in the background.
   */
  getLaunchNotification(): Promise<PushMessageData | null | undefined>;
};
