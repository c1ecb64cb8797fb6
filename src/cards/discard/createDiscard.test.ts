/*
 * Runs createDiscard against an in-memory server and storage, with fake timers driving its
 * polling. The server and the records live outside the pages, so opening a second page stands for
 * a later visit or another tab. Tests change the world's fields and hooks to lose, delay or refuse
 * a step, then look at the snapshot, the stored records and the keys that reached the server. What
 * they guard above all is that one discard can't move an amount twice.
 */
import { apiError } from '@/services/api/apiError';
import type { DiscardConfirmation } from '@/services/api/discard';
import type { DiscardIntent, DiscardQuote } from '@/services/api/types';
import { createTestSession } from '@/session/session.testing';

import { createDiscard } from './createDiscard';

jest.useFakeTimers();

const TOKEN = '0xToken';
/**
 * Advancing by nothing still lets waiting promises and timers that are due run.
 */
const settle = () => jest.advanceTimersByTimeAsync(0);
/**
 * Matches POLL_MS in createDiscard. A longer interval there would leave these tests without their
 * next look.
 */
const untilNextLook = () => jest.advanceTimersByTimeAsync(3000);

/** Ada, her storage, and a server that moves an amount once for each key. */
async function setUp() {
  const session = createTestSession();
  await session.signInAs('ada');
  // Shared by all pages that one setUp opens, which is how a later page finds the record of an
  // earlier one.
  const records = new Map<string, string>();
  const world = {
    quote: {
      amount: '10.00',
      collectorAddress: '0xShop',
      sourceWalletAddress: '0xwallet-ADA',
      tokenAddress: TOKEN,
      network: 'Q7X',
      chainId: 1142,
    } as DiscardQuote,
    intents: new Map<string, DiscardIntent>(),
    /** The keys of all requests that have reached the server. */
    confirmed: [] as string[],
    status: 'PROCESSING',
    /** Run before the server gets a confirmation, and before its answer is back. */
    onWayThere: async () => {},
    onWayBack: async () => {},
    // Runs when the record is already written but setItem hasn't resolved yet, the last moment
    // before the amount can leave.
    onStored: async () => {},
    onCleared: async () => {},
    /** Runs before the server's word on an intent is back. */
    onLookBack: async () => {},
    proof: 'proof' as string | boolean,
    isWatching: true,
  };
  const answer = async <T>(data: T) => ({ code: 0, message: '', data });
  // Counted outside open, so that a second page can't hand out "key 1" again and hide a repeated
  // payment.
  let keys = 0;

  async function confirmDiscard(confirmation: DiscardConfirmation) {
    await world.onWayThere();
    const { idempotencyKey: key, amount, tokenAddress, collectorAddress } = confirmation;
    // A known key skips both the quote check and the move, so repeating a request changes nothing.
    // Only a new key must match the current amount.
    if (!world.intents.has(key)) {
      if (amount !== world.quote.amount) throw apiError('', 'DISCARD_QUOTE_CHANGED', 409);
      const intent = { tokenAddress, collectorAddress, status: world.status };
      world.intents.set(key, intent as DiscardIntent);
      world.confirmed.push(key);
    }
    await world.onWayBack();
    return answer({ operationId: 'o', status: world.status });
  }

  /** Opens the page anew, over what the device has stored. */
  async function open() {
    const discard = createDiscard(TOKEN, {
      questions: session.createFinancialRuns(),
      payments: session.createFinancialRuns(),
      storage: {
        getItem: async (key) => records.get(key) ?? null,
        async setItem(key, text) {
          records.set(key, text);
          await world.onStored();
        },
        async removeItem(key) {
          // Comes before the delete, so a hook that throws leaves the record in place.
          await world.onCleared();
          records.delete(key);
        },
      },
      server: {
        getDiscardStatus: () => answer({ available: true }),
        getDiscardQuote: () => answer(world.quote),
        async getDiscardIntent(key) {
          // The intent is picked before the hook waits, so a delayed look brings back what was
          // true when it was asked.
          const intent = world.intents.get(key) ?? null;
          await world.onLookBack();
          return answer(intent);
        },
        listDiscardHistory: () => answer({ items: [] }),
        confirmDiscard,
      },
      newKey: () => `key ${++keys}`,
    });
    const close = discard.start();
    await settle();
    const confirm = async () => {
      // confirm does nothing unless the step is "review". On a page that is already "sent", both
      // calls are ignored.
      discard.review();
      // Not awaited, so that a test can look at the page while the request is still held up.
      void discard.confirm({
        authorize: async () => world.proof,
        isActive: () => world.isWatching,
      });
      await settle();
    };
    return { discard, confirm, close, shown: discard.getSnapshot };
  }
  return { session, world, records, open };
}

const lose = () => Promise.reject(new Error('No connection'));

test('an amount whose answer is lost has left once, and the next visit shows its end', async () => {
  const { world, open } = await setUp();
  const first = await open();
  world.onWayBack = lose;
  await first.confirm();
  expect(first.shown()).toMatchObject({ phase: 'sent', status: 'PROCESSING' });
  // The page is "sent" by now, so this second press must not reach the server.
  await first.confirm();
  first.close();

  for (const intent of world.intents.values()) intent.status = 'SUCCEEDED';
  const next = await open();
  expect(next.shown()).toEqual({ phase: 'sent', quote: undefined, status: 'SUCCEEDED' });
  expect(world.confirmed).toEqual(['key 1']);
});

test.each([
  ['the same quote keeps its key', {}, 'key 1'],
  ['an address in other letters is the same', { collectorAddress: '0XSHOP' }, 'key 1'],
  ['another amount gets a new key', { amount: '10.0' }, 'key 2'],
])('after a request that never arrived %s', async (_, change, key) => {
  const { world, records, open } = await setUp();
  const first = await open();
  world.onWayThere = lose;
  await first.confirm();
  // The failed request leaves the page "sent" until a look finds no intent for the key. Only then
  // is the quote offered again, with the failure still marked.
  expect(first.shown()).toMatchObject({ phase: 'offered', step: 'quote', hasFailed: true });
  // The record outlives the failure, because its key is what makes another try harmless if the
  // first one did arrive.
  expect(records.size).toBe(1);
  first.close();

  Object.assign(world.quote, change);
  world.onWayThere = async () => {};
  const next = await open();
  await next.confirm();
  expect(world.confirmed).toEqual([key]);
});

test('nothing is offered anew while the request is still on its way', async () => {
  const { world, open } = await setUp();
  const { discard, confirm, shown } = await open();
  const { promise, resolve } = Promise.withResolvers<void>();
  world.onWayThere = () => promise;
  // The request hangs from here on, so the looks that follow find no intent. While it is being
  // sent, that must not count as proof that nothing left.
  await confirm();
  await untilNextLook();
  expect(shown()).toMatchObject({ phase: 'offered', step: 'confirming' });
  void discard.reload();
  await untilNextLook();
  // The reload finds the stored record and goes to "sent". Offering the quote here would invite a
  // second payment.
  expect(shown()).toEqual({ phase: 'sent' });
  resolve();
  await settle();
  expect(shown()).toMatchObject({ phase: 'sent', status: 'PROCESSING' });
});

test('a look from before the confirmation that comes back after it changes nothing', async () => {
  const { world, open } = await setUp();
  const { confirm, shown } = await open();
  const [request, look] = [Promise.withResolvers<void>(), Promise.withResolvers<void>()];
  world.onWayThere = () => request.promise;
  world.onLookBack = () => look.promise;
  // The look starts with the request and picks up "no intent", as the request is still held.
  await confirm();
  request.resolve();
  await settle();
  const pending = { phase: 'sent', status: 'PROCESSING' };
  expect(shown()).toMatchObject(pending);
  // The old look now says that the server knows nothing. The status that is already shown
  // outweighs it, or the quote would be offered again.
  look.resolve();
  await settle();
  expect(shown()).toMatchObject(pending);
});

type World = Awaited<ReturnType<typeof setUp>>;

// The first three change something before the confirmation. In the last the record is already
// written when the account changes, so it has to be taken back.
test.each<[string, (opened: World) => void]>([
  ['the PIN is cancelled', ({ world }) => (world.proof = false)],
  ['the page is left', ({ world }) => (world.isWatching = false)],
  ['the quote is for another wallet', ({ world }) => (world.quote.sourceWalletAddress = '0xBen')],
  [
    'somebody else signs in just before the amount leaves',
    ({ world, session }) => (world.onStored = async () => void (await session.signInAs('ben'))),
  ],
])('nothing is sent or stored when %s', async (_, happen) => {
  const opened = await setUp();
  const { confirm } = await opened.open();
  happen(opened);
  await confirm();
  expect(opened.world.confirmed).toEqual([]);
  expect(opened.records.size).toBe(0);
});

test('a payment given up at the last moment leaves the record of an earlier one', async () => {
  const { world, records, open } = await setUp();
  const { confirm, shown } = await open();
  world.onWayThere = lose;
  await confirm();
  const earlier = [...records];
  world.quote = { ...world.quote, amount: '9.00' };
  const next = await open();
  expect(shown()).toMatchObject({ phase: 'offered' });
  // The new record has replaced the earlier one by the time the page stops watching. Merely
  // deleting it would lose the key of a request that may have arrived.
  world.onStored = async () => void (world.isWatching = false);
  await next.confirm();
  expect([...records]).toEqual(earlier);
});

test('a quote that has changed is shown anew, and that the confirmation has failed', async () => {
  const { world, records, open } = await setUp();
  const { confirm, shown } = await open();
  world.quote = { ...world.quote, amount: '9.00' };
  // The server refuses 10.00 against 9.00, so the record is cleared and the page loads the new
  // quote.
  await confirm();
  expect(records.size).toBe(0);
  expect(shown()).toMatchObject({ phase: 'offered', quote: { amount: '9.00' }, hasFailed: true });
});

test('whoever can’t confirm, or is refused, reads why until they try again', async () => {
  const { world, open } = await setUp();
  const { confirm, shown } = await open();
  const refusal = apiError('token cannot be transferred', undefined, 400);
  world.onWayThere = () => Promise.reject(refusal);
  await confirm();
  expect(shown()).toMatchObject({ phase: 'offered', refusal });
  world.onWayThere = async () => {};
  await confirm();
  // toEqual ignores undefined fields but not a leftover refusal, so this also proves that the old
  // reason is gone.
  expect(shown()).toEqual({ phase: 'sent', quote: world.quote, status: 'PROCESSING' });
});

test('a page that is closed while it deals with a changed quote asks nothing more', async () => {
  const { world, open } = await setUp();
  const { confirm, close } = await open();
  const looks = jest.fn(async () => {});
  world.quote = { ...world.quote, amount: '9.00' };
  world.onCleared = async () => {
    close();
    // Set after closing, so that only looks made from then on are counted.
    world.onLookBack = looks;
    throw new Error('The storage is full');
  };
  await confirm();
  await untilNextLook();
  expect(looks).not.toHaveBeenCalled();
});

test('two pages of the same Token give it back once', async () => {
  const { world, open } = await setUp();
  const [one, other] = [await open(), await open()];
  await one.confirm();
  // This page was opened before the first one confirmed and still shows the quote, so it has to
  // notice the other's record in storage.
  await other.confirm();
  expect(world.confirmed).toEqual(['key 1']);
  expect(other.shown()).toMatchObject({ phase: 'sent', status: 'PROCESSING' });
});

test('an answer about another Token is never shown', async () => {
  const { world, open } = await setUp();
  const first = await open();
  await first.confirm();
  first.close();
  // The key matches but the Token doesn't, which must count as a failed look and not as a status.
  world.intents.get('key 1')!.tokenAddress = '0xOther';
  const next = await open();
  expect(next.shown()).toEqual({ phase: 'sent', hasFailed: true });
  // Addresses are compared without regard to case, and the polling goes on after a failure, so the
  // next look succeeds.
  world.intents.get('key 1')!.tokenAddress = TOKEN.toLowerCase();
  await untilNextLook();
  expect(next.shown()).toMatchObject({ phase: 'sent', status: 'PROCESSING' });
});

test('the record goes when somebody looks at the balance again, not before the end', async () => {
  const { world, records, open } = await setUp();
  const { discard, confirm, shown } = await open();
  await confirm();
  // Ignored while the status is PROCESSING: without the record a new key could pay again.
  await discard.startNew();
  expect(records.size).toBe(1);
  world.intents.get('key 1')!.status = 'FAILED';
  await untilNextLook();
  await discard.startNew();
  expect(records.size).toBe(0);
  expect(shown()).toMatchObject({ phase: 'offered', step: 'quote' });
});

test('a record that can’t be read stops everything, and stays', async () => {
  const { records, open } = await setUp();
  const first = await open();
  await first.confirm();
  first.close();
  const [key] = [...records.keys()];
  // Server, account, wallet and Token are all part of the key, with both addresses in lower case,
  // so other spellings find the same record.
  expect(key).toBe('discard-intent:https://api.example/api/v1:id-ada:0xwallet-ada:0xtoken');
  // Cut off in the middle, so it can't be parsed. It may still stand for an amount that left,
  // hence no quote is offered and the text isn't overwritten.
  records.set(key!, '{"idempotencyKey":');
  const next = await open();
  expect(next.shown()).toMatchObject({ phase: 'hindered', hasFailed: true });
  expect(records.get(key!)).toBe('{"idempotencyKey":');
});
