import type { Page } from '@playwright/test';

import { accountId } from '../sandbox/seed/people';
import { tokenAddress } from '../sandbox/seed/tokens';
import { addressOf } from '../sandbox/world/ids';
import { directRoomOf } from '../sandbox/world/rooms';
import { emailOf, expect, fillSignIn, tabs, test as base } from './fixtures';

const PIN = '123456';
const CARD = 'Corner Cafe Gift Card';
const AMOUNT = '12.50';

type Fixtures = {
  /** What has left Alice's wallet since the test began. */
  payments: () => { to: string; cents: number }[];
};

const test = base.extend<Fixtures>({
  payments: async ({ sandbox }, use) => {
    const ofAlice = () =>
      sandbox.world.operations.filter(
        ({ fromWallet }) => fromWallet === addressOf('account:alice'),
      );
    const before = new Set(ofAlice().map(({ id }) => id));
    await use(() =>
      ofAlice()
        .filter(({ id }) => !before.has(id))
        .map(({ toWallet, cents }) => ({ to: toWallet, cents })),
    );
  },
});

test.slow();

const actionButton = (page: Page) => page.getByTestId('consumer-transfer-action');
const pinField = (page: Page) => page.getByTestId(/^(payment|merchant-payment)-pin-hidden-input$/);
const feedback = (page: Page) => page.getByTestId('consumer-transfer-feedback');

const chatWith = (handle: string) => ({
  fromChatRoomId: directRoomOf(accountId('alice'), accountId(handle)),
  peerUserId: accountId(handle),
  fromChatTitle: 'A friend',
});
const inActivity = (page: Page) =>
  expect(page.getByTestId(/^wallet-record-/)).toContainText(/Payment completed|not yet confirmed/);

/** The ways that money takes, and where each of them ends. */
const ways = [
  {
    name: 'a person by their address',
    to: addressOf('account:dave'),
    parameters: {},
    paying: '/tokens/*/transfer',
    isResumed: true,
    unanswered: 'Result not yet confirmed',
    expectEnd: inActivity,
  },
  {
    name: 'a merchant by its address',
    to: addressOf('merchant:cafe'),
    parameters: {},
    paying: '/orders/*/consumer-pay',
    isResumed: true,
    unanswered: 'Result not yet confirmed',
    expectEnd: inActivity,
  },
  {
    name: 'a friend from their chat',
    to: addressOf('account:bob'),
    parameters: chatWith('bob'),
    paying: '/chat/direct-transfers',
    isResumed: false,
    unanswered: 'The transfer result is still unknown',
    expectEnd: (page: Page) => expect(page).toHaveURL(/\/chatx/),
  },
  {
    name: 'a merchant from a chat',
    to: addressOf('merchant:cafe'),
    parameters: chatWith('mia'),
    paying: '/orders/*/consumer-pay',
    isResumed: false,
    unanswered: 'The transfer result is still unknown',
    expectEnd: (page: Page) => expect(page).toHaveURL(/\/payment-receipt/),
  },
];
type Way = (typeof ways)[number];

async function fillForm(page: Page, { to, parameters }: Way) {
  await page.goto(`/transfer?${new URLSearchParams({ recipient: to, ...parameters })}`);
  await page.getByTestId('consumer-transfer-card-selector').click();
  await page.getByTestId(`consumer-transfer-card-${tokenAddress('cafeGift')}`).click();
  await expect(page.getByTestId('consumer-transfer-card-selector')).toContainText(CARD);
  await page.getByTestId('consumer-transfer-amount-input').fill(AMOUNT);
}

async function submit(page: Page, { clickCount = 1 } = {}) {
  await actionButton(page).click();
  const sheet = page.getByRole('dialog');
  await expect(sheet).toContainText(AMOUNT);
  await sheet.getByRole('button', { name: /^Confirm/ }).click({ clickCount });
}

for (const way of ways) {
  test(`${way.name} is paid once, however often it takes`, async ({
    page,
    signIn,
    bend,
    payments,
  }) => {
    await signIn('alice');
    await bend('PUT', 'state/settings/settings', { settleMs: null });
    await fillForm(page, way);
    await submit(page);
    await expect(pinField(page)).toBeVisible();
    await page.getByRole('button', { name: 'Cancel' }).last().click();
    await expect(pinField(page)).toBeHidden();
    expect(payments()).toEqual([]);

    const match = { method: 'POST', path: way.paying };
    await bend('POST', 'rules', { match, times: 1, answer: 'drop' });
    await fillForm(page, way);
    await submit(page, { clickCount: 2 });
    const resume = page.getByTestId('wallet-decision-confirm');
    if (way.isResumed) await resume.click();
    await pinField(page).fill(PIN);
    await expect(feedback(page)).toContainText(way.unanswered);
    await expect(feedback(page)).toBeInViewport();

    await submit(page);
    if (way.isResumed) await resume.click();
    else await pinField(page).fill(PIN);
    await way.expectEnd(page);
    expect(payments()).toEqual([{ to: way.to, cents: 1250 }]);
  });

  test(`${way.name} is paid by the account that confirmed, also when it is left meanwhile`, async ({
    page,
    signIn,
    bend,
    hold,
    payments,
  }) => {
    await signIn('bob');
    await page.goto('/switch-account');
    await page.getByRole('button', { name: 'Add Account' }).click();
    await fillSignIn(page, emailOf('alice'));
    await page.getByRole('button', { name: 'Not Now' }).click();
    await expect(tabs(page)).toBeVisible();

    await fillForm(page, way);
    await submit(page);
    const paying = await hold({ method: 'POST', path: way.paying });
    await pinField(page).fill(PIN);
    await paying.arrived();
    const data = { deepLink: '/switch-account' };
    await bend('POST', 'push', { account: 'alice', data, tapped: true });
    await page.getByRole('radio', { name: /bob/i }).click();
    await page.getByRole('button', { name: 'Confirm Switch' }).click();
    await expect(tabs(page)).toBeVisible();
    await paying.letGo();

    await page.goto('/wallet-transfer-recovery');
    await expect(page.getByText('No saved wallet activity.')).toBeVisible();
    expect(payments()).toEqual([{ to: way.to, cents: 1250 }]);
  });
}
