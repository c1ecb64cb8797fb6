import { createWaits } from '@/session/session.testing';

import { createTestPayments, testChatTransfer, testSessionOf, testUuid } from '../payments.testing';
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

  // Bought again while the first is still on its way: the first one comes back.
  expect(await pay(gift)).toEqual(record);
  expect(options.authorize).toHaveBeenCalledTimes(1);
  const { operationId } = record;
  expect([...server.messages]).toEqual([
    [`direct-transfer:${operationId}`, `${testChatTransfer.roomId} ${operationId}`],
  ]);

  server.operations[0]!.status = 'SUCCEEDED';
  expect((await pay(gift)).idempotencyKey).not.toBe(record.idempotencyKey);
  expect((await engine.list(session)).map(({ stage }) => stage)).toEqual(['TERMINAL', 'ACCEPTED']);
});

test('a double tap pays once, however soon the first payment is settled', async () => {
  const { server, engine, session, options } = setUp();
  const withoutPin = { ...options, authorize: server.letPass };
  server.bend = (_, answer) => {
    server.operations.forEach((operation) => (operation.status = 'SUCCEEDED'));
    return answer;
  };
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

  expect(await pay({ note: '  ' })).toMatchObject({ messageState: 'SENT' });
  expect(server.operations).toHaveLength(1);
  expect(options.acknowledgeUnresolved).not.toHaveBeenCalled();
  expect(options.authorize).toHaveBeenCalledTimes(2);
});

test('a success that nobody has seen is shown before an equal payment is made', async () => {
  const { server, waits, pay } = setUp();
  waits.break('message');
  const first = await pay();
  expect(first).toMatchObject({ stage: 'ACCEPTED', messageState: 'PENDING' });
  waits.repair();

  server.operations[0]!.status = 'SUCCEEDED';
  expect(await pay()).toMatchObject({ ...first, stage: 'TERMINAL', terminalStatus: 'SUCCEEDED' });
  expect(server.operations).toHaveLength(1);
  expect((await pay()).idempotencyKey).not.toBe(first.idempotencyKey);
});

test('nothing is stored before the person has proved that they pay', async () => {
  const { engine, session, options, pay } = setUp();
  options.authorize.mockResolvedValueOnce('');
  await expect(pay()).rejects.toMatchObject({ code: 'AUTHORIZATION_CANCELLED' });
  expect(await engine.list(session)).toEqual([]);
});

test('other open payments are asked about, but only those of this server', async () => {
  const { device, engine, session, options, pay } = setUp();
  await pay();
  options.acknowledgeUnresolved.mockResolvedValueOnce(false);
  await expect(pay({ amount: '3' })).rejects.toMatchObject({ code: 'UNRESOLVED_INTENT' });
  expect(options.acknowledgeUnresolved.mock.calls).toEqual([[await engine.list(session)]]);

  const environment = { baseUrl: 'https://other.example.test', revision: 1 };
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

test('a payment that has ended meanwhile is not asked about', async () => {
  const { server, waits, options, pay } = setUp();
  await pay();
  server.operations[0]!.status = 'SUCCEEDED';
  await pay({ amount: '3' });
  expect(options.acknowledgeUnresolved).not.toHaveBeenCalled();

  waits.break('message');
  await pay({ amount: '4' }); // asks about the one that is still open
  waits.repair();
  for (const operation of server.operations) operation.status = 'SUCCEEDED';
  await pay({ amount: '5' }); // and about one whose success nobody has seen
  expect(options.acknowledgeUnresolved.mock.calls).toMatchObject([
    [[{ amountCents: '300' }]],
    [[{ amountCents: '400' }]],
  ]);
});

test('an accepted payment is stored although another account signs in meanwhile', async () => {
  const { device, engine, session, waits, pay } = setUp();
  const answer = waits.hold('answer to chat transfer');
  const paying = pay();
  await new Promise((resolve) => setTimeout(resolve));
  device.session = testSessionOf('bob');
  answer();
  await expect(paying).rejects.toMatchObject({ code: 'SESSION_CHANGED' });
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
  await jest.advanceTimersByTimeAsync(900);
  expect(isPaid).toBe(false);
  await jest.advanceTimersByTimeAsync(200);
  expect(await paying).toMatchObject({ stage: 'ACCEPTED', messageState: 'PENDING' });
  await jest.advanceTimersByTimeAsync(60_000);
  expect(await next).toMatchObject({ stage: 'ACCEPTED' });
  jest.useRealTimers();
});
