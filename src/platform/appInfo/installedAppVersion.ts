import { appInfo } from '.';

const known = (text: string) => (text === 'unknown' ? undefined : text);

/** "1.2.0 (34)", or without the part that nobody knows; nothing without a version. */
export function installedAppVersion({ version, buildVersion } = appInfo): string | undefined {
  const build = known(buildVersion);
  return known(version) && build ? `${version} (${build})` : known(version);
}
