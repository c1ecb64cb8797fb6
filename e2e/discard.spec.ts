/*
 * Takes a Token back to its merchant through review, confirmation and PIN, and disturbs the
 * confirming request on its way: lost, held back, refused or sent twice. What the page says is
 * compared with the sandbox's own world, which the tests read directly. Whatever happens to the
 * request, the booked returns have to equal the one entry in `once`, so a second return fails a
 * test just as a wrong wallet does. Rules and holds have to be in place before the PIN is entered,
 * as that sends the request.
 */
import type { Page } from '@playwright/test';

import { accountId } from '../sandbox/seed/people';
import { tokenAddress } from '../sandbox/seed/tokens';
import { addressOf } from '../sandbox/world/ids';
import { enterPin, expect, pinField, test as base } from './fixtures';

const TOKEN = tokenAddress('cafeGift');
const PATH = `/discard?tokenAddress=${TOKEN}`;
const confirmation = { method: 'POST', path: '/discard/confirm' };

type Fixtures = {
  /** The wallets that Alice's amount has gone to since the test began. */
  returns: () => string[];
  /** What Alice holds of the Token. */
  balance: () => number;
};

/**
 * Both fixtures hand out functions, not values, so each call reads the world as it is at that
 * moment.
 */
const test = base.extend<Fixtures>({
  returns: async ({ sandbox }, use) =>
    use(() =>
      sandbox.world.operations
        .filter(({ type }) => type === 'TOKEN_DISCARD')
        .map(({ toWallet }) => toWallet),
    ),
  // Throws if the holding is missing, so a balance of 0 means a holding that is still there
  // without any cents.
  balance: async ({ sandbox }, use) =>
    use(
      () =>
        sandbox.world.holdings.find(
          ({ wallet, tokenAddress: held }) =>
            wallet === addressOf('account:alice') && held === TOKEN,
        )!.cents,
    ),
});

// Triples the time limit of the tests here, as one wait for a settled transfer may take 15
// seconds.
test.slow();

const once = [addressOf('merchant:cafe')];
const card = (page: Page) => page.getByTestId('discard-confirm-card');
const status = (page: Page) => page.getByTestId('discard-operation-status');
/**
 * Matches ids of 36 hex digits and dashes, so the retry button, whose test id has the same
 * beginning, isn't counted as a row.
 */
const removed = (page: Page) => page.getByTestId(/^discard-history-[0-9a-f-]{36}$/);

/**
 * Stops at the PIN field, so that a caller can still cancel or set up a rule before anything is
 * sent.
 */
async function confirm(page: Page) {
  await page.getByTestId('discard-review').click();
  await page.getByTestId('discard-confirm').click();
  await expect(pinField(page)).toBeVisible();
}

async function confirmWithPin(page: Page) {
  await confirm(page);
  await enterPin(page);
}

async function expectDone(page: Page) {
  await expect(status(page)).toContainText('Transfer confirmed', { timeout: 15_000 });
  await expect(removed(page)).toHaveCount(1);
  await expect(removed(page)).toContainText('Corner Cafe Gift Card');
}

test('a Token goes back once, also when the first PIN is cancelled', async ({
  page,
  startAs,
  returns,
  balance,
}) => {
  await startAs('alice');
  await page.goto(PATH);
  await confirm(page);
  await page.getByRole('button', { name: 'Cancel' }).click();
  await expect(pinField(page)).toBeHidden();
  expect(returns()).toEqual([]);

  // Cancelling the PIN leaves the confirmation open, so the review isn't clicked again.
  await page.getByTestId('discard-confirm').click();
  await enterPin(page);
  await expectDone(page);
  expect(returns()).toEqual(once);
  expect(balance()).toBe(0);

  await page.getByTestId('discard-start-new').click();
  await expect(card(page)).toContainText('no remaining balance');
});

test('a lost answer is looked up, and the next visit goes on with it', async ({
  page,
  startAs,
  stopSettling,
  bend,
  returns,
}) => {
  await startAs('alice');
  await stopSettling();
  // The sandbox does the work and only its answer is lost. With settling stopped, the operation
  // stays pending until the test sets it to SUCCEEDED, which gives time for the reload.
  await bend('POST', 'rules', { match: confirmation, answer: 'drop' });
  await page.goto(PATH);
  await confirmWithPin(page);
  await expect(status(page)).toContainText('Transfer is pending');

  await page.reload();
  await expect(status(page)).toContainText('Transfer is pending');
  await expect(page.getByTestId('discard-review')).toHaveCount(0);
  await bend('PUT', 'state/operations/latest', { status: 'SUCCEEDED' });
  await expectDone(page);
  expect(returns()).toEqual(once);
});

test('a page that is closed while it pays leaves a request that counts once', async ({
  page,
  startAs,
  hold,
  returns,
}) => {
  await startAs('alice');
  await page.goto(PATH);
  // Late work begins only when the request is let go. The second request is thus booked first, and
  // the held one then arrives for a Token that has already gone back.
  const paying = await hold(confirmation, { work: 'late' });
  await confirmWithPin(page);
  await paying.arrived();
  await page.reload();

  // The server doesn't know of the first request yet, so it may be confirmed again.
  await confirmWithPin(page);
  await expectDone(page);
  await paying.letGo();
  await page.reload();
  await expectDone(page);
  expect(returns()).toEqual(once);
});

test('another account sees nothing of it, and the first one finds its end', async ({
  page,
  startAs,
  switchAccount,
  hold,
  returns,
}) => {
  await startAs('bob', 'alice');

  await page.goto(PATH);
  const paying = await hold(confirmation);
  await confirmWithPin(page);
  await paying.arrived();
  // The switch comes while Alice's answer is still out, so it arrives when Bob is signed in and
  // mustn't show up on his page.
  await switchAccount('alice', 'bob');
  await paying.letGo();
  await page.goto(PATH);
  await expect(page.getByText('No confirmed removed tokens yet.')).toBeVisible();
  await expect(status(page)).toHaveCount(0);

  await switchAccount('bob', 'alice');
  await page.goto(PATH);
  await expectDone(page);
  expect(returns()).toEqual(once);
});

test('a changed balance is shown before anybody can confirm again', async ({
  page,
  startAs,
  bend,
  returns,
}) => {
  await startAs('alice');
  await page.goto(PATH);
  await confirm(page);
  // The refusal books nothing and leads back to the review, which is why the next attempt starts
  // there and not at the PIN.
  const answer = { status: 409, errorCode: 'DISCARD_QUOTE_CHANGED' };
  await bend('POST', 'rules', { match: confirmation, answer });
  await enterPin(page);
  await expect(page.getByTestId('discard-retry')).toBeVisible();
  await expect(page.getByTestId('discard-review')).toBeVisible();
  expect(returns()).toEqual([]);
  await confirmWithPin(page);
  await expectDone(page);
  expect(returns()).toEqual(once);
});

test('without a Token the page lists those that went back, page by page', async ({
  page,
  startAs,
  bend,
  sandbox,
}) => {
  const count = 25;
  // Day 25 gives 2500 cents, shown as 25.00. It has to appear before any scrolling, so the latest
  // return must be among the first 20 rows.
  for (let day = 1; day <= count; day += 1) {
    sandbox.world.discards.put({
      id: addressOf(`discard:${day}`),
      accountId: accountId('alice'),
      idempotencyKey: `key ${day}`,
      operationId: '',
      tokenAddress: TOKEN,
      cents: day * 100,
      collectorWallet: addressOf('merchant:cafe'),
      confirmedAt: new Date(2026, 0, day).toISOString(),
    });
  }
  await startAs('alice');
  const match = { path: '/discard/history' };
  await bend('POST', 'rules', { match, answer: { status: 500 } });
  await page.goto('/discard');
  await page.getByTestId('discard-history-retry').click();
  await expect(page.getByText(`Corner Cafe Gift Card · ${count}.00 CAFE`)).toBeVisible();
  await expect(card(page)).toHaveCount(0);

  // The list draws its rows in portions, and each pushes what stands below them away.
  const rows = page.getByTestId(/^discard-history-0x[0-9a-f]+$/);
  await expect(rows).toHaveCount(20);
  await rows.first().hover();
  // Far more than the height of the list, so that it reaches the end and draws the last five rows.
  await page.mouse.wheel(0, 100_000);
  await expect(rows).toHaveCount(count);
});
