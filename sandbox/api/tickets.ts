/*
 * Shows ticket sessions, hands out free tickets, holds places for paid ones and lists or releases
 * what an account has. Claims and paid orders both pass through checkRequest, which applies the
 * admission rules and recognises repeated requests. A claim then issues a ticket at once, while a
 * paid order stores two linked rows: a payment order in world.orders and a held place in
 * world.ticketOrders. There is no stored counter of places; they are counted from tickets and held
 * rows each time.
 */
import type { EventTicket, TicketOrder, TicketSession } from '@/services/api/types';

import { refuse } from '../http/refuse';
import type { World } from '../world/createWorld';
import { newId } from '../world/ids';
import { hasMembership } from '../world/memberships';
import type { Account, Ticket, TicketOrderRow, TicketSessionRow } from '../world/records';
import { issueTicket, newTicketCode } from '../world/tickets';
import { type Call, forAccounts } from './call';
import { optionalText, text } from './fields';
import { cursorOf, newestFirst } from './lists';

const HOLD_MS = 15 * 60_000;

function ticketView(world: World, ticket: Ticket): EventTicket {
  const session = world.ticketSessions.get(ticket.sessionId)!;
  const { state, refundStatus, redeemedAt, cancelledAt } = ticket;
  // Viewing can write: an available ticket whose code has run out gets a new one on the stored
  // row. The code and its expiry are therefore read from the ticket below, after this step, and
  // not taken out with the fields above.
  if (state === 'AVAILABLE' && world.clock.isPast(ticket.codeExpiresAt)) {
    Object.assign(ticket, newTicketCode(world));
  }
  const { id, eventName, title, venue, startsAt, endsAt, timeZone, instructions } = session;
  // The code is shown for available tickets only. A code that expires at 12:00:30, viewed at
  // 12:00:10, has a remainingMs of 20000.
  return {
    id: ticket.id,
    ...(state === 'AVAILABLE' && {
      code: ticket.code,
      remainingMs: Date.parse(ticket.codeExpiresAt ?? '') - world.clock.now(),
    }),
    state,
    refundStatus,
    redeemedAt,
    cancelledAt,
    session: {
      id,
      ...(eventName && { event: { name: eventName } }),
      title,
      venue,
      startsAt,
      endsAt,
      timeZone,
      instructions,
    },
    tier: { name: session.tiers.find((tier) => tier.id === ticket.tierId)?.name ?? '' },
  };
}

function orderView(world: World, row: TicketOrderRow): TicketOrder {
  const order = world.orders.get(row.orderId)!;
  const session = world.ticketSessions.get(row.sessionId)!;
  // The shown status combines two rows. HELD with an order that is PAYING becomes PROCESSING,
  // which can be neither paid nor released; HELD with another order status is open for both; a row
  // that is no longer HELD shows its own status and is closed for both.
  const isPaying = row.status === 'HELD' && order.status === 'PAYING';
  const isOpen = row.status === 'HELD' && !isPaying;
  return {
    id: row.id,
    title: session.title,
    merchantName: world.merchants.get(session.merchantId)!.name,
    status: isPaying ? 'PROCESSING' : row.status,
    paymentOperationId: order.status === 'FAILED' ? undefined : order.operationId,
    amountCents: String(order.cents),
    sessionId: row.sessionId,
    payable: isOpen,
    releasable: isOpen,
    tavrinOrderId: order.id,
    tavrinOrder: {
      orderNo: order.id.slice(0, 8).toUpperCase(),
      token: { symbol: world.tokens.get(order.tokenAddress)!.symbol },
      tokenAddress: order.tokenAddress,
      targetWalletAddress: order.targetWallet,
    },
  };
}

/**
 * A ticket keeps its place in every state but CANCELLED.
 */
const isTaken = ({ state }: Ticket) => state !== 'CANCELLED';

type Place = { sessionId: string; accountId: string };

/**
 * Without an account the test covers everybody in the session. Tickets and ticket orders both have
 * the two fields of Place, so one test serves both.
 */
const isPlaceOf = (sessionId: string, account?: Account) => (row: Place) =>
  row.sessionId === sessionId && (!account || row.accountId === account.id);

const countIssued = (world: World, sessionId: string, account?: Account) => {
  const counts = isPlaceOf(sessionId, account);
  return world.tickets.filter((ticket) => counts(ticket) && isTaken(ticket)).length;
};

/** Tickets and open holds, of one person or of everybody. */
function countTaken(world: World, sessionId: string, account?: Account) {
  const counts = isPlaceOf(sessionId, account);
  // Only HELD rows count, so releasing one frees its place at once. Three tickets, one of them
  // cancelled, and one held row make 2 + 1 = 3 places.
  const held = world.ticketOrders.filter((row) => counts(row) && row.status === 'HELD');
  return countIssued(world, sessionId, account) + held.length;
}

const isClaimOpen = ({ clock }: World, { opensAt, closesAt, cancelledAt }: TicketSessionRow) =>
  clock.isPast(opensAt) && !clock.isPast(closesAt) && !cancelledAt;

function findSession({ world, account }: Call, code: string) {
  const session = world.ticketSessions.get(code) ?? refuse(404, 'TICKET_SESSION_NOT_FOUND');
  // A session without an invited list is open to everybody, while an empty list lets nobody in.
  const isInvited = session.invited?.includes(account.id) ?? true;
  return isInvited ? session : refuse(403, 'TICKET_INVITATION_REQUIRED');
}

function sessionView(world: World, account: Account, session: TicketSessionRow): TicketSession {
  const { merchantId, eventName, personLimit, tiers } = session;
  const issued = countIssued(world, session.id, account);
  // Held places lower what remains but are not shown as issued: with a limit of 4, two tickets and
  // one hold, issued is 2 and remaining is 1.
  const left = personLimit - countTaken(world, session.id, account);
  // Optional parts are left out when they do not apply: memberEligible appears only for tiers that
  // require a membership. Price fields depend on priceCents being defined, so a price of 0 still
  // marks a tier as paid.
  return {
    id: session.id,
    ...(eventName && { event: { name: eventName } }),
    title: session.title,
    merchant: { name: world.merchants.get(merchantId)!.name },
    venue: session.venue,
    startsAt: session.startsAt,
    endsAt: session.endsAt,
    timeZone: session.timeZone,
    opensAt: session.opensAt,
    closesAt: session.closesAt,
    instructions: session.instructions,
    personLimit,
    personalAvailability: { issued, remaining: Math.max(0, left) },
    cancelledAt: session.cancelledAt,
    claimOpen: isClaimOpen(world, session),
    tiers: tiers.map(({ id, name, requiredMembership, priceCents, paymentToken }) => ({
      id,
      name,
      requiredMembership,
      ...(requiredMembership && {
        memberEligible: hasMembership(world, account, merchantId, requiredMembership),
      }),
      ...(priceCents !== undefined && {
        priceCents: String(priceCents),
        paymentSymbol: world.tokens.get(paymentToken ?? '')?.symbol,
        paymentEnabled: true,
      }),
    })),
  };
}

/** The tier that somebody may take now, or nothing when the same request was served before. */
function checkRequest(call: Call, sessionId: string) {
  // Nothing is written here, so a refusal leaves no trace. Callers must treat undefined as done
  // already and stop.
  const { world, account, body } = call;
  const session = findSession(call, sessionId);
  const tierId = text(body, 'tierId');
  const requestKey = optionalText(body, 'requestKey');
  const tier = session.tiers.find(({ id }) => id === tierId) ?? refuse(400, 'Unknown tier');

  // A request without a key never counts as a repeat. Keys are compared within one account, across
  // its sessions, and for tickets and orders alike.
  const isRepeat = (row: { accountId: string; requestKey?: string }) =>
    requestKey !== undefined && row.accountId === account.id && row.requestKey === requestKey;
  const earlier = world.tickets.find(isRepeat) ?? world.ticketOrders.find(isRepeat);
  // Repeats are settled before the rules below, so a retry still succeeds when its first attempt
  // took the last place or the claim period has since ended. The same key with another tier is a
  // conflict.
  if (earlier) {
    return earlier.tierId === tierId ? undefined : refuse(409, 'TICKET_REQUEST_CONFLICT');
  }
  if (!isClaimOpen(world, session)) refuse(409, 'TICKET_CLAIM_CLOSED');
  // With a capacity of 100, 98 tickets and 2 holds already mean sold out. This comes before the
  // personal limit, so it is the error reported when both apply.
  if (countTaken(world, session.id) >= session.capacity) refuse(409, 'TICKET_SOLD_OUT');
  if (countTaken(world, session.id, account) >= session.personLimit) {
    refuse(409, 'TICKET_PERSON_LIMIT');
  }
  const { requiredMembership } = tier;
  if (
    requiredMembership &&
    !hasMembership(world, account, session.merchantId, requiredMembership)
  ) {
    refuse(409, 'TICKET_MEMBERSHIP_REQUIRED');
  }
  return { session, tier, requestKey };
}

export const tickets = forAccounts({
  'GET /event-tickets/mine': ({ world, account, query }) => {
    const mine = world.tickets.filter(({ accountId }) => accountId === account.id);
    const cursor = { cursor: query.cursorId ?? '' };
    const page = cursorOf(newestFirst(mine), cursor, (ticket) => ticketView(world, ticket));
    // The paid orders are not paged; they come with the first page only, so following a cursor
    // does not repeat them.
    if (query.cursorId) return page;
    const orders = world.ticketOrders.filter(({ accountId }) => accountId === account.id);
    return { ...page, paidOrders: newestFirst(orders).map((row) => orderView(world, row)) };
  },

  'GET /event-tickets/mine/:ticketId': ({ world, account }, ticketId) => {
    const ticket = world.tickets.get(ticketId);
    // Somebody else's ticket gets the same 404 as one that does not exist.
    return ticket?.accountId === account.id
      ? ticketView(world, ticket)
      : refuse(404, 'Ticket not found');
  },

  'GET /event-tickets/session/:code': (call, code) =>
    sessionView(call.world, call.account, findSession(call, code)),

  'POST /event-tickets/session/:sessionId/claim': (call, sessionId) => {
    const wanted = checkRequest(call, sessionId);
    // A repeat answers with nothing, just as a first successful claim does.
    if (!wanted) return;
    const { tier, requestKey } = wanted;
    if (tier.priceCents !== undefined) refuse(400, 'This tier is paid');
    issueTicket(call.world, { accountId: call.account.id, sessionId, tierId: tier.id, requestKey });
  },

  'POST /event-tickets/session/:sessionId/paid-order': (call, sessionId) => {
    const { world, account } = call;
    // The key is optional for a claim but mandatory here, since it also becomes the payment
    // order's idempotency key.
    const requestKey = text(call.body, 'requestKey');
    const wanted = checkRequest(call, sessionId);
    if (!wanted) return;
    const { session, tier } = wanted;
    if (tier.priceCents === undefined) refuse(400, 'This tier is free');
    const merchant = world.merchants.get(session.merchantId)!;
    const createdAt = world.clock.isoNow();
    // The payment order is stored first because the held row below refers to its id. A paid tier
    // must name its paymentToken; the assertion on it relies on that.
    const order = world.orders.put({
      id: newId(),
      userId: account.id,
      merchantId: merchant.id,
      requestFingerprint: `v1:${'0'.repeat(64)}`,
      idempotencyKey: requestKey,
      hasOwnKey: true,
      tokenAddress: tier.paymentToken!,
      cents: tier.priceCents,
      sourceWallet: account.wallet,
      targetWallet: merchant.wallet,
      paymentChannel: 'ORDER',
      status: 'CREATED',
      createdAt,
    });
    // The hold created at 12:00 has heldUntil 12:15. Both rows share one createdAt.
    world.ticketOrders.put({
      id: newId(),
      accountId: account.id,
      sessionId,
      tierId: tier.id,
      orderId: order.id,
      requestKey,
      status: 'HELD',
      heldUntil: world.clock.isoIn(HOLD_MS),
      createdAt,
    });
  },

  'POST /event-tickets/order/:orderId/release': ({ world, account }, orderId) => {
    // The id in the path is that of the held row, not that of the payment order it points to.
    const row = world.ticketOrders.get(orderId);
    if (row?.accountId !== account.id) return refuse(404, 'Order not found');
    // Asking the view keeps this rule equal to the releasable flag the client was shown. A second
    // release is refused, as the row is no longer HELD.
    if (!orderView(world, row).releasable) refuse(409, 'TICKET_ORDER_NOT_RELEASABLE');
    row.status = 'RELEASED';
  },
});
