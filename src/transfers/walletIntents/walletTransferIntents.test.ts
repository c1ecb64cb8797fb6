import { createWaits } from '@/session/session.testing';

import {
  createTestPayments,
  testAddress,
  testCafe,
  testDraft,
  testOrderDraft,
  testPeople,
  testSessionOf,
  testUuid,
} from '../payments.testing';
import { findRetryableWalletIntent } from './findRetryableWalletIntent';
import { hearOutcome, markHeard } from './hearOutcome';
import type { WalletTransferOptions } from './types';
import { walletTransferScope } from './walletTransferScope';

function setUp() {
  const waits = createWaits();
  const payments = createTestPayments({ pause: waits.pause });
  const { server, device, walletTransferIntents: engine } = payments;
  const scope = walletTransferScope(testSessionOf('alice'));
  const options = {
    authorize: jest.fn((_, request) => server.issueProof(request)),
    acknowledgeUnresolved: jest.fn(async (): Promise<boolean> => true),
    reconfirmReceiver: jest.fn(async (): Promise<boolean> => true),
  } satisfies WalletTransferOptions;
  const stagesOf = async () => (await engine.list(scope)).map(({ stage }) => stage);
  return { waits, payments, server, device, engine, scope, options, stagesOf };
}

test('a double tap stores, authorizes and pays once', async () => {
  const { engine, server, scope, options } = setUp();
  const [first, second] = await Promise.all([
    engine.confirm(scope, testDraft, options),
    engine.confirm(scope, { ...testDraft }, options),
  ]);
  expect(first).toMatchObject({ stage: 'ACCEPTED', operationId: server.operations[0]?.id });
  expect(second).toEqual(first);
  expect(options.authorize.mock.calls).toEqual([
    [scope, expect.objectContaining({ key: first.idempotencyKey, amount: '12.50' })],
  ]);
  expect(server.operations).toHaveLength(1);
});

test('a payment whose answer was lost is found again, and paid once', async () => {
  const { engine, server, scope, options, waits, stagesOf } = setUp();
  waits.break('answer to transfer');
  await expect(engine.confirm(scope, testDraft, options)).rejects.toThrow('failed');
  waits.repair();
  expect(await stagesOf()).toEqual(['PREPARED']);

  const earlier = await findRetryableWalletIntent(engine, scope, testDraft);
  expect(earlier).toMatchObject({ stage: 'ACCEPTED', operationId: server.operations[0]?.id });
  expect(await engine.retry(scope, earlier!.idempotencyKey, options)).toEqual(earlier);
  expect(server.operations).toHaveLength(1);
  expect(options.authorize).toHaveBeenCalledTimes(1);
});

test('a request that never arrived goes out again under its own key', async () => {
  const { engine, server, scope, options, waits } = setUp();
  waits.break('transfer');
  await expect(engine.confirm(scope, testDraft, options)).rejects.toThrow('failed');
  waits.repair();
  const [record] = await engine.list(scope);
  await engine.retry(scope, record!.idempotencyKey, options);
  expect(server.operations).toMatchObject([{ idempotencyKey: record!.idempotencyKey }]);
  expect(options.authorize).toHaveBeenCalledTimes(2);
});

test('a hidden success is shown before an equal payment is made', async () => {
  const { engine, server, scope, options } = setUp();
  await engine.confirm(scope, testDraft, options);
  server.operations[0]!.status = 'SUCCEEDED';

  // The screen has gone by the time that the check has settled the payment.
  let isOpen = true;
  const look = () => findRetryableWalletIntent(engine, scope, testDraft, () => isOpen);
  const looking = look();
  const reconcile = jest.spyOn(engine, 'reconcile');
  reconcile.mockImplementationOnce(async (...check) => {
    const settled = await engine.reconcile(...check);
    isOpen = false;
    return settled;
  });
  await expect(looking).rejects.toMatchObject({ code: 'WORKFLOW_CHANGED' });

  isOpen = true;
  expect(await look()).toMatchObject({ stage: 'TERMINAL', terminalStatus: 'SUCCEEDED' });
  expect(await look()).toBeNull();
});

test('a success is shown whose check was still running when its page was left', async () => {
  const { engine, server, scope, options } = setUp();
  const { idempotencyKey } = await engine.confirm(scope, testDraft, options);
  server.operations[0]!.status = 'SUCCEEDED';
  const checking = hearOutcome(
    idempotencyKey,
    () => false,
    () => engine.reconcile(scope, idempotencyKey),
  );
  const looking = findRetryableWalletIntent(engine, scope, testDraft);
  await expect(checking).rejects.toMatchObject({ code: 'WORKFLOW_CHANGED' });
  expect(await looking).toMatchObject({ idempotencyKey, terminalStatus: 'SUCCEEDED' });
  expect(await findRetryableWalletIntent(engine, scope, testDraft)).toBeNull();
});

test('who has seen a success in the list after all pays anew', async () => {
  const { engine, server, scope, options } = setUp();
  const { idempotencyKey } = await engine.confirm(scope, testDraft, options);
  server.operations[0]!.status = 'SUCCEEDED';
  const check = () => engine.reconcile(scope, idempotencyKey);
  await expect(hearOutcome(idempotencyKey, () => false, check)).rejects.toThrow();
  markHeard(idempotencyKey);
  expect(await findRetryableWalletIntent(engine, scope, testDraft)).toBeNull();
});

test.each([
  ['another account signs in', testSessionOf('bob'), 'SESSION_CHANGED'],
  ['the token is renewed', testSessionOf('alice', { revision: 2 }), 'SESSION_CHANGED'],
  [
    'the server changes',
    testSessionOf('alice', { environment: { baseUrl: 'https://other.test', revision: 1 } }),
    'ENVIRONMENT_CHANGED',
  ],
])('an accepted payment is stored although %s meanwhile', async (_, session, code) => {
  const { engine, device, scope, options, waits, stagesOf } = setUp();
  const answer = waits.hold('answer to transfer');
  const paying = engine.confirm(scope, testDraft, options);
  await new Promise((resolve) => setTimeout(resolve));
  device.session = session;
  answer();
  await expect(paying).rejects.toMatchObject({ code });
  device.session = scope.session;
  expect(await stagesOf()).toEqual(['ACCEPTED']);
});

test('a Token without a proper name leaves the list readable', async () => {
  const { engine, scope, options, stagesOf } = setUp();
  await engine.confirm(scope, testDraft, { ...options, tokenName: 17 as unknown as string });
  expect(await stagesOf()).toEqual(['ACCEPTED']);
});

test('who declines to prove that they pay keeps a record, and pays nothing', async () => {
  const { engine, server, scope, options } = setUp();
  const declined = { ...options, authorize: async () => false };
  expect(await engine.confirm(scope, testDraft, declined)).toMatchObject({ stage: 'PREPARED' });
  expect(await engine.confirm(scope, testOrderDraft, declined)).toMatchObject({
    stage: 'ORDER_READY',
    order: { targetAddress: testCafe.walletAddress, channel: 'QR' },
  });
  expect(server.operations).toEqual([]);

  const refuses = { authorize: options.authorize };
  await expect(engine.confirm(scope, testDraft, refuses)).rejects.toMatchObject({
    code: 'UNRESOLVED_INTENT',
  });
  expect(await engine.list(scope)).toHaveLength(2);
});

test('a payment whose end nobody has seen is asked about once, one that was given up is not', async () => {
  const { engine, server, scope, options, stagesOf } = setUp();
  const asked = options.acknowledgeUnresolved;
  const pay = (cents: number, more: Partial<WalletTransferOptions> = {}) =>
    engine.confirm(scope, { ...testDraft, amountCents: String(cents) }, { ...options, ...more });
  const [first, second, open] = [await pay(100), await pay(200), await pay(300)];
  const givenUp = await pay(400, { authorize: async () => false });

  server.operations[0]!.status = 'SUCCEEDED';
  server.operations[1]!.status = 'FAILED';
  const arrived = { ...first, stage: 'TERMINAL', terminalStatus: 'SUCCEEDED' };
  const failed = { ...second, stage: 'TERMINAL', terminalStatus: 'FAILED' };
  expect(await engine.listUnresolved(scope)).toEqual([failed, open, givenUp]); // maybe on its way
  jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 6 * 60_000);
  expect(await engine.listUnresolved(scope)).toEqual([failed, open]);
  const last = await pay(500);
  expect(asked).toHaveBeenLastCalledWith([arrived, failed, open]); // so the question can tell
  expect(await stagesOf()).toEqual(['TERMINAL', 'TERMINAL', 'ACCEPTED', 'PREPARED', 'ACCEPTED']);
  await pay(600);
  expect(asked).toHaveBeenLastCalledWith([open, last]);
  jest.restoreAllMocks();
});

test('an issuer who is paid elsewhere now is confirmed first, each time', async () => {
  const { engine, server, scope, options } = setUp();
  server.cafeWallet = testAddress(0xcafe2);
  const draft = { ...testOrderDraft, recipientOrigin: 'DEFAULT_ISSUER' as const };
  options.reconfirmReceiver.mockResolvedValueOnce(false);
  const record = await engine.confirm(scope, draft, options);
  expect(record).toMatchObject({ stage: 'ORDER_READY', order: { channel: 'ORDER' } });
  expect(options.authorize).not.toHaveBeenCalled();

  await engine.retry(scope, record.idempotencyKey, options);
  expect(options.reconfirmReceiver).toHaveBeenCalledTimes(2);
  expect(server.operations).toMatchObject([{ targetAddress: server.cafeWallet }]);
});

test.each([
  [{ userId: testPeople.bob.userId }],
  [{ merchantId: testUuid(1) }],
  [{ idempotencyKey: testUuid(1) }],
  [{ requestFingerprint: `v1:${'A'.repeat(64)}` }],
  [{ tokenAddress: testAddress(1) }],
  [{ amount: '12.50' }],
  [{ paymentChannel: 'ORDER' }],
  [{ targetWalletAddress: testAddress(1) }],
])('an order with %j is not the one that was asked for', async (change) => {
  const { engine, server, scope, options, stagesOf } = setUp();
  server.bend = (_, answer) => ({ ...answer, data: { ...answer.data, ...change } });
  await expect(engine.confirm(scope, testOrderDraft, options)).rejects.toMatchObject({
    code: 'ORDER_BINDING_MISMATCH',
  });
  expect(await stagesOf()).toEqual(['PREPARED']);
});

test.each([
  [{ code: 1 }, 'REQUEST_REJECTED'],
  [{ data: null }, 'INVALID_RESPONSE'],
  [{ data: { operationId: '', status: 'QUEUED' } }, 'INVALID_RESPONSE'],
  [{ data: { operationId: 'op-1', status: 'QUEUED' } }, 'ACCEPTANCE_UNCERTAIN'],
])('a payment answered with %j stays open', async (change, code) => {
  const { engine, server, scope, options, stagesOf } = setUp();
  server.bend = (_, answer) => ({ ...answer, ...change });
  await expect(engine.confirm(scope, testDraft, options)).rejects.toMatchObject({ code });
  expect(await stagesOf()).toEqual(['PREPARED']);
});

test.each([
  [{ status: 'SUCCEEDED' }, 'SUCCEEDED'],
  [{ status: 'CANCELLED' }, 'FAILED'],
  [{ status: 'PROCESSING' }, undefined],
  [{ status: 'SUCCEEDED', verified: 'true' }, undefined],
  [{ status: 'SUCCEEDED', operationId: testUuid(1) }, undefined],
  [{ status: 'SUCCEEDED', amountCents: '1251' }, undefined],
])('a check answered with %j settles it as %s', async (change, terminalStatus) => {
  const { engine, server, scope, options } = setUp();
  const { idempotencyKey } = await engine.confirm(scope, testDraft, options);
  server.bend = (_, answer) => ({ ...answer, data: { ...answer.data, ...change } });
  const record = await engine.reconcile(scope, idempotencyKey);
  expect(record.terminalStatus).toBe(terminalStatus);
  expect(record.stage).toBe(terminalStatus ? 'TERMINAL' : 'ACCEPTED');
});
