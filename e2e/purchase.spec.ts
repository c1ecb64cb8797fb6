/*
 * Buys a Token at a discount through the page and checks that an order is carried out once at the
 * most, whatever becomes of its answer. The helper buy walks through the form and its
 * confirmation, the feedback card tells the state, and purchases reads what the sandbox really
 * booked. Tests that stop settling end an operation themselves through bend; others spoil, hold or
 * cut off the request and then see whether another purchase is allowed.
 */
import type { Page } from '@playwright/test';

import { tokenAddress } from '../sandbox/seed/tokens';
import { expect, tabs, test as base } from './fixtures';

const TOKEN = tokenAddress('cafeGift');
const PATH = `/discount-purchase?tokenAddress=${TOKEN}`;
const buying = { method: 'POST', path: '/tokens/*/discount-purchase' };

type Fixtures = {
  /** The cents of everything bought since the test began. */
  purchases: () => number[];
};

const test = base.extend<Fixtures>({
  purchases: async ({ newOperations }, use) =>
    use(() =>
      newOperations()
        .filter(({ type }) => type === 'TOKEN_DISCOUNT_PURCHASE')
        .map(({ cents }) => cents),
    ),
});

const amount = (page: Page) => page.getByTestId('consumer-discount-purchase-amount');
const submit = (page: Page) => page.getByTestId('consumer-discount-purchase-submit');
const confirmCard = (page: Page) => page.getByTestId('consumer-discount-purchase-confirm-card');
const feedback = (page: Page) => page.getByTestId('consumer-discount-purchase-feedback-card');

/**
 * Goes as far as the last press and does not wait for the outcome; callers wait on the feedback
 * card.
 */
async function buy(page: Page, typed: string) {
  await amount(page).fill(typed);
  await submit(page).click();
  await confirmCard(page).getByRole('button', { name: 'Purchase now' }).click();
}

test('a Token is bought for less, and the message names what was bought', async ({
  page,
  startAs,
  stopSettling,
  bend,
  purchases,
}) => {
  await startAs('alice');
  // Keeps the purchase pending until the test itself marks it as succeeded.
  await stopSettling();
  await page.goto(PATH);
  await page.getByRole('radio', { name: /180/ }).click();
  // The comma is read as a decimal point. On the card 12.50 costs about 11.25, a tenth less, and
  // the purchase is booked as 1250 cents.
  await amount(page).fill('12,50');
  await submit(page).click();
  await expect(confirmCard(page)).toContainText('Purchase 12.50 CAFE');
  await expect(confirmCard(page)).toContainText('approx. 11.25');
  await confirmCard(page).getByRole('button', { name: 'Purchase now' }).dblclick();
  await expect(feedback(page)).toContainText('Purchase submitted');
  expect(purchases()).toEqual([1250]);

  // Whatever is typed meanwhile, nothing else can be bought before the first purchase has settled.
  await amount(page).fill('99');
  await expect(feedback(page)).toBeHidden();
  await submit(page).click();
  await expect(confirmCard(page).getByRole('button', { name: 'Purchase now' })).toBeDisabled();
  await bend('PUT', 'state/operations/latest', { status: 'SUCCEEDED' });
  // Names the 12.50 that was bought, although the field now holds 99.
  await expect(feedback(page)).toContainText('12.50 CAFE is now ready in your wallet.');
  await expect(feedback(page)).toContainText('Lock period: 180 days');
  expect(purchases()).toEqual([1250]);
  await feedback(page).getByRole('button', { name: 'Head to Cards' }).click();
  await expect(tabs(page)).toBeVisible();
});

test('a purchase whose answer is lost is never made twice, and never reads as failed', async ({
  page,
  startAs,
  stopSettling,
  bend,
  purchases,
}) => {
  await startAs('alice');
  await stopSettling();
  await page.goto(PATH);
  // No answer, an error status, and a body that is not JSON: each leaves open whether the purchase
  // was made, and with work 'do' it was.
  const answers = ['drop', { status: 502 }, { raw: '<html>' }];
  for (const [index, answer] of answers.entries()) {
    await bend('POST', 'rules', { match: buying, answer, work: 'do' });
    // Amounts 1, 2 and 3 differ, so the message of one round cannot be taken for that of the round
    // before.
    await buy(page, String(index + 1));
    await expect(feedback(page)).toContainText('Purchase submitted'); // says the wallet's history
    await submit(page).click();
    await expect(confirmCard(page).getByRole('button', { name: 'Purchase now' })).toBeDisabled();
    await bend('PUT', 'state/operations/latest', { status: 'SUCCEEDED' });
    await expect(feedback(page)).toContainText(`${index + 1} CAFE is now ready in your wallet.`);
    expect(purchases()).toHaveLength(index + 1);
  }
});

test('a purchase that never reached the server can be made again', async ({
  page,
  startAs,
  bend,
  cutNetwork,
  purchases,
}) => {
  await startAs('alice');
  await page.goto(PATH);
  await expect(amount(page)).toBeVisible();
  const reconnect = await cutNetwork();
  await buy(page, '5');
  await expect(feedback(page)).toContainText('Purchase not completed'); // nothing was sent
  await reconnect();
  const isReady = '5 CAFE is now ready in your wallet.';
  await buy(page, '5');
  await expect(feedback(page)).toContainText(isReady);

  // Here the request goes out but is not carried out, which the page cannot tell from a lost
  // answer.
  await bend('POST', 'rules', { match: buying, answer: 'drop', work: 'skip' });
  await buy(page, '5');
  await expect(feedback(page)).toContainText('Confirming the result');
  await page.waitForTimeout(2500); // long enough to take the first purchase for the lost one
  await expect(feedback(page)).toContainText('Confirming the result');
  await page.evaluate(() => {
    const now = Date.now;
    // Moves the page's clock two minutes ahead without waiting for them; the old function is kept
    // in now, or the new one would call itself.
    Date.now = () => now() + 120_000; // by then nothing is on its way any more
  });
  await expect(feedback(page)).toContainText('Purchase not completed');
  await buy(page, '5');
  await expect(feedback(page)).toContainText(isReady);
  // Two of the four tries count: the one after reconnecting and the last.
  expect(purchases()).toEqual([500, 500]);
});

test('a purchase that is still on its way keeps another one back, also on a page opened anew', async ({
  page,
  startAs,
  hold,
  cutNetwork,
  purchases,
}) => {
  await startAs('alice');
  await page.goto(PATH);
  await expect(amount(page)).toBeVisible();
  const request = await hold(buying, { work: 'late' });
  await buy(page, '5');
  await request.arrived();
  // The browser loses its request here, while the server still has it in hand.
  const reconnect = await cutNetwork();
  await expect(feedback(page)).toContainText('Confirming the result');
  await reconnect();
  // A reload clears what the page held in memory, so the open purchase has to be known from
  // elsewhere.
  await page.reload();
  await expect(feedback(page)).toContainText('Confirming the result');
  await amount(page).fill('5');
  await submit(page).click();
  await expect(confirmCard(page).getByRole('button', { name: 'Purchase now' })).toBeDisabled();
  await request.letGo();
  await expect(feedback(page)).toContainText('5 CAFE is now ready in your wallet.');
  await expect(confirmCard(page)).toBeHidden(); // another one is begun anew
  expect(purchases()).toEqual([500]);
});

test('a refusal says why, and nothing is bought', async ({ page, startAs, purchases }) => {
  await startAs('alice');
  await page.goto(PATH);
  // Three decimals are more than cents can hold; the form lets them through to the last press, and
  // the refusal comes after it.
  await buy(page, '1.234');
  await expect(feedback(page)).toContainText('Purchase not completed');
  await expect(feedback(page)).toContainText('Enter a valid amount');
  expect(purchases()).toEqual([]);
});

test('a Token without lock periods leads back to the cards', async ({ page, startAs }) => {
  await startAs('alice');
  await page.goto(`/discount-purchase?tokenAddress=${tokenAddress('espresso')}`);
  await expect(page.getByText('No lock discount is live for this card yet')).toBeVisible();
  await page.getByTestId('consumer-discount-purchase-empty-action').click();
  await expect(tabs(page)).toBeVisible();
});
