import {
  getInitialNotification,
  getMessaging,
  getToken,
  onMessage,
  onNotificationOpenedApp,
  onTokenRefresh,
} from '@react-native-firebase/messaging';
import { PermissionsAndroid, Platform } from 'react-native';

import type { PushMessages } from './types';

export type { PushMessageData, PushMessages } from './types';

const ASKS_FOR_NOTIFICATIONS_SINCE = 33;

export const pushMessages: PushMessages = {
  async requestPermission() {
    if (Number(Platform.Version) < ASKS_FOR_NOTIFICATIONS_SINCE) return true;
    const permission = PermissionsAndroid.PERMISSIONS.POST_NOTIFICATIONS;
    if (!permission) return true;
    return (await PermissionsAndroid.request(permission)) === PermissionsAndroid.RESULTS.GRANTED;
  },
  getDeviceToken: () => getToken(getMessaging()),
  onDeviceToken: (listener) => onTokenRefresh(getMessaging(), listener),
  onForegroundMessage: (listener) => onMessage(getMessaging(), ({ data }) => listener(data)),
  onNotificationTapped: (listener) =>
    onNotificationOpenedApp(getMessaging(), ({ data }) => listener(data)),
  getLaunchNotification: async () => (await getInitialNotification(getMessaging()))?.data ?? null,
};
