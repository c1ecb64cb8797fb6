import { centsToDisplay } from '@/i18n/amounts';
import { type Answer, answerOf, outcomeOf } from '@/loading/answerOf';
import { mergeById } from '@/loading/mergeById';
import type { DirectPaymentAuthorization } from '@/payments/public/useDirectPaymentAuthorization';
import { accepted } from '@/services/api/accepted';
import { apiError, getApiErrorCode, isUnanswered } from '@/services/api/apiError';
import { doubtAfter, type DoubtSince, REQUEST_LIFETIME_MS } from '@/services/api/moneyAnswer';
import type * as orders from '@/services/api/orders';
import type * as tickets from '@/services/api/tickets';
import type { ApiEnvelope, TicketOrder, TicketSession } from '@/services/api/types';
import type { FinancialSession, Runs } from '@/session';
import { createStore } from '@/store/createStore';

import { isPaid, obstacleOf, personLimitOf, type Tier } from './sessionRules';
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
  failure?: TicketFailure & { isShown: boolean };
  /** Why the newest lists couldn't be had. */
  readError?: unknown;
};

/** With the error where the tickets have no text for it. */
type TicketFailure = { code: string; error?: unknown };

type Dependencies = {
  /** Two of them, so that a question never ends what changes something. */
  questions: Runs<FinancialSession>;
  changes: Runs<FinancialSession>;
  server: typeof tickets & Pick<typeof orders, 'payTicketOrder'>;
  authorize: DirectPaymentAuthorization['authorize'];
  /** Milliseconds of a clock that nobody can set. */
  readClock: () => number;
  newKey: () => string;
  // A page that is opened anew has to know of these, too.
  /** By the name of the change: when its last request without a clear answer was sent. */
  doubts: Map<string, DoubtSince>;
  /** By person, session and tier. A key lives until its request has succeeded. */
  requestKeys: Map<string, string>;
};

type Opened = {
  /** Shows this ticket alone. */
  ticketId?: string;
  /** The session that somebody is invited to. */
  invitedSessionId?: string;
};

/** Nobody can say whether it was done, so it isn't called a failure. */
export type Doubt = 'CLAIM_UNKNOWN' | 'PAYMENT_UNKNOWN';

type Wanted = { cursor?: string; sessionId?: string };

type Change = {
  /** What the server does only once, however often it is asked. */
  name: string;
  send: () => Promise<ApiEnvelope<unknown>>;
  /** What the lists say of it, should the answer get lost. */
  isDone: (lists: Lists) => boolean;
  doubt?: Doubt;
  /** Loaded anew with the lists. */
  sessionId?: string;
};

type Manner = {
  /** Nobody has asked for it. */
  isQuiet?: boolean;
  /** It reads the lists: before there are any, a line in their place says why. */
  isReading?: boolean;
};

const merge = mergeById(({ id }: HeldTicket) => id);

/**
 * One person's tickets, with everything that can be asked about them. One thing is done after another, and
 * whatever it was, the lists are read again before anything is said of it.
 */
export function createEventTickets({ ticketId, invitedSessionId }: Opened, given: Dependencies) {
  const { questions, changes, server, authorize, readClock, newKey, doubts, requestKeys } = given;
  const store = createStore<EventTickets>({ isBusy: false, tab: 'tickets' });
  const update = (change: Partial<EventTickets>) =>
    store.set({ ...store.getSnapshot(), ...change });
  let isOutdated = false;
  let visits = 0;

  /**
   * Keeps the page busy, and says how it failed, unless nobody has asked for it. Without an answer nobody
   * waits any more.
   */
  async function during(work: () => Promise<Answer<unknown> | null>, manner: Manner = {}) {
    const { isQuiet, isReading } = manner;
    const { readError } = store.getSnapshot();
    update({ isBusy: true });
    if (!isQuiet) dismissFailure();
    const answer = await work();
    if (!answer) return;
    if ('error' in answer) {
      const { failure, list } = store.getSnapshot();
      const isShown = isQuiet ? (failure?.isShown ?? false) : !isReading || list !== undefined;
      update({ failure: { ...failureOf(answer.error), isShown } });
    } else if (readError) dismissFailure();
    update({ isBusy: false });
    if (isOutdated) await renew();
  }

  /** What a button does. The second tap may come before the button is drawn as disabled. */
  async function press(work: () => Promise<Answer<unknown> | null>, manner?: Manner) {
    if (!store.getSnapshot().isBusy) await during(work, manner);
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
  async function read({ cursor, sessionId }: Wanted): Promise<Answer<unknown> | null> {
    isOutdated = false;
    const answer = await answerOf(questions, async (payer) => {
      const [list, session] = await Promise.allSettled([
        readLists(payer, cursor),
        sessionId && !ticketId ? accepted(server.getTicketSession(sessionId, payer)) : undefined,
      ]);
      if (list.status === 'rejected') throw list.reason;
      return { list: list.value, session };
    });
    if (!answer) return null;
    if ('error' in answer) {
      update({ readError: answer.error });
      return answer;
    }
    const { list, session } = answer.data;
    update({
      list,
      readError: undefined,
      ...(session.status === 'fulfilled' && session.value && { session: session.value }),
    });
    return session.status === 'rejected' ? { error: session.reason } : answer;
  }

  const load = (wanted: Wanted) => during(() => read(wanted), { isReading: true });

  const readAgain = () => read({ sessionId: store.getSnapshot().session?.id ?? invitedSessionId });

  /** What is shown has got old: the phone has slept, or a payment has settled. What is under way ends first. */
  async function renew() {
    if (store.getSnapshot().isBusy) isOutdated = true;
    else await during(readAgain, { isQuiet: true, isReading: true });
  }

  /** Does something, and loads what it has changed. Fails unless it was carried out. */
  async function change(isWanted: () => Promise<boolean>, wanted: Change) {
    const { name, send, isDone, doubt } = wanted;
    const { sessionId = store.getSnapshot().session?.id } = wanted;
    const sentAt = Date.now();
    const earlier = doubts.get(name);
    doubts.set(name, sentAt); // until there is an answer, also for another page
    const failure = await accepted(send()).then(
      () => undefined,
      (error: unknown) => ({ error }),
    );
    // What was accepted can be told of only once the lists do, so until then no refusal counts either.
    const since = failure ? doubtAfter(failure.error, sentAt, earlier) : sentAt;
    doubts.set(name, since);
    if (!(await isWanted())) return;

    const reading = await read({ sessionId });
    const { list, readError } = store.getSnapshot();
    if (!reading) return;
    if (!readError && list && (!failure || isDone(list))) return void doubts.delete(name);
    const isOver = !readError && since !== undefined && Date.now() - since > REQUEST_LIFETIME_MS;
    if (failure && (isOver || since === undefined)) {
      doubts.delete(name);
      throw failure.error;
    }
    // A claim can be tried again without harm, so the way there matters more than its end.
    if (readError && doubt !== 'PAYMENT_UNKNOWN' && isUnanswered(readError)) throw readError;
    throw doubt ? apiError('No answer', doubt) : (failure?.error ?? readError);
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
      return () => {
        visits += 1;
        questions.cancel();
        changes.cancel();
      };
    },

    renew,

    refresh: () => press(readAgain, { isReading: true }),

    async loadOlder() {
      const { isBusy, list } = store.getSnapshot();
      if (!isBusy && list?.nextCursor) await load({ cursor: list.nextCursor });
    },

    forgetSession: () => update({ session: undefined }),

    find: (code: string) =>
      press(async () => {
        update({ session: undefined });
        const answer = await answerOf(questions, (payer) =>
          accepted(server.getTicketSession(code.trim(), payer)),
        );
        if (answer && 'data' in answer) update({ session: answer.data });
        return answer;
      }),

    /** Claims a free ticket, or holds a place for a paid one. */
    take: (session: TicketSession, tier: Tier) =>
      press(() =>
        outcomeOf(changes, async ({ owner, isWanted }) => {
          const sessionId = session.id;
          const name = `${owner.userId}:${sessionId}:${tier.id}`;
          const requestKey = requestKeys.get(name) ?? newKey();
          requestKeys.set(name, requestKey);
          const wanted = { tierId: tier.id, requestKey };
          const claim = personLimitOf(session) > 1 ? wanted : { tierId: tier.id };
          const before = store.getSnapshot().list;
          try {
            await change(isWanted, {
              name,
              send: () =>
                isPaid(tier)
                  ? server.reserveEventTicket(sessionId, wanted, owner)
                  : server.claimEventTicket(sessionId, claim, owner),
              isDone: (now) => hasNewPlace(sessionId, now, before),
              doubt: 'CLAIM_UNKNOWN',
              sessionId,
            });
          } catch (error) {
            const shown = store.getSnapshot();
            const isTold = shown.session && obstacleOf(shown.session, shown.list?.tickets ?? []);
            if (messageOf(error) === 'TICKET_PERSON_LIMIT' && isTold) return;
            throw error;
          }
          if (!(await isWanted())) return;
          requestKeys.delete(name);
          if (isPaid(tier)) update({ tab: 'orders' });
        }),
      ),

    release: ({ id, sessionId }: TicketOrder) =>
      press(() =>
        outcomeOf(changes, async ({ owner, isWanted }) => {
          await change(isWanted, {
            name: `release ${id}`,
            send: () => server.releaseTicketOrder(id, owner),
            isDone: ({ orders }) =>
              orders.some((order) => order.id === id && order.status === 'RELEASED'),
          });
          // The key of a reservation in doubt may be that of this place, and would reserve no other.
          for (const name of requestKeys.keys()) {
            if (name.startsWith(`${owner.userId}:${sessionId}:`)) requestKeys.delete(name);
          }
        }),
      ),

    /** The server pays an order once, however often it is asked. */
    pay: ({ id, tavrinOrderId, tavrinOrder, amountCents }: TicketOrder) =>
      press(async () => {
        const visit = visits;
        const approval = await answerOf(changes, async (payer) => ({
          payer,
          proof: await authorize(payer, {
            isActive: () => visit === visits,
            paymentRequest: {
              kind: 'ORDER_PAYMENT',
              key: tavrinOrderId,
              tokenAddress: tavrinOrder.tokenAddress,
              target: tavrinOrder.targetWalletAddress,
              amount: centsToDisplay(String(amountCents)),
            },
          }),
        }));
        if (!approval || 'error' in approval || approval.data.proof === false) return approval;
        const { payer, proof } = approval.data;
        const authorization = proof === true ? undefined : proof;
        const orderIn = ({ orders }: Lists) => orders.find((order) => order.id === id);
        return outcomeOf(changes, async ({ isWanted }) => {
          try {
            await change(isWanted, {
              name: `pay ${id}`,
              send: () => server.payTicketOrder(tavrinOrderId, { authorization }, payer),
              isDone(lists) {
                const order = orderIn(lists);
                return order !== undefined && !order.payable && !!order.paymentOperationId;
              },
              doubt: 'PAYMENT_UNKNOWN',
            });
          } catch (error) {
            const { list, readError } = store.getSnapshot();
            const hasEnded = !readError && list && orderIn(list)?.status === 'RELEASED';
            throw hasEnded ? apiError('The hold has run out', 'order_RELEASED') : error;
          }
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

const OWN_CODES = ['CLAIM_UNKNOWN', 'PAYMENT_UNKNOWN', 'order_RELEASED'];

/** The server sends its codes as messages. */
function failureOf(error: unknown): TicketFailure {
  const code = getApiErrorCode(error) ?? '';
  if (OWN_CODES.includes(code)) return { code };
  if (code === 'INSUFFICIENT_BALANCE') return { code: 'TICKET_INSUFFICIENT_BALANCE' };
  if (/^TICKET_[A-Z_]+$/.test(messageOf(error))) return { code: messageOf(error) };
  return { code: 'error', error };
}
