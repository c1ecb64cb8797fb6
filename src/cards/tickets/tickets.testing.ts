/*
 * Builds tickets, orders and sessions for the tests. Each builder starts from a complete, usable
 * example and lets the given fields replace its own, one level deep, so a nested object has to be
 * given whole.
 */
import type { EventTicket, TicketOrder, TicketSession } from '@/services/api/types';

const session = {
  id: 's',
  title: 'Reading',
  venue: 'City Books',
  startsAt: '2026-05-01T18:00:00Z',
  endsAt: '2026-05-01T20:00:00Z',
  timeZone: 'America/Toronto',
};

export const testTicket = (given: Partial<EventTicket> & { id: string }): EventTicket => ({
  state: 'AVAILABLE',
  session,
  tier: { name: 'Seat' },
  ...given,
});

/**
 * Held and payable unless told otherwise. `tavrinOrderId` is derived from `id`, so different
 * orders can be told apart by either.
 */
export const testOrder = (given: Partial<TicketOrder> & { id: string }): TicketOrder => ({
  title: 'Premiere',
  merchantName: 'Lumen Cinema',
  status: 'HELD',
  amountCents: '1250',
  payable: true,
  releasable: true,
  tavrinOrderId: `order of ${given.id}`,
  tavrinOrder: {
    token: { symbol: 'LUMEN' },
    tokenAddress: '0xToken',
    targetWalletAddress: '0xCinema',
  },
  ...given,
});

/**
 * Leaves out `claimOpen`, `closesAt` and `personalAvailability`, so the rules fall back on the
 * times and the list of tickets.
 */
export const testSession = (given: Partial<TicketSession> = {}): TicketSession => ({
  ...session,
  merchant: { name: 'City Books' },
  opensAt: '2026-04-01T08:00:00Z',
  tiers: [{ id: 'free', name: 'Seat' }],
  ...given,
});
