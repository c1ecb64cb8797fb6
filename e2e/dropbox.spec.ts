/*
 * Claims airdrops from the dropbox and checks that each page showing them agrees on what has been
 * claimed. The tests hold, drop or fail requests to catch the page between asking and knowing, and
 * read the sandbox's operations and request log to see what was really done. `claimsOf` counts the
 * claims that were booked, `marksOf` the requests that report the dropbox as read. Those reports
 * go out in the background, so their count is polled.
 */
import type { Locator, Page } from '@playwright/test';

import type { Sandbox } from '../sandbox/createSandbox';
import { merchantId } from '../sandbox/seed/merchants';
import { idOf } from '../sandbox/world/ids';
import { dismissAlert, expect, forgetWalletBinding, tabs, test } from './fixtures';

const cards = (page: Page) => page.getByTestId('dropbox-item-card');
/** The card of an item by the symbol of its Token. */
const card = (page: Page, symbol: string) =>
  cards(page).filter({ has: page.getByText(symbol, { exact: true }) });
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const question = (page: Page) => page.getByTestId('dropbox-claim-confirm');

const claimsOf = (sandbox: Sandbox) =>
  sandbox.world.operations.filter(({ type }) => type === 'AIRDROP_CLAIM');
const marksOf = (sandbox: Sandbox) =>
  sandbox.log().filter(({ path }) => path === '/push/dropbox/read').length;

/** Scrolls down, through all that comes on the way. */
const scrollTo = (page: Page, goal: Locator) =>
  expect(async () => {
    // Goes to the card that is last at that moment. Further cards may load only then, so one try
    // is often not enough; the short time limits end it early and let the next one begin.
    await cards(page).last().scrollIntoViewIfNeeded({ timeout: 500 });
    await expect(goal).toBeInViewport({ timeout: 500 });
  }).toPass();

async function claim(page: Page, text: string, action = 'Claim now') {
  await card(page, text).getByRole('button', { name: action }).click();
  // Taps twice on purpose: the second tap mustn't lead to a second claim.
  await button(page, 'Confirm claim').dblclick({ noWaitAfter: true });
}

test('an airdrop is paid out once, however often it is tapped and answers get lost', async ({
  page,
  signIn,
  sandbox,
  stopSettling,
  bend,
}) => {
  await signIn('alice');
  await stopSettling();
  await page.getByTestId('home-dropbox-icon').click();
  // The sandbox may already hold claims, so only the difference counts.
  const before = claimsOf(sandbox).length;

  const match = { method: 'POST', path: '/dropbox/*/claim' };
  await bend('POST', 'rules', { match, times: 1, answer: { status: 500 } });
  await claim(page, 'CAFE');
  await dismissAlert(page, 'Claim failed');
  await bend('POST', 'rules', { match, times: 1, answer: 'drop' });
  // The answer to the claim and the next read of the list both fail, so the page can't find out
  // how it went and has to say so. On the third try only the answer is lost, and the list shows
  // the claim. Three tries thus add one operation.
  const list = { method: 'GET', path: '/dropbox' };
  await bend('POST', 'rules', { match: list, times: 1, answer: { status: 500 } });
  await claim(page, 'CAFE');
  await dismissAlert(page, "couldn't reach the network");
  await bend('POST', 'rules', { match, times: 1, answer: 'drop' });
  await claim(page, 'CAFE');
  await expect(card(page, 'CAFE').getByTestId('dropbox-success-notice')).toBeVisible();
  await expect(card(page, 'CAFE')).toContainText("You've claimed the Flyer Token from Corner Cafe");
  expect(claimsOf(sandbox)).toHaveLength(before + 1);

  await bend('PUT', 'state/operations/latest', { status: 'SUCCEEDED' });
  await button(page, 'View in wallet').first().click();
  await expect(tabs(page)).toBeVisible();
  await expect(cards(page)).toHaveCount(0); // closed, so that the wallet is the one below
});

test('a notification opens the dropbox at its item, and the badge goes out', async ({
  page,
  signIn,
  sandbox,
  bend,
}) => {
  await signIn('alice');
  await expect(page.getByTestId('home-dropbox-badge')).toBeVisible();
  const data = { deepLink: `/dropbox?focusItemId=${idOf('dropbox:matinee')}` };
  await bend('POST', 'push', { account: 'alice', data, tapped: true });
  // The item has to be in view without the test scrolling, as the link names it.
  await expect(card(page, 'LUMEN')).toBeInViewport();
  await expect.poll(() => marksOf(sandbox)).toBe(1);
  await page.reload(); // as a slow start mounts the page anew
  await expect(card(page, 'LUMEN')).toBeInViewport();
  await button(page, 'Back').click();
  await expect(page.getByTestId('home-dropbox-badge')).toBeHidden();
});

test('one claim at a time, and what comes of it shows also after the page was left', async ({
  page,
  startAs,
  sandbox,
  hold,
}) => {
  await startAs('alice');
  await page.goto('/dropbox');
  await expect(card(page, 'SPRING')).toBeVisible();
  await expect.poll(() => marksOf(sandbox)).toBe(1);

  // With late work, the sandbox handles the claim only when it is let go. Until then the item
  // shows a spinner, and another item's question opens but can't be confirmed.
  const answer = await hold({ method: 'POST', path: '/dropbox/*/claim' }, { work: 'late' });
  await claim(page, 'SPRING');
  await answer.arrived();
  await expect(card(page, 'SPRING').getByTestId('dropbox-item-spinner')).toBeVisible();
  await card(page, 'ESP').getByRole('button', { name: 'Claim now' }).click();
  await expect(button(page, 'Confirm claim')).toBeDisabled();
  await expect(async () => {
    await page.keyboard.press('Escape'); // goes unheard while the question fades in
    await expect(question(page)).toBeHidden({ timeout: 500 });
  }).toPass();

  // The item expires after the claim has arrived and before it is worked on, so the claim fails
  // and the card has to change from claimable to expired.
  sandbox.world.dropboxRows.get(idOf('dropbox:bouquet'))!.claimStatus = 'EXPIRED';
  await answer.letGo();
  await dismissAlert(page, 'Claim failed');
  await expect(card(page, 'SPRING')).toContainText('Expired');
  await expect.poll(() => marksOf(sandbox)).toBe(2);

  const later = await hold({ method: 'POST', path: '/dropbox/*/claim' }, { work: 'late' });
  await claim(page, 'ESP');
  await later.arrived();
  await button(page, 'Back').click();
  await page.getByTestId('home-dropbox-icon').click();
  // The claim hasn't been worked on yet, so the page that is opened anew still offers it. Once it
  // is let go, this page has to show the outcome without being opened again.
  await expect(card(page, 'ESP')).toContainText('Claim now');
  await later.letGo();
  await expect(card(page, 'ESP')).toContainText('View in wallet');
});

test('what is claimed here or at the merchant’s isn’t offered again on the other page', async ({
  page,
  startAs,
  bend,
}) => {
  await startAs('alice');
  await page.goto(`/merchant-detail?id=${merchantId('cafe')}`);
  await expect(button(page, 'Claim now')).toBeVisible();
  const data = { deepLink: '/dropbox' };
  // A tapped notification opens the dropbox within the running app. Loading its address would
  // start the app anew, and the merchant's page below couldn't show an outdated offer.
  await bend('POST', 'push', { account: 'alice', data, tapped: true });
  await claim(page, 'CAFE');
  await expect(card(page, 'CAFE')).toContainText('View in wallet');
  await button(page, 'Back').click();
  await expect(page.getByText('Claimed', { exact: true })).toBeVisible();

  await page.goto('/dropbox');
  await card(page, 'SPRING').getByTestId('dropbox-merchant').click();
  await page
    .getByRole('button', { name: /Greeting/ })
    .first()
    .click();
  // The way is now dropbox, merchant, card and the same merchant again. The claim is made on the
  // upper merchant page; two steps back lead to the lower one, which has to know of it, and a
  // third to the dropbox.
  await page.getByTestId('card-issuer-row').click(); // the same merchant once more
  await button(page, 'Claim now').click();
  await expect(page.getByText('Claim processing')).toBeVisible();
  await button(page, 'Back').click();
  await button(page, 'Back').click();
  await expect(page.getByTestId(/^airdrop-claimed-/)).toBeVisible();
  await button(page, 'Back').click();
  await expect(card(page, 'SPRING')).toContainText('View in wallet');
});

test('a session that is proven late still has the badge go out', async ({
  page,
  signIn,
  sandbox,
  hold,
}) => {
  await signIn('alice');
  await forgetWalletBinding(page);
  // The cards appear while the proof of the session is still held back. The report that they were
  // read has to go out all the same, and exactly once.
  const proof = await hold({ path: '/auth/whoami' });
  await page.getByTestId('home-dropbox-icon').click();
  await expect(cards(page).first()).toBeVisible();
  await proof.arrived();
  await proof.letGo();
  await expect.poll(() => marksOf(sandbox)).toBe(1);
});

test('a long dropbox grows while somebody scrolls, over pages that fail', async ({
  page,
  startAs,
  bend,
}) => {
  await startAs('alice');
  await bend('POST', 'fill', { dropboxItems: 38 }); // and the seven that are there: three pages
  const list = { method: 'GET', path: '/dropbox' };
  await bend('POST', 'rules', { match: list, times: 1, answer: { status: 500 } });
  await page.goto('/dropbox');
  const failure = button(page, 'Could not load. Tap to retry');
  await expect(failure).toBeVisible();
  await expect(page.getByText('No airdrops yet')).toBeHidden();
  // Set before the retry, because the second page may be asked for as soon as the first has
  // arrived.
  await bend('POST', 'rules', {
    match: { ...list, query: { page: '2' } },
    times: 1,
    answer: { status: 500 },
  });
  await failure.click();
  await expect(cards(page).first()).toBeVisible();

  // The same button now stands below the loaded cards, so it has to be scrolled to. Pressing it
  // continues the list, and the last card of the third page comes within reach.
  await scrollTo(page, failure);
  await failure.click();
  await scrollTo(page, card(page, 'LUMEN')); // the oldest one
});
