import type { Page } from '@playwright/test';
import { randomUUID } from 'node:crypto';

import { accountId } from '../sandbox/seed/people';
import { tokenAddress } from '../sandbox/seed/tokens';
import { addressOf as walletOf, idOf } from '../sandbox/world/ids';
import { routeAddress } from '../src/platform/routes';
import { expect, PASSWORD, pinField, test } from './fixtures';
import { addressOf, FRIENDS } from './rooms';

type Way = {
  path: string;
  /** What has to be done on the page before the button is there. */
  prepare?: (page: Page) => Promise<unknown>;
  button: string;
  /** A window or a card asks first: two quick taps must not answer it. */
  asks?: boolean;
  /** The request that spends, claims, gives away or can't be taken back. */
  request: RegExp;
};

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

const claims: Way[] = [
  {
    path: `/event-tickets?sessionId=${idOf('ticket-session:tasting')}`,
    button: 'Claim Guest',
    request: /claim$/,
  },
  {
    path: '/event-tickets',
    prepare: (page) => page.getByRole('tab', { name: /Paid ticket orders/ }).click(),
    button: 'Cancel unpaid reservation',
    request: /release$/,
  },
  { path: '/dropbox', button: 'Claim now', asks: true, request: /claim$/ },
  {
    path: routeAddress('/campaign-detail', { id: idOf('campaign:reading') }),
    button: 'Claim Reward',
    request: /claim$/,
  },
  {
    path: routeAddress('/public-claim', { campaignId: idOf('public-claim:open') }),
    button: 'Claim card',
    request: /claim$/,
  },
  { path: addressOf(FRIENDS), button: 'Accept', request: /claim$/ },
];

const partings: Way[] = [
  {
    path: routeAddress('/discount-purchase', { tokenAddress: tokenAddress('cafeGift') }),
    prepare: (page) => page.getByTestId('consumer-discount-purchase-amount').fill('12'),
    button: 'Purchase with discount',
    asks: true,
    request: /discount-purchase$/,
  },
  {
    path: routeAddress('/transfer', {
      recipient: walletOf('account:dave'),
      contractAddress: tokenAddress('cafeGift'),
    }),
    prepare: (page) => page.getByTestId('consumer-transfer-amount-input').fill('1'),
    button: 'Confirm transfer',
    asks: true,
    request: /transfer$/,
  },
  {
    path: routeAddress('/user-profile', { id: accountId('bob') }),
    prepare: (page) => page.getByTestId('profile-menu').click(),
    button: 'Delete friend',
    asks: true,
    request: /friends/,
  },
  {
    path: routeAddress('/chat-groups', { id: idOf('group:Night Owls') }),
    button: 'Leave group',
    asks: true,
    request: /groups/,
  },
  {
    path: '/account-info',
    prepare: async (page) => {
      await page.getByTestId('account-danger-toggle').click();
      await page.getByTestId('account-close-password').fill(PASSWORD);
    },
    button: 'Review account deletion',
    asks: true,
    request: /account/,
  },
];

/** Taps the same spot, whatever lies there by then. The page gets its answers between the taps. */
async function tap(page: Page, { x, y }: { x: number; y: number }, everyMs: number, times: number) {
  for (let count = 0; count < times; count += 1) {
    await page.touchscreen.tap(x, y);
    await page.waitForTimeout(30);
    await page.clock.runFor(everyMs);
  }
}

for (const [subject, ways] of Object.entries({ claims, partings })) {
  test(`quick taps have one effect or none: ${subject}`, async ({ page, signIn, sandbox }) => {
    test.slow();
    await page.clock.install();
    const { orders, ticketOrders } = sandbox.world;
    const held = ticketOrders.find(({ status }) => status === 'HELD')!;
    const second = { id: randomUUID(), orderId: randomUUID() };
    orders.put({ ...orders.get(held.orderId)!, id: second.orderId });
    ticketOrders.put({ ...held, ...second });
    await signIn('alice');
    for (const way of ways) {
      await page.goto(way.path);
      await way.prepare?.(page);
      const target = button(page, way.button).first();
      await target.click({ trial: true });
      const box = (await target.boundingBox())!;
      const spot = { x: box.x + box.width / 2, y: box.y + box.height / 2 };
      const begun = sandbox.log().length;
      const effects = () =>
        sandbox
          .log()
          .slice(begun)
          .filter(({ method, path }) => method !== 'GET' && way.request.test(path)).length;

      await page.clock.pauseAt((await page.evaluate(() => Date.now())) + 1000);
      for (const gapMs of way.asks ? [120, 150, 180, 210, 450] : [450]) {
        await tap(page, spot, gapMs, 2);
        if (!way.asks) continue;
        await page.clock.runFor(500);
        expect(effects(), way.path).toBe(0);
        await expect(pinField(page), way.path).toBeHidden();
        await page.keyboard.press('Escape');
        await page.clock.runFor(1000);
      }
      await tap(page, spot, 150, 10);
      expect(effects(), way.path).toBeLessThanOrEqual(1);
      await page.clock.resume();
    }
  });
}
