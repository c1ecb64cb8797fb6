import type { Page } from '@playwright/test';

import type { Rule } from '../sandbox/http/rules';
import { tokenAddress } from '../sandbox/seed/tokens';
import { addressOf } from '../sandbox/world/ids';
import { holdingOf } from '../sandbox/world/wallets';
import { emailOf, expect, register, test as base } from './fixtures';
import { holdPicture } from './scanner';

// What people do with the whole app, from one feature to the next, by its buttons alone.

const CARD = 'Corner Cafe Gift Card';
const PAYING = { method: 'POST', path: '/chat/direct-transfers' };

type LoseAnswer = (
  page: Page,
  match: Rule['match'],
  act: () => Promise<unknown>,
  more?: Pick<Rule, 'work'>,
) => Promise<void>;

const test = base.extend<{
  /** The network goes before the answer to a request is there, and the app has to start again. */
  loseAnswer: LoseAnswer;
}>({
  loseAnswer: async ({ hold, cutNetwork }, use) =>
    use(async (page, match, act, more) => {
      const request = await hold(match, more);
      await act();
      await request.arrived();
      const restoreNetwork = await cutNetwork();
      await request.letGo();
      await restoreNetwork();
      await page.reload();
    }),
});

test.slow(); // two or three people, each with an app of their own
test.use({ actionTimeout: 30_000 });

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });
const openTab = (page: Page, name: string) => page.getByRole('tab', { name }).click();
const goBack = (page: Page) => page.getByTestId('consumer-nav-back').last().click();
const newestEntry = (page: Page) => page.getByTestId(/^transaction-row-/).first();

async function openFromMessages(page: Page, entry: string) {
  await openTab(page, 'Messages');
  await page.getByTestId('chatx-add-button').click();
  await button(page, entry).last().click();
}

async function openChat(page: Page, name: string) {
  await page.goto('/');
  await openTab(page, 'Messages');
  await page
    .getByTestId(/^chatx-conversation-!/)
    .filter({ hasText: name })
    .click();
}

const enterPin = (page: Page) => page.getByTestId('payment-pin-hidden-input').fill('123456');

/** After a payment without an answer: sends it again from the list of those to review. */
async function finishPayment(page: Page) {
  await button(page, 'Review pending transfers').click();
  await button(page, 'Retry same request').click();
  await page.getByTestId('direct-recovery-confirm-money').click();
  await enterPin(page);
  await expect(page.getByText('Transfer status updated')).toBeVisible();
}

/** From the personal wallet to the one of a store. */
async function openStore(page: Page, store: string) {
  await button(page, 'Choose wallet').click();
  await button(page, store).click();
  await expect(button(page, 'Scan to redeem')).toBeVisible();
}

/** At the counter: the customer shows a code, the store asks, the customer agrees. */
async function payAtCounter(
  customer: Page,
  store: Page,
  payment: { card: string; amount: string },
) {
  await button(customer, payment.card).click();
  await button(customer, 'Show payment code').click();
  await expect(customer.getByRole('img', { name: 'Payment QR code' })).toBeVisible();
  await button(store, 'Scan to redeem').click();
  await holdPicture(store, customer.getByTestId('consumer-token-payment-qr-box'));
  await store.getByTestId('merchant-payment-scan-confirm-amount').fill(payment.amount);
  await button(store, 'Confirm collection').click();
  await button(customer, 'Approve').click();
  await button(customer, 'Confirm send').click();
  await expect(store.getByText('Payment collected')).toBeVisible();
  await button(customer, 'Done').click();
  await expect(customer.getByText('Payment successful')).toBeVisible();
  await button(customer, 'Done').click();
  await button(customer, 'View in wallet').click();
}

test('a newcomer opens a gift link, registers, and spends the gift at the counter', async ({
  page: nora,
  openFor,
  sandbox: { world },
}) => {
  const cafe = holdingOf(world, addressOf('merchant:cafe'), tokenAddress('espresso'));
  const gift = world.publicClaims.find(({ title }) => title === 'Your first espresso')!;
  await nora.goto(`/c/${gift.id}`);
  await button(nora, 'Create account').click();
  await register(nora, emailOf('nora'));
  await button(nora, 'Claim card').click();
  await button(nora, 'View wallet').click();
  await expect(button(nora, 'Espresso Card')).toContainText('2.50');
  await expect(button(nora, 'Activity, Unread transactions: 1')).toBeVisible();

  const mia = await openFor('mia');
  await openStore(mia, 'Corner Cafe');
  const before = cafe.cents;
  await payAtCounter(nora, mia, { card: 'Espresso Card', amount: '2.50' });
  expect(cafe.cents).toBe(before + 250);

  await button(nora, 'Activity, Unread transactions: 2').click();
  await expect(newestEntry(nora)).toContainText(/Corner Cafe.*New transaction.*-2.5/);
  await goBack(nora);
  await expect(button(nora, 'Activity, Unread transactions: 0')).toBeVisible();
  await openTab(nora, 'Messages');
  await nora.getByTestId('conversation-notice-center').click();
  await expect(nora.getByTestId(/^personal-notice-[^au]/).first()).toContainText('Corner Cafe');

  await button(mia, 'Transaction record').click();
  await mia.getByTestId('transaction-account').click();
  await button(mia, 'Corner Cafe').click();
  await expect(newestEntry(mia)).toContainText(/nora.*\+2.5/);
  await goBack(mia);
  await button(mia, 'View in wallet').click();
  await openTab(mia, 'Messages');
  await expect(mia.getByTestId('conversation-vusk-unread')).toBeVisible();
  await mia.getByTestId('conversation-vusk-notices').click();
  await expect(mia.getByTestId(/^wallet-notice-[^u]/).first()).toContainText(/Redeemed.*\+2.5 ESP/);
});

test('two people become friends, chat and send money, and lose an answer at every step', async ({
  page: alice,
  signIn,
  openFor,
  loseAnswer,
  sandbox: { world },
}) => {
  const before = new Set(world.operations.all());
  const payments = () =>
    world.operations
      .filter((operation) => !before.has(operation))
      .map(({ fromWallet, toWallet, cents, status }) => [fromWallet, toWallet, cents, status]);
  const [fromAlice, toSam] = [addressOf('account:alice'), addressOf('account:sam')];
  await signIn('alice');
  const sam = await openFor('sam');

  await openFromMessages(alice, 'Add friend');
  await alice.getByTestId('friend-add-search-input').fill('sam');
  await button(alice, 'Add friend').click();
  await loseAnswer(alice, { path: '/chat/friends/requests' }, () =>
    button(alice, 'Send request').click(),
  );
  await alice.getByTestId('friend-add-search-input').fill('sam');
  await expect(alice.getByText('Requested')).toBeVisible();

  await openFromMessages(sam, 'Friend requests');
  await loseAnswer(sam, { path: '/chat/friends/requests/*/accept' }, () =>
    button(sam, 'Accept').click(),
  );
  const request = sam
    .getByTestId(/^friend-request-[0-9a-f-]+$/)
    .filter({ hasText: 'Alice Morgan' });
  await expect(request).toContainText('Added');

  await openChat(sam, 'Alice Morgan');
  await sam.getByTestId('chatx-input').fill('Hello neighbour');
  await loseAnswer(sam, { path: '/_matrix/client/v3/rooms/*/send/*' }, () =>
    sam.getByTestId('chatx-send').click(),
  );
  await openChat(alice, 'Sam Lee');
  for (const person of [alice, sam]) {
    await expect(person.getByText('Hello neighbour').filter({ visible: true })).toHaveCount(1);
  }

  // The server has the gift, but Alice can't know.
  await alice.getByTestId('chatx-plus').click();
  await button(alice, 'Gift').click();
  await button(alice, 'Corner Cafe').click();
  await alice.getByRole('radio', { name: CARD }).click();
  await button(alice, 'Next').click();
  await alice.getByTestId('gift-card-amount').fill('12.50');
  await button(alice, 'Send').click();
  await alice.getByTestId('gift-send-confirm').click();
  await loseAnswer(alice, PAYING, () => enterPin(alice));
  await finishPayment(alice);
  await expect.poll(payments).toEqual([[fromAlice, toSam, 1250, 'SUCCEEDED']]);

  // The transfer never gets there.
  await openChat(alice, 'Sam Lee');
  await alice.getByTestId('chatx-plus').click();
  await button(alice, 'Transfer').click();
  await alice.getByTestId('consumer-transfer-card-selector').click();
  await alice.getByRole('radio', { name: CARD }).click();
  await alice.getByTestId('consumer-transfer-amount-input').fill('3');
  await alice.getByTestId('consumer-transfer-action').click();
  await alice.getByRole('dialog').getByRole('button', { name: 'Confirm transfer' }).click();
  await loseAnswer(alice, PAYING, () => enterPin(alice), { work: 'skip' });
  expect(payments()).toHaveLength(1);
  await finishPayment(alice);
  await expect.poll(payments).toEqual([
    [fromAlice, toSam, 1250, 'SUCCEEDED'],
    [fromAlice, toSam, 300, 'SUCCEEDED'],
  ]);

  await expect(sam.getByTestId('transfer-bubble-succeeded')).toHaveCount(2);
});
