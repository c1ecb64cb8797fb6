/*
 * Plays whole payments through the engine against a test server, with one person, a device whose
 * session can be swapped, and named steps that can be broken or held. Most tests follow one
 * pattern: confirm a payment while something goes wrong, repair it, then look again by retry,
 * reconcile or the search for an equal payment. What counts at the end is how many operations the
 * server has and what stage the record is in. Together they hold the engine to two promises:
 * nothing is paid twice, and a payment in doubt is never reported as unpaid.
 */
import { apiError } from '@/services/api/apiError';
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
import type { WalletTransferOptions } from './types';
import { walletTransferScope } from './walletTransferScope';

/**
 * Everything is made anew for each test, so no payment or broken step leaks into the next. The
 * options agree to every question, and a test overrides only the answer it is about.
 */
function setUp() {
  const waits = createWaits();
  // The engine's surroundings pause at named steps through this, which is how `break` and `hold`
  // reach into the middle of a payment.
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

// The second draft is a copy, so the taps can only be joined by what they contain and not by
// object identity. The person is asked once, for "12.50", though the draft says 1250 cents.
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
  // The server carries the payment out and only its answer is lost, so the record stays PREPARED
  // while an operation exists. The test after this one breaks the request itself, where no
  // operation exists.
  waits.break('answer to transfer');
  await expect(engine.confirm(scope, testDraft, options)).rejects.toThrow('ACCEPTANCE_UNCERTAIN');
  waits.repair();
  expect(await stagesOf()).toEqual(['PREPARED']);

  const earlier = await findRetryableWalletIntent(engine, scope, testDraft);
  expect(earlier).toMatchObject({ stage: 'ACCEPTED', operationId: server.operations[0]?.id });
  // Retrying what is already accepted gives the record back without asking for another proof,
  // hence the single authorization below.
  expect(await engine.retry(scope, earlier!.idempotencyKey, options)).toEqual(earlier);
  expect(server.operations).toHaveLength(1);
  expect(options.authorize).toHaveBeenCalledTimes(1);
});

test('a request that never arrived goes out again under its own key', async () => {
  const { engine, server, scope, options, waits } = setUp();
  waits.break('transfer');
  await expect(engine.confirm(scope, testDraft, options)).rejects.toThrow('ACCEPTANCE_UNCERTAIN');
  waits.repair();
  const [record] = await engine.list(scope);
  // Uses the key of the stored record. If the first request did arrive after all, the server can
  // recognize the second by that key.
  const retry = () => engine.retry(scope, record!.idempotencyKey, options);
  const locked = apiError('', 'PAYMENT_PIN_LOCKED');
  options.authorize.mockRejectedValueOnce(locked); // which says nothing about the first request
  await expect(retry()).rejects.toMatchObject({ code: 'ACCEPTANCE_UNCERTAIN', reason: locked });
  await retry();
  expect(server.operations).toMatchObject([{ idempotencyKey: record!.idempotencyKey }]);
  // Once for the lost request, once for the locked PIN and once for the retry that went through.
  expect(options.authorize).toHaveBeenCalledTimes(3);
});

// The first request may still have arrived, so every later failure has to keep the code
// ACCEPTANCE_UNCERTAIN, with the new trouble at most as its reason. A plain storage or session
// error would read as if nothing had been paid.
test('a payment in doubt isn’t called unpaid because the storage is full or the session unreadable', async () => {
  const { engine, server, device, scope, options, waits } = setUp();
  waits.break('transfer');
  await expect(engine.confirm(scope, testDraft, options)).rejects.toThrow('ACCEPTANCE_UNCERTAIN');
  waits.repair();
  const [record] = await engine.list(scope);
  const retry = () => engine.retry(scope, record!.idempotencyKey, options);
  waits.break('write');
  await expect(retry()).rejects.toMatchObject({
    code: 'ACCEPTANCE_UNCERTAIN',
    reason: { code: 'INTENT_NOT_SAVED' },
  });
  waits.repair();
  // The session disappears after the proof was given, so this retry fails halfway; the next one
  // finds no session from the beginning.
  options.authorize.mockImplementationOnce(async () => {
    device.session = null;
    return 'proof';
  });
  await expect(retry()).rejects.toMatchObject({ code: 'ACCEPTANCE_UNCERTAIN' });
  await expect(retry()).rejects.toMatchObject({ code: 'ACCEPTANCE_UNCERTAIN' }); // from the start
  device.session = scope.session;

  await retry();
  // Failing to save must not hide an acceptance that is known: the caller gets the accepted record
  // even though it can't be written.
  waits.break('write'); // the server has it, and says so
  expect(await retry()).toMatchObject({ stage: 'ACCEPTED' });
  expect(server.operations).toHaveLength(1);
});

// Both kinds are found by the search, but for different reasons: the unseen one because nobody was
// told, the seen one because it isn't settled yet.
test('a payment that nobody has seen accepted is shown first, one that was seen is asked about', async () => {
  const { engine, server, scope, options } = setUp();
  const look = () => findRetryableWalletIntent(engine, scope, testDraft);
  const { idempotencyKey } = await engine.confirm(scope, testDraft, options);
  const accepted = { idempotencyKey, stage: 'ACCEPTED' };
  expect(await look()).toMatchObject({ ...accepted, isUnseen: true });
  await engine.markSeen(scope, idempotencyKey);
  expect(await look()).toMatchObject(accepted);
  expect(await look()).not.toHaveProperty('isUnseen');

  // The stored record still says ACCEPTED, so the first look asks the server, learns of the
  // success and returns it. By the second look it is settled and seen, and no longer stands in the
  // way of a new payment.
  server.operations[0]!.status = 'SUCCEEDED';
  expect(await look()).toMatchObject({ terminalStatus: 'SUCCEEDED' });
  expect(await look()).toBeNull();
});

// The known payment is older and comes first in the list, so this fails if the search simply
// follows the order of the list.
test('an equal payment in doubt comes before one that is known to be on its way', async () => {
  const { engine, scope, options, waits } = setUp();
  const known = await engine.confirm(scope, testDraft, options);
  await engine.markSeen(scope, known.idempotencyKey);
  waits.break('answer to transfer');
  await expect(engine.confirm(scope, testDraft, options)).rejects.toThrow('ACCEPTANCE_UNCERTAIN');
  waits.repair();
  const [, lost] = await engine.list(scope);
  expect(await findRetryableWalletIntent(engine, scope, testDraft)).toMatchObject({
    idempotencyKey: lost!.idempotencyKey,
  });
});

test('a success that nobody has seen is shown before an equal payment is made', async () => {
  const { engine, server, scope, options } = setUp();
  const { idempotencyKey } = await engine.confirm(scope, testDraft, options);
  server.operations[0]!.status = 'SUCCEEDED';
  // The record becomes TERMINAL but keeps its unseen mark, because reconciling doesn't count as
  // showing. Without that mark the search would skip it and an equal payment could be made.
  await engine.reconcile(scope, idempotencyKey); // its page was left before the answer
  const look = () => findRetryableWalletIntent(engine, scope, testDraft);
  expect(await look()).toMatchObject({ idempotencyKey, terminalStatus: 'SUCCEEDED' });
  await engine.markSeen(scope, idempotencyKey);
  expect(await look()).toBeNull();
});

// The money is on its way whatever happens to the session, so the acceptance has to be returned
// and also stored for the account that paid.
test.each([
  ['another account signs in', testSessionOf('bob')],
  [
    'the server changes',
    testSessionOf('alice', { environment: { baseUrl: 'https://other.test', revision: 1 } }),
  ],
  ['the session can’t be read', null],
])('an accepted payment is given back although %s meanwhile', async (_, session) => {
  const { engine, device, scope, options, waits, stagesOf } = setUp();
  const answer = waits.hold('answer to transfer');
  const paying = engine.confirm(scope, testDraft, options);
  // A timer runs only after the pending promises, which lets the payment get as far as the held
  // answer before the session is swapped.
  await new Promise((resolve) => setTimeout(resolve));
  device.session = session;
  answer();
  expect(await paying).toMatchObject({ stage: 'ACCEPTED' });
  // The first account is put back before its list is read.
  device.session = scope.session;
  expect(await stagesOf()).toEqual(['ACCEPTED']);
});

// The format refuses a record whose name isn't text, and one refused record makes all of them
// unreadable. So the number must not get into the store; the cast only gets it past the compiler.
test('a Token without a proper name leaves the list readable', async () => {
  const { engine, scope, options, stagesOf } = setUp();
  await engine.confirm(scope, testDraft, { ...options, tokenName: 17 as unknown as string });
  expect(await stagesOf()).toEqual(['ACCEPTED']);
});

test('who declines to prove that they pay keeps a record, and pays nothing', async () => {
  const { engine, server, scope, options } = setUp();
  const declined = { ...options, authorize: async () => false };
  expect(await engine.confirm(scope, testDraft, declined)).toMatchObject({ stage: 'PREPARED' });
  // An order is created at the server before the proof is asked for, so declining leaves it
  // ORDER_READY, whereas a transfer is still PREPARED.
  expect(await engine.confirm(scope, testOrderDraft, declined)).toMatchObject({
    stage: 'ORDER_READY',
    order: { targetAddress: testCafe.walletAddress, channel: 'QR' },
  });
  expect(server.operations).toEqual([]);

  // Another amount makes it another payment, so neither of the two records above is taken up
  // again.
  await engine.confirm(scope, { ...testDraft, amountCents: '300' }, options);
  expect(options.acknowledgeUnresolved).not.toHaveBeenCalled(); // nothing of them was ever sent
  expect(server.operations).toHaveLength(1);
});

// A renewed token is still the same person at the same server. The first proof ends with
// SESSION_CHANGED, and the engine asks again with the session of revision 2 instead of giving up.
test('a renewal of the session in the middle of a payment changes nothing about it', async () => {
  const { engine, device, server, scope, options } = setUp();
  const renew = (revision: number) => (device.session = testSessionOf('alice', { revision }));
  const asked: number[] = [];
  const record = await engine.confirm(scope, testDraft, {
    ...options,
    async authorize({ session }, request) {
      asked.push(session.revision);
      if (asked.length === 2) return server.issueProof(request);
      renew(2); // ends the proof
      throw apiError('', 'SESSION_CHANGED');
    },
  });
  expect(record.stage).toBe('ACCEPTED');
  expect(asked).toEqual([1, 2]);

  // Here the renewal comes later, when the proof has been given and the payment is reaching the
  // server.
  server.beforePayment = () => renew(3);
  const next = await engine.confirm(scope, { ...testDraft, amountCents: '300' }, options);
  expect(next.stage).toBe('ACCEPTED');
});

test('payments that may have been made are asked about, and only until somebody has seen them', async () => {
  const { engine, server, scope, options, waits } = setUp();
  const asked = options.acknowledgeUnresolved;
  const pay = (cents: number) =>
    engine.confirm(scope, { ...testDraft, amountCents: String(cents) }, options);
  // Verification is broken too, so that no check can clear up this payment or an earlier one while
  // it is being lost.
  async function lose(cents: number, what: string) {
    waits.break('verification');
    waits.break(what);
    await expect(pay(cents)).rejects.toThrow();
    waits.repair();
  }
  await lose(100, 'answer to transfer');
  await lose(200, 'answer to transfer');
  await lose(300, 'answer to transfer');
  await lose(400, 'transfer');
  const seen = await pay(500);
  await engine.markSeen(scope, seen.idempotencyKey);
  await lose(600, 'answer to transfer');
  await lose(700, 'transfer');
  // Forgets the questions asked during the preparation, so that the calls below belong to the
  // payment of 800 alone.
  asked.mockClear();

  // The last operation is the one of 600, as the request for 700 never reached the server.
  server.operations.at(-1)!.status = 'SUCCEEDED';
  const arrived = { draft: { amountCents: '600' }, terminalStatus: 'SUCCEEDED' };
  const lost = [{ draft: { amountCents: '400' } }, { draft: { amountCents: '700' } }];
  // 600 has been found settled and is missing here, yet the question before the next payment
  // includes it, because nobody has seen that it arrived.
  expect(await engine.listUnresolved(scope)).toMatchObject(lost); // maybe on their way
  await pay(800);
  expect(asked.mock.calls).toMatchObject([[[lost[0], arrived, lost[1]]]]); // so the question can tell

  // Six minutes later a request for 400 or 700 can't be on its way any more, so both drop out. The
  // payment of 800 was accepted but not shown to anybody, and stays.
  jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 6 * 60_000);
  expect(await engine.listUnresolved(scope)).toMatchObject([{ draft: { amountCents: '800' } }]);
  const verify = jest.spyOn(server.endpoints, 'verifyWalletOperation');
  await engine.listUnresolved(scope);
  expect(verify).not.toHaveBeenCalledWith(expect.objectContaining({ amountCents: '700' }));
  jest.restoreAllMocks();
});

// The server refused the very first attempt, so it is certain that nothing was paid. The refusal
// reaches the caller as the same error object, and the record neither turns up in the search nor
// leads to a question.
test('a payment that the server has refused is over, until an equal one uses its key again', async () => {
  const { engine, server, scope, options } = setUp();
  const refusal = apiError('source wallet balance is insufficient', 'INSUFFICIENT_BALANCE', 400);
  const refuse = () => {
    throw refusal;
  };
  server.refuse = refuse;
  await expect(engine.confirm(scope, testDraft, options)).rejects.toBe(refusal);
  await expect(engine.confirm(scope, testOrderDraft, options)).rejects.toBe(refusal);
  server.refuse = () => {};
  const [refused] = await engine.list(scope);
  expect(refused).toMatchObject({ stage: 'PREPARED', attempts: 'REFUSED' });
  expect(await findRetryableWalletIntent(engine, scope, testDraft)).toBeNull();
  expect(await engine.listUnresolved(scope)).toEqual([]);

  const paid = await engine.confirm(scope, testDraft, options);
  // The refused record is taken up again under its old key instead of a second one being stored
  // beside it.
  expect(paid).toMatchObject({ idempotencyKey: refused!.idempotencyKey, stage: 'ACCEPTED' });
  expect(options.acknowledgeUnresolved).not.toHaveBeenCalled();
});

// The second attempt is turned away with 429, but the first has in fact been paid. With
// verification broken the engine can't know that, so it must call the outcome uncertain; the
// reconcile at the end brings the acceptance to light.
test('a refusal after a lost answer says nothing about the money', async () => {
  const { engine, server, scope, options, waits } = setUp();
  waits.break('answer to transfer');
  await expect(engine.confirm(scope, testDraft, options)).rejects.toThrow();
  const [record] = await engine.list(scope);
  waits.repair();
  waits.break('verification');
  server.refuse = () => {
    throw apiError('Slow down', undefined, 429);
  };
  await expect(engine.retry(scope, record!.idempotencyKey, options)).rejects.toMatchObject({
    code: 'ACCEPTANCE_UNCERTAIN',
  });
  waits.repair();
  server.refuse = () => {};
  expect(await engine.reconcile(scope, record!.idempotencyKey)).toMatchObject({
    stage: 'ACCEPTED',
  });
});

test('an issuer who is paid elsewhere now is confirmed first, each time', async () => {
  const { engine, server, scope, options } = setUp();
  // The server's order now names a wallet other than the one in the draft, which only
  // DEFAULT_ISSUER permits.
  server.cafeWallet = testAddress(0xcafe2);
  const draft = { ...testOrderDraft, recipientOrigin: 'DEFAULT_ISSUER' as const };
  options.reconfirmReceiver.mockResolvedValueOnce(false);
  const record = await engine.confirm(scope, draft, options);
  expect(record).toMatchObject({ stage: 'ORDER_READY', order: { channel: 'ORDER' } });
  expect(options.authorize).not.toHaveBeenCalled();

  await engine.retry(scope, record.idempotencyKey, options);
  // The answer isn't remembered: the retry uses the stored order but asks again, and pays only
  // after the yes.
  expect(options.reconfirmReceiver).toHaveBeenCalledTimes(2);
  expect(server.operations).toMatchObject([{ targetAddress: server.cafeWallet }]);
});

// Each row bends one field of an otherwise matching order. "12.50" is wrong because the answer
// counts in cents, the fingerprint because of its capitals, and the channel and wallet because
// this draft names its recipient. The record stays PREPARED, so nothing of the order is kept.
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

// A malformed answer proves neither success nor refusal. Even a filled operation id doesn't count
// unless it is a UUID, as a record accepted with "op-1" would make the store unreadable.
test.each([
  [{ code: 1 }],
  [{ data: null }],
  [{ data: { operationId: '', status: 'QUEUED' } }],
  [{ data: { operationId: 'op-1', status: 'QUEUED' } }],
])('a payment answered with %j stays open', async (change) => {
  const { engine, server, scope, options, stagesOf } = setUp();
  server.bend = (_, answer) => ({ ...answer, ...change });
  await expect(engine.confirm(scope, testDraft, options)).rejects.toThrow('ACCEPTANCE_UNCERTAIN');
  expect(await stagesOf()).toEqual(['PREPARED']);
});

// Only an answer about this very payment may settle it, so the text "true", another operation or
// one cent more changes nothing. CANCELLED is stored as FAILED, because a record knows just two
// endings, and PROCESSING leaves it ACCEPTED.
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
  // Bent only after the confirmation, so that the payment itself is accepted normally.
  server.bend = (_, answer) => ({ ...answer, data: { ...answer.data, ...change } });
  const record = await engine.reconcile(scope, idempotencyKey);
  expect(record.terminalStatus).toBe(terminalStatus);
  expect(record.stage).toBe(terminalStatus ? 'TERMINAL' : 'ACCEPTED');
});
