import { fetchLedgerLinkPreview, type LedgerLink } from '@/services/api/ledger';

async function askForPreview(url: string): Promise<LedgerLink> {
  const { code, message, data } = await fetchLedgerLinkPreview(url);
  if (code !== 0 || !data) throw new Error(message ?? '');
  return data;
}

/** Asks for what stands behind a link. Whoever wants the same one meanwhile shares the answer. */
export function createLinkPreviews() {
  const asked = new Map<string, Promise<LedgerLink>>();
  return function previewLink(url: string): Promise<LedgerLink> {
    const running = asked.get(url);
    if (running) return running;
    const answer = askForPreview(url).finally(() => asked.delete(url));
    asked.set(url, answer);
    return answer;
  };
}
