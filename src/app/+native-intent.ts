import { redirectSystemPath as redirectClaims } from '@/merchants/public/pendingClaims';
import { isReceiptLink } from '@/payments/public/isReceiptLink';

/** Where the phone leads a link from outside. */
export const redirectSystemPath = (link: { path: string; initial: boolean }): string =>
  isReceiptLink(link.path) ? '/' : redirectClaims(link);
