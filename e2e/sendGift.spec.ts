/*
 * Follows a gift of Token from Alice to Bob in their chat room, through form, question and PIN to
 * the card in the chat. Tests read `books` first and compare later, so what counts is the money in
 * the sandbox and not the words on the screen. `chooseToken` leads to the form and `confirm` stops
 * before the PIN, which leaves room to disturb things in between: a lost answer, a changed
 * balance, a renewed session or another account.
 */
import type { Page } from '@playwright/test';

import { merchantId } from '../sandbox/seed/merchants';
import { accountId } from '../sandbox/seed/people';
import { tokenAddress } from '../sandbox/seed/tokens';
import { addressOf as walletOf } from '../sandbox/world/ids';
import { enterPin, expect, pinField, tabs } from './fixtures';
import { addressOf, FRIENDS, test as base } from './rooms';

const TOKEN = tokenAddress('cafeGift');
/**
 * The request that moves the money. The tests use it to lose its answer or to hold it back.
 */
const PAYING = { method: 'POST', path: '/chat/direct-transfers' };

type Books = () => { alice: number; bob: number };

const test = base.extend<{ books: Books }>({
  /** What Alice and Bob hold of the Token, in cents. */
  books: async ({ sandbox }, use) => {
    // A holding is stored under wallet and token together; without a record the balance is 0.
    const centsOf = (handle: string) =>
      sandbox.world.holdings.get(`${walletOf(`account:${handle}`)}:${TOKEN}`)?.cents ?? 0;
    // Hands over a function that returns fresh numbers, so an earlier result stays as it was when
    // the world moves on.
    await use(() => ({ alice: centsOf('alice'), bob: centsOf('bob') }));
  },
});
test.slow(); // every person signs in first

const sendButton = (page: Page) => page.getByTestId('gift-card-send');
const confirmButton = (page: Page) => page.getByTestId('gift-send-confirm');
const amountField = (page: Page) => page.getByTestId('gift-card-amount');
/**
 * Matches the card both while the payment is pending and after it has succeeded, so one locator
 * serves for `Sent` and `Credited`.
 */
const gift = (page: Page, text: string) =>
  page.getByTestId(/^transfer-bubble-(pending|succeeded)$/).filter({ hasText: text });

/** From the open chat room to the form. */
async function chooseToken(page: Page) {
  await page.getByTestId('chatx-plus').click();
  await page.getByTestId('chatx-menu-gift').click();
  await page.getByTestId(`select-gift-card-merchant-${merchantId('cafe')}`).click();
  await page.getByTestId(`select-gift-card-option-${TOKEN}`).click();
  await page.getByTestId('select-gift-card-next').click();
  // Wait for the form to be ready, so a test can change its fields right after this returns.
  await expect(sendButton(page)).toBeEnabled();
}

async function confirm(page: Page) {
  await sendButton(page).click();
  await confirmButton(page).click();
}

test('a gift is paid once, and both friends see its card', async ({
  openRoom,
  stopSettling,
  bend,
  books,
}) => {
  // Keeps the payment at `Sent` until the test itself sets the operation to `SUCCEEDED`.
  await stopSettling();
  const before = books();
  const [alice, bob] = await Promise.all([openRoom('alice', FRIENDS), openRoom('bob', FRIENDS)]);
  await chooseToken(alice);
  await expect(amountField(alice)).toHaveValue('106.15');
  // A decimal comma has to work: 12,5 becomes 12.50 on the card and 1250 cents in the books.
  await amountField(alice).fill('12,5');
  await alice.getByTestId('gift-card-theme-birthday').click();
  await expect(alice.getByTestId('gift-card-blessing')).toHaveValue(/^Happy birthday!/);
  await alice.getByTestId('gift-card-blessing').fill('Have a cake on me');
  // A theme brings its own blessing, as the birthday one did, but a text that Alice has typed must
  // survive the change of theme.
  await alice.getByTestId('gift-card-theme-thanks').click();
  await sendButton(alice).click();
  // The second click must not pay again; the books below would then differ by 2500 and not 1250.
  await confirmButton(alice).dblclick();
  await enterPin(alice);

  for (const page of [alice, bob]) {
    const card = gift(page, 'Have a cake on me');
    await expect(card).toContainText('12.50 Token · for Bob Tanaka'); // not as Alice remembers him
    await expect(card).toContainText('Thank you!');
    await expect(card).toContainText('Sent');
  }
  await bend('PUT', 'state/operations/latest', { status: 'SUCCEEDED' });
  for (const page of [alice, bob]) {
    await expect(gift(page, 'Have a cake on me')).toContainText('Credited', { timeout: 15_000 });
  }
  expect(books()).toEqual({ alice: before.alice - 1250, bob: before.bob + 1250 });

  await alice.getByRole('button', { name: 'Back' }).click(); // the forms are gone from below the room
  await expect(tabs(alice)).toBeVisible();
});

test('whoever gives up at the PIN pays nothing, and who has paid isn’t asked to pay again', async ({
  openRoom,
  refuse,
  books,
}) => {
  const before = books();
  const alice = await openRoom('alice', FRIENDS);
  await chooseToken(alice);
  await amountField(alice).fill('3');
  await confirm(alice);
  await pinField(alice).waitFor();
  await expect(confirmButton(alice)).toBeHidden(); // it slides away
  await alice.getByRole('button', { name: 'Cancel' }).click();
  await expect(sendButton(alice)).toBeEnabled();
  await expect(alice.getByRole('dialog')).toBeHidden();
  // Compared after the form is back, so a payment made in spite of `Cancel` would show here.
  expect(books()).toEqual(before);

  // Refuses the chat message but not the payment, which leaves a gift that is paid and has no
  // card.
  await refuse({ method: 'PUT', path: '/_matrix/client/v3/rooms/*/send/*/*' });
  // The 3 typed before the cancelled PIN is still in the field, hence the 300 cents at the end.
  await confirm(alice);
  await enterPin(alice);
  await alice.getByText(/retry the message without sending money again/).waitFor();
  await alice.getByRole('button', { name: 'OK' }).click();
  // An empty amount and a disabled button keep her from paying a second time after the notice.
  await expect(amountField(alice)).toHaveValue('');
  await expect(sendButton(alice)).toBeDisabled();
  await expect.poll(books).toEqual({ alice: before.alice - 300, bob: before.bob + 300 });
});

test('a gift whose answer got lost is the same at the next try', async ({
  openRoom,
  bend,
  books,
}) => {
  const before = books();
  const alice = await openRoom('alice', FRIENDS);
  await chooseToken(alice);
  await amountField(alice).fill('4');
  // Loses the answer to one payment request; the rule is used up when she tries again.
  await bend('POST', 'rules', { match: PAYING, times: 1, answer: 'drop' });
  await confirm(alice);
  await enterPin(alice);
  await expect(alice.getByText('The transfer result is still unknown.')).toBeVisible();
  await alice.getByRole('button', { name: 'OK' }).click();

  // Nothing in the form has changed, so this must count as the same gift: 400 cents in all, not
  // 800.
  await confirm(alice);
  await enterPin(alice);
  await expect(gift(alice, '4.00 Token')).toContainText('Credited', { timeout: 15_000 });
  expect(books()).toEqual({ alice: before.alice - 400, bob: before.bob + 400 });
});

test('a Token spent elsewhere meanwhile is not given', async ({ openRoom, sandbox }) => {
  const alice = await openRoom('alice', FRIENDS);
  await chooseToken(alice);
  await alice.getByTestId('gift-card-blessing').fill('All of it');
  // Lowered after the form has loaded, so the field still asks for the full amount while 900 cents
  // are left.
  sandbox.world.holdings.get(`${walletOf('account:alice')}:${TOKEN}`)!.cents = 900;
  await confirm(alice);
  await alice.getByText("This Token's balance or transfer status changed.").waitFor();
  await alice.getByRole('button', { name: 'OK' }).click();
  await expect(alice.getByTestId('gift-card-amount-error')).toBeVisible();
  // 900 cents read as 9. The exact match keeps a longer text with the same beginning from passing.
  await expect(alice.getByText('Available: 9', { exact: true })).toBeVisible();
  await expect(alice.getByTestId('gift-card-blessing')).toHaveValue('All of it');
  await expect(sendButton(alice)).toBeDisabled();
});

test('a gift outlives a renewal of the session, be it because of the gift', async ({
  page,
  startAs,
  openBeforeRenewal,
  bend,
  books,
}) => {
  const before = books();
  await startAs('alice');
  const query = { ...FRIENDS, peerUserId: accountId('bob'), tokenAddress: TOKEN };
  const form = `/customize-gift-card?${new URLSearchParams(query)}`;
  const renew = await openBeforeRenewal(form);
  await amountField(page).fill('7');
  await page.getByTestId('gift-card-blessing').fill('For a cake');
  await sendButton(page).click();
  // Listening begins before the renewal is set off, as a quick answer would otherwise be missed.
  const renewed = page.waitForResponse((response) => response.url().includes('/auth/'));
  await renew();
  await renewed;
  // The question was opened before the renewal and has to work with the session that follows it.
  await confirmButton(page).click();
  await enterPin(page);
  await expect(gift(page, 'For a cake')).toContainText('7.00 Token');

  await page.goto(form);
  await amountField(page).fill('3');
  // A token that was issued just now isn't exchanged again.
  await page.evaluate(() => {
    // The real `now` is kept aside, since the replacement would otherwise call itself without end.
    // This comes after `goto`, because loading a page brings the real one back.
    const { now } = Date;
    Date.now = () => now() + 120_000;
  });
  // With the session ended, the second gift itself runs into the need for a new one.
  await bend('POST', 'session/end', { account: 'alice' });
  await confirm(page);
  await enterPin(page);
  await expect(gift(page, '3.00 Token')).toBeVisible();
  // Both gifts together, 7 and 3, make 1000 cents.
  await expect.poll(books).toEqual({ alice: before.alice - 1000, bob: before.bob + 1000 });
});

test('a gift stays with its account when somebody else takes over', async ({
  page,
  startAs,
  bend,
  hold,
  books,
}) => {
  const before = books();
  await startAs('bob', 'alice');
  await page.goto(addressOf(FRIENDS));
  await chooseToken(page);
  // A tapped notification opens the switch of accounts over whatever is on the screen, the PIN
  // included.
  const openSwitch = () =>
    bend('POST', 'push', {
      account: 'alice',
      data: { deepLink: '/switch-account' },
      tapped: true,
    });

  await amountField(page).fill('5');
  await confirm(page);
  await pinField(page).waitFor();
  await openSwitch();
  await page.getByRole('radio', { name: /bob/i }).waitFor();
  await expect(pinField(page)).toBeHidden();
  await page.goBack();
  await expect(amountField(page)).toHaveValue('106.15'); // begun anew
  expect(books()).toEqual(before);

  await amountField(page).fill('6');
  await confirm(page);
  // The hold has to be in place before the PIN sends the payment, and `arrived` makes sure that it
  // is under way before the accounts change.
  const paying = await hold(PAYING);
  await enterPin(page);
  await paying.arrived();
  await openSwitch();
  await page.getByRole('radio', { name: /bob/i }).click();
  await page.getByRole('button', { name: 'Confirm Switch' }).click();
  await expect(tabs(page)).toBeVisible();
  // Let go after Bob's account has taken over, so the answer finds him signed in. Alice still pays
  // the 600 cents, and no dialog about her gift may appear in front of him.
  await paying.letGo();
  await expect.poll(books).toEqual({ alice: before.alice - 600, bob: before.bob + 600 });
  await expect(page.getByRole('dialog')).toHaveCount(0);
});
