/*
 * Drives the event ticket page in a browser against a sandbox world of its own for each test, from
 * claiming a free place through reserving, paying and refusal to expiry and notices. Steps go
 * through the page's own buttons. Where money or requests matter, the outcome is checked twice: in
 * what the page shows, and in the sandbox's operations and request log, read through the two
 * fixtures added here. `startAs` leaves a signed-in browser without opening the app, so a test
 * that uses it has to call `page.goto` itself, after any change to the world that the first load
 * should see.
 */
import type { Page } from '@playwright/test';

import { accountId } from '../sandbox/seed/people';
import { idOf } from '../sandbox/world/ids';
import { enterPin, expect, forgetWalletBinding, pinField, test as base } from './fixtures';

/**
 * Has to give the same id as the sandbox's world holds, since tests put it in addresses and
 * compare it with `sandbox.world.tickets`.
 */
const sessionId = (name: string) => idOf(`ticket-session:${name}`);
const PREMIERE = `/event-tickets?sessionId=${sessionId('premiere')}`;
/**
 * The star stands for the id of the order, so one rule fits whichever order the page pays.
 */
const paying = { method: 'POST', path: '/orders/*/consumer-pay' };

type Fixtures = {
  /** The cents of every payment for a place since the test began. */
  payments: () => number[];
  /** How often the list of tickets was asked for. */
  countLoads: () => number;
};

const test = base.extend<Fixtures>({
  // Gives a list rather than a sum: `[1200]` proves one payment of that amount, while a repeated
  // one would give `[1200, 1200]`.
  payments: async ({ newOperations }, use) =>
    use(() =>
      newOperations()
        .filter(({ type }) => type === 'ORDER_PAYMENT')
        .map(({ cents }) => cents),
    ),
  // Reads the log anew at each call, back to the start of the test's sandbox. To watch one
  // stretch, take the number before it and compare.
  countLoads: async ({ sandbox }, use) =>
    use(() => sandbox.log().filter(({ path }) => path === '/event-tickets/mine').length),
});

test.slow();

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });
const session = (page: Page) => page.getByTestId('event-tickets-session');
/**
 * The pattern wants 36 characters of an id, so that `event-ticket-code`, which begins alike, is
 * not taken for a ticket.
 */
const ticket = (page: Page, title: string | RegExp) =>
  page.getByTestId(/^event-ticket-[0-9a-f-]{36}$/).filter({ hasText: title });
const order = (page: Page, title: string) =>
  page.getByTestId(/^ticket-order-/).filter({ hasText: title });
const codes = (page: Page) => page.getByTestId('event-ticket-code');

/**
 * Ends when the PIN field is gone, which says nothing about success: callers also use it for lost
 * and refused payments and check the outcome themselves.
 */
async function payWithPin(page: Page) {
  await button(page, 'Pay with wallet').click();
  await enterPin(page);
  await expect(pinField(page)).toBeHidden();
}

test('a free ticket is found by its code, claimed once, and shown at the door', async ({
  page,
  startAs,
  sandbox,
}) => {
  await startAs('alice');
  await page.goto(`/event-tickets?sessionId=${sessionId('yoga')}`);
  // With a single ticket ready to use, its code is open without a click. That changes below, once
  // a second one is claimed.
  await expect(codes(page)).toHaveCount(1);
  await button(page, 'Claim Mat').click();
  await expect(page.getByRole('dialog')).toContainText('This session is full.');
  await button(page, 'OK').click();
  await expect(page.getByRole('dialog')).toHaveCount(0);

  // The spaces around the id check that the page trims what somebody pastes.
  await page.getByTestId('event-tickets-code').fill(` ${sessionId('tasting')} `);
  await button(page, 'Find session').click();
  await expect(session(page)).toContainText('Coffee tasting for regulars');
  // The second press of the double click must not claim again: another ticket would bring the
  // tab's count above 4.
  await button(page, 'Claim Guest').dblclick();
  await expect(session(page)).toContainText('already claimed a ticket');
  await expect(page.getByRole('tab', { name: 'My tickets (4)' })).toBeVisible();

  // With two to choose from, one code shows at a time.
  await expect(codes(page)).toHaveCount(0);
  await ticket(page, 'Coffee tasting').getByRole('button', { name: 'Show QR code' }).click();
  const issued = sandbox.world.tickets.find((each) => each.sessionId === sessionId('tasting'))!;
  await expect(codes(page)).toContainText(issued.code);
  await ticket(page, 'short stories').getByRole('button', { name: 'Show QR code' }).click();
  await expect(codes(page)).toHaveCount(1);
  await expect(codes(page)).not.toContainText(issued.code);
});

test('a held place is given up, reserved anew, paid, and becomes a ticket', async ({
  page,
  startAs,
  payments,
}) => {
  await startAs('alice');
  await page.goto(PREMIERE);
  await expect(session(page)).toContainText('You have a reservation for this event');
  await page.getByRole('tab', { name: 'Paid ticket orders (3)' }).click();
  // The released order stays in the list. That is why one new reservation below brings the count
  // from 3 to 4, and a double press that reserved twice would show 5.
  await button(page, 'Cancel unpaid reservation').click();
  await expect(order(page, 'Premiere')).toContainText('Hold released');

  await page.getByRole('tab', { name: /My tickets/ }).click();
  await button(page, /Reserve Stalls · 12 /).dblclick();
  await expect(page.getByRole('tab', { name: 'Paid ticket orders (4)' })).toHaveAttribute(
    'aria-selected',
    'true',
  );
  await button(page, 'Pay with wallet').click();
  // Names match by substring, so without `exact` this would also fit "Cancel unpaid reservation".
  await page.getByRole('button', { name: 'Cancel', exact: true }).click();
  await expect(pinField(page)).toBeHidden();
  expect(payments()).toEqual([]);

  await payWithPin(page);
  await expect(button(page, 'Pay with wallet')).toHaveCount(0);
  // Two orders for the premiere are listed by now, the released and the paid one. The new one
  // comes first, and without `first()` the check would fail on two matches.
  await expect(order(page, 'Premiere').first()).toContainText('Ticket issued'); // by itself
  expect(payments()).toEqual([1200]);
  await page.getByRole('tab', { name: /My tickets/ }).click();
  await expect(ticket(page, /Premiere with the director · Stalls/)).toContainText('Available');
});

test('a payment whose answer is lost is made once, however often it is tried', async ({
  page,
  startAs,
  stopSettling,
  bend,
  payments,
}) => {
  await startAs('alice');
  // Keeps the order waiting after it is paid; if it settled, the text expected at the end would
  // give way to an issued ticket.
  await stopSettling();
  await page.goto('/event-tickets');
  await page.getByRole('tab', { name: /Paid ticket orders/ }).click();
  // The server carries the payment out and only its answer is lost, so the page cannot tell this
  // from a payment that never arrived.
  const lostAnswer = { match: paying, answer: 'drop', work: 'do' };
  await bend('POST', 'rules', lostAnswer);
  // Loses the next list of tickets as well, from which the page could otherwise learn that the
  // order is paid and stop offering the button.
  await bend('POST', 'rules', { match: { path: '/event-tickets/mine' }, answer: 'drop' });
  await payWithPin(page);
  await expect(page.getByRole('dialog')).toContainText('automatically confirm');
  await button(page, 'OK').click();

  // A rule without `times` is spent on one request, so it is set again. Both tries reach the
  // server, yet only one payment may be booked.
  await bend('POST', 'rules', lostAnswer);
  await payWithPin(page);
  await expect(order(page, 'Premiere')).toContainText('Waiting for payment confirmation');
  await expect(button(page, 'Pay with wallet')).toHaveCount(0);
  await expect(page.getByRole('dialog')).toHaveCount(0);
  expect(payments()).toEqual([1200]);
});

test('a refused payment says why, also when the hold has run out meanwhile', async ({
  page,
  startAs,
  sandbox,
  bend,
  payments,
}) => {
  await startAs('alice');
  await page.goto('/event-tickets');
  await page.getByRole('tab', { name: /Paid ticket orders/ }).click();
  const answer = { status: 400, errorCode: 'INSUFFICIENT_BALANCE' };
  await bend('POST', 'rules', { match: paying, answer });
  await payWithPin(page);
  await expect(page.getByRole('dialog')).toContainText('Insufficient balance for this Token');
  await button(page, 'OK').click();

  // Changes the order behind the page's back. The page still offers to pay, and learns from the
  // second refusal that the hold is gone.
  sandbox.world.ticketOrders.find(({ status }) => status === 'HELD')!.status = 'RELEASED';
  await payWithPin(page);
  await expect(page.getByRole('dialog')).toContainText('Hold released');
  await expect(order(page, 'Premiere')).toContainText('Hold released');
  await button(page, 'OK').click();
  await expect(button(page, 'Pay with wallet')).toHaveCount(0);
  expect(payments()).toEqual([]);
});

test('a code runs out at its time, also when the date of the device is set back', async ({
  page,
  signIn,
  sandbox,
  countLoads,
}) => {
  await signIn('alice');
  const reading = sandbox.world.tickets.find((each) => each.sessionId === sessionId('reading'))!;
  // Ten minutes, so that the code is sure to be valid on the first load; the short life is set
  // only once the page is open.
  reading.codeExpiresAt = sandbox.world.clock.isoIn(600_000);
  // Runs before the app's scripts on the next load and sets the date back one day. A page that
  // compared the expiry with `Date.now()` would show the code for a day too long.
  await page.addInitScript(() => {
    const now = Date.now;
    Date.now = () => now() - 86_400_000;
  });
  await page.goto('/event-tickets');
  await expect(codes(page)).toBeVisible();

  const { clock } = sandbox.world;
  reading.codeExpiresAt = clock.isoIn(5000);
  const askedAt = clock.now();
  await button(page, 'Refresh my tickets').click();
  await expect(button(page, 'Refresh my tickets')).toBeEnabled();
  const requestMs = clock.now() - askedAt; // the app counts from its start, so that no code lives too long
  await expect(codes(page)).toBeVisible();
  // Taken after the refresh is done, so that the equal count at the end proves the code expired
  // without asking the server again.
  const loads = countLoads();
  await expect(page.getByText('No tickets ready to use')).toBeVisible({ timeout: 6000 });
  // The code may vanish early by the length of the refresh at most: if that took 300 ms, not
  // before 4.7 of the 5 seconds are over.
  expect(clock.now()).toBeGreaterThanOrEqual(Date.parse(reading.codeExpiresAt) - requestMs);
  await expect(ticket(page, 'short stories')).toContainText('Expired');
  await expect(codes(page)).toHaveCount(0);
  expect(countLoads()).toBe(loads);
});

test('a first session for money begins the page anew once, and no more', async ({
  page,
  signIn,
  bend,
  hold,
  sandbox,
  countLoads,
}) => {
  await signIn('alice');
  await forgetWalletBinding(page);
  // Before that, no push message finds the phone.
  const isRegistered = () =>
    sandbox.log().some(({ path, status }) => path === '/push/register' && status === 200);
  await expect.poll(isRegistered).toBe(true);
  // Keeps back the answer that says who is signed in, to show that no tickets are asked for before
  // it is there.
  const identity = await hold({ path: '/auth/whoami' });
  await bend('POST', 'push', {
    account: 'alice',
    data: { deepLink: '/event-tickets' },
    tapped: true,
  });
  await identity.arrived();
  expect(countLoads()).toBe(0);
  await identity.letGo();
  await expect(codes(page)).toBeVisible();
  // A page that kept starting anew would show it only over time, so the counts below are read
  // after a pause. Two loads allow for one new start.
  await page.waitForTimeout(2000);
  expect(countLoads()).toBeLessThanOrEqual(2);
  // The log reaches back to the sign-in, so this one request is the only one of the whole test.
  expect(sandbox.log().filter(({ path }) => path === '/auth/whoami')).toHaveLength(1);
});

test('a notice opens its own ticket, or the event that somebody is invited to', async ({
  page,
  startAs,
  sandbox,
}) => {
  // Looked up for its id, which the address must contain after the tap: the title alone would not
  // prove that the notice led to this very ticket.
  const cancelled = sandbox.world.tickets.find(
    (each) => each.accountId === accountId('alice') && each.state === 'CANCELLED',
  )!;
  await startAs('alice');
  await page.goto('/personal-notices');
  await page.getByText('Ticket cancelled: Concert in the projection room').click();
  await expect(ticket(page, 'Concert in the projection room')).toContainText('Refunded');
  await expect(page.getByRole('tab', { name: /My tickets/ })).toHaveCount(0);
  await expect(page).toHaveURL(new RegExp(cancelled.id));
  await page.goBack();
  await page.getByText('Ticket invitation: Coffee tasting for regulars').click();
  await expect(session(page)).toContainText('Coffee tasting for regulars');
});
