import { apiError } from '@/services/api/apiError';
import type { TransferVerification } from '@/services/api/types';
import { createTestSession } from '@/session/session.testing';

import { createTransferVerification, type TransferClaim } from './createTransferVerification';

const claim: TransferClaim = {
  operationId: 'operation',
  expectedAmountCents: '100',
  peerUserId: 'ben',
  roomId: 'room',
};

const record = (more: object = {}) => ({
  verified: true,
  status: 'SUCCEEDED',
  amountCents: '100',
  tokenAddress: `0x${'aB'.repeat(20)}`,
  ...more,
});
const ok = (data: unknown, code = 0) => ({ code, message: '', data });

async function setUp() {
  jest.useFakeTimers();
  const session = createTestSession();
  await session.signInAs('ada');
  const verify = jest.fn();
  const lasting = new Map<string, TransferVerification>();
  const open = (more: Partial<TransferClaim> = {}) => {
    const runs = session.createFinancialRuns();
    const verification = createTransferVerification(
      { ...claim, ...more },
      { runs, verify, lasting },
    );
    return { ...verification, stop: verification.start() };
  };
  return { ...session, verify, open };
}

afterEach(() => jest.useRealTimers());

const twoMinutes = () => jest.advanceTimersByTimeAsync(24 * 5000);

test.each([
  ['a credited transfer', ok(record()), 'succeeded', 1],
  ['the same amount in other digits', ok(record({ amountCents: '0100' })), 'succeeded', 1],
  ['a failed transfer', ok(record({ status: 'FAILED' })), 'failed', 1],
  ['a denial', ok(record({ verified: false })), 'invalid', 1],
  ['an unknown operation', apiError('No', undefined, 404), 'invalid', 1],
  ['a transfer on its way', ok(record({ status: 'PENDING' })), 'pending', 24],
  ['another amount', ok(record({ amountCents: '101' })), 'invalid', 24],
  ['no Token', ok(record({ tokenAddress: '0xab' })), 'invalid', 24],
  ['a refusal', ok(null, 500), 'invalid', 24],
  ['no connection', new Error('offline'), 'invalid', 24],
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

test.each([
  ['invalid', { peerUserId: null }],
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

test('what is settled is asked once for each account, room and amount', async () => {
  const { verify, open, signInAs } = await setUp();
  verify.mockResolvedValue(ok(record()));
  const first = open();
  await twoMinutes();
  first.stop();
  const second = open();
  await twoMinutes();
  expect(second.getSnapshot().state).toBe('succeeded');
  expect(verify).toHaveBeenCalledTimes(1);

  second.stop();
  open({ roomId: 'another room' });
  await twoMinutes();
  expect(verify).toHaveBeenCalledTimes(2);

  verify.mockClear();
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
  expect(bubble.getSnapshot().state).toBe('pending');
  verify.mockResolvedValue(ok(record()));
  await jest.advanceTimersByTimeAsync(5000);
  expect(bubble.getSnapshot().state).toBe('succeeded');
});

test('a closed bubble asks no more', async () => {
  const { verify, open } = await setUp();
  verify.mockResolvedValue(ok(record({ status: 'PENDING' })));
  const { stop } = open();
  await jest.advanceTimersByTimeAsync(1);
  stop();
  await twoMinutes();
  expect(verify).toHaveBeenCalledTimes(1);
});
