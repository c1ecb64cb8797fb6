/*
 * Follows campaigns from the list to the claimed reward, including answers that fail, get lost or
 * come too late. The tests click through the page while they change the sandbox, either by rules
 * on its requests or directly in its world. Campaigns are found by ids that idOf derives from a
 * name, so a test can address one without reading its id from the page. A reward that is claimed
 * runs as an operation on the server, and the page shows how that operation ends.
 */
import type { Page } from '@playwright/test';

import { accountId } from '../sandbox/seed/people';
import { tokenAddress } from '../sandbox/seed/tokens';
import { idOf } from '../sandbox/world/ids';
import { APP_WITH_TEST_PAGES, dismissAlert, expect, tabs, test } from './fixtures';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const feedback = (page: Page) => page.getByTestId('consumer-campaign-detail-feedback-card');
const pageOf = (name: string) => `/campaign-detail?id=${idOf(`campaign:${name}`)}`;

test('a campaign is joined, and its reward claimed once and followed to its end', async ({
  page,
  startAs,
  sandbox,
  stopSettling,
  bend,
}) => {
  await startAs('bob');
  // Without this an operation could finish by itself. Here the test decides when it fails or
  // succeeds, by setting the latest operation's status.
  await stopSettling();
  await page.goto('/discover');
  await page.getByRole('button', { name: /Two cups to start with/ }).click();
  await expect(button(page, 'Claim Reward')).toBeDisabled();
  // The second click of the pair must not join twice or bring up an error.
  await button(page, 'Join Campaign').dblclick();
  await dismissAlert(page, 'Campaign joined');
  await expect(button(page, 'Joined')).toBeDisabled();

  const match = { method: 'POST', path: '/campaigns/*/claim' };
  await bend('POST', 'rules', { match, times: 1, answer: 'drop' });
  await button(page, 'Claim Reward').dblclick(); // a lost answer is fetched unseen
  await expect(feedback(page)).toContainText('Claim submitted');
  await expect(button(page, 'Claiming reward')).toBeDisabled();
  // A failed operation has to free the button again, because the reward is claimed a second time
  // below.
  await bend('PUT', 'state/operations/latest', { status: 'FAILED', errorMessage: 'No luck' });
  await expect(feedback(page)).toContainText('No luck');

  await button(page, 'Claim Reward').click();
  await expect(feedback(page)).toContainText('Claim submitted');
  // The balances cannot be refreshed after the reward. That must not turn a successful claim into
  // a failure on the page.
  await bend('POST', 'rules', {
    match: { path: '/consumer/balances/sync' },
    answer: { status: 500 },
  });
  await bend('PUT', 'state/operations/latest', { status: 'SUCCEEDED' });
  await expect(feedback(page)).toContainText('Reward has been sent');
  await expect(button(page, 'Claimed')).toBeDisabled();
  const claims = sandbox.world.operations.filter(({ type }) => type === 'CAMPAIGN_CLAIM');
  // Two double clicks' worth of care and one lost answer end in exactly two operations: the one
  // that failed and the one that was claimed again after it.
  expect(claims.map(({ status }) => status)).toEqual(['FAILED', 'SUCCEEDED']);
});

test('a reward that is there at once needs no following', async ({ page, startAs, bend }) => {
  await startAs('alice');
  await page.goto(pageOf('reading'));
  await bend('POST', 'rules', {
    match: { method: 'POST', path: '/campaigns/*/claim' },
    patch: [{ path: 'data', value: { txHash: '0xfeed' } }],
  });
  await button(page, 'Claim Reward').click();
  await dismissAlert(page, 'Transaction ID: 0xfeed');
  await expect(button(page, 'Claimed')).toBeDisabled();
});

test('a reward that has arrived isn’t called a failure', async ({ page, startAs, sandbox }) => {
  await startAs('alice');
  await page.goto('/my-campaigns');
  const row = page.getByRole('button', { name: /Reading weeks/ });
  await expect(row).toContainText('Unclaimed');
  await row.click();
  await expect(button(page, 'Claim Reward')).toBeEnabled();
  const { participations, clock } = sandbox.world;
  const campaignId = idOf('campaign:reading');
  // Marks the reward as claimed behind the back of the open page, which still offers the button.
  // The click then meets a server where nothing is left to claim.
  participations.find((one) => one.campaignId === campaignId)!.claimedAt = clock.isoNow();
  await button(page, 'Claim Reward').click();
  await dismissAlert(page, 'Reward has been sent');
  await expect(button(page, 'Claimed')).toBeDisabled();
  await button(page, 'Back').click();
  // The locator is looked up anew at this moment, so it checks the list as it stands after going
  // back, not the row that was clicked.
  await expect(row).toContainText('Claimed');
});

test('a campaign that cannot be had says so and can be asked for again', async ({
  page,
  startAs,
  bend,
}) => {
  await startAs('alice');
  const match = { method: 'GET', path: '/campaigns/*' };
  await bend('POST', 'rules', { match, answer: { status: 500 } });
  await page.goto(pageOf('summer'));
  await expect(page.getByText('Campaign details unavailable')).toBeVisible();
  // The rules go before the button is pressed, so the page's next request gets the real campaign.
  // Enter instead of a click shows that the button works from the keyboard.
  await bend('DELETE', 'rules');
  await button(page, 'Refresh').press('Enter');
  await expect(page.getByText('Ended')).toBeVisible();
  await expect(button(page, 'Join Campaign')).toBeDisabled();

  // Without an id there is no campaign to ask for, and the page offers the way to the messages
  // instead.
  await page.goto('/campaign-detail');
  await button(page, 'Review Messages').click();
  await expect(tabs(page)).toBeVisible();
  await expect(page).toHaveURL(/\/messages$/);
});

test('the joined campaigns grow while somebody scrolls, over a page that fails', async ({
  page,
  signIn,
  sandbox,
  bend,
}) => {
  await signIn('alice');
  const { campaigns, participations, clock } = sandbox.world;
  const model = campaigns.get(idOf('campaign:welcome'))!;
  for (let n = 1; n <= 44; n += 1) {
    const campaignId = idOf(`campaign:${n}`);
    campaigns.put({
      ...model,
      id: campaignId,
      tokenAddress: tokenAddress('espresso'),
      name: `Campaign ${n}`,
    });
    // The higher n is, the longer ago the campaign was joined: -1000 for the first and -44000 for
    // the last. This fixes the order of the rows.
    const createdAt = clock.isoIn(-n * 1000);
    participations.put({
      id: idOf(`joined:${n}`),
      campaignId,
      accountId: accountId('alice'),
      createdAt,
    });
  }
  const list = { method: 'GET', path: '/campaigns/my' };
  // The first rule is used up by the first loading, the second waits for page 2. So the list fails
  // once as a whole and once in the middle of scrolling.
  await bend('POST', 'rules', { match: list, times: 1, answer: { status: 500 } });
  await bend('POST', 'rules', {
    match: { ...list, query: { page: '2' } },
    times: 1,
    answer: { status: 500 },
  });
  await page.goto('/my-campaigns');
  const failure = button(page, 'Could not load. Tap to retry');
  await expect(failure).toBeVisible();
  await expect(page.getByTestId('consumer-my-campaigns-hero')).toBeHidden();
  await failure.click();
  await expect(page.getByTestId('consumer-my-campaigns-status-strip')).toContainText('20 live');

  const rows = page
    .getByTestId('consumer-my-campaigns-list')
    .getByRole('button', { name: /Joined:/ });
  const end = page.getByText("You're all caught up");
  // Rows that arrive push the end further down, so scrolling is repeated until the failure shows.
  // The short timeouts keep one vain try from using up the time of the others.
  await expect(async () => {
    await rows.last().scrollIntoViewIfNeeded({ timeout: 500 });
    await expect(failure).toBeVisible({ timeout: 500 });
  }).toPass();
  await expect(end).toBeHidden();
  await failure.click();
  await expect(async () => {
    await rows.last().scrollIntoViewIfNeeded({ timeout: 500 });
    await expect(end).toBeVisible({ timeout: 500 });
  }).toPass();
  // 44 campaigns were added to the one that alice had joined before, which makes 45.
  await expect(page.getByTestId('consumer-my-campaigns-footer')).toContainText('45');
  await rows.last().click(); // joined before all others
  await expect(button(page, 'Claim Reward')).toBeEnabled();
  await expect(page.getByTestId('consumer-campaign-detail-hero')).toContainText('Reading weeks');
});

test.describe('on a page that goes on to another campaign', () => {
  test.use({ appDir: APP_WITH_TEST_PAGES });

  test('nothing shows of what was begun for the former one', async ({ page, signIn, hold }) => {
    await signIn('alice');
    const [reading, welcome] = [idOf('campaign:reading'), idOf('campaign:welcome')];
    await page.goto(`/next-campaign?id=${reading}&next=${welcome}`);
    const claim = await hold({ method: 'POST', path: '/campaigns/*/claim' });
    await button(page, 'Claim Reward').click();
    await claim.arrived();

    // With the next campaign held back as well, the page is caught between the two: it still shows
    // the former one, but its button must not start another claim.
    const next = await hold({ method: 'GET', path: `/campaigns/${welcome}` });
    await button(page, 'Next campaign').click();
    await next.arrived();
    const hero = page.getByTestId('consumer-campaign-detail-hero');
    await expect(hero).toContainText('Reading weeks');
    await expect(button(page, 'Claim Reward')).toBeDisabled();
    // The claim's answer comes first, while the page is already on its way to the next campaign.
    // Its message must not turn up there.
    await claim.letGo();
    await next.letGo();
    await expect(hero).toContainText('Two cups');
    await expect(button(page, 'Join Campaign')).toBeEnabled();
    await expect(feedback(page)).toBeHidden();
  });
});
