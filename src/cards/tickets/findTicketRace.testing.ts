// One random schedule of somebody who wants tickets that cost money, one after another: lost answers,
// refusals, second taps, and pages that are left and opened anew.
import type { DoubtSince } from '@/services/api/moneyAnswer';
import type { TicketOrder } from '@/services/api/types';
import { createSchedule, createTestRuns } from '@/session/schedule.testing';

import { createEventTickets } from './createEventTickets';
import { testOrder, testSession } from './tickets.testing';

/**
 * Has a price and enabled payment, without which `canTake` would refuse a tier that costs money.
 */
const tier = { id: 'paid', name: 'Stalls', priceCents: '1250', paymentEnabled: true };
const session = testSession({ tiers: [tier], personLimit: 9 });

/**
 * Goes by the operation and not by `status`, because `charge` leaves a paid order at `HELD`.
 */
const isPaid = ({ paymentOperationId }: TicketOrder) => paymentOperationId !== undefined;

/** What broke a rule, in words; nothing when all of them held. */
export async function findTicketRace(
  seed: number,
  tell?: (text: string) => void,
): Promise<string | undefined> {
  const schedule = createSchedule(seed, tell);
  const { random, request, pass, refuseSome } = schedule;
  const reports: string[] = [];
  const orders: TicketOrder[] = [];
  // Makes a reservation repeatable: a request that comes again with a known key, for instance
  // after a lost answer, gets the same empty answer and makes no second order.
  const byKey = new Map<string, TicketOrder>();
  /** Orders that the person has seen paid. */
  const seen = new Set<string>();
  // Shared by all pages of one schedule. A page opened anew must still know which payments are in
  // doubt and which keys were used, or it could not tell a repeated request from a new one.
  const remembered = { doubts: new Map<string, DoubtSince>(), requestKeys: new Map() };
  // Counted outside `openPage`, so that a later page never hands out a key that an earlier one has
  // used.
  let keys = 0;

  // The server's side of a payment. An order that is paid already returns at once, so a repeated
  // request moves no money. Otherwise the rule is checked at the moment at which money moves. If
  // order 1 is paid but its answer is lost, and order 2 is then paid before any list has shown
  // order 1 as paid, that is reported.
  function charge(order: TicketOrder, seenBefore: ReadonlySet<string>) {
    if (isPaid(order)) return;
    refuseSome([400, 404, 422]);
    if (order.status === 'RELEASED') return refuseSome([409]);
    schedule.tell(`  ${order.id} is paid`);
    const isHidden = (other: TicketOrder) => isPaid(other) && !seenBefore.has(other.id);
    if (orders.some(isHidden)) reports.push('paid again, while the first one was hidden');
    // Has to follow the check above: marked as paid any earlier, this order would count as a
    // hidden one itself.
    Object.assign(order, { paymentOperationId: order.id, payable: false, releasable: false });
  }

  function openPage() {
    const service = createEventTickets(
      { invitedSessionId: session.id },
      {
        questions: createTestRuns(),
        changes: createTestRuns(),
        async authorize() {
          await pass('PIN');
          return random.chance(0.9) && 'proof';
        },
        readClock: Date.now,
        newKey: () => `key ${++keys}`,
        ...remembered,
        server: {
          listEventTickets: () => request('lists', () => ({ items: [], paidOrders: orders })),
          getTicketSession: () => request('session', () => session),
          getEventTicket: () => Promise.reject(new Error('Not here')),
          claimEventTicket: () => Promise.reject(new Error('Nothing is free')),
          reserveEventTicket: (sessionId, { requestKey }) =>
            request('reservation', () => {
              // Looked up before any refusal, so that a request whose order exists already is not
              // turned down when it comes again.
              if (byKey.has(requestKey)) return {};
              refuseSome([409]);
              const order = testOrder({ id: `order ${orders.length + 1}`, sessionId });
              schedule.tell(`  ${order.id} is reserved`);
              byKey.set(requestKey, order);
              orders.push(order);
              return {};
            }),
          releaseTicketOrder: (id) =>
            request('release', () => {
              // A paid order is not found here, so a release that comes too late changes nothing,
              // though its answer is the same.
              const order = orders.find((one) => one.id === id && !isPaid(one));
              if (order) Object.assign(order, { status: 'RELEASED', payable: false });
              return {};
            }),
          payTicketOrder(tavrinOrderId) {
            const order = orders.find((one) => one.tavrinOrderId === tavrinOrderId)!;
            // A copy from the moment at which the payment is sent. What the person gets to see
            // while the request is under way must not excuse it.
            const seenBefore = new Set(seen);
            return request('payment', () => {
              charge(order, seenBefore);
              return {};
            });
          },
        },
      },
    );
    const unsubscribe = service.subscribe(() => {
      const { list, failure, isBusy } = service.getSnapshot();
      // Adds up over all pages, and nothing is ever taken out: what a person has once seen paid
      // stays known after the page is left.
      list?.orders.filter(isPaid).forEach(({ id }) => seen.add(id));
      if (failure?.isShown && !isBusy) schedule.tell(`  reads ${failure.code}`);
    });
    const leave = service.show();
    return {
      ...service,
      leave() {
        // Comes first, so that whatever leaving does to the snapshot no longer counts as seen or
        // read.
        unsubscribe();
        leave();
      },
    };
  }
  let page = openPage();

  /** Pays a place that is held, or reserves one when none is. */
  async function press() {
    const { list, isBusy } = page.getSnapshot();
    if (!list || isBusy) return;
    // A place that can still be paid goes before a new reservation, so a second order is made only
    // when the list shows no payable one.
    const held = list.orders.find(({ payable }) => payable);
    schedule.tell(held ? `pays ${held.id}` : 'reserves a place');
    if (!held) return page.take(session, tier);
    if (random.chance(0.1)) return page.release(held);
    // The page may be left and opened anew during the payment. `page` is then another one, whose
    // failure says nothing about this payment.
    const pressedOn = page;
    await page.pay(held);
    const { failure } = page.getSnapshot();
    // `PAYMENT_UNKNOWN` admits the doubt, so it denies nothing; every other failure that is shown
    // reads as if no money had moved.
    const isDenied = failure?.isShown && failure.code !== 'PAYMENT_UNKNOWN';
    const order = orders.find(({ id }) => id === held.id)!;
    if (pressedOn === page && isDenied && isPaid(order) && !seen.has(order.id)) {
      reports.push('somebody read that nothing was paid, but money has moved');
    }
  }

  // Taps are started and not awaited, so a second tap, a wait or a new page can fall into a
  // request that is still open. Time moves on by 5, 60 or 400 seconds.
  await schedule.run(5 + random.below(10), [
    () => void press(),
    () => void press(),
    () => void press(),
    () => schedule.letTimePass(random.pick([5, 60, 400]) * 1000),
    function reopen() {
      schedule.tell('the page is left and opened anew');
      page.leave();
      page = openPage();
    },
  ]);
  page.leave();
  // Only the first broken rule is told, since later ones may merely follow from it.
  return reports[0];
}
