import type { EventTicket, TicketOrder } from '@/services/api/types';

/** A ticket with the moment at which its code runs out, by the clock that nobody can set. */
export type HeldTicket = EventTicket & { expiresAtClock?: number };

/**
 * Counts from the start of the request, so that a code never seems to live longer than it does. Whoever
 * sets the device's date changes nothing: only a ticket without `remainingMs` looks at it, once.
 */
export function withExpiry(ticket: EventTicket, loadStart: number): HeldTicket {
  if (!ticket.code) return ticket;
  const left = ticket.remainingMs ?? Math.max(0, Date.parse(ticket.session.endsAt) - Date.now());
  return { ...ticket, expiresAtClock: loadStart + left };
}

const isExpired = ({ expiresAtClock }: HeldTicket, now: number) =>
  expiresAtClock !== undefined && expiresAtClock <= now;

export const isUsable = (ticket: HeldTicket, now: number) =>
  ticket.state === 'AVAILABLE' && !ticket.refundStatus && !isExpired(ticket, now);

/** As the texts name it: refunds share theirs with the orders. */
export function ticketStatus(ticket: HeldTicket, now: number): string {
  if (ticket.refundStatus) return `order_${ticket.refundStatus}`;
  return isExpired(ticket, now) ? 'EXPIRED' : ticket.state;
}

export const orderStatus = ({ status, paymentOperationId }: TicketOrder): string =>
  `order_${status === 'HELD' && paymentOperationId ? 'PROCESSING' : status}`;

const PAST_ORDER = [
  'order_REFUND_REQUIRED',
  'REDEEMED',
  'CANCELLED',
  'order_REFUNDED',
  'EXPIRED',
] as const;

const ORDER_ORDER = [
  'order_HELD',
  'order_PROCESSING',
  'order_REFUND_REQUIRED',
  'order_ISSUED',
  'order_REFUNDED',
  'order_RELEASED',
] as const;

/** What the list doesn't name comes last. */
function rankIn(order: readonly string[], status: string) {
  const index = order.indexOf(status);
  return index < 0 ? order.length : index;
}

const endOf = ({ redeemedAt, cancelledAt, session }: HeldTicket) =>
  Date.parse(redeemedAt ?? cancelledAt ?? session.endsAt);

/** The usable tickets as the server has them, and the past ones: open refunds first, then the latest. */
export function sortTickets(tickets: readonly HeldTicket[], now: number) {
  const usable = tickets.filter((ticket) => isUsable(ticket, now));
  const past = tickets.filter((ticket) => !isUsable(ticket, now));
  const rankOf = (ticket: HeldTicket) => rankIn(PAST_ORDER, ticketStatus(ticket, now));
  // A time that can't be read gives NaN, and counts as equal.
  past.sort((a, b) => rankOf(a) - rankOf(b) || endOf(b) - endOf(a) || 0);
  return { usable, past };
}

export const sortOrders = (orders: readonly TicketOrder[]) =>
  [...orders].sort(
    (a, b) => rankIn(ORDER_ORDER, orderStatus(a)) - rankIn(ORDER_ORDER, orderStatus(b)),
  );

export type Tone = 'success' | 'danger' | 'warning' | 'neutral';

const tones: Partial<Record<string, Tone>> = {
  AVAILABLE: 'success',
  order_ISSUED: 'success',
  CANCELLED: 'danger',
  order_HELD: 'warning',
  order_PROCESSING: 'warning',
  order_REFUND_REQUIRED: 'warning',
};

export const statusTone = (status: string): Tone => tones[status] ?? 'neutral';
