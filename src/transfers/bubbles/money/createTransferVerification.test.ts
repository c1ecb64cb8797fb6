/*
 * Checks how a money message is judged and how often the server is asked about it, with fake
 * timers and mocked requests. setUp signs in an account and gives open, which creates a
 * verification and starts it at once. Bubbles opened from one setUp share the map of lasting
 * results, while each gets runs of its own. The tests then let time pass and look at the state, at
 * the number of verify calls, or at both.
 */
import { apiError } from '@/services/api/apiError';
import { createTestSession } from '@/session/session.testing';

import {
  createTransferVerification,
  type TransferClaim,
  type VerifiedTransfer,
} from './createTransferVerification';

const claim: TransferClaim = {
  operationId: 'operation',
  expectedAmountCents: '100',
  peerUserId: 'ben',
  roomId: 'room',
};

/**
 * By default a record that judge confirms: the amount equals the claim's, and the address has 40
 * hex digits, whose case doesn't matter.
 */
const record = (more: object = {}) => ({
  verified: true,
  status: 'SUCCEEDED',
  amountCents: '100',
  tokenAddress: `0x${'aB'.repeat(20)}`,
  ...more,
});
const ok = (data: unknown, code = 0) => ({ code, message: '', data });
/**
 * createdAt is declared below, which works because row reads it only when called, after the module
 * has loaded.
 */
const row = (direction: 'in' | 'out', status = 'confirmed') => ({ direction, status, createdAt });
const createdAt = '2026-01-01T00:00:00.000Z';

async function setUp() {
  jest.useFakeTimers();
  const session = createTestSession();
  await session.signInAs('ada');
  const verify = jest.fn();
  const getOperation = jest.fn(async () => ok({ txHash: '0xab' }) as never);
  // The wallet shows a confirmed arrival unless a test says otherwise, so an incoming transfer
  // that verifies well ends as succeeded.
  const getTransactions = jest.fn(async () => ok([row('in')]) as never);
  const lasting = new Map<string, VerifiedTransfer>();
  const open = (more: Partial<TransferClaim> = {}) => {
    const runs = session.createFinancialRuns();
    const verification = createTransferVerification(
      { ...claim, ...more },
      { runs, verify, getOperation, getTransactions, lasting },
    );
    return { ...verification, stop: verification.start() };
  };
  return { ...session, verify, getOperation, getTransactions, open };
}

afterEach(() => jest.useRealTimers());

/**
 * One millisecond short of 24 pauses: requests at 0, 5, up to 115 s make 24, and the next timer
 * isn't reached yet.
 */
const twoMinutes = () => jest.advanceTimersByTimeAsync(24 * 5000 - 1);

// The last column counts requests over two such spans. A final answer stops after 1. Otherwise 24
// quick ones end at 115 s, and the 30 s pauses add those at 145, 175, 205 and 235 s: 24 + 4. A
// wrong amount or address is shown as invalid but asked about again, since only verified: false or
// a refusing status makes a denial final.
test.each([
  ['a credited transfer', ok(record()), 'succeeded', 1],
  ['the same amount in other digits', ok(record({ amountCents: '0100' })), 'succeeded', 1],
  ['a failed transfer', ok(record({ status: 'FAILED' })), 'failed', 1],
  ['a denial', ok(record({ verified: false })), 'invalid', 1],
  ['an unknown operation', apiError('No', undefined, 404), 'invalid', 1],
  ['a transfer on its way', ok(record({ status: 'PENDING' })), 'pending', 24 + 4],
  ['another amount', ok(record({ amountCents: '101' })), 'invalid', 24 + 4],
  ['no Token', ok(record({ tokenAddress: '0xab' })), 'invalid', 24 + 4],
  ['an answer that nobody understands', ok(null, 500), 'loading', 24 + 4],
  ['a busy server', apiError('Slowly', undefined, 429), 'loading', 24 + 4],
  ['no connection', new Error('offline'), 'loading', 24 + 4],
])('%s', async (_, answer, state, requests) => {
  const { verify, open } = await setUp();
  verify.mockImplementation(async () => {
    if (answer instanceof Error) throw answer;
    return answer;
  });
  const bubble = open();
  await twoMinutes();
  await twoMinutes();
  expect(bubble.getSnapshot().state).toBe(state);
  expect(verify).toHaveBeenCalledTimes(requests);
});

// In these cases start returns without polling, so the state is the one the store was created
// with. An undefined peer leaves it loading, as the claim may still turn out true; null makes it
// unavailable.
test.each([
  ['unavailable', { peerUserId: null }],
  ['loading', { peerUserId: undefined }],
  ['invalid', { expectedAmountCents: '12.50' }],
  ['invalid', { expectedAmountCents: '' }],
  ['invalid', { operationId: '' }],
])('%s without a question: %j', async (state, more) => {
  const { verify, open } = await setUp();
  const bubble = open(more);
  await twoMinutes();
  expect(bubble.getSnapshot().state).toBe(state);
  expect(verify).not.toHaveBeenCalled();
});

test.each([
  ['it came into the viewer’s wallet', [row('in')], 'succeeded'],
  ['the viewer paid it', [row('out')], 'invalid'],
  ['it has not been booked yet', [], 'pending'],
  ['it is being booked', [row('in', 'pending')], 'pending'],
])('a friend’s word about money counts as the wallet says: %s', async (_, rows, state) => {
  const { verify, getTransactions, open } = await setUp();
  verify.mockResolvedValue(ok(record()));
  getTransactions.mockResolvedValue(ok(rows) as never);
  const friends = open();
  // For the viewer's own message findArrival is skipped, so it succeeds whatever the wallet rows
  // say. isOutgoing is part of the key, so the two bubbles don't share a result.
  const own = open({ isOutgoing: true });
  await jest.advanceTimersByTimeAsync(1);
  expect(friends.getSnapshot()).toMatchObject({
    state,
    ...(state === 'succeeded' && { arrivedAt: createdAt }),
  });
  expect(own.getSnapshot().state).toBe('succeeded');
});

test('while nobody answers, the last known state stays', async () => {
  const { verify, getOperation, open } = await setUp();
  verify.mockResolvedValue(ok(record({ status: 'PENDING' })));
  const bubble = open();
  await jest.advanceTimersByTimeAsync(1);
  verify.mockResolvedValue(ok(record()));
  // The record now says succeeded, but the arrival can't be looked up. The whole question then
  // counts as unanswered, and the pending state stays.
  getOperation.mockRejectedValue(new Error('offline'));
  await jest.advanceTimersByTimeAsync(10 * 60_000);
  expect(bubble.getSnapshot().state).toBe('pending');
  getOperation.mockResolvedValue(ok({ txHash: '0xab' }) as never);
  // After ten minutes the quick requests are long used up, so one long pause has to pass before
  // the next.
  await jest.advanceTimersByTimeAsync(30_000);
  expect(bubble.getSnapshot().state).toBe('succeeded');
});

test('what is settled is asked once for each account, room and amount', async () => {
  const { verify, open, signInAs } = await setUp();
  verify.mockResolvedValue(ok(record()));
  const first = open();
  await twoMinutes();
  first.stop();
  // The same claim gives the same key, so the result comes from the shared map and verify isn't
  // called again.
  const second = open();
  await twoMinutes();
  expect(second.getSnapshot().state).toBe('succeeded');
  expect(verify).toHaveBeenCalledTimes(1);

  second.stop();
  open({ roomId: 'another room' });
  await twoMinutes();
  expect(verify).toHaveBeenCalledTimes(2);

  verify.mockClear();
  // The bubble for the other room is still open, though its polling is over. The change of account
  // makes it ask afresh, and the user id in the key keeps ada's result from serving ben.
  await signInAs('ben');
  await twoMinutes();
  expect(verify).toHaveBeenLastCalledWith(
    expect.anything(),
    expect.objectContaining({ publicId: 'ben' }),
  );
});

test('a renewed token doesn’t put a good transfer in doubt', async () => {
  const { verify, open, authStore } = await setUp();
  verify.mockResolvedValue(ok(record({ status: 'PENDING' })));
  const bubble = open();
  await jest.advanceTimersByTimeAsync(5000);
  await authStore.refreshSession();
  // The renewal must not throw the state back to loading.
  expect(bubble.getSnapshot().state).toBe('pending');
  verify.mockResolvedValue(ok(record()));
  await jest.advanceTimersByTimeAsync(5000);
  expect(bubble.getSnapshot().state).toBe('succeeded');
});

test('a closed bubble asks no more', async () => {
  const { verify, open } = await setUp();
  verify.mockResolvedValue(ok(record({ status: 'PENDING' })));
  const { stop } = open();
  // Enough for the first answer, which leaves a timer for 5 s later; stop has to clear it.
  await jest.advanceTimersByTimeAsync(1);
  stop();
  await twoMinutes();
  expect(verify).toHaveBeenCalledTimes(1);
});
