import { type Caller, callerOptions } from './caller';
import { apiRequest } from './client';
import { pathSegment } from './pathSegment';
import { withQuery } from './query';
import type { Cursor, EventTicket, TicketOrder, TicketSession } from './types';

/** Older servers send the tickets alone. The orders come with the first page. */
export type EventTicketPage =
  EventTicket[] | (Cursor<EventTicket> & { paidOrders?: TicketOrder[] });

export const listEventTickets = (cursorId?: string, caller?: Caller) =>
  apiRequest<EventTicketPage>(
    // The cursor alone moves on; the number only has to be there.
    withQuery('/event-tickets/mine', { page: 1, cursorId }),
    callerOptions(caller),
  );

export const getEventTicket = async (ticketId: string, caller?: Caller) =>
  apiRequest<EventTicket>(`/event-tickets/mine/${pathSegment(ticketId)}`, callerOptions(caller));

const sessionPath = (sessionId: string, action = '') =>
  `/event-tickets/session/${pathSegment(sessionId)}${action}`;

/** By its id, which is also the code that people pass on. */
export const getTicketSession = async (sessionId: string, caller?: Caller) =>
  apiRequest<TicketSession>(sessionPath(sessionId), callerOptions(caller));

/** The same `requestKey` never gives a second ticket; without one, the limit per person sees to it. */
type TicketRequest = { tierId: string; requestKey?: string };

export const claimEventTicket = async (
  sessionId: string,
  { tierId, requestKey }: TicketRequest,
  caller?: Caller,
) =>
  apiRequest<unknown>(sessionPath(sessionId, '/claim'), {
    ...callerOptions(caller),
    method: 'POST',
    body: { tierId, requestKey },
  });

/** Holds a place until it is paid or given up. */
export const reserveEventTicket = async (
  sessionId: string,
  { tierId, requestKey }: Required<TicketRequest>,
  caller?: Caller,
) =>
  apiRequest<unknown>(sessionPath(sessionId, '/paid-order'), {
    ...callerOptions(caller),
    method: 'POST',
    body: { tierId, requestKey },
  });

export const releaseTicketOrder = async (orderId: string, caller?: Caller) =>
  apiRequest<unknown>(`/event-tickets/order/${pathSegment(orderId)}/release`, {
    ...callerOptions(caller),
    method: 'POST',
  });
