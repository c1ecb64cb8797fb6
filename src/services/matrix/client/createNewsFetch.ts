import { parseDeepJson } from './parseDeepJson';

type Fetch = typeof fetch;

/** The server answers after 30 seconds at the latest. */
const PATIENCE_MS = 40_000;

/** Only a sync that waits for news. The first one, and those that catch up, may take as long as they need. */
const isWaitForNews = (url: Parameters<Fetch>[0]) =>
  /\/sync\?(.*&)?timeout=30000\b/.test(String(url));

/**
 * Requests of the chat client. A connection can die without a word, and whoever waits on it for news waits
 * for minutes: after a while, or when `askAgain` is called, the same question goes out on another one.
 */
export function createNewsFetch() {
  let giveUp = () => {};

  async function fetchOnce(url: Parameters<Fetch>[0], init: RequestInit) {
    const attempt = new AbortController();
    const end = () => attempt.abort();
    let wasGivenUp = false;
    giveUp = () => {
      wasGivenUp = true;
      end();
    };
    const timer = setTimeout(giveUp, PATIENCE_MS);
    init.signal?.addEventListener('abort', end);
    try {
      return await fetch(url, { ...init, signal: attempt.signal });
    } catch (error) {
      if (wasGivenUp && !init.signal?.aborted) return null;
      throw error;
    } finally {
      giveUp = () => {};
      clearTimeout(timer);
      init.signal?.removeEventListener('abort', end);
    }
  }

  async function ask(url: Parameters<Fetch>[0], init: RequestInit) {
    if (!isWaitForNews(url)) return fetch(url, init);
    for (;;) {
      const response = await fetchOnce(url, init);
      if (response) return response;
    }
  }

  return {
    async fetch(url: Parameters<Fetch>[0], init: RequestInit = {}): Promise<Response> {
      const response = await ask(url, init);
      return Object.assign(response, { json: async () => parseDeepJson(await response.text()) });
    },
    askAgain: () => giveUp(),
  };
}
