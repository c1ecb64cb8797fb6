/*
 * Checks the two decisions about a session: which obstacle is named, and whether a tier can be
 * taken at a given moment. Each row changes a few fields of the common test session, so the fields
 * in the row are what decides. The moments used lie around the opening and the end of that
 * session.
 */
import { canTake, obstacleOf } from './sessionRules';
import { testSession, testTicket } from './tickets.testing';

/**
 * With a limit of one this means a held place: nothing remains, yet no ticket has been issued.
 */
const none = { issued: 0, remaining: 0 };

// The first row has no place left either, which shows that a cancellation outranks the limit. The
// last one has a ticket already, but `remaining` decides and not `issued`.
test.each([
  ['a cancelled event', { cancelledAt: 'x', personalAvailability: none }, 'CANCELLED'],
  ['a held place', { personalAvailability: none }, 'alreadyReserved'],
  ['a ticket', { personalAvailability: { issued: 1, remaining: 0 } }, 'alreadyClaimed'],
  ['three of three', { personLimit: 3, personalAvailability: none }, 'TICKET_PERSON_LIMIT'],
  ['a closed claim', { claimOpen: false }, 'TICKET_CLAIM_CLOSED'],
  ['an open one', { claimOpen: true }, undefined],
  ['room left', { personalAvailability: { issued: 1, remaining: 1 } }, undefined],
])('%s is the first thing to know', (_, given, text) => {
  const obstacle = obstacleOf(testSession(given), []);
  // Without a text, `&&` passes `undefined` on, so the row expects no obstacle at all.
  expect(obstacle?.text).toBe(text && `eventTickets.${text}`);
});

test('where the server doesn’t count, the tickets in the list do', () => {
  // A used ticket still counts: 1 reaches the default limit of 1, but not a limit of 2.
  const used = testTicket({ id: 't', state: 'REDEEMED' });
  expect(obstacleOf(testSession(), [used])?.text).toBe('eventTickets.alreadyClaimed');
  expect(obstacleOf(testSession({ personLimit: 2 }), [used])).toBeUndefined();
});

const free = { id: 'free', name: 'Seat' };
const paid = { ...free, priceCents: '1200' };
/**
 * One second before the test session opens; `atTheEnd` is exactly its `endsAt`.
 */
const before = '2026-04-01T07:59:59Z';
const between = '2026-04-15T00:00:00Z';
const atTheEnd = '2026-05-01T20:00:00Z';

// The window includes its opening and excludes its close. Once `claimOpen` is set, even to null,
// the times are not read, and comparisons with a missing or unreadable time forbid nothing.
test.each([
  ['before the claim opens', {}, free, before, false],
  ['while it is open', {}, free, between, true],
  ['from the end of the event on', {}, free, atTheEnd, false],
  ['from the deadline on', { closesAt: between }, free, between, false],
  ['whatever the device’s date, if the server says so', { claimOpen: true }, free, before, true],
  ['if the server leaves it open', { claimOpen: null }, free, before, true],
  ['when the times can’t be read', { opensAt: '?', closesAt: '?' }, free, before, true],
  ['without the membership', {}, { ...free, memberEligible: false }, between, false],
  ['at a price that nobody takes yet', {}, paid, between, false],
  ['at a price', {}, { ...paid, paymentEnabled: true }, between, true],
  ['for a price of nothing', {}, { ...free, priceCents: '0' }, between, true],
])('a ticket can be taken or not %s', (_, given, tier, now, expected) => {
  expect(canTake(testSession(given), tier, Date.parse(now))).toBe(expected);
});
