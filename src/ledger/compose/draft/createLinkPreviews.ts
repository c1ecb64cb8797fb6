import { accepted } from '@/services/api/accepted';
import { fetchLedgerLinkPreview, type LedgerLink } from '@/services/api/ledger';

import type { Author } from '../publish/createAuthor';

async function askForPreview(url: string, author: Author): Promise<LedgerLink> {
  const preview = await accepted(fetchLedgerLinkPreview(url, await author()));
  if (!preview) throw new Error(''); // nothing to say that people would understand
  return preview;
}

/** Asks for what stands behind a link. Whoever wants the same one meanwhile shares the answer. */
export function createLinkPreviews(author: Author) {
  const asked = new Map<string, Promise<LedgerLink>>();
  return function previewLink(url: string): Promise<LedgerLink> {
    const running = asked.get(url);
    if (running) return running;
    const answer = askForPreview(url, author).finally(() => asked.delete(url));
    asked.set(url, answer);
    return answer;
  };
}
