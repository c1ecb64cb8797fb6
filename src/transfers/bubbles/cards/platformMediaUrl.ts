import { getApiBaseUrl } from '@/environment';
import { appInfo } from '@/platform/appInfo';

import { httpsHost } from './httpsHost';

const { productionMediaHost, stagingMediaHost } = appInfo.settings;

/**
 * The address of a picture that a message names, if it lies on our own servers. From anywhere else it
 * would tell its sender when, and from where, the message is read.
 */
export function platformMediaUrl(url: string): string | undefined {
  const host = httpsHost(url);
  const ours = [productionMediaHost, stagingMediaHost, httpsHost(getApiBaseUrl())];
  return host !== null && ours.includes(host) ? url : undefined;
}
