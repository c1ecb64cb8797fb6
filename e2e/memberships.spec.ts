/*
 * These tests check what a membership card shows, where its buttons lead, how it runs out while
 * the page is open, and how its history loads piece by piece. They change the sandbox's cards
 * through `bend` before the page opens. The sandbox's request log then proves how often the page
 * has asked.
 */
import type { Page } from '@playwright/test';

import type { Sandbox } from '../sandbox/createSandbox';
import { expect, test } from './fixtures';

const PATH = '/memberships';

/** The card of a shop. */
const card = (page: Page, shop: string) =>
  page
    .getByTestId(/^membership-/)
    .filter({ has: page.getByRole('heading', { name: shop, exact: true }) });
const earlier = (page: Page, shop: string) =>
  card(page, shop).getByRole('button', { name: 'Load earlier changes' });

/**
 * The path must be equal, not just begin alike, so requests for one card's history don't count as
 * requests for `/memberships/mine`.
 */
const asked = (sandbox: Sandbox, path: string) =>
  sandbox.log().filter((request) => request.path === path).length;

test('shows what each card is worth now, and leads to what members get', async ({
  page,
  startAs,
}) => {
  await startAs('alice');
  await page.goto('/profile');
  await page.getByTestId('profile-memberships').click();
  const cafe = card(page, 'Corner Cafe');
  await expect(cafe).toContainText('Active · VIP');
  await expect(cafe).toContainText('Token ID  318');
  await expect(card(page, 'City Books')).toContainText('Net spending 184 / 500 · rule v1');

  for (const [shop, state] of [
    ['Pulse Gym', 'Suspended'],
    ['Lumen Cinema', 'Expired'],
    ['Clip & Co', 'Revoked'],
  ] as const) {
    await expect(card(page, shop)).toContainText(`${state} · Member`);
    const tickets = card(page, shop).getByRole('button', { name: 'Find member tickets' });
    // That there is no button means something only once the card has loaded, which the check of
    // its state above makes sure of.
    await expect(tickets).toHaveCount(0);
  }

  await cafe.getByRole('button', { name: 'Coffee tasting for regulars' }).click();
  await expect(page.getByTestId('event-tickets-session')).toContainText('Coffee tasting');
  await page.goBack();
  await cafe.getByRole('button', { name: 'Brunch for VIPs' }).click();
  await expect(page).toHaveURL(/\/public-claim\?campaignId=/);
});

test('a card runs out at its time, without a request', async ({ page, startAs, bend, sandbox }) => {
  await startAs('alice');
  const cards = await bend<{ id: string; level: string }[]>('GET', 'state/memberships');
  const { id } = cards.find(({ level }) => level === 'VIP')!;
  // The page has to load and show the card as active within these twelve seconds, or the first
  // check comes too late.
  const validUntil = new Date(Date.now() + 12_000).toISOString();
  await bend('PUT', `state/memberships/${id}`, { validUntil });

  await page.goto(PATH);
  const cafe = card(page, 'Corner Cafe');
  await expect(cafe).toContainText('Active · VIP');
  // Counted once the cards are on show, so the request that loaded them is included. An equal
  // number at the end proves that the page let the card run out by itself.
  const before = asked(sandbox, '/memberships/mine');
  await expect(cafe).toContainText('Expired · VIP');
  // The card must not run out early, either.
  expect(Date.now()).toBeGreaterThanOrEqual(Date.parse(validUntil));
  await expect(cafe.getByRole('button', { name: 'Find member tickets' })).toHaveCount(0);
  await expect(card(page, 'City Books')).toContainText('Active · Member');
  expect(asked(sandbox, '/memberships/mine')).toBe(before);
});

test('earlier changes load once, card by card, and again after a failure', async ({
  page,
  startAs,
  hold,
  bend,
  sandbox,
}) => {
  await startAs('alice');
  const cards = await bend<{ id: string; history: unknown[] }[]>('GET', 'state/memberships');
  // The first card in the list has to be the café's, since its id is used for the count below. The
  // second gets the same history, so that it also has earlier changes to load.
  const [vip, other] = cards as [(typeof cards)[0], (typeof cards)[0]];
  await bend('PUT', `state/memberships/${other.id}`, { history: vip.history });

  const match = { path: '/memberships/mine/*' };
  await page.goto(PATH);
  const cafe = card(page, 'Corner Cafe');
  const loading = await hold(match);
  // The second click of the pair must not send another request, as the count of 1 below confirms.
  await earlier(page, 'Corner Cafe').dblclick();
  await loading.arrived();
  // While one card loads, the button of the other is disabled too, so histories load one at a
  // time.
  await expect(earlier(page, 'City Books')).toBeDisabled();
  await loading.letGo();
  await expect(earlier(page, 'City Books')).toBeEnabled();
  expect(asked(sandbox, `/memberships/mine/${vip.id}/history`)).toBe(1);
  await expect(cafe.getByText('Reopen membership')).toHaveCount(1);

  await bend('POST', 'rules', { match, answer: { status: 500 } });
  await earlier(page, 'Corner Cafe').click();
  await cafe.getByRole('button', { name: 'Retry' }).click();
  // The retry goes on where the failure struck: the entry is there once, and with the history read
  // to its end neither button is left.
  await expect(cafe.getByText('Issue card')).toHaveCount(1);
  await expect(cafe.getByRole('button', { name: /earlier|Retry/ })).toHaveCount(0);
});
