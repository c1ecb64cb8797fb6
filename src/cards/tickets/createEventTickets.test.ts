/*
 * Runs createEventTickets against a server made of plain functions, with a real test session for
 * the person. Each test gets its page from setUp, changes the world object to decide what the
 * server answers, calls the page's methods, and then compares the snapshot and the requests in
 * world.sent. A change to world has to be made before the request it is meant for.
 */
import { apiError } from '@/services/api/apiError';
import type { EventTicketPage } from '@/services/api/tickets';
import type { PaymentAuthorizationRequest } from '@/services/api/types';
import { createTestSession } from '@/session/session.testing';

import { createEventTickets } from './createEventTickets';
import { testOrder, testSession, testTicket } from './tickets.testing';

/**
 * A timer fires only after the promise callbacks already queued have run. Needed where there is no
 * promise to await, as after show, or where a request has to be under way first.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve, 0));

/** Ada, and a server that answers with what `world` says. */
async function setUp(opened: Parameters<typeof createEventTickets>[0] = {}) {
  // Signed in before anything is asked: without a session no request goes out, as the last test
  // shows.
  const session = createTestSession();
  await session.signInAs('ada');
  const world = {
    page: [] as EventTicketPage,
    session: testSession(),
    ticket: testTicket({ id: 'one' }),
    /** Everything that reached the server and changes something. */
    sent: [] as unknown[],
    loads: 0,
    proof: 'proof' as string | boolean,
    proven: undefined as PaymentAuthorizationRequest | undefined,
    // Awaited before every answer. Throwing makes the request fail, and a promise that stays open
    // holds the answer back.
    onAnswer: async () => {},
  };
  // The data is picked when the request is made, not when onAnswer has ended, so a page set while
  // an answer is held back comes too late for it.
  const answer = async <T>(data: T) => {
    await world.onAnswer();
    return { code: 0, message: '', data };
  };
  // Noted before onAnswer runs, so a request counts as having arrived even if its answer gets
  // lost. The last argument, the person who asks, is cut off: a claim leaves ['s', { tierId:
  // 'free' }].
  const take = (...request: unknown[]) => {
    world.sent.push(request.slice(0, -1));
    return answer(undefined);
  };
  let keys = 0;
  // Outside openPage, like the counter of keys, so that a second page from the same setUp knows
  // the doubts and keys of the first.
  const remembered = { doubts: new Map(), requestKeys: new Map() };
  const openPage = () =>
    createEventTickets(opened, {
      questions: session.createFinancialRuns(),
      changes: session.createFinancialRuns(),
      server: {
        // An older page is world.ticket alone and has no nextCursor, so one loadOlder reaches the
        // end.
        listEventTickets(cursor) {
          world.loads += 1;
          return answer(cursor ? { items: [world.ticket], paidOrders: [] } : world.page);
        },
        getEventTicket: () => answer(world.ticket),
        getTicketSession: () => answer(world.session),
        claimEventTicket: take,
        reserveEventTicket: take,
        releaseTicketOrder: take,
        payTicketOrder: take,
      },
      // Notes the request before it answers, so world.proven is filled even when the proof is
      // refused.
      async authorize(_, options) {
        world.proven = options?.paymentRequest;
        return world.proof;
      },
      // This clock stands still. The age of a doubt is measured with Date.now and isn't affected.
      readClock: () => 1000,
      newKey: () => `key ${++keys}`,
      ...remembered,
    });
  const tickets = openPage();
  return { session, world, tickets, shown: tickets.getSnapshot, openPage };
}

/**
 * Gives a function, since onAnswer is called anew for each request. With its status 409 this is a
 * clear no, unlike the plain error of a lost connection.
 */
const refuse = (message: string, code?: string) => () =>
  Promise.reject(apiError(message, code, 409));

/**
 * Without a price the tier is claimed; with one, a place is reserved, and that request carries a
 * key whatever the limit.
 */
const free = { id: 'free', name: 'Seat' };
const paid = { id: 'paid', name: 'Stalls', priceCents: '1200' };

test('a request key lives until its request has succeeded', async () => {
  const { world, tickets } = await setUp();
  const { session } = world;
  world.onAnswer = refuse('TICKET_SOLD_OUT');
  await tickets.take(session, paid);
  expect(tickets.getSnapshot().failure).toEqual({ code: 'TICKET_SOLD_OUT', isShown: true });
  await tickets.take(session, { ...paid, id: 'other' });
  // The key for the tier called paid has outlived its refusal, so key 1 is sent again. That
  // success deletes it, and the next place gets key 3, as key 2 went to the other tier.
  world.onAnswer = async () => {};
  await tickets.take(session, paid);
  await tickets.take(session, paid);
  expect(world.sent).toEqual([
    ['s', { tierId: 'paid', requestKey: 'key 1' }],
    ['s', { tierId: 'other', requestKey: 'key 2' }],
    ['s', { tierId: 'paid', requestKey: 'key 1' }],
    ['s', { tierId: 'paid', requestKey: 'key 3' }],
  ]);
  expect(tickets.getSnapshot().tab).toBe('orders');
});

test('a free ticket needs a key only where a person may have several', async () => {
  const { world, tickets } = await setUp();
  await tickets.take(world.session, free);
  await tickets.take({ ...world.session, personLimit: 2 }, free);
  // A key is made for every take, but with a limit of one it isn't sent. The first success used up
  // key 1 unseen, so the second request carries key 2.
  expect(world.sent).toEqual([
    ['s', { tierId: 'free' }],
    ['s', { tierId: 'free', requestKey: 'key 2' }],
  ]);
});

test('the limit per person is told by the session, not by a window', async () => {
  const { world, tickets, shown } = await setUp();
  await tickets.find('s');
  // Only the claim may be refused. The loading that follows has to succeed, because the refusal is
  // dropped only once the session on the page tells of the limit itself.
  let isFirst = true;
  world.onAnswer = async () => {
    if (!isFirst) return;
    isFirst = false;
    throw apiError('TICKET_PERSON_LIMIT', undefined, 409);
  };
  world.session = testSession({ personalAvailability: { issued: 1, remaining: 0 } });
  await tickets.take(shown().session!, free);
  expect(shown()).toMatchObject({ isBusy: false, session: world.session });
  expect(shown().failure).toBeUndefined();
});

test.each([
  ['is in doubt', apiError('', undefined, 502), { code: 'CLAIM_UNKNOWN' }],
  ['says that the network is away', new Error('Away'), { code: 'error', error: new Error('Away') }],
])(
  'a claim whose result can’t be loaded %s, and never gives a second ticket',
  async (_, error, failure) => {
    const { world, tickets, shown } = await setUp();
    // With a limit above one the claim carries its key. Without it, two equal requests would prove
    // nothing about the key being kept.
    const workshop = testSession({ personLimit: 2 });
    let answers = 0;
    // The claim is answer 1 and goes through, the lists are answer 2 and fail. The second take
    // finds a working server again.
    world.onAnswer = async () => {
      if (++answers === 2) throw error;
    };
    await tickets.take(workshop, free);
    expect(shown().failure).toEqual({ ...failure, isShown: true });
    await tickets.take(workshop, free);
    expect(world.sent).toHaveLength(2);
    expect(world.sent[1]).toEqual(world.sent[0]);
  },
);

test.each([
  ['with the proof', 'proof', [['order of o', { authorization: 'proof' }]]],
  ['without one where none is set up', true, [['order of o', { authorization: undefined }]]],
  ['not at all when the PIN is cancelled', false, []],
])('an order is paid %s', async (_, proof, sent) => {
  const { world, tickets, shown } = await setUp();
  world.proof = proof;
  // Five cents become 0.05, the form in which the amount is to be approved.
  await tickets.pay(testOrder({ id: 'o', amountCents: '5' }));
  expect(world.sent).toEqual(sent);
  expect(world.proven).toEqual({
    kind: 'ORDER_PAYMENT',
    key: 'order of o',
    tokenAddress: '0xToken',
    target: '0xCinema',
    amount: '0.05',
  });
  expect(shown().failure).toBeUndefined();
  expect(shown().isBusy).toBe(false);
});

test('a second tap pays nothing more', async () => {
  const { world, tickets } = await setUp();
  world.proof = true;
  const order = testOrder({ id: 'o' });
  // The first call sets isBusy before it waits for anything, so the second finds the page busy and
  // returns without asking for a proof.
  await Promise.all([tickets.pay(order), tickets.pay(order)]);
  expect(world.sent).toHaveLength(1);
});

const held = testOrder({ id: 'o' });
const lost = () => Promise.reject(new Error('No connection'));

// After a lost answer the lists decide. An order that isn't payable and has a paymentOperationId
// counts as paid, a released one gets its own code, and all else stays in doubt.
test.each([
  ['paid', { ...held, status: 'PROCESSING', payable: false, paymentOperationId: 'p' }, undefined],
  ['still waiting for its payment', held, 'PAYMENT_UNKNOWN'],
  ['given up meanwhile', { ...held, status: 'RELEASED', payable: false }, 'order_RELEASED'],
  ['nowhere to be read', undefined, 'PAYMENT_UNKNOWN'],
] as const)('after a lost answer, the order is %s', async (_, order, failure) => {
  const { world, tickets, shown } = await setUp();
  world.onAnswer = async () => {
    // With an order to show, only the payment's answer is lost and the lists load. Without one,
    // loading them fails too, and the page has no list at all.
    if (order) world.onAnswer = async () => {};
    await lost();
  };
  world.page = { items: [], paidOrders: order && [order] };
  await tickets.pay(held);
  expect(shown().failure?.code).toBe(failure);
  expect(shown().list?.orders).toEqual(order && [order]);
  expect(shown().isBusy).toBe(false);
  expect(world.sent).toHaveLength(1);
});

test('a refusal says nothing about an earlier request that may still be on its way', async () => {
  const { world, tickets, shown } = await setUp();
  world.page = { items: [], paidOrders: [held] };
  // Changes the next answer alone, so that the lists read after the payment do arrive.
  const answerOnce = (answer: () => Promise<void>) => {
    world.onAnswer = () => {
      world.onAnswer = async () => {};
      return answer();
    };
  };
  answerOnce(refuse('Balance too low', 'INSUFFICIENT_BALANCE'));
  await tickets.pay(held);
  expect(shown().failure?.code).toBe('TICKET_INSUFFICIENT_BALANCE');
  // The lost answer leaves a doubt under the name of this payment. The refusal in the second round
  // is the same as the one above, but the earlier request could still be carried out, so it no
  // longer counts as the result.
  for (const answer of [lost, refuse('Balance too low', 'INSUFFICIENT_BALANCE')]) {
    answerOnce(answer);
    await tickets.pay(held);
    expect(shown().failure?.code).toBe('PAYMENT_UNKNOWN');
  }
});

test('a token that is renewed meanwhile changes nothing', async () => {
  const { session, world, tickets, shown } = await setUp();
  const gate = Promise.withResolvers<void>();
  world.onAnswer = () => gate.promise;
  // The payment is accepted, so this order needs no paymentOperationId: the lists are asked for
  // proof of it only after a failure.
  world.page = { items: [], paidOrders: [{ ...held, payable: false }] };
  const paying = tickets.pay(held);
  // The payment has to be waiting for its answer before the token is renewed, or the renewal would
  // come before it and not in its middle.
  await settle();
  await session.authStore.refreshSession();
  gate.resolve();
  await paying;
  expect(world.sent).toHaveLength(1);
  expect(shown()).toMatchObject({ isBusy: false, list: { orders: [{ payable: false }] } });
  expect(shown().failure).toBeUndefined();
});

test('a place that was reserved in spite of a lost answer is followed by a new one', async () => {
  const { world, tickets, shown } = await setUp();
  // A new place is found by comparing with the lists from before. Without this load there would be
  // none, and the order below couldn't count as new.
  await tickets.refresh();
  world.onAnswer = async () => {
    world.onAnswer = async () => {};
    await lost();
  };
  world.page = { items: [], paidOrders: [{ ...held, sessionId: 's' }] };
  await tickets.take(world.session, paid);
  expect(shown().tab).toBe('orders');
  expect(shown().failure).toBeUndefined();
  await tickets.take(world.session, paid);
  expect(world.sent).toEqual([
    ['s', { tierId: 'paid', requestKey: 'key 1' }],
    ['s', { tierId: 'paid', requestKey: 'key 2' }],
  ]);
});

test('a place whose reservation may still be on its way is no second one on a page opened anew', async () => {
  const { world, tickets, openPage } = await setUp();
  world.onAnswer = lost;
  await tickets.take(world.session, paid);
  // The first page never got an answer, so its key is still in the shared map, and the server gets
  // the same request twice instead of two reservations.
  await openPage().take(world.session, paid);
  expect(world.sent).toHaveLength(2);
  expect(world.sent[1]).toEqual(world.sent[0]);
});

test('a place that was given up is followed by a new one, also if its reservation was in doubt', async () => {
  const { world, tickets } = await setUp();
  world.onAnswer = lost;
  await tickets.take(world.session, paid);
  world.onAnswer = async () => {};
  // The sessionId has to match: giving up a place deletes this person's keys for that session.
  // Otherwise key 1 would be sent again for a place that is gone.
  await tickets.release({ ...held, sessionId: 's' });
  await tickets.take(world.session, paid);
  expect(world.sent).toEqual([
    ['s', { tierId: 'paid', requestKey: 'key 1' }],
    ['o'],
    ['s', { tierId: 'paid', requestKey: 'key 2' }],
  ]);
});

test('too little of the Token has its own text', async () => {
  const { world, tickets, shown } = await setUp();
  // Loading the lists is refused as well, yet the payment's own clear refusal is what gets told.
  world.onAnswer = refuse('Balance too low', 'INSUFFICIENT_BALANCE');
  await tickets.pay(testOrder({ id: 'o' }));
  expect(shown().failure?.code).toBe('TICKET_INSUFFICIENT_BALANCE');
});

test('older tickets follow, and one that is there already takes its new state in place', async () => {
  const { world, tickets, shown } = await setUp();
  const [one, two] = [testTicket({ id: 'one' }), testTicket({ id: 'two' })];
  world.page = { items: [one, two], nextCursor: 'next', paidOrders: [testOrder({ id: 'o' })] };
  await tickets.refresh();
  // The older page brings the first ticket again, now redeemed. It replaces its earlier self by id
  // and keeps its place, while the order stays although this answer lists none.
  world.ticket = testTicket({ id: 'one', state: 'REDEEMED' });
  await tickets.loadOlder();
  expect(shown().list?.tickets).toEqual([world.ticket, two]);
  expect(shown().list?.orders).toHaveLength(1);
  expect(shown().list?.nextCursor).toBeUndefined();
});

test('tickets and the session that somebody is invited to appear together', async () => {
  const { world, tickets, shown } = await setUp({ invitedSessionId: 's' });
  const seen: boolean[] = [];
  // Notes false for any moment at which there are tickets but no session yet.
  const stop = tickets.subscribe(() => seen.push(!shown().list || !!shown().session));
  tickets.show();
  await settle();
  stop();
  expect(shown()).toMatchObject({ list: { tickets: [] }, session: world.session });
  expect(seen).not.toContain(false);
});

test('tickets show, too, when the session is refused', async () => {
  const { world, tickets, shown } = await setUp({ invitedSessionId: 's' });
  let answers = 0;
  world.onAnswer = async () => {
    // The lists are asked for first and the session second, so only the session is refused here.
    if (++answers === 2) throw apiError('TICKET_INVITATION_REQUIRED');
  };
  tickets.show();
  await settle();
  expect(shown()).toMatchObject({
    list: { tickets: [] },
    failure: { code: 'TICKET_INVITATION_REQUIRED' },
  });
});

test('before there is a list, its own failure opens no window, but an unknown session does', async () => {
  const { world, tickets, shown } = await setUp();
  world.onAnswer = refuse('Closed for the night');
  tickets.show();
  await settle();
  await tickets.refresh();
  expect(shown()).toMatchObject({ readError: { message: 'Closed for the night' }, isBusy: false });
  expect(shown().failure?.isShown).toBe(false);

  // Looking for a session isn't a reading of the lists, so its failure opens a window even while
  // there is no list.
  world.onAnswer = refuse('TICKET_SESSION_NOT_FOUND');
  await tickets.find('x');
  expect(shown().failure).toEqual({ code: 'TICKET_SESSION_NOT_FOUND', isShown: true });
});

test('what is under way when the page is left comes home to nobody', async () => {
  const { world, tickets, shown } = await setUp();
  const gate = Promise.withResolvers<void>();
  world.onAnswer = () => gate.promise.then(refuse('TICKET_SOLD_OUT'));
  const leave = tickets.show();
  await settle();
  // Leaving cancels both kinds of runs before the answer is let go, so the refusal reaches no
  // snapshot.
  leave();
  gate.resolve();
  await settle();
  expect(shown().failure).toBeUndefined();

  world.onAnswer = async () => {};
  // The cancelled load has left isBusy set. Unlike a button, show doesn't look at it, so this load
  // starts all the same and clears it at its end.
  tickets.show();
  await settle();
  expect(shown()).toMatchObject({ isBusy: false, list: { tickets: [] } });
});

test('back from its sleep, the phone asks anew, but never in the middle of a payment', async () => {
  const { world, tickets, shown } = await setUp();
  await tickets.refresh();
  void tickets.renew();
  await settle();
  expect(world.loads).toBe(2);

  const gate = Promise.withResolvers<void>();
  world.onAnswer = () => gate.promise;
  const paying = tickets.pay(testOrder({ id: 'o' }));
  await settle();
  // While a payment is under way this only marks the lists as old. The reading that ends the
  // payment takes the mark away, so the count goes from 2 to 3, not to 4.
  void tickets.renew();
  await settle();
  expect(world.loads).toBe(2);
  gate.resolve();
  await paying;
  expect(world.sent).toHaveLength(1);
  expect(world.loads).toBe(3); // the load that ends the payment is new enough
  expect(shown().isBusy).toBe(false);
});

test('without a session for money nothing is asked, and that is said once', async () => {
  const { session, world, tickets, shown } = await setUp();
  await session.authStore.logout();
  void tickets.renew();
  await settle();
  await tickets.refresh();
  expect(shown()).toMatchObject({ isBusy: false, failure: { code: 'error' } });
  // Counted when the lists are asked for, so zero means that both attempts ended before a request
  // was made.
  expect(world.loads).toBe(0);
});
