import * as Application from 'expo-application';
import Constants, { ExecutionEnvironment } from 'expo-constants';

import type { AppInfo, BuildSettings } from './types';

export type { AppInfo, BuildSettings } from './types';

// In a browser expo-application knows nothing; the build configuration fills in.
export const appInfo: AppInfo = {
  platform: 'android',
  version: Constants.expoConfig?.version ?? Application.nativeApplicationVersion ?? undefined,
  buildNumber: Application.nativeBuildVersion ?? undefined,
  isPreviewClient: Constants.executionEnvironment === ExecutionEnvironment.StoreClient,
  applicationId: Constants.expoConfig?.android?.package ?? Application.applicationId ?? 'tavrin',
};

export const buildSettings = Constants.expoConfig?.extra as BuildSettings;
