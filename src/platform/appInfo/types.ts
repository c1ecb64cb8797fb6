/** What app.config.ts fixes for a build. */
export type BuildSettings = {
  productionApiHost: string;
  stagingApiHost: string;
  productionMediaHost: string;
  stagingMediaHost: string;
  apiBaseUrl?: string;
  buildEnv?: string;
  applicationId: string;
  /** The product's web site, without a slash at the end. */
  websiteUrl: string;
};

export type AppInfo = {
  /** The app's version, "unknown" where nothing tells it. */
  version: string;
  /** The number of the native build, "unknown" where there is none. */
  buildVersion: string;
  /** The app's scripts run inside the app store's generic preview app, not in our own build. */
  isPreviewClient: boolean;
  operatingSystem: string;
  settings: BuildSettings;
};
