/*
 * Tests the wallet's history page: its paging, its filters, and the notices that a visit marks as
 * read. Most answers are written by the tests themselves and handed out by rules that last for one
 * call, so the order of rules and clicks decides which answer a click gets. The last test instead
 * reads the sandbox's own notices, and renews the session while the page's calls are held.
 */
import { isWalletNotice } from '../sandbox/views/notices';
import { expect, test } from './fixtures';

/**
 * Numbers run on from `first`: `(1, 20)` gives t1 to t20, and `(20, 2)` gives t20 and t21.
 */
const transactions = (first: number, count: number) =>
  Array.from({ length: count }, (_, index) => ({
    id: `t${first + index}`,
    txHash: `0xhash${first + index}`,
    type: 'TRANSFER',
    direction: 'in',
    status: 'confirmed',
    amount: '1.00',
    createdAt: '2026-01-02T03:04:00Z',
    fromNickname: `Sender ${first + index}`,
  }));

test('a failed page of the history never reads as its end, and can be tried again', async ({
  page,
  startAs,
  bend,
}) => {
  // Bends the answer to one page of the history. A rule is good for one call by default, so the
  // next attempt is free for the next rule.
  const answerPage = (number: string, answer: unknown, times = 1) =>
    bend('POST', 'rules', {
      match: { path: '/transactions', query: { page: number } },
      answer,
      times,
    });
  // A total of 21 over a first page of 20 tells the app that one more entry waits on a second
  // page.
  const withItems = (items: unknown[]) => ({
    raw: JSON.stringify({ code: 0, message: 'ok', data: { items, total: 21 } }),
  });
  await startAs('alice');

  await answerPage('1', { status: 500 });
  await page.goto('/transaction-history');
  await expect(page.getByText('Try again')).toBeVisible();
  // Checked after the error has shown, as a count of zero would also hold on a page that is still
  // blank.
  await expect(page.getByText('No activity yet')).toHaveCount(0);
  await answerPage('1', withItems(transactions(1, 20)));
  await page.getByText('Try again').click();
  // Without `exact`, "Sender 1" would also match "Sender 10" to "Sender 19".
  await expect(page.getByText('Sender 1', { exact: true })).toBeVisible();

  // Has to stand before the list is scrolled, since reaching its end may already ask for the
  // second page.
  await answerPage('2', 'drop');
  // The wheel turns whatever lies under the mouse, so the mouse goes over the list first. The
  // distance is meant to be longer than the list.
  const end = async () => {
    await page.getByTestId('transaction-list').hover();
    await page.mouse.wheel(0, 9000);
  };
  await end();
  await page.getByRole('button', { name: 'Load More Transactions' }).click();
  await expect(page.getByText('Try again')).toBeVisible();
  await expect(page.getByText('- No more records -')).toHaveCount(0);
  // An entry that moved to the next page meanwhile isn't listed twice.
  await answerPage('2', withItems(transactions(20, 2)));
  await page.getByText('Try again').click();
  await end();
  await expect(page.getByText('- No more records -')).toBeVisible();
  await expect(page.getByText('Sender 21', { exact: true })).toBeVisible();
  // The two pages brought 22 entries, with t20 in both; the list may show it once.
  await expect(page.getByText('Sender 20', { exact: true })).toHaveCount(1);
});

test('an empty history that can’t be read again no longer says that nothing happened', async ({
  page,
  startAs,
  bend,
}) => {
  const match = { path: '/transactions' };
  const nothing = {
    raw: JSON.stringify({ code: 0, message: 'ok', data: { items: [], total: 0 } }),
  };
  await startAs('alice');
  // Set after signing in and right before the visit, so that no earlier call uses up the one empty
  // answer.
  await bend('POST', 'rules', { match, answer: nothing, times: 1 });
  await page.goto('/transaction-history');
  const empty = page.getByText('No activity yet');
  await expect(empty).toBeVisible();
  await bend('POST', 'rules', { match, answer: { status: 500 }, times: 1 });
  // Refreshes by keyboard, so the button has to work without a mouse as well.
  await page.getByRole('button', { name: 'Refresh' }).press('Enter');
  await expect(page.getByText('Try again')).toBeVisible();
  await expect(empty).toHaveCount(0);
});

test('a transaction opens its details, and the filters hide what they should', async ({
  page,
  startAs,
}) => {
  await startAs('alice');
  await page.goto('/transaction-history');
  const rows = page.getByTestId(/^transaction-row-/);
  await rows.nth(1).click(); // the newest is still on its way and has no ID yet
  await expect(page.getByTestId(/^transaction-detail-/)).toContainText('Transaction ID');
  // `exact` matters here, because many longer labels contain "in".
  await page.getByRole('button', { name: 'In', exact: true }).click();
  // Waits for an incoming entry before the next line checks that the outgoing ones are gone.
  await expect(rows.filter({ hasText: 'Bonus' }).first()).toBeVisible();
  await expect(rows.filter({ hasText: '-10' })).toHaveCount(0);
  await page.getByRole('button', { name: 'Search transactions' }).click();
  await page.getByPlaceholder('Search transactions').fill('nobody');
  await expect(page.getByText('No results found')).toBeVisible();
  // They may stand on a page that isn't loaded yet.
  await expect(page.getByRole('button', { name: 'Load More Transactions' })).toBeVisible();
});

test('a visit reads all notices of the wallet, also when the session is renewed meanwhile', async ({
  page,
  startAs,
  openBeforeRenewal,
  hold,
  sandbox,
}) => {
  const { accounts, notices } = sandbox.world;
  const [alice] = accounts.filter(({ handle }) => handle === 'alice');
  const isUnread = ({ readAt }: { readAt?: string }) => !readAt;
  // Reads the sandbox anew at each call, so the same function serves for the state before the
  // visit and for polling after it.
  const unread = () =>
    notices.filter((one) => one.accountId === alice!.id && isWalletNotice(one)).filter(isUnread);
  // With nothing unread to begin with, the zero at the end would prove nothing.
  expect(unread().length).toBeGreaterThan(2);

  await startAs('alice');
  // Both calls are held from before the page opens: the first keeps the list of notices waiting
  // during the renewal, the second keeps the marking as read from finishing early.
  const listing = await hold({ method: 'GET', path: '/wallet-notices/personal' });
  const reading = await hold({ path: '/wallet-notices/personal/read' });
  const renew = await openBeforeRenewal('/transaction-history');
  await listing.arrived();
  // Waits from before the renewal starts, or a quick answer could slip by unseen.
  const renewed = page.waitForResponse(/auth\/refresh/);
  await renew();
  await renewed;
  await page.waitForTimeout(500); // it is stored
  // The list is released only now, so the page has to go on and mark every notice as read although
  // its session changed in between.
  await listing.letGo();
  await reading.letGo();
  await expect.poll(() => unread().length).toBe(0);
});
