/*
 * These tests run the ledger page in one or two browser windows and check that what a window shows
 * keeps up with the state on the server. Two of them sign alice in twice, change a post in the
 * first window and look for the change in the second, after a refresh or a detour through another
 * page. The third fills the sandbox with a long timeline and checks that its place survives a
 * change of tab. Whatever a test puts into `sandbox.world` has to be there before the page loads.
 */
import type { Browser, Page } from '@playwright/test';

import { expect, startPageAs, tabs, test } from './fixtures';

const list = (page: Page) => page.getByTestId('ledger-timeline-list');
/**
 * The pattern is anchored and allows just 36 hex digits and hyphens after the prefix, so longer
 * ids such as those of a post's images don't match.
 */
const firstPost = (page: Page) => page.getByTestId(/^tl-post-[0-9a-f-]{36}$/).first();
/**
 * What is left after the prefix is the post's id, from which the test ids of its other controls
 * are built, such as `ledger-like-${id}`.
 */
const idOf = async (page: Page) =>
  (await firstPost(page).getAttribute('data-testid'))!.slice('tl-post-'.length);

/** A browser lets windows of one profile share too few connections for two open chats. */
async function openSecondWindow(browser: Browser, baseURL?: string) {
  // `browser.newPage` makes a context of its own, with separate storage. That is why alice has to
  // be signed in again and why `baseURL` must be handed over for `/ledger` to resolve.
  const other = await browser.newPage({ baseURL });
  await startPageAs(other, 'alice');
  await other.goto('/ledger');
  return other;
}

test('what one window likes, comments and deletes shows in the other', async ({
  page,
  browser,
  baseURL,
  startAs,
}) => {
  test.setTimeout(90_000);
  await startAs('alice');
  await page.goto('/ledger');
  const id = await idOf(page);
  const other = await openSecondWindow(browser, baseURL);
  // The second window must have loaded the old count before the first one changes it. Otherwise it
  // could start out with 5, and the refresh below would prove nothing.
  await expect(other.getByTestId(`ledger-like-${id}`)).toHaveText('Like 4');

  await page.getByTestId(`ledger-like-${id}`).click();
  await expect(page.getByTestId(`ledger-like-${id}`)).toHaveText('Like 5');
  await page.getByTestId(`ledger-comments-${id}`).click();
  await page.getByTestId(`ledger-comment-input-${id}`).fill('Lovely');
  await page.getByTestId(`ledger-comment-send-${id}`).click();
  await expect(page.getByTestId(`ledger-comments-${id}`)).toHaveText('Comments 26');

  await other.getByRole('button', { name: 'Refresh' }).press('Enter');
  await expect(other.getByTestId(`ledger-like-${id}`)).toHaveText('Like 5');
  await expect(other.getByTestId(`ledger-comments-${id}`)).toHaveText('Comments 26');

  await page.getByTestId(`tl-more-${id}`).click();
  await page.getByRole('button', { name: 'Delete post' }).click();
  // Names match as substrings unless `exact` is set, so a plain 'Delete' would also match 'Delete
  // post'.
  await page
    .getByTestId('app-dialog-card')
    .getByRole('button', { name: 'Delete', exact: true })
    .click();
  await expect(page.getByTestId(`tl-post-${id}`)).toHaveCount(0);
  await other.getByRole('button', { name: 'Refresh' }).press('Enter');
  await expect(other.getByTestId(`tl-post-${id}`)).toHaveCount(0);
});

test('an edited note shows in the other window, which then can’t change the old one', async ({
  page,
  browser,
  baseURL,
  startAs,
  bend,
  sandbox,
}) => {
  test.setTimeout(90_000);
  await startAs('alice');
  // The sandbox must hold alice and at least one trace of hers; the first match serves as the
  // pattern for the trace added below.
  const [alice] = sandbox.world.accounts.filter(({ handle }) => handle === 'alice');
  const [trace] = sandbox.world.traces.filter(({ userId }) => userId === alice!.id);
  const id = '00000000-0000-4000-8000-000000000001';
  const createdAt = new Date().toISOString();
  sandbox.world.traces.put({ ...trace!, id, createdAt, type: 'BALANCE_BONUS', note: 'Thanks' });

  await page.goto('/ledger');
  const other = await openSecondWindow(browser, baseURL);
  // Both windows open the editor while the note still says 'Thanks', so both start from the same
  // version. If the second opened it after the first had saved, it would have nothing outdated to
  // send.
  for (const window of [page, other]) {
    await window.getByTestId(`tl-more-${id}`).click();
    await window.getByRole('button', { name: 'Edit post' }).click();
    await expect(window.getByTestId('ledger-trace-note')).toHaveValue('Thanks');
  }
  await page.getByTestId('ledger-trace-note').fill('For the gym bag');
  await page.getByRole('radio', { name: 'Friends only' }).click();
  // The first answer gets lost; the second try knows the version that it made.
  const match = { method: 'PATCH', path: '/ledger/traces/*' };
  await bend('POST', 'rules', { match, answer: 'drop' });
  await page.getByTestId('ledger-trace-save').click();
  await page.getByRole('button', { name: 'OK', exact: true }).click();
  await expect(page.getByTestId(`tl-trace-${id}`)).toContainText('For the gym bag');
  // The same edit is sent again while the editor is still open. It has to close the editor instead
  // of ending in the conflict that the other window meets below.
  await page.getByTestId('ledger-trace-save').click();
  await expect(page.getByTestId('ledger-trace-note')).toHaveCount(0);
  await expect(page.getByTestId(`tl-trace-${id}`)).toContainText('For the gym bag');

  await other.getByTestId('ledger-trace-note').fill('For a friend');
  await other.getByTestId('ledger-trace-save').click();
  await expect(other.getByText('This post changed elsewhere.')).toBeVisible();
  await other.getByRole('button', { name: 'OK', exact: true }).click();
  // Not even once the list below knows the newer version: whoever writes hasn't seen it.
  await bend('POST', 'push', { account: 'alice', data: { deepLink: '/my-qr-card' }, tapped: true });
  await expect(other).toHaveURL(/my-qr-card/);
  await other.getByRole('button', { name: 'Back' }).click();
  // The list must show the newer note before the second save. Without this wait, that save could
  // run with the same knowledge as the first one and prove no more.
  await expect(other.getByTestId(`tl-trace-${id}`)).toContainText('For the gym bag');
  await other.getByTestId('ledger-trace-save').click();
  await expect(other.getByText('This post changed elsewhere.')).toBeVisible();
  await other.getByRole('button', { name: 'OK', exact: true }).click();
  await expect(other.getByTestId('ledger-trace-note')).toHaveValue('For a friend');
  await other.getByTestId('ledger-trace-cancel').click();
  // Leaving the tab and coming back shows that the refused draft has left no trace in the list.
  await tabs(other).getByRole('tab', { name: 'Wallet', exact: true }).click();
  await tabs(other).getByRole('tab', { name: 'Ledger', exact: true }).click();
  await expect(other.getByTestId(`tl-trace-${id}`)).toContainText('For the gym bag');
});

test('a long timeline keeps its place while another tab shows', async ({
  page,
  startAs,
  sandbox,
}) => {
  test.setTimeout(120_000);
  await startAs('alice');
  const [post] = sandbox.world.posts.filter(({ text }) => text === 'Worth getting up for.');
  for (let n = 0; n < 900; n += 1) {
    // Each post is a second older than the one before. The number is padded to the twelve digits
    // of the last group, so n = 880 becomes `000000000880`, the post that is looked for below.
    const createdAt = new Date(Date.now() - n * 1000).toISOString();
    const id = `00000000-0000-4000-8000-${String(n).padStart(12, '0')}`;
    sandbox.world.posts.put({ ...post!, id, createdAt, text: `Post ${n}`, video: undefined });
  }
  await page.goto('/ledger');
  const far = page.getByTestId('tl-post-00000000-0000-4000-8000-000000000880');
  // The list grows while it is scrolled, so one turn of the wheel doesn't reach the post. Each
  // round scrolls by 20,000 pixels and gives the post 100 ms to appear, until it is in the DOM.
  await expect(async () => {
    await list(page).hover();
    await page.mouse.wheel(0, 20_000);
    await expect(far).toBeAttached({ timeout: 100 });
  }).toPass({ timeout: 90_000, intervals: [50] });
  await far.scrollIntoViewIfNeeded();
  const place = async () => Math.round((await far.boundingBox())!.y);
  const before = await place();

  const loads = () => sandbox.log().filter(({ path }) => path === '/ledger/timeline').length;
  // Taken before the tab is left, so that it counts just the requests that the scrolling needed.
  const pages = loads();

  await tabs(page).getByRole('tab', { name: 'Wallet', exact: true }).click();
  await expect(page.getByText('My Assets')).toBeVisible();
  await tabs(page).getByRole('tab', { name: 'Ledger', exact: true }).click();
  await expect(far).toBeInViewport();
  // Coming back loads all those pages again.
  await expect.poll(loads, { timeout: 30_000 }).toBeGreaterThanOrEqual(2 * pages);
  // The position is compared only after the reload: with 30 requests before, the poll above waits
  // for 60. Rows that are replaced then could still move the post, and less than 5 pixels of that
  // are allowed.
  await expect(far).toBeInViewport();
  expect(Math.abs((await place()) - before)).toBeLessThan(5);
});
