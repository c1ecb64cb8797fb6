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

export type * from './types';

const ANDROID_13 = 33;

export const pushMessages: PushMessages = {
  async requestPermission() {
    if (Number(Platform.Version) < ANDROID_13) return true;
    const answer = await PermissionsAndroid.request('android.permission.POST_NOTIFICATIONS');
    return answer === 'granted';
  },
  getDeviceToken: () => getToken(getMessaging()),
  onDeviceToken: (listener) => onTokenRefresh(getMessaging(), listener),
  onForegroundMessage: (listener) => onMessage(getMessaging(), ({ data }) => listener(data)),
  onNotificationTapped: (listener) =>
    onNotificationOpenedApp(getMessaging(), ({ data }) => listener(data)),
  getLaunchNotification: async () => (await getInitialNotification(getMessaging()))?.data,
};
