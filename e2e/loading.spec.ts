/*
 * These tests take a paged list through its states, waiting, failed, empty, filled and read to the
 * end, and check that its rows belong to the account on show. Rules set through `bend` change the
 * answers of `/ledger/timeline`, and the locators at the top tell which state the page is in. A
 * rule has to stand before the action that sends the request.
 */
import type { Page } from '@playwright/test';

import { APP_WITH_TEST_PAGES, expect, test } from './fixtures';

test.use({ appDir: APP_WITH_TEST_PAGES });

const path = '/ledger/timeline';
const rows = (page: Page) => page.getByTestId('entry');
const waiting = (page: Page) => page.getByRole('progressbar', { name: 'Getting things ready' });
const retry = (page: Page) => page.getByRole('button', { name: 'Try again' });

async function scrollToEnd(page: Page) {
  await page.getByTestId('entries').hover();
  await page.mouse.wheel(0, 100_000);
}

test('a list waits, fails, tries again, grows, and is pulled anew', async ({
  page,
  startAs,
  bend,
  refuse,
}) => {
  await startAs('alice');
  // The delay keeps the request open for half a second, so that the progress bar can be seen
  // before the failure brings up the retry button.
  await bend('POST', 'rules', { match: { path }, answer: { status: 500 }, delayMs: 500 });
  await page.goto('/timeline-entries');
  await expect(waiting(page)).toBeVisible();
  await retry(page).click();
  await expect(rows(page).first()).toBeVisible();
  await expect(retry(page)).toBeHidden();

  // Only requests with a cursor match, which are those for further pages, so the first page isn't
  // touched by this rule.
  const second = { match: { path, query: { cursor: '*' } } };
  await bend('POST', 'rules', { ...second, answer: { status: 500 } });
  await scrollToEnd(page);
  await retry(page).click();
  await expect(retry(page)).toBeHidden();
  // Each scroll may load another page and push the end further down, so it is repeated until the
  // closing line is in view.
  await expect(async () => {
    await scrollToEnd(page);
    await expect(page.getByText('- No more records -')).toBeInViewport({ timeout: 200 });
  }).toPass();

  await bend('POST', 'rules', { match: { path }, patch: [{ path: 'data', value: { items: [] } }] });
  const refresh = page.getByRole('button', { name: 'Refresh' });
  await refresh.press('Enter');
  await expect(page.getByText('Nothing here yet')).toBeVisible();

  // Then that is no longer known.
  const answerAgain = await refuse({ path });
  await refresh.press('Enter');
  await expect(retry(page)).toBeVisible();
  await expect(page.getByText('Nothing here yet')).toBeHidden();
  // Requests are refused until this call, so it has to come before the retry.
  await answerAgain();
  await retry(page).click();
  await expect(rows(page).first()).toBeVisible();
});

test('a list whose first page is short reads on until it can be scrolled', async ({
  page,
  startAs,
  bend,
}) => {
  await startAs('alice');
  // A single entry can't fill the screen. `nth(5)` is the sixth row, so it shows only if the list
  // has read on without any scrolling.
  const entry = { id: 'only', kind: 'TRACE', createdAt: '2026-01-02T03:04:00Z' };
  await bend('POST', 'rules', { match: { path }, patch: [{ path: 'data.items', value: [entry] }] });
  await page.goto('/timeline-entries');
  await expect(rows(page).nth(5)).toBeVisible();
});

test('a renewed token asks again, another account sees nothing of the first', async ({
  page,
  startAs,
  bend,
}) => {
  // The account named last is the one on show, here alice; 'Switch account' then leads to bob,
  // whose requests the second rule matches.
  await startAs('bob', 'alice');
  await bend('POST', 'rules', { match: { path }, delayMs: 1500 });
  await page.goto('/timeline-entries');
  await expect(waiting(page)).toBeVisible();
  await page.getByRole('button', { name: 'Renew token' }).click();
  await expect(rows(page).first()).toBeVisible();

  await bend('POST', 'rules', {
    match: { path, account: 'bob' },
    delayMs: 1000,
    patch: [{ path: 'data', value: { items: [] } }],
  });
  await page.getByRole('button', { name: 'Switch account' }).click();
  await expect(waiting(page)).toBeVisible();
  await expect(rows(page)).toHaveCount(0);
  await expect(page.getByText('Nothing here yet')).toBeVisible();
});
