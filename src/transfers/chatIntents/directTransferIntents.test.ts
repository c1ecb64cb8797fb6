/*
 * Runs the payment engine against a test server and device, and checks what the server has taken,
 * what the room was told and what the person was asked. Steps such as the request, its answer, the
 * message or a write can be broken or held by name. Each test builds its own engine, but lock and
 * turn count live in the engine's module and are shared between them: a call for alice that never
 * ended would hold up the tests after it.
 */
import { apiError } from '@/services/api/apiError';
import { createWaits } from '@/session/session.testing';

import { createTestPayments, testChatTransfer, testSessionOf, testUuid } from '../payments.testing';
import type { DirectTransferIntentRecord } from './directIntentFormat';
import type { DirectTransferConfirmOptions } from './types';

function setUp() {
  const waits = createWaits();
  const payments = createTestPayments({ pause: waits.pause });
  const { server, device, directTransferIntents: engine } = payments;
  const session = testSessionOf('alice');
  const options = {
    authorize: jest.fn(server.issueProof),
    acknowledgeUnresolved: jest.fn(async (): Promise<boolean> => true),
  } satisfies DirectTransferConfirmOptions;
  const pay = (change = {}) => engine.confirm(session, { ...testChatTransfer, ...change }, options);
  return { waits, server, device, engine, session, options, pay };
}

test('a gift is paid once, and the room is told once', async () => {
  const { server, engine, session, options, pay } = setUp();
  const gift = { kind: 'GIFT', cardTheme: 'birthday', blessingMessage: ' Enjoy! ' };
  const record = await pay(gift);
  expect(record).toMatchObject({ stage: 'ACCEPTED', messageState: 'SENT' });
  expect(await engine.retryMessage(session, record.idempotencyKey)).toEqual(record);

  const { operationId } = record;
  expect([...server.messages]).toEqual([
    [`direct-transfer:${operationId}`, `${testChatTransfer.roomId} ${operationId}`],
  ]);

  // Once more while the first is still on its way: only on purpose. Anything else needs no question.
  options.acknowledgeUnresolved.mockResolvedValueOnce(false);
  // An accepted payment that is equal is asked about even if the room was told of it.
  await expect(pay(gift)).rejects.toMatchObject({ code: 'UNRESOLVED_INTENT' });
  expect(options.acknowledgeUnresolved.mock.calls).toEqual([[[record]]]);
  await pay({ amount: '3' });
  expect(options.acknowledgeUnresolved).toHaveBeenCalledTimes(1);

  for (const operation of server.operations) operation.status = 'SUCCEEDED';
  // Open payments are settled first. The first gift is then finished and told of, so an equal one
  // needs no question and gets a new key.
  expect((await pay(gift)).idempotencyKey).not.toBe(record.idempotencyKey);
  expect(options.acknowledgeUnresolved).toHaveBeenCalledTimes(1);
  const stages = (await engine.list(session)).map(({ stage }) => stage);
  expect(stages).toEqual(['TERMINAL', 'TERMINAL', 'ACCEPTED']);
});

test('a double tap pays once, however soon the first payment is settled', async () => {
  const { server, engine, session, options } = setUp();
  const withoutPin = { ...options, authorize: server.letPass };
  // The operation succeeds as soon as an answer passes, so the second call finds no open payment
  // to go on with. Only the turns can stop it.
  server.bend = (_, answer) => {
    server.operations.forEach((operation) => (operation.status = 'SUCCEEDED'));
    return answer;
  };
  // Both turns are taken before either call waits. With turns 7 and 8 the first payment is marked
  // as visible after 8, and as 8 >= 8 the second call gets it back instead of paying.
  const [first, second] = await Promise.all([
    engine.confirm(session, testChatTransfer, withoutPin),
    engine.confirm(session, { ...testChatTransfer }, withoutPin),
  ]);
  expect(second.idempotencyKey).toBe(first.idempotencyKey);
  expect(server.operations).toHaveLength(1);
});

test('after a lost answer the same payment goes out under the same key', async () => {
  const { server, engine, session, options, waits, pay } = setUp();
  waits.break('answer to chat transfer');
  await expect(pay()).rejects.toMatchObject({ code: 'ACCEPTANCE_UNCERTAIN' });
  waits.repair();
  expect(await engine.list(session)).toMatchObject([{ stage: 'PREPARED' }]);

  const locked = apiError('', 'PAYMENT_PIN_LOCKED');
  options.authorize.mockRejectedValueOnce(locked); // which says nothing about the first request
  // This attempt fails before its request, yet the error has to speak of the earlier one; the real
  // cause is kept as reason.
  await expect(pay()).rejects.toMatchObject({ code: 'ACCEPTANCE_UNCERTAIN', reason: locked });

  // A blank note is dropped, so the fingerprint is the same and the stored key is used again.
  expect(await pay({ note: '  ' })).toMatchObject({ messageState: 'SENT' });
  expect(server.operations).toHaveLength(1);
  expect(options.acknowledgeUnresolved).not.toHaveBeenCalled();
  expect(options.authorize).toHaveBeenCalledTimes(3);
});

test('a payment in doubt isn’t called unpaid because the storage is full', async () => {
  const { server, device, session, options, waits, pay } = setUp();
  waits.break('answer to chat transfer');
  await expect(pay()).rejects.toMatchObject({ code: 'ACCEPTANCE_UNCERTAIN' });
  waits.repair();
  waits.break('write');
  await expect(pay()).rejects.toMatchObject({
    code: 'ACCEPTANCE_UNCERTAIN',
    reason: { code: 'INTENT_NOT_SAVED' },
  });
  // Another amount is a new payment with no earlier request, so the storage error itself comes
  // through.
  await expect(pay({ amount: '3' })).rejects.toMatchObject({ code: 'INTENT_NOT_SAVED' });
  waits.repair();
  options.authorize.mockImplementationOnce(async () => {
    device.session = null; // it can't be read
    return 'proof';
  });
  await expect(pay()).rejects.toMatchObject({ code: 'ACCEPTANCE_UNCERTAIN' });
  device.session = session;
  expect(await pay()).toMatchObject({ stage: 'ACCEPTED' });
  expect(server.operations).toHaveLength(1);
});

test('a payment that was only noted down when the session got lost isn’t in doubt', async () => {
  const { server, device, engine, session, pay } = setUp();
  const write = device.stored.set.bind(device.stored);
  // The session is lost during the very write that notes the payment as in doubt. The check after
  // it fails before the request, so the note is taken back to REFUSED.
  device.stored.set = (key, value) => {
    device.session = null;
    return write(key, value);
  };
  await expect(pay()).rejects.toThrow();
  device.stored.set = write;
  device.session = session;
  expect(await engine.list(session)).toMatchObject([{ attempts: 'REFUSED' }]);
  // A refused payment is taken up again with its key, hence one record and one operation.
  await pay();
  expect(await engine.list(session)).toHaveLength(1);
  expect(server.operations).toHaveLength(1);
});

test('a payment that no message tells of is shown before an equal one, and before others once', async () => {
  const { server, options, waits, pay } = setUp();
  const asked = options.acknowledgeUnresolved;
  const first = { amountCents: '1250', messageState: 'PENDING' };
  waits.break('message');
  expect(await pay()).toMatchObject({ ...first, stage: 'ACCEPTED' });
  waits.repair();

  // The question about the untold payment also marks it as seen, so the 4 that follows isn't held
  // up by it.
  await pay({ amount: '3' });
  await pay({ amount: '4' });
  expect(asked.mock.calls).toMatchObject([[[first]]]);
  // Equal and still accepted, it is asked about although it was seen.
  await pay();
  expect(asked).toHaveBeenCalledTimes(2);

  waits.break('message');
  await pay({ amount: '5' });
  waits.repair();
  for (const operation of server.operations) operation.status = 'SUCCEEDED';
  await pay({ amount: '6' }); // it has arrived, says the server
  expect(asked).toHaveBeenCalledTimes(2);
  // Once settled, an untold payment matters only to one with the same recipient, token and amount:
  // 6 passes without a question, 5 doesn't.
  await pay({ amount: '5' });
  expect(asked).toHaveBeenLastCalledWith([
    expect.objectContaining({ amountCents: '500', terminalStatus: 'SUCCEEDED' }),
  ]);
  await pay({ amount: '5' });
  expect(asked).toHaveBeenCalledTimes(4); // that one is still on its way
});

const refusing = (status: number, code?: string) => () => {
  throw apiError(code ?? 'Not now', code, status);
};

test('a refused payment keeps nobody from paying, and an equal one uses its key again', async () => {
  const { server, engine, session, options, pay } = setUp();
  server.refuse = refusing(400, 'GIFT_INSUFFICIENT_BALANCE');
  await expect(pay()).rejects.toMatchObject({ code: 'GIFT_INSUFFICIENT_BALANCE' });
  server.refuse = () => {};
  await pay({ amount: '3' });
  const { idempotencyKey } = await pay();
  expect((await engine.list(session))[0]).toMatchObject({ idempotencyKey, stage: 'ACCEPTED' });
  expect(options.acknowledgeUnresolved).not.toHaveBeenCalled();
});

test('after a lost answer only a late refusal of the payment itself ends the doubt', async () => {
  const { server, engine, session, options, waits, pay } = setUp();
  // Here the request itself is lost, which the engine can't tell from a lost answer.
  waits.break('chat transfer');
  await expect(pay()).rejects.toMatchObject({ code: 'ACCEPTANCE_UNCERTAIN' });
  waits.repair();
  const [{ idempotencyKey }] = (await engine.list(session)) as [DirectTransferIntentRecord];
  const retry = () => engine.retryMoney(session, idempotencyKey, options);

  // So soon after, the first request could still arrive, so this no settles nothing.
  server.refuse = refusing(404, 'GIFT_TOKEN_NOT_FOUND');
  await expect(retry()).rejects.toMatchObject({ code: 'ACCEPTANCE_UNCERTAIN' });
  const now = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 6 * 60_000);
  // A 429 without a code turns away the attempt and says nothing of the payment.
  server.refuse = refusing(429);
  await expect(retry()).rejects.toMatchObject({ code: 'ACCEPTANCE_UNCERTAIN' });
  await pay({ amount: '3' }).catch(() => {});
  expect(options.acknowledgeUnresolved).toHaveBeenCalledTimes(1);

  server.refuse = refusing(404, 'GIFT_TOKEN_NOT_FOUND');
  // This comes at the same mocked moment as the 429, so a retry that was turned away hasn't
  // started the wait anew.
  await expect(retry()).rejects.toMatchObject({ code: 'GIFT_TOKEN_NOT_FOUND' });
  server.refuse = () => {};
  await pay({ amount: '4' });
  // Neither payment is in doubt now: a 429 to a first attempt, as the 3 met, leaves none.
  expect(options.acknowledgeUnresolved).toHaveBeenCalledTimes(1);
  now.mockRestore();
});

test('nothing is stored before the person has proved that they pay', async () => {
  const { engine, session, options, pay } = setUp();
  // An empty proof counts as cancelled, and that is checked before the first write.
  options.authorize.mockResolvedValueOnce('');
  await expect(pay()).rejects.toMatchObject({ code: 'AUTHORIZATION_CANCELLED' });
  expect(await engine.list(session)).toEqual([]);
});

test('payments in doubt are asked about, but only those of this server', async () => {
  const { device, engine, session, options, waits, pay } = setUp();
  waits.break('answer to chat transfer');
  await expect(pay()).rejects.toMatchObject({ code: 'ACCEPTANCE_UNCERTAIN' });
  waits.repair();
  options.acknowledgeUnresolved.mockResolvedValueOnce(false);
  await expect(pay({ amount: '3' })).rejects.toMatchObject({ code: 'UNRESOLVED_INTENT' });
  // The list is unchanged by the no: a new payment is only begun after a yes.
  expect(options.acknowledgeUnresolved.mock.calls).toEqual([[await engine.list(session)]]);

  const environment = { baseUrl: 'https://other.example.test', revision: 1 };
  // The same account has one store for all servers, so the list below holds both, while confirm
  // looks at those of its own server only.
  const elsewhere = testSessionOf('alice', { environment });
  device.session = elsewhere;
  await engine.confirm(elsewhere, testChatTransfer, options);
  expect(options.acknowledgeUnresolved).toHaveBeenCalledTimes(1);
  const [first, second] = await engine.list(elsewhere);
  expect([first?.backend, second?.backend]).toEqual([
    session.environment.baseUrl,
    environment.baseUrl,
  ]);
  await expect(engine.reconcile(elsewhere, first!.idempotencyKey)).rejects.toMatchObject({
    code: 'ENVIRONMENT_CHANGED',
  });
});

test('an accepted payment is given back although another account signs in meanwhile', async () => {
  const { device, engine, session, waits, pay } = setUp();
  const answer = waits.hold('answer to chat transfer');
  const paying = pay();
  // Lets the payment run up to the held answer. If the account changed earlier, the request
  // wouldn't go out.
  await new Promise((resolve) => setTimeout(resolve));
  device.session = testSessionOf('bob');
  answer();
  expect(await paying).toMatchObject({ stage: 'ACCEPTED', messageState: 'PENDING' });
  device.session = session;
  const [record] = await engine.list(session);
  expect(record).toMatchObject({ stage: 'ACCEPTED', messageState: 'PENDING' });
  expect(await engine.retryMessage(session, record!.idempotencyKey)).toMatchObject({
    messageState: 'SENT',
  });
});

test.each([
  [{ code: 1 }],
  [{ data: {} }],
  [{ data: { operationId: 17 } }], // stored as it came, it would make the whole list unreadable
])('a payment answered with %j stays open', async (change) => {
  const { server, engine, session, pay } = setUp();
  server.bend = (_, answer) => ({ ...answer, ...change });
  // The answer is judged after the request has succeeded, so nothing is saved and the record keeps
  // the doubt noted before it.
  await expect(pay()).rejects.toMatchObject({ code: 'ACCEPTANCE_UNCERTAIN' });
  expect(await engine.list(session)).toMatchObject([{ stage: 'PREPARED', messageState: 'NONE' }]);
});

test.each([
  [{ amountCents: '1251' }],
  [{ verified: false }],
  [{ tokenAddress: testUuid(1) }],
  [{ presentation: { kind: 'GIFT' } }],
  [{ presentation: { kind: 'TRANSFER', note: 'Another' } }],
])('no message tells of a payment that the server knows with %j', async (change) => {
  const { server, engine, session, pay } = setUp();
  server.bend = (name, answer) =>
    name === 'chat verification' ? { ...answer, data: { ...answer.data, ...change } } : answer;
  const record = await pay({ note: 'Lunch' });
  expect(record.messageState).toBe('PENDING');
  server.operations[0]!.status = 'SUCCEEDED';
  // The status is final, but an answer that doesn't match proves nothing and the payment stays
  // open.
  expect(await engine.reconcile(session, record.idempotencyKey)).toEqual(record);
  expect(server.messages.size).toBe(0);
});

test('a silent chat server gives way to the next payment', async () => {
  const { waits, pay } = setUp();
  jest.useFakeTimers();
  waits.hold('message'); // for ever
  const paying = pay();
  const next = pay({ amount: '3' });
  await jest.advanceTimersByTimeAsync(59_000);
  let isPaid = false;
  void paying.then(() => (isPaid = true));
  // The limit is 60 s: looked at after 59.9 s and again after 60.1 s.
  await jest.advanceTimersByTimeAsync(900);
  expect(isPaid).toBe(false);
  await jest.advanceTimersByTimeAsync(200);
  expect(await paying).toMatchObject({ stage: 'ACCEPTED', messageState: 'PENDING' });
  // The second payment starts once the first lets go, and waits a minute for its own message: it
  // ends at about 120 s, and the clock gets to 120.1 s.
  await jest.advanceTimersByTimeAsync(60_000);
  expect(await next).toMatchObject({ stage: 'ACCEPTED' });
  jest.useRealTimers();
});
