import { isUuid } from './isUuid';

export const isLedgerPostId = isUuid;

/** What a shared post looks like in a chat: a message of nothing but this. */
export const ledgerPostShareLink = (postId: string) => `pexor://ledger?post=${postId}`;

/** The post that a message links to; null for a message that says anything else as well. */
export function parseLedgerPostShareLink(text: string): string | null {
  const [, postId] = /^pexor:\/\/ledger\?post=([^?&#]+)$/i.exec(text) ?? [];
  return isLedgerPostId(postId) ? postId.toLowerCase() : null;
}
