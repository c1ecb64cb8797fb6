import { centsToDisplay } from '@/i18n/amounts';
import { mergeById } from '@/loading/mergeById';
import type { DirectPaymentAuthorization } from '@/payments/public/useDirectPaymentAuthorization';
import { accepted } from '@/services/api/accepted';
import { apiError, getApiErrorCode, isOutcomeUnknown } from '@/services/api/apiError';
import type * as TicketsApi from '@/services/api/tickets';
import type { ApiEnvelope, TicketOrder, TicketSession } from '@/services/api/types';
import type { FinancialSession, Run, Runs } from '@/session';
import { createStore } from '@/store/createStore';

import { isPaid, personLimitOf, type Tier } from './sessionRules';
import { type HeldTicket, withExpiry } from './ticketRules';

type Lists = {
  tickets: readonly HeldTicket[];
  nextCursor?: string;
  orders: readonly TicketOrder[];
  /** When the answer arrived, by `readClock`. */
  arrivedAt: number;
};

type EventTickets = {
  /** A request is under way, and no other can be started. */
  isBusy: boolean;
  /** Missing until the first answer. */
  list?: Lists;
  /** The session that was found, or that the page was opened with. */
  session?: TicketSession;
  tab: 'tickets' | 'orders';
  /** The last failure; its words stay while their window closes. */
  failure?: { code: string; isShown: boolean };
};

type Dependencies = {
  runs: Runs<FinancialSession>;
  server: typeof TicketsApi;
  authorize: DirectPaymentAuthorization['authorize'];
  /** Milliseconds of a clock that nobody can set. */
  readClock: () => number;
  newKey: () => string;
};

type Opened = {
  /** Shows this ticket alone. */
  ticketId?: string;
  /** The session that somebody is invited to. */
  invitedSessionId?: string;
};

/** Nobody can say whether it was done, so it isn't called a failure. */
export type Doubt = 'CLAIM_UNKNOWN' | 'PAYMENT_UNKNOWN';

type Work = (payer: FinancialSession, run: Run<FinancialSession>) => Promise<void>;

type Wanted = { cursor?: string; sessionId?: string };

type Change = {
  run: Run<FinancialSession>;
  sent: Promise<ApiEnvelope<unknown>>;
  /** What the lists say of it, should the answer get lost. */
  isDone: (lists: Lists) => boolean;
  doubt?: Doubt;
  /** Loaded anew with the lists. */
  sessionId?: string;
};

const merge = mergeById(({ id }: HeldTicket) => id);

/**
 * One person's tickets, with everything that can be asked about them. Each request overtakes the one before:
 * only the newest writes.
 */
export function createEventTickets({ ticketId, invitedSessionId }: Opened, given: Dependencies) {
  const { runs, server, authorize, readClock, newKey } = given;
  const store = createStore<EventTickets>({ isBusy: false, tab: 'tickets' });
  const update = (change: Partial<EventTickets>) =>
    store.set({ ...store.getSnapshot(), ...change });
  /** By session and tier. A key lives until its request has succeeded. */
  const requestKeys = new Map<string, string>();
  let isOutdated = false;

  async function request(work: Work) {
    const beginning = runs.begin();
    update({ isBusy: true });
    dismissFailure();
    const run = await beginning;
    try {
      if (!run.owner) throw new Error('Session unavailable');
      if (await run.isCurrent()) await work(run.owner, run);
    } catch (error) {
      if (run.isLatest()) update({ failure: { code: failureCode(error), isShown: true } });
    }
    if (!run.isLatest()) return;
    update({ isBusy: false });
    if (isOutdated) await reload();
  }

  /** What a button does. The second tap may come before the button is drawn as disabled. */
  async function press(work: Work) {
    if (!store.getSnapshot().isBusy) await request(work);
  }

  async function readLists(payer: FinancialSession, cursor?: string): Promise<Lists> {
    const loadStart = readClock();
    if (ticketId) {
      const ticket = await accepted(server.getEventTicket(ticketId, payer));
      return { tickets: [withExpiry(ticket, loadStart)], orders: [], arrivedAt: readClock() };
    }
    const answer = await accepted(server.listEventTickets(cursor, payer));
    const page = Array.isArray(answer) ? { items: answer } : answer;
    const tickets = page.items.map((ticket) => withExpiry(ticket, loadStart));
    const shown = cursor === undefined ? undefined : store.getSnapshot().list;
    return {
      tickets: shown ? merge(shown.tickets, tickets) : tickets,
      nextCursor: page.nextCursor,
      orders: shown ? shown.orders : (page.paidOrders ?? []),
      arrivedAt: readClock(),
    };
  }

  /** Tickets and session appear together: the session stands above, and would push the tickets down. */
  async function read(payer: FinancialSession, run: Run, { cursor, sessionId }: Wanted) {
    isOutdated = false;
    const [list, session] = await Promise.allSettled([
      readLists(payer, cursor),
      sessionId && !ticketId ? accepted(server.getTicketSession(sessionId, payer)) : undefined,
    ]);
    if (!(await run.isCurrent())) return;
    if (list.status === 'rejected') throw list.reason;
    update({
      list: list.value,
      ...(session.status === 'fulfilled' && session.value && { session: session.value }),
    });
    if (session.status === 'rejected') throw session.reason;
  }

  const load = (wanted: Wanted) => request((payer, run) => read(payer, run, wanted));

  /** Waits for an action, and loads what it has changed. Fails unless it was carried out. */
  async function settle(
    payer: FinancialSession,
    { run, sent, isDone, doubt, sessionId = store.getSnapshot().session?.id }: Change,
  ) {
    let lost: unknown;
    try {
      await accepted(sent);
    } catch (error) {
      if (!isOutcomeUnknown(error)) throw error;
      lost = error;
    }
    if (!(await run.isCurrent())) return;
    await read(payer, run, { sessionId }).catch((error) => {
      throw doubt ? apiError('No answer', doubt) : error;
    });
    const { list } = store.getSnapshot();
    if (lost && list && !isDone(list)) throw lost;
  }

  const reload = () => load({ sessionId: store.getSnapshot().session?.id ?? invitedSessionId });

  function dismissFailure() {
    const { failure } = store.getSnapshot();
    if (failure?.isShown) update({ failure: { ...failure, isShown: false } });
  }

  return {
    getSnapshot: store.getSnapshot,
    subscribe: store.subscribe,
    dismissFailure,

    showTab: (tab: EventTickets['tab']) => update({ tab }),

    /** Somebody looks at the page. Gives the function for the moment when they look away. */
    show() {
      void load({ sessionId: invitedSessionId });
      return runs.cancel;
    },

    /** The phone has slept, and its clock with it. What is under way, maybe a payment, ends first. */
    wake() {
      if (store.getSnapshot().isBusy) isOutdated = true;
      else void reload();
    },

    async refresh() {
      if (!store.getSnapshot().isBusy) await reload();
    },

    async loadOlder() {
      const { isBusy, list } = store.getSnapshot();
      if (!isBusy && list?.nextCursor) await load({ cursor: list.nextCursor });
    },

    forgetSession: () => update({ session: undefined }),

    find: (code: string) =>
      press(async (payer, run) => {
        update({ session: undefined });
        const session = await accepted(server.getTicketSession(code.trim(), payer));
        if (await run.isCurrent()) update({ session });
      }),

    /** Claims a free ticket, or holds a place for a paid one. */
    take: (session: TicketSession, tier: Tier) =>
      press(async (payer, run) => {
        const sessionId = session.id;
        const name = `${sessionId}:${tier.id}`;
        const requestKey = requestKeys.get(name) ?? newKey();
        requestKeys.set(name, requestKey);
        const wanted = { tierId: tier.id, requestKey };
        const claim = personLimitOf(session) > 1 ? wanted : { tierId: tier.id };
        const before = store.getSnapshot().list;
        try {
          await settle(payer, {
            run,
            sent: isPaid(tier)
              ? server.reserveEventTicket(sessionId, wanted, payer)
              : server.claimEventTicket(sessionId, claim, payer),
            isDone: (now) => hasNewPlace(sessionId, now, before),
            doubt: 'CLAIM_UNKNOWN',
            sessionId,
          });
        } catch (error) {
          if (messageOf(error) !== 'TICKET_PERSON_LIMIT') throw error;
          // The session says so itself, once it is loaded anew.
          return read(payer, run, { sessionId });
        }
        if (!(await run.isCurrent())) return;
        requestKeys.delete(name);
        if (isPaid(tier)) update({ tab: 'orders' });
      }),

    release: ({ id, sessionId }: TicketOrder) =>
      press(async (payer, run) => {
        await settle(payer, {
          run,
          sent: server.releaseTicketOrder(id, payer),
          isDone: ({ orders }) =>
            orders.some((order) => order.id === id && order.status === 'RELEASED'),
        });
        // The key of a reservation in doubt may be that of this place, and would reserve no other.
        for (const name of requestKeys.keys()) {
          if (name.startsWith(`${sessionId}:`)) requestKeys.delete(name);
        }
      }),

    /** The server pays an order once, however often it is asked. */
    pay: ({ id, tavrinOrderId, tavrinOrder, amountCents }: TicketOrder) =>
      press(async (payer, run) => {
        const proof = await authorize(payer, {
          isActive: run.isLatest,
          paymentRequest: {
            kind: 'ORDER_PAYMENT',
            key: tavrinOrderId,
            tokenAddress: tavrinOrder.tokenAddress,
            target: tavrinOrder.targetWalletAddress,
            amount: centsToDisplay(String(amountCents)),
          },
        });
        if (proof === false || !(await run.isCurrent())) return;
        const authorization = proof === true ? undefined : proof;
        await settle(payer, {
          run,
          sent: server.payTicketOrder(tavrinOrderId, { authorization }, payer),
          isDone: ({ orders }) =>
            orders.some((order) => order.id === id && !order.payable && order.paymentOperationId),
          doubt: 'PAYMENT_UNKNOWN',
        });
      }),
  };
}

/** A ticket or a held place for the event that wasn't there before. */
function hasNewPlace(sessionId: string, now: Lists, before?: Lists) {
  if (!before) return false;
  const known = new Set([...before.tickets, ...before.orders].map(({ id }) => id));
  return (
    now.tickets.some(({ id, session }) => session.id === sessionId && !known.has(id)) ||
    now.orders.some((order) => order.sessionId === sessionId && !known.has(order.id))
  );
}

const messageOf = (error: unknown) => (error instanceof Error ? error.message : '');

/** The server sends its codes as messages. */
function failureCode(error: unknown): string {
  const code = getApiErrorCode(error);
  if (code === 'CLAIM_UNKNOWN' || code === 'PAYMENT_UNKNOWN') return code;
  if (code === 'INSUFFICIENT_BALANCE') return 'TICKET_INSUFFICIENT_BALANCE';
  return /^TICKET_[A-Z_]+$/.test(messageOf(error)) ? messageOf(error) : 'error';
}
