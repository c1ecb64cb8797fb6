/*
 * These tests claim an airdrop on a merchant's page and follow it through success, failure and a
 * change of account. Where a test calls `stopSettling`, a claim stays open until `settleClaim`
 * ends it, so that the state in between can be seen. The total tells the outcome: a claim adds
 * 5.00, which takes alice from 153.65 to 158.65.
 */
import type { Page } from '@playwright/test';

import { tokenAddress } from '../sandbox/seed/tokens';
import { idOf } from '../sandbox/world/ids';
import { dismissAlert, expect, tabs, test } from './fixtures';

const total = (page: Page) => page.getByTestId('issuer-asset-total');
const claimButton = (page: Page) => page.getByRole('button', { name: 'Claim now' });
const processing = (page: Page) => page.getByText('Claim processing');

/** Moves on inside the app, which a reload would start anew. */
const goTo = (page: Page, address: string) =>
  page.evaluate((url) => {
    // `pushState` changes the address without firing an event, so `popstate` is sent by hand to
    // make the app take up the new address. What the app holds in memory, such as a claim under
    // way, lives on.
    history.pushState({}, '', url);
    dispatchEvent(new PopStateEvent('popstate'));
  }, address);

/**
 * `T` is the caller's word for the shape of the answer; the type doesn't check it.
 */
type Bend = <T>(method: string, path: string, body?: unknown) => Promise<T>;

/** Ends the claim that the server works on, as soon as it does. */
async function settleClaim(bend: Bend, status: 'SUCCEEDED' | 'FAILED') {
  const claims = 'state/operations?type=AIRDROP_CLAIM';
  // The last operation counts as the latest, and `?.` covers a list that is still empty.
  const latest = async () => (await bend<{ status: string }[]>('GET', claims)).at(-1)?.status;
  // The click returns before the server need know of the claim. Without this wait, `latest` below
  // could mean an earlier claim, such as the failed one when a test claims a second time.
  await expect.poll(latest).toMatch(/QUEUED|PROCESSING/);
  await bend('PUT', 'state/operations/latest', { status });
}

/** The address of the page on which a café gives away 5.00 of its gift card. */
async function cafeAddress(bend: Bend) {
  const [cafe] = await bend<{ id: string }[]>('GET', 'state/merchants?name=Corner%20Cafe');
  return `/merchant-detail?id=${cafe!.id}`;
}

test('a claimed airdrop joins the holdings by itself', async ({
  page,
  startAs,
  stopSettling,
  bend,
}) => {
  await startAs('alice');
  // If the server settled claims by itself, this one could be over before 'Claim processing' was
  // seen.
  await stopSettling();
  await page.goto(await cafeAddress(bend));
  await expect(total(page)).toHaveText('153.65');

  await claimButton(page).click();
  await expect(processing(page)).toBeVisible();
  await expect(page).toHaveURL(/merchant-detail/); // the card around the button stays closed
  await settleClaim(bend, 'SUCCEEDED');
  await expect(total(page)).toHaveText('158.65');
  await expect(page.getByText('Claimed', { exact: true })).toBeVisible();
  await page.getByRole('tab', { name: 'Assets' }).click();
  await expect(page.getByTestId('issuer-owned-token-row').first()).toContainText('111.15');
});

test('a Token that was issued anew leads to the airdrop of the former one', async ({
  page,
  startAs,
  bend,
}) => {
  const [gift, espresso] = ['cafeGift', 'espresso'].map(tokenAddress);
  // The espresso card gets the logical id of the gift card and a newer date, which makes it the
  // later issue of the same Token. Its button must then lead to the gift card's address, where the
  // airdrop is.
  const logicalTokenId = idOf('logical-token:cafeGift');
  const createdAt = new Date().toISOString();
  await bend('PUT', `state/tokens/${espresso}`, { logicalTokenId, createdAt });
  await startAs('alice');
  await page.goto(await cafeAddress(bend));
  await page.getByRole('button', { name: 'Espresso Card' }).click();
  await expect(page).toHaveURL(new RegExp(`address=${gift}`));
  await expect(page.getByTestId('card-airdrop-claim')).toBeVisible();
});

test('what is claimed on the page of the Token isn’t offered again here', async ({
  page,
  startAs,
  bend,
}) => {
  await startAs('alice');
  await page.goto(await cafeAddress(bend));
  await expect(total(page)).toHaveText('153.65');
  await page.getByRole('button', { name: 'Corner Cafe Gift Card' }).click();
  await page.getByTestId('card-airdrop-claim').click();
  await expect(page.getByTestId('card-airdrop-claimed')).toBeVisible();
  // Going back must show the claim made on the other page: the total has grown by 5.00 and the
  // button has given way to 'Claimed'.
  await page.goBack();
  await expect(page.getByText('Claimed', { exact: true })).toBeVisible();
  await expect(total(page)).toHaveText('158.65');
});

test('a claim that fails can be made again, refused at once or later', async ({
  page,
  startAs,
  stopSettling,
  bend,
}) => {
  await startAs('alice');
  await stopSettling();
  await page.goto(await cafeAddress(bend));
  await page.getByRole('tab', { name: 'Assets' }).click();
  await page.getByRole('button', { name: 'Airdrops' }).first().click();

  const match = { method: 'POST', path: '/dropbox/*' };
  // `times: 1` refuses just the first claim, so the next one reaches the server and can fail there
  // later.
  await bend('POST', 'rules', { match, times: 1, answer: { status: 500 } });
  await claimButton(page).click();
  await dismissAlert(page, 'Claim could not be completed');

  await claimButton(page).click();
  await expect(processing(page)).toBeVisible();
  await settleClaim(bend, 'FAILED');
  // The button has to come back after the failure, with the total unchanged, before a third claim
  // can be made.
  await expect(claimButton(page)).toBeVisible();
  await expect(total(page)).toHaveText('153.65');

  await claimButton(page).click();
  await expect(processing(page)).toBeVisible();
  await settleClaim(bend, 'SUCCEEDED');
  await expect(total(page)).toHaveText('158.65');
});

test('a claim of the former account is nothing to the next one', async ({
  page,
  startAs,
  bend,
  hold,
}) => {
  await startAs('bob', 'alice');
  // This is the last full load. From here on the test moves with `goTo`, because a reload would
  // end the claim that is being held.
  await page.goto('/');
  const address = await cafeAddress(bend);
  await goTo(page, address);
  // The hold must stand before the click. Once let go, alice's claim is answered with a 500, at a
  // time when bob is on show.
  const claim = await hold({ method: 'POST', path: '/dropbox/*' }, { answer: { status: 500 } });
  await claimButton(page).click();
  await claim.arrived();

  await goTo(page, '/switch-account');
  await page.getByRole('radio', { name: /bob/i }).click();
  await page.getByRole('button', { name: 'Confirm Switch' }).click();
  await expect(tabs(page)).toBeVisible();
  await goTo(page, address);
  // Bob's own total, which shows that the page has changed over to him before alice's answer
  // arrives.
  await expect(total(page)).toHaveText('101.4');
  await claim.letGo();
  await claimButton(page).click();
  // Bob's claim counts for him alone: 101.4 and 5.00 make 106.4. Alice's failure has come in by
  // now or is on its way, and it must not raise an alert for bob.
  await expect(total(page)).toHaveText('106.4');
  await expect(page.getByRole('alertdialog')).toBeHidden();
});

test('what could not be loaded is asked for again', async ({ page, startAs, bend }) => {
  await startAs('alice');
  const address = await cafeAddress(bend);
  const feed = { path: '/consumer/merchants/*/feed' };
  await bend('POST', 'rules', {
    match: { path: '/consumer/merchants/*' },
    answer: { status: 500 },
  });
  await page.goto(address);
  const retry = page.getByRole('button', { name: 'Try again' });
  await expect(retry).toBeVisible();
  // This clears the rules, so the one for the feed has to be set after it.
  await bend('DELETE', 'rules');
  await bend('POST', 'rules', { match: feed, times: 1, answer: { status: 500 } });
  await retry.click();
  await expect(total(page)).toHaveText('153.65');
  await page.getByRole('button', { name: 'Could not load. Tap to retry' }).click();
  await expect(claimButton(page)).toBeVisible();

  // Two ids name no single merchant. Asking again couldn't change that, so no retry is offered.
  await page.goto('/merchant-detail?id=a&id=b');
  await expect(page.getByText('Merchant details unavailable')).toBeVisible();
  await expect(retry).toBeHidden();
});
