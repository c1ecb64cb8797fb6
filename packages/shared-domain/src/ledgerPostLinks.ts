import { isUuid } from './isUuid';

export const isLedgerPostId = isUuid;

/** The post that a message links to; null for a message that says anything else as well. */
export const parseLedgerPostShareLink = (text: string): string | null =>
  readId(/^pexor:\/\/ledger\?post=([^?&#]+)$/i, text);

/** The person whose profile a message links to; null likewise. */
export const parseProfileShareLink = (text: string): string | null =>
  readId(/^pexor:\/\/ledger-profile\?userId=([^?&#]+)$/i, text);

function readId(link: RegExp, text: string): string | null {
  const [, id] = link.exec(text) ?? [];
  return isUuid(id) ? id.toLowerCase() : null;
}
