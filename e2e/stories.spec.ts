import type { Page } from '@playwright/test';

import { tokenAddress } from '../sandbox/seed/tokens';
import { addressOf } from '../sandbox/world/ids';
import { holdingOf } from '../sandbox/world/wallets';
import { emailOf, expect, register, test } from './fixtures';
import { holdPicture } from './scanner';

// What people do with the whole app, from one feature to the next, by its buttons alone.

test.slow(); // two or three people, each with an app of their own
test.use({ actionTimeout: 30_000 });

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });
const openTab = (page: Page, name: string) => page.getByRole('tab', { name }).click();
const goBack = (page: Page) => page.getByTestId('consumer-nav-back').last().click();
const newestEntry = (page: Page) => page.getByTestId(/^transaction-row-/).first();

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
