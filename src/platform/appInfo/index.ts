/*
 * Collects the app's version, build and platform once, when the module is first loaded.
 */
import { nativeApplicationVersion, nativeBuildVersion } from 'expo-application';
import Constants, { ExecutionEnvironment } from 'expo-constants';
import { Platform } from 'react-native';

import type { AppInfo, BuildSettings } from './types';

export type { AppInfo, BuildSettings } from './types';

/**
 * The Expo config's version wins over the native one; 'unknown' is the marker that
 * installedAppVersion filters out.
 */
export const appInfo: AppInfo = {
  version: Constants.expoConfig?.version ?? nativeApplicationVersion ?? 'unknown',
  buildVersion: nativeBuildVersion ?? 'unknown',
  isPreviewClient: Constants.executionEnvironment === ExecutionEnvironment.StoreClient,
  operatingSystem: Platform.OS,
  settings: Constants.expoConfig?.extra as BuildSettings,
};
