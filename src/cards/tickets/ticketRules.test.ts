/*
 * Checks how long a ticket's code lasts, when a ticket stops being usable, and how tickets and
 * orders are sorted. Expiry is reckoned on a steady clock, given here as plain numbers, while the
 * device's date is faked only where a rule reads it.
 */
import type { TicketOrder } from '@/services/api/types';

import { testOrder, testTicket } from './tickets.testing';
import { isUsable, sortOrders, sortTickets, ticketStatus, withExpiry } from './ticketRules';

/**
 * A reading of the steady clock in milliseconds, not a date.
 */
const NOW = 5000;

// The faked date is 19:00 and the event ends at 20:00, so a code without `remainingMs` gets one
// hour: 5000 + 3,600,000. A time of 0 is kept as it is and must not be taken for a missing one.
test.each([
  ['counts from the start of the request', { code: 'c', remainingMs: 400 }, 5400],
  ['may have no time left', { code: 'c', remainingMs: 0 }, 5000],
  ['lasts to the end of the event when no time is sent', { code: 'c' }, 5000 + 3_600_000],
  ['does so for null as well', { code: 'c', remainingMs: null }, 5000 + 3_600_000],
  ['never runs out when there is none', { remainingMs: 400 }, undefined],
  ['never runs out when it is empty', { code: '', remainingMs: 400 }, undefined],
])('a code %s', (_, given, expiresAtClock) => {
  jest.useFakeTimers({ now: Date.parse('2026-05-01T19:00:00Z') });
  expect(withExpiry(testTicket({ id: 't', ...given }), NOW).expiresAtClock).toBe(expiresAtClock);
});

test('a code that runs out now can no longer be used', () => {
  const ticket = { ...testTicket({ id: 't', code: 'c' }), expiresAtClock: NOW };
  expect(isUsable(ticket, NOW - 1)).toBe(true);
  // The moment of expiry itself already counts as too late.
  expect(isUsable(ticket, NOW)).toBe(false);
  expect(ticketStatus(ticket, NOW)).toBe('EXPIRED');
});

test('past tickets begin with open refunds, then go by status and from the latest back', () => {
  // The open refund is still `AVAILABLE`, but its refund alone makes it past. The refunded one
  // ranks by its refund and not by `CANCELLED`. `LOCKED` stands for a state that the rules don't
  // know, which goes last.
  const tickets = [
    { ...testTicket({ id: 'expired', code: 'c' }), expiresAtClock: NOW },
    testTicket({ id: 'usable 1' }),
    testTicket({ id: 'unknown', state: 'LOCKED' as 'AVAILABLE' }),
    testTicket({ id: 'refunded', state: 'CANCELLED', refundStatus: 'REFUNDED' }),
    testTicket({ id: 'used first', state: 'REDEEMED', redeemedAt: '2026-05-01T18:00:00Z' }),
    testTicket({ id: 'used last', state: 'REDEEMED', redeemedAt: '2026-05-01T19:00:00Z' }),
    testTicket({ id: 'refund open', refundStatus: 'REFUND_REQUIRED' }),
    testTicket({ id: 'usable 2' }),
  ];
  const { usable, past } = sortTickets(tickets, NOW);
  // Usable tickets keep the order in which they came.
  expect(usable.map(({ id }) => id)).toEqual(['usable 1', 'usable 2']);
  expect(past.map(({ id }) => id)).toEqual([
    'refund open',
    'used last',
    'used first',
    'refunded',
    'expired',
    'unknown',
  ]);
});

test('an order under payment comes after those that wait for it', () => {
  // The order being paid is still `HELD`; its operation alone moves it behind the one that waits.
  const orders: TicketOrder[] = [
    testOrder({ id: 'released', status: 'RELEASED' }),
    testOrder({ id: 'paying', paymentOperationId: 'o' }),
    testOrder({ id: 'issued', status: 'ISSUED' }),
    testOrder({ id: 'held' }),
  ];
  expect(sortOrders(orders).map(({ id }) => id)).toEqual(['held', 'paying', 'issued', 'released']);
});
