import { refuse } from '../http/refuse';
import type { World } from './createWorld';
import { newId, newSecret } from './ids';
import { moveValue } from './moveValue';
import { addNotice } from './notices';
import type { Order, Ticket, TicketOrderRow, TicketSessionRow } from './records';
import { sendPush } from './sendPush';

const CODE_LIFETIME_MS = 10 * 60_000;

export const newTicketCode = (world: World) => ({
  code: newSecret(),
  codeExpiresAt: world.clock.isoIn(CODE_LIFETIME_MS),
});

export const issueTicket = (
  world: World,
  given: Pick<Ticket, 'accountId' | 'sessionId' | 'tierId' | 'requestKey'>,
) =>
  world.tickets.put({
    id: newId(),
    state: 'AVAILABLE',
    createdAt: world.clock.isoNow(),
    ...newTicketCode(world),
    ...given,
  });

/** Gives back what somebody paid for an event that does not take place. */
function refund(world: World, order: Order, onRefunded: () => void) {
  moveValue(world, {
    type: 'TICKET_REFUND',
    token: world.tokens.get(order.tokenAddress)!,
    cents: order.cents,
    from: order.targetWallet,
    to: order.sourceWallet,
    entityId: order.id,
    onSucceeded: onRefunded,
  });
}

function refundTicketOrder(world: World, row: TicketOrderRow, ticket?: Ticket) {
  row.status = 'REFUND_REQUIRED';
  if (ticket) ticket.refundStatus = 'REFUND_REQUIRED';
  refund(world, world.orders.get(row.orderId)!, () => {
    row.status = 'REFUNDED';
    if (ticket) ticket.refundStatus = 'REFUNDED';
  });
}

/** A ticket is paid while its place is held; other orders wait for ever. */
export function checkHold(world: World, order: Order) {
  const row = world.ticketOrders.find(({ orderId }) => orderId === order.id);
  if (row && row.status !== 'HELD') refuse(409, 'This reservation has ended');
}

/** Issues the ticket behind a paid order, or pays back when the event was cancelled meanwhile. */
export function finishTicketOrder(world: World, order: Order) {
  const row = world.ticketOrders.find(({ orderId }) => orderId === order.id);
  if (!row) return;
  if (world.ticketSessions.get(row.sessionId)?.cancelledAt) {
    refundTicketOrder(world, row);
    return;
  }
  row.status = 'ISSUED';
  const { accountId, sessionId, tierId, requestKey } = row;
  issueTicket(world, { accountId, sessionId, tierId, requestKey });
}

/** Takes a ticket back, with its price where one was paid, and tells its owner. */
export function cancelTicket(world: World, ticket: Ticket) {
  const session = world.ticketSessions.get(ticket.sessionId)!;
  Object.assign(ticket, { state: 'CANCELLED', cancelledAt: world.clock.isoNow() });
  const paid = world.ticketOrders.find(
    ({ requestKey, accountId, status }) =>
      requestKey === ticket.requestKey && accountId === ticket.accountId && status === 'ISSUED',
  );
  if (paid) refundTicketOrder(world, paid, ticket);
  addNotice(world, ticket.accountId, {
    kind: 'EVENT_TICKET_CANCELLED',
    title: session.title,
    merchantId: session.merchantId,
    targetKind: 'EVENT_TICKET',
    targetId: ticket.id,
  });
  sendPush(world, ticket.accountId, {
    data: { type: 'EVENT_TICKET_CANCELLED', entityId: ticket.id },
    notification: { title: session.title, body: 'This event was cancelled' },
  });
}

/** Tells somebody that they may see the event and take a ticket. */
export function inviteToEvent(world: World, session: TicketSessionRow, accountId: string) {
  addNotice(world, accountId, {
    kind: 'EVENT_TICKET_INVITED',
    title: session.title,
    merchantId: session.merchantId,
    targetKind: 'TICKET_SESSION',
    targetId: session.id,
  });
  sendPush(world, accountId, {
    data: { deepLink: '/event-tickets' },
    notification: { title: session.title, body: 'You are invited' },
  });
}

/** Cancels the tickets that nobody has used yet. */
export function cancelTicketsOf(world: World, session: TicketSessionRow) {
  const open = world.tickets.filter(
    ({ sessionId, state }) => sessionId === session.id && state === 'AVAILABLE',
  );
  for (const ticket of open) cancelTicket(world, ticket);
}
