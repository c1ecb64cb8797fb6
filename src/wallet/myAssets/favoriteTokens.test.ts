/*
 * Tests which favourites `loadFavoriteTokenRows` returns and, just as much, which requests it
 * makes for them. `setUp` builds a fake server that logs each page and card request in order, and
 * a `load` whose card cache outlives a single call, so that a second load can be compared with the
 * first.
 */
import { apiError } from '@/services/api/apiError';
import type { ConsumerCard } from '@/services/api/types';

import { loadFavoriteTokenRows } from './favoriteTokens';

type Card = Partial<ConsumerCard>;

/** A server with these favourites, six to a page. A card may fail. */
function setUp(cards: Record<string, Card | 'fails'>) {
  // Pages are logged as "page 0" and cards by their bare address, so one array shows how the two
  // interleave.
  const requests: string[] = [];
  const server = {
    async getLedgerUserFavorites(_: string, { cursor = '0' }: { cursor?: string } = {}) {
      requests.push(`page ${cursor}`);
      const addresses = Object.keys(cards);
      const start = Number(cursor);
      const items = addresses.slice(start, start + 6).map((targetId) => ({
        targetType: 'TOKEN',
        availability: 'AVAILABLE',
        targetId,
      }));
      // The last page names itself as the next one.
      return { code: 0, message: '', data: { items, nextCursor: String(Math.min(start + 6, 6)) } };
    },
    async getConsumerCardDetail(contractAddress: string) {
      requests.push(contractAddress);
      const card = cards[contractAddress];
      // Thrown inside an async method, so the loader sees a rejected promise, as with a failed
      // request.
      if (card === 'fails') throw apiError('gone', undefined, 500);
      const data = {
        contractAddress,
        name: contractAddress,
        balance: '0.00',
        merchant: {},
        ...card,
      };
      return { code: 0, message: '', data };
    },
  } as unknown as Parameters<typeof loadFavoriteTokenRows>[0];
  // Shared by every `load` of one `setUp`; the test of the second look depends on it.
  const known = new Map<string, ConsumerCard>();
  const load = (held: string[], isCurrent = async () => true) =>
    loadFavoriteTokenRows(server, {
      userId: 'me',
      heldAddresses: new Set(held),
      cards: known,
      isCurrent,
    });
  return { load, requests };
}

test('favourites are what one could still get, by name', async () => {
  const { load, requests } = setUp({
    '0xD': {},
    '0xHELD': {},
    '0xspent': { balance: '0', name: 'A' },
    '0xother': { balance: '1.00' },
    '0xexpired': { isExpired: true },
    '0xover': { expiryTime: 1 },
    '0xlast': { name: 'B' },
  });
  // Held in lower case while the favourite is "0xHELD", so this also checks that case is ignored.
  // "0xother" goes for its balance of 1.00, the two others for their expiry.
  const rows = await load(['0xheld']);
  expect(rows.map(({ token }) => token.name)).toEqual(['0xD', 'A', 'B']);
  expect(requests).not.toContain('0xHELD');
  // Seven favourites need two pages. The second names cursor 6 again, which ends the loop instead
  // of asking forever.
  expect(requests.filter((request) => request.startsWith('page'))).toEqual(['page 0', 'page 6']);
});

test('a second look asks for new cards alone', async () => {
  const cards: Record<string, Card> = { a: {}, b: {} };
  const { load, requests } = setUp(cards);
  await load([]);
  requests.length = 0;
  cards.c = {};
  expect(await load([])).toHaveLength(3);
  // Cards are fetched page by page, hence "c" before "page 6"; "a" and "b" come from the cache.
  expect(requests).toEqual(['page 0', 'c', 'page 6']);
});

test('one card that fails leaves none of them', async () => {
  const { load } = setUp({ '0xa': {}, '0xb': 'fails' });
  await expect(load([])).rejects.toThrow('gone');
});

test('once nobody waits, no further cards are asked for', async () => {
  const { load, requests } = setUp({ a: {}, b: {}, c: {}, d: {}, e: {} });
  let checks = 0;
  // The check runs before each batch of four: the first gives 1 < 2 and lets a to d through, the
  // second 2 < 2 and stops before "e". The result is empty although four cards were loaded.
  expect(await load([], async () => (checks += 1) < 2)).toEqual([]);
  expect(requests).toEqual(['page 0', 'a', 'b', 'c', 'd']);
});
