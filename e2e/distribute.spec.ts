/*
 * Distributes a Token from a store to a person: the form is filled in, reviewed and sent, and the
 * sandbox's bookings tell what really left. A request whose answer is lost stays open in the
 * browser, survives a reload and may be sent again without a second booking, whereas a clear
 * refusal lets it be given up. Tests that send something note the bookings first and expect
 * exactly one more, 1250 cents for the 12.50 that `fillIn` types. A store has to be chosen with
 * `openStore` before the form at PATH will load.
 */
import type { Page } from '@playwright/test';

import { tokenAddress } from '../sandbox/seed/tokens';
import { addressOf, idOf } from '../sandbox/world/ids';
import { expect, test as base } from './fixtures';

const TOKEN = tokenAddress('espresso');
const CONTEXT = `merchant:${idOf('staff:mia:cafe')}`;
/**
 * The context contains a colon, which is encoded to stand in a query.
 */
const PATH = `/merchant-distribute?contextId=${encodeURIComponent(CONTEXT)}&contractAddress=${TOKEN}`;
const distribution = { method: 'POST', path: '/tokens/*/distributions' };

type Fixtures = {
  /** What the sandbox has booked as distributed: whom to, and how many cents. */
  distributed: () => [string, number][];
};

const test = base.extend<Fixtures>({
  distributed: async ({ sandbox }, use) =>
    use(() =>
      sandbox.world.operations
        .filter(({ type }) => type === 'TOKEN_DISTRIBUTION')
        .map(({ toWallet, cents }) => [toWallet, cents]),
    ),
});

test.slow(); // people sign in and wait for news

const alice = addressOf('account:alice');
const recipient = (page: Page) => page.getByTestId('distribution-recipient');
const review = (page: Page) => page.getByTestId('distribution-review');
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const done = (page: Page) => page.getByText('Distributed 12.50 to Alice Morgan successfully');

/**
 * Waits for the Token to appear, so that the choice of the store has gone through before a caller
 * opens another page.
 */
async function openStore(page: Page) {
  await page.getByRole('button', { name: 'Choose wallet' }).click();
  await page.getByRole('button', { name: 'Corner Cafe' }).click();
  await expect(page.getByText('Espresso Card · ESP')).toBeVisible();
}

async function fillIn(page: Page, name = 'alice') {
  await recipient(page).fill(name);
  await page.getByTestId('distribution-amount').fill('12.50');
  await button(page, 'Review distribution').click();
  await expect(review(page)).toContainText('Alice Morgan');
}

test('a Token leaves the store once, however often the answer is lost and the page reloaded', async ({
  openFor,
  bend,
  distributed,
}) => {
  // Bookings that exist beforehand are kept in the comparison, so the test doesn't depend on what
  // the sandbox starts with.
  const before = distributed();
  const mia = await openFor('mia');
  await openStore(mia);
  await button(mia, 'Distribute Token').first().click();
  await fillIn(mia, 'alice@example.test');
  expect(distributed()).toEqual(before);

  // Three answers get lost: two before the reload and one after it. The double click has to count
  // as one request; a second one would use up a drop, and the alert after the reload wouldn't
  // come.
  await bend('POST', 'rules', { match: distribution, times: 3, answer: 'drop' });
  await button(mia, 'Distribute Token').click({ clickCount: 2 });
  await expect(mia.getByRole('alert')).toBeVisible();
  await expect(review(mia)).toContainText('Result awaiting confirmation');
  // The Token may already have left, so there is no way to cancel until the result is known.
  await expect(button(mia, 'Cancel')).toHaveCount(0);
  await button(mia, 'Distribute Token').click();
  await expect(mia.getByRole('alert')).toBeVisible();

  await mia.reload();
  await expect(review(mia)).toContainText('Result awaiting confirmation');
  await expect(button(mia, 'Cancel')).toHaveCount(0);
  await button(mia, 'Distribute Token').click();
  await expect(mia.getByRole('alert')).toBeVisible();
  // It comes back whichever Token the page is opened for.
  await mia.goto(PATH.replace(TOKEN, tokenAddress('cafeGift')));
  await expect(review(mia)).toContainText('Espresso Card · ESP');
  await button(mia, 'Distribute Token').click({ clickCount: 3 });
  await expect(done(mia)).toBeVisible({ timeout: 15_000 });
  // Four requests were sent in all, and the first was already booked, yet only one entry is added.
  expect(distributed()).toEqual([...before, [alice, 1250]]);

  await button(mia, 'Done').click();
  await button(mia, 'Distribute Token').first().click();
  // A click into the field offers known people, and choosing one fills in the wallet address, not
  // the name.
  await recipient(mia).click();
  await mia.getByRole('button', { name: '@alice · alice@example.test' }).click();
  await expect(recipient(mia)).toHaveValue(alice);
});

test('a stored distribution that the server refuses can be given up', async ({
  page,
  signIn,
  bend,
  distributed,
}) => {
  const before = distributed();
  await signIn('mia');
  await openStore(page);
  await page.goto(PATH);
  await fillIn(page);

  // A first refusal leaves nothing behind. Small phones show it, too.
  await page.setViewportSize({ width: 360, height: 560 });
  const refusal = { status: 422, message: 'Not today' };
  await bend('POST', 'rules', { match: distribution, answer: refusal });
  await button(page, 'Distribute Token').click();
  await expect(page.getByRole('alert')).toHaveText('Not today');
  // A ratio of 1 asks for the whole alert to be in view, not just an edge of it.
  await expect(page.getByRole('alert')).toBeInViewport({ ratio: 1 });
  await expect(review(page)).not.toContainText('Result awaiting confirmation');
  await expect(button(page, 'Cancel')).toBeVisible();

  // This one gets lost on its way there, and is refused when it is sent again.
  await bend('POST', 'rules', { match: distribution, answer: 'drop', work: 'skip' });
  await button(page, 'Distribute Token').click();
  await expect(review(page)).toContainText('Result awaiting confirmation');
  await page.reload();
  await expect(button(page, 'Distribute Token')).toBeVisible();
  await expect(button(page, 'Cancel')).toHaveCount(0);
  await bend('POST', 'rules', { match: distribution, answer: refusal });
  // Unlike a lost answer, this refusal settles the open request, so Cancel comes back and the form
  // can be filled in anew.
  await button(page, 'Distribute Token').click();
  await expect(page.getByRole('alert')).toHaveText('Not today');
  await button(page, 'Cancel').click();

  await fillIn(page);
  await button(page, 'Distribute Token').click();
  await expect(done(page)).toBeVisible({ timeout: 15_000 });
  expect(distributed()).toEqual([...before, [alice, 1250]]);
});

test('a session that is renewed meanwhile changes nothing', async ({
  page,
  signIn,
  openBeforeRenewal,
  distributed,
}) => {
  const before = distributed();
  await signIn('mia');
  await openStore(page);
  const renew = await openBeforeRenewal(PATH);
  await fillIn(page);
  // Waiting starts before the renewal is set off, so that its response can't be missed.
  const renewed = page.waitForResponse(/\/auth\/refresh/);
  await renew();
  await renewed;
  await expect(review(page)).toBeVisible();
  await button(page, 'Distribute Token').click();
  await expect(done(page)).toBeVisible({ timeout: 15_000 });
  expect(distributed()).toEqual([...before, [alice, 1250]]);
});

test('only the store that the app acts for distributes', async ({ page, startAs }) => {
  await startAs('mia');
  await page.goto(PATH);
  // Mia is signed in but hasn't chosen a store yet, so the same address that works further down
  // fails here.
  await expect(page.getByRole('alert')).toContainText('Could not load wallets');
  await button(page, 'Back').click();
  await openStore(page);
  await page.goto(PATH);
  await expect(recipient(page)).toBeVisible();
});

/**
 * Types just the one method that the test replaces within the page.
 */
declare const BarcodeDetector: { prototype: { detect: (picture: unknown) => Promise<unknown> } };

test('a scanned code names the recipient, and back leads from the scanner to the form', async ({
  page,
  signIn,
}) => {
  await signIn('mia');
  await openStore(page);
  await page.goto(PATH);
  await page.getByTestId('distribution-amount').fill('3');
  const scan = button(page, 'Scan recipient QR code');
  // The browser's own way back and both buttons have to close the scanner only, and keep the
  // amount that was typed.
  const waysBack = [
    () => page.goBack(),
    () => button(page, 'Back').click(),
    () => button(page, 'Cancel').click(),
  ];
  for (const leadBack of waysBack) {
    await scan.click();
    await page.locator('video').waitFor();
    await leadBack();
    await expect(page.getByTestId('distribution-amount')).toHaveValue('3');
  }

  // The first code asks for a transfer. Although it contains Alice's address, it has to be refused
  // with an alert and leave the field empty. It comes first because the second code, a bare
  // address, fills the field.
  for (const [code, found] of [
    [`ethereum:${TOKEN}/transfer?address=${alice}&uint256=1`, ''],
    [alice, alice],
  ] as const) {
    await scan.click();
    await page.locator('video').waitFor();
    await page.evaluate((rawValue) => {
      const boundingBox = { x: 0, y: 0, width: 1, height: 1 };
      const seen = { format: 'qr_code', rawValue, boundingBox, cornerPoints: [] };
      // Replaced on the prototype, so that a detector which the open scanner has already created
      // sees the code, too.
      BarcodeDetector.prototype.detect = async () => [seen];
    }, code);
    await expect(recipient(page)).toHaveValue(found);
    await expect(page.getByRole('alert')).toHaveCount(found ? 0 : 1);
  }

  // One step back is enough after five visits to the scanner, so none of them may leave an entry
  // in the history.
  await page.goBack();
  await expect(page.getByText('Espresso Card · ESP')).toBeVisible();
  await expect(page).toHaveURL('/');
});
