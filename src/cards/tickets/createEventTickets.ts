import { centsToDisplay } from '@/i18n/amounts';
import { mergeById } from '@/loading/mergeById';
import type { DirectPaymentAuthorization } from '@/payments/public/useDirectPaymentAuthorization';
import { accepted } from '@/services/api/accepted';
import { getApiErrorCode } from '@/services/api/apiError';
import type * as TicketsApi from '@/services/api/tickets';
import type { TicketOrder, TicketSession } from '@/services/api/types';
import type { FinancialSession, Run, Runs } from '@/session';
import { createStore } from '@/store/createStore';

import { isPaid, personLimitOf, type Tier } from './sessionRules';
import { type HeldTicket, withExpiry } from './ticketRules';

export type EventTickets = {
  /** A request is under way, and no other can be started. */
  isBusy: boolean;
  /** Missing until the first answer. */
  list?: {
    tickets: readonly HeldTicket[];
    nextCursor?: string;
    orders: readonly TicketOrder[];
    /** When the answer arrived, by `readClock`. */
    arrivedAt: number;
  };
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

type Work = (payer: FinancialSession, run: Run<FinancialSession>) => Promise<void>;

const merge = mergeById(({ id }: HeldTicket) => id);

/**
 * One person's tickets, with everything that can be asked about them. Each request overtakes the one before:
 * only the newest writes, and an action ends with a load of what it has changed.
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

  function load(wanted: { cursor?: string; sessionId?: string }) {
    isOutdated = false;
    return request(async (payer, run) => {
      const loadStart = readClock();
      if (ticketId) {
        const ticket = await accepted(server.getEventTicket(ticketId, payer));
        if (!(await run.isCurrent())) return;
        const tickets = [withExpiry(ticket, loadStart)];
        return update({ list: { tickets, orders: [], arrivedAt: readClock() } });
      }

      const answer = await accepted(server.listEventTickets(wanted.cursor, payer));
      if (!(await run.isCurrent())) return;
      const page = Array.isArray(answer) ? { items: answer } : answer;
      const tickets = page.items.map((ticket) => withExpiry(ticket, loadStart));
      const shown = wanted.cursor === undefined ? undefined : store.getSnapshot().list;
      update({
        list: {
          tickets: shown ? merge(shown.tickets, tickets) : tickets,
          nextCursor: page.nextCursor,
          orders: shown ? shown.orders : (page.paidOrders ?? []),
          arrivedAt: readClock(),
        },
      });
      if (!wanted.sessionId) return;
      const session = await accepted(server.getTicketSession(wanted.sessionId, payer));
      if (await run.isCurrent()) update({ session });
    });
  }

  const reload = () => load({ sessionId: store.getSnapshot().session?.id ?? invitedSessionId });

  /** Loads what an action has changed. A session that doesn't arrive anew isn't shown as it was before. */
  async function loadAfterwards(sessionId: string) {
    const { session } = store.getSnapshot();
    await load({ sessionId });
    if (store.getSnapshot().session === session) update({ session: undefined });
  }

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
        const name = `${session.id}:${tier.id}`;
        const requestKey = requestKeys.get(name) ?? newKey();
        requestKeys.set(name, requestKey);
        const wanted = { tierId: tier.id, requestKey };
        try {
          if (isPaid(tier)) await accepted(server.reserveEventTicket(session.id, wanted, payer));
          else {
            const isOne = personLimitOf(session) <= 1;
            const claim = isOne ? { tierId: tier.id } : wanted;
            await accepted(server.claimEventTicket(session.id, claim, payer));
          }
        } catch (error) {
          if (messageOf(error) !== 'TICKET_PERSON_LIMIT') throw error;
          // The session says so itself, once it is loaded anew.
          if (await run.isCurrent()) await loadAfterwards(session.id);
          return;
        }
        if (!(await run.isCurrent())) return;
        requestKeys.delete(name);
        if (isPaid(tier)) update({ tab: 'orders' });
        await loadAfterwards(session.id);
      }),

    release: (order: TicketOrder) =>
      press(async (payer, run) => {
        await accepted(server.releaseTicketOrder(order.id, payer));
        if (await run.isCurrent()) await load({ sessionId: store.getSnapshot().session?.id });
      }),

    /** The server pays an order once, however often it is asked. */
    pay: ({ tavrinOrderId, tavrinOrder, amountCents }: TicketOrder) =>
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
        await accepted(server.payTicketOrder(tavrinOrderId, { authorization }, payer));
        if (await run.isCurrent()) await load({ sessionId: store.getSnapshot().session?.id });
      }),
  };
}

const messageOf = (error: unknown) => (error instanceof Error ? error.message : '');

/** Names the text below `eventTickets`. The server sends its codes as messages. */
function failureCode(error: unknown): string {
  if (getApiErrorCode(error) === 'INSUFFICIENT_BALANCE') return 'TICKET_INSUFFICIENT_BALANCE';
  return /^TICKET_[A-Z_]+$/.test(messageOf(error)) ? messageOf(error) : 'error';
}
