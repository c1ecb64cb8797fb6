import type { Translate } from '@/i18n';
import type { DropboxItem } from '@/services/api/types';

/** The moments, in milliseconds, from which an item reads differently. */
export const turningPoints = ({ expiresAt, tokenExpiryTime }: DropboxItem) => [
  expiresAt ? new Date(expiresAt).getTime() : null,
  tokenExpiryTime ? (tokenExpiryTime + 1) * 1000 : null,
];

export type Expiry = ReturnType<typeof expiryOf>;

export function expiryOf(item: DropboxItem, now: number) {
  const [claimEnd, tokenEnd] = turningPoints(item);
  const isTokenExpired = tokenEnd != null && tokenEnd <= now;
  return {
    isTokenExpired,
    isClaimOver: claimEnd != null && claimEnd <= now,
    /** Nothing of it is of use any more. */
    isDimmed: item.claimStatus === 'EXPIRED' || isTokenExpired,
  };
}

const AIRDROP_TYPES = ['AIRDROP_RECEIVE', 'AIRDROP_DROPBOX'];

/** What the card says about its item; some say nothing. */
export function itemText(item: DropboxItem, expiry: Expiry, t: Translate): string {
  const { type, merchantName: source, claimStatus, body } = item;
  if (!source || !AIRDROP_TYPES.includes(type)) return bodyText(body, t);
  if (claimStatus === 'CLAIMED') return t('dropbox.airdropClaimed', { source });
  const isOver = expiry.isDimmed || expiry.isClaimOver;
  return t(isOver ? 'dropbox.airdropExpired' : 'dropbox.airdropReceived', { source });
}

function bodyText(body: string | undefined, t: Translate): string {
  if (!body) return '';
  try {
    const { key, params } = JSON.parse(body) ?? {};
    if (!key) return body;
    // A newer server may name a text that this app doesn't have, or ask for what is no text.
    const text: unknown = t(`${key}`, { ...params, defaultValue: '' });
    return typeof text === 'string' ? text : '';
  } catch {
    return body; // plain words
  }
}

/**
 * Whether a claim was refused because the item is no longer what the list shows. The server says so in
 * words, or with the mere number of its answer.
 */
export const isNoLongerOffered = (error: unknown) =>
  /\b(409|410)\b|already claim|expired/i.test(error instanceof Error ? error.message : '');
