import { redirectSystemPath as redirectClaims } from '@/merchants/public/pendingClaims';
import { leadsToInnerPage } from '@/start/leadsToInnerPage';

/** Where the phone leads a link from outside. */
export const redirectSystemPath = (link: { path: string; initial: boolean }): string =>
  leadsToInnerPage(link.path) ? '/' : redirectClaims(link);
