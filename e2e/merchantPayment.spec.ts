/*
 * These tests pay a café with alice's espresso card and check in the sandbox's books, not just on
 * the screen, that each order is paid once. They break into the payment at different points: at
 * the PIN, when the answer gets lost, while the session is renewed and while the account is
 * switched. The usual path is `openForm`, `orderTwoCups` and `enterPin`, followed by `expectPaid`.
 * A hold or a rule has to be set before the PIN, which sends the payment.
 */
import type { Page } from '@playwright/test';

import { tokenAddress } from '../sandbox/seed/tokens';
import { addressOf } from '../sandbox/world/ids';
import { holdingOf } from '../sandbox/world/wallets';
import { routeAddress } from '../src/platform/routes';
import { enterPin, expect, pinField, signInAs, startPageAs, test as base } from './fixtures';
import { holdPicture } from './scanner';

const CAFE = addressOf('merchant:cafe');
const PAYING = { method: 'POST', path: '/orders/*/consumer-pay' };

type Fixtures = {
  /** Waits until the books say that Alice has paid the café so much with her espresso card, in cents. */
  expectPaid: (cents: number) => Promise<void>;
};

const test = base.extend<Fixtures>({
  expectPaid: async ({ sandbox }, use) => {
    const centsOf = (wallet: string) =>
      holdingOf(sandbox.world, wallet, tokenAddress('espresso')).cents;
    // Both wallets are compared at once, so an amount that left alice without reaching the café
    // would fail, too.
    const balances = () => ({ alice: centsOf(addressOf('account:alice')), cafe: centsOf(CAFE) });
    // Read while the fixture is set up, before the test's own steps. Amounts therefore add up over
    // a test: after two orders of 500, `expectPaid` has to be given 1000.
    const before = balances();
    await use((cents) =>
      expect.poll(balances).toEqual({ alice: before.alice - cents, cafe: before.cafe + cents }),
    );
  },
});
// Called outside a test, this triples the time limit for the tests of the whole file.
test.slow(); // signing in takes its time

const payButton = (page: Page) => page.getByRole('button', { name: 'Submit payment' });
const feedback = (page: Page) => page.getByTestId('consumer-send-confirm-feedback');
const record = (page: Page) => page.getByTestId(/^wallet-record-/);

/** Opens the form as the café's code does. */
const openForm = (page: Page, more: { tokenAddress?: string; amount?: string } = {}) =>
  page.goto(routeAddress('/send-confirm', { walletAddress: CAFE, ...more }));

/** Two cups on the espresso card, up to the point where the person proves who pays. */
async function orderTwoCups(page: Page) {
  const more = page.getByTestId('consumer-send-confirm-amount-stepper-increment');
  await more.click();
  await more.click();
  // The second press of each button must have no effect. If it started another payment,
  // `expectPaid(500)` would fail.
  await payButton(page).dblclick();
  await page.getByRole('button', { name: 'Confirm send' }).dblclick();
}

/**
 * The page asks this when it still knows of an equal payment. The cancel button inside tells this
 * dialog from the others.
 */
const question = (page: Page) =>
  page.getByRole('dialog').filter({ has: page.getByTestId('wallet-decision-cancel') });
const resume = (page: Page) => page.getByTestId('wallet-decision-confirm').click();

test('a merchant is paid once by the code that it shows, however often the buttons are pressed', async ({
  page,
  browser,
  baseURL,
  startAs,
  expectPaid,
}) => {
  // A context of its own keeps mia's session apart from alice's. The scale factor draws the code
  // with three device pixels for each CSS pixel.
  const counter = await browser.newContext({ baseURL, deviceScaleFactor: 3 });
  const till = await counter.newPage();
  await startPageAs(till, 'mia');
  await till.goto('/receive');
  await till.getByTestId('receive-account').click();
  await till.getByRole('dialog').getByRole('button', { name: 'Corner Cafe' }).click();
  await expect(till.getByTestId('receive-account')).toContainText('Corner Cafe');

  await startAs('alice');
  await page.goto('/send-confirm');
  await page.getByTestId('consumer-send-confirm-scan-recipient').click();
  // The scanner must be open on alice's page before the till's code is held up to it.
  await holdPicture(page, till.getByTestId('receive-code'));
  await orderTwoCups(page);
  await enterPin(page);
  await expect(record(page)).toContainText('Espresso Card');
  await expectPaid(500);
  await expect(record(page)).toContainText('Payment completed');
  await expect(till.getByTestId('receive-payment')).toContainText('5');
  await counter.close();

  // Going back must lead to an empty order that can't be sent, not to the two cups that are
  // already paid.
  await page.goBack();
  await expect(page.getByTestId('consumer-send-confirm-amount-stepper-value')).toHaveText('0');
  await expect(payButton(page)).toBeDisabled();
  // It counts cups: neither its name nor the line below it speaks of money.
  await expect(page.getByRole('heading', { name: 'Send quantity' })).toBeVisible();
  await expect(page.getByText('17 left').last()).toBeVisible();
});

test('a payment without the PIN costs nothing, and is resumed by the next equal one', async ({
  page,
  startAs,
  expectPaid,
}) => {
  await startAs('alice');
  await openForm(page);
  await orderTwoCups(page);
  await expect(pinField(page)).toBeVisible();
  await page.getByRole('button', { name: 'Cancel' }).last().click(); // the question before slides away
  await expect(record(page)).toContainText('Result not yet confirmed');
  await expectPaid(0);

  await page.goBack();
  await orderTwoCups(page);
  // Cancelling closes the question but doesn't forget the open payment, so the next try has to
  // bring it up again.
  await page.getByTestId('wallet-decision-cancel').click();
  await expect(payButton(page)).toBeEnabled();
  await payButton(page).click();
  await page.getByRole('button', { name: 'Confirm send' }).click();
  await resume(page);
  await enterPin(page);
  await expect(page.getByTestId(/^wallet-retry-/)).toBeHidden();
  // Resuming goes on with the payment that was left open: there is a single record, and 500 is
  // paid in all.
  await expect(record(page)).toHaveCount(1);
  await expectPaid(500);
});

test('a payment whose answer got lost is not made again by a second try', async ({
  page,
  startAs,
  bend,
  expectPaid,
}) => {
  await startAs('alice');
  // The server books the payment and just its answer is lost. So the page speaks of an unconfirmed
  // result while the books already show 500.
  await bend('POST', 'rules', { match: PAYING, times: 1, answer: 'drop' });
  await openForm(page);
  await orderTwoCups(page);
  await enterPin(page);
  await expect(feedback(page)).toContainText('Result not yet confirmed');
  await expectPaid(500);

  // The second try finds out how the first one ended and says so before anything is sent.
  // Cancelling here leaves it at one payment.
  await payButton(page).click();
  await page.getByRole('button', { name: 'Confirm send' }).click();
  await expect(question(page)).toContainText('Payment completed');
  await page.getByTestId('wallet-decision-cancel').click();
  await expect(record(page)).toContainText('Payment completed');
  await expectPaid(500);

  await page.goBack();
  await orderTwoCups(page);
  await expect(pinField(page)).toBeVisible(); // whoever has seen that wants two more
});

test('a payment during which the session was renewed is made again only on purpose', async ({
  page,
  openBeforeRenewal,
  hold,
  expectPaid,
}) => {
  await signInAs(page, 'alice', { isRemembered: true });
  // The page opens with the old session, and the returned function renews it later, in the middle
  // of the payment.
  const renew = await openBeforeRenewal(`/send-confirm?walletAddress=${CAFE}`);
  await orderTwoCups(page);
  const payment = await hold(PAYING);
  await enterPin(page);
  await payment.arrived();
  // The wait is set up before `renew()`, or the response could slip by. It isn't awaited yet,
  // because the request comes only with the renewal.
  const registered = page.waitForResponse((response) => response.url().includes('/push/register'));
  await renew();
  await registered; // with the new token
  await payment.letGo();
  await expect(record(page)).toContainText('Payment completed');
  await expectPaid(500);

  await page.goBack();
  await orderTwoCups(page);
  // No question comes up this time: the first payment was seen as completed, so an equal order is
  // a new one and leads straight to the PIN.
  await enterPin(page);
  await expect(record(page)).toBeVisible();
  await expectPaid(1000);
});

test('a payment on its way stays with its account when another one is chosen', async ({
  page,
  signIn,
  switchAccount,
  bend,
  hold,
  expectPaid,
}) => {
  await bend('PUT', 'state/settings/settings', { settleMs: 0 }); // the page asks only once
  // Alice signs in last, so she is the one on show, and bob is there to switch to.
  await signIn('bob');
  await signIn('alice');

  await openForm(page);
  await orderTwoCups(page);
  const payment = await hold(PAYING);
  await enterPin(page);
  await payment.arrived();
  // The switch happens while the server's answer is held back, so the payment ends when alice is
  // no longer on show. Bob must find nothing of it among his own activity.
  await switchAccount('alice', 'bob');
  await payment.letGo();
  await page.goto('/wallet-transfer-recovery');
  await expect(page.getByText('No saved wallet activity.')).toBeVisible();

  await switchAccount('bob', 'alice');
  await page.goto('/wallet-transfer-recovery');
  // Alice's record has outlived the switch. The check asks for the result and finds the payment
  // completed, without paying again.
  await page.getByTestId(/^wallet-check-/).click();
  await expect(record(page)).toContainText('Payment completed');
  await expectPaid(500);
});

test('a pasted address is looked up, and one of a person leads to the transfer page', async ({
  page,
  startAs,
}) => {
  await startAs('alice');
  await page.goto('/send-confirm');
  const paste = async (text: string) => {
    // The text has to be on the clipboard before the button is pressed, since the page reads it
    // from there.
    await page.evaluate((copied) => navigator.clipboard.writeText(copied), text);
    await page.getByTestId('consumer-send-confirm-paste-recipient').click();
  };
  await paste('0x12');
  await expect(feedback(page)).toContainText('Invalid wallet address');
  // The space in front and the line break at the end, as copied text often has them, must not make
  // the address invalid.
  await paste(` ${CAFE}\n`);
  const recipient = page.getByTestId('consumer-send-confirm-recipient-account');
  await expect(recipient).toContainText('Corner Cafe');
  await page.getByTestId('consumer-send-confirm-recipient-account-change').click();

  await paste(addressOf('account:dave'));
  // This address belongs to a person and not to a merchant, so the form offers the way to the
  // transfer page, which must already know the recipient.
  await page.getByRole('button', { name: 'Go to Payment' }).click();
  await expect(page.getByTestId('consumer-transfer-recipient-account')).toContainText('Dave');
});
