import { PermissionsAndroid, Platform } from 'react-native';

import type { PushMessages } from './types';

export type * from './types';

const needsPermission = Number(Platform.Version) >= 33; // Android 13
const PERMISSION = 'android.permission.POST_NOTIFICATIONS';

// Loaded at first use: without its native half, in the store's preview client, its import throws.
function load() {
  const service =
    // eslint-disable-next-line @typescript-eslint/no-require-imports -- listeners can't wait for import()
    require('@react-native-firebase/messaging') as typeof import('@react-native-firebase/messaging');
  return { service, messaging: service.getMessaging() };
}

export const pushMessages: PushMessages = {
  hasPermission: async () => !needsPermission || PermissionsAndroid.check(PERMISSION),
  requestPermission: async () => (await PermissionsAndroid.request(PERMISSION)) === 'granted',
  async getDeviceToken() {
    const { service, messaging } = load();
    return service.getToken(messaging);
  },
  async deleteDeviceToken() {
    const { service, messaging } = load();
    await service.deleteToken(messaging);
  },
  onDeviceToken(listener) {
    const { service, messaging } = load();
    return service.onTokenRefresh(messaging, listener);
  },
  onForegroundMessage(listener) {
    const { service, messaging } = load();
    return service.onMessage(messaging, ({ data }) => listener(data));
  },
  onNotificationTapped(listener) {
    const { service, messaging } = load();
    return service.onNotificationOpenedApp(messaging, ({ data }) => listener(data));
  },
  async getLaunchNotification() {
    const { service, messaging } = load();
    return (await service.getInitialNotification(messaging))?.data;
  },
};
