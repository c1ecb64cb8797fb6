/*
 * Plays the contact pages through real browser pages against a sandbox: asking, accepting,
 * remarks, blocking, deleting, and what a person sees when a call fails. A test signs somebody in,
 * clicks through the app, and checks either the page or the sandbox's own records in
 * `sandbox.world` and `sandbox.log()`. Where two people are involved, the second gets a page of
 * their own from `openFor`. Failures are arranged beforehand with `bend`, `refuse` or `hold`, so a
 * rule has to stand before the click that is meant to run into it.
 */
import type { Page } from '@playwright/test';
import { resolve } from 'node:path';

import config from '../playwright.config';
import { accountId } from '../sandbox/seed/people';
import { expect, test } from './fixtures';

/**
 * Both must be set in the config; the assertions make a config without them fail here instead of
 * quietly starting a browser with other options.
 */
const launchOptions = config.use!.launchOptions!;
const code = resolve(__dirname, 'pictures/friend-code-of-bob.mjpeg');

// An option given to `test.use` replaces the config's value as a whole, hence the spreads: without
// them the configured arguments would be gone. Chromium reads the video flag at launch, so the
// picture is the camera of every test here, and Playwright takes launch options only at the top
// level of a file, not in a describe group.
test.use({
  launchOptions: {
    ...launchOptions,
    args: [...launchOptions.args!, `--use-file-for-fake-video-capture=${code}`],
  },
});
test.slow(); // everybody signs in first

/**
 * `press` looks inside the open dialog alone, so a button of the same name on the page behind it
 * is not hit. Playwright refuses a click on several matches, so a second open dialog with such a
 * button fails the test. The name matches as part of a label, in any case.
 */
const dialog = (page: Page) => page.getByRole('dialog');
const press = (page: Page, name: string) => dialog(page).getByRole('button', { name }).click();

test('two people find each other by search, become friends, and part again', async ({
  page,
  startAs,
  openFor,
  sandbox,
}) => {
  const mia = accountId('mia');
  await startAs('dave');
  await page.goto('/contacts');
  await page.getByTestId('contacts-empty-add').click();
  // The blanks around the name must not keep the search from finding her.
  await page.getByTestId('friend-add-search-input').fill(' mia ');
  await page.getByTestId(`friend-add-send-${mia}`).click();
  await page.getByTestId('friend-add-message-input').fill(' The usual table? ');
  await page.getByTestId('friend-add-send-confirm').click();
  await expect(page.getByRole('status')).toHaveText('Requested');
  await expect(page.getByTestId(`friend-add-requested-${mia}`)).toBeVisible();

  const other = await openFor('mia');
  await other.goto('/contacts');
  await other.getByTestId('contacts-new-friends').click();
  await expect(other.getByText('The usual table?', { exact: true })).toBeVisible();
  // The request got its ID from the sandbox, so the button is found by the start of its test ID.
  // That works as long as Mia has a single request to accept, since a click needs exactly one
  // match.
  await other.getByTestId(/^friend-request-accept-/).click();
  await press(other, 'Message');
  await expect(other).toHaveURL(/\/chatx\?roomId=.*&title=Dave%20Okafor$/);

  await page.goto(`/user-profile?id=${mia}`);
  await page.getByTestId('profile-menu').click();
  await page.getByTestId('profile-edit-remark').click();
  await expect(page.getByTestId('profile-remark-input')).toBeFocused();
  await page.getByTestId('profile-remark-input').fill('The baker');
  await page.getByTestId('profile-remark-submit').click();
  await expect(page.getByRole('heading', { name: 'The baker' })).toBeVisible();

  await page.getByTestId('profile-menu').click();
  await page.getByTestId('profile-report').click();
  await press(page, 'Report');
  await expect(page.getByText('Report submitted. Thank you.')).toBeVisible();
  await press(page, 'OK');

  await page.getByTestId('profile-menu').click();
  await page.getByTestId('profile-block').click();
  await press(page, 'Block');
  // Waits until the app has left the profile by itself; otherwise the `goto` below would race with
  // that step and with the block.
  await expect(page).not.toHaveURL(/user-profile/);
  await page.goto('/blocked-list');
  await page.getByTestId(`blocked-unblock-${mia}`).click();
  await press(page, 'Unblock');
  await expect(page.getByText('No blocked users')).toBeVisible();

  await page.goto('/contacts');
  // Neither the @ nor the capitals may matter. The row shows her remark, which holds no "mia", so
  // she has to be found by her handle; and the remark has outlived blocking and unblocking.
  await page.getByTestId('contacts-search-input').fill('@MIA');
  await expect(page.getByTestId(`contact-row-${mia}`)).toContainText('The baker');
  await page.goto(`/user-profile?id=${mia}`);
  await page.getByTestId('profile-menu').click();
  await page.getByTestId('profile-delete-friend').click();
  await press(page, 'Delete friend');
  await expect(page).not.toHaveURL(/user-profile/);
  await page.goto('/contacts');
  await expect(page.getByText('No friends yet')).toBeVisible();

  // The log spans the whole test, so one entry means that the single click on Report sent a single
  // report.
  const reports = sandbox.log().filter(({ path }) => path === '/consumer/moderation/reports');
  expect(reports).toHaveLength(1);
});

test('somebody scans a card, and the two are friends', async ({
  page,
  startAs,
  openFor,
  refuse,
  sandbox,
}) => {
  await startAs('carol');
  await page.goto('/friend-add');
  await page.getByTestId('friend-add-scan-button').click();
  // The address must match in full, including the ID read from the picture. Starting the camera
  // and decoding take longer than the usual wait, hence the 20 seconds.
  await expect(page).toHaveURL(`/friend-add?userId=${accountId('bob')}`, { timeout: 20_000 });
  await expect(page.getByTestId(`friend-add-result-${accountId('bob')}`)).toContainText('@bob');
  await page.getByTestId(`friend-add-send-${accountId('bob')}`).click();
  await page.getByTestId('friend-add-send-confirm').click();
  await expect(page.getByTestId(`friend-add-requested-${accountId('bob')}`)).toBeVisible();

  const other = await openFor('bob');
  await other.goto('/friend-add');
  await other.getByTestId('friend-add-search-input').fill('carol');
  // Carol's request is waiting for Bob, so his search result offers to accept where it would
  // otherwise offer to send.
  await other.getByTestId(`friend-add-accept-${accountId('carol')}`).click();
  await expect(dialog(other)).toContainText('Friend added');
  // Cancel turns down what the dialog offers and stays on the page, where the chat button has
  // taken the place of the accept button.
  await press(other, 'Cancel');
  await expect(other.getByTestId(`friend-add-chat-${accountId('carol')}`)).toBeVisible();

  // The request has to be recorded as coming from a scan. `toMatchObject` compares just the two
  // named fields, so generated IDs and times don't matter.
  const [request] = sandbox.world.friendships.filter(({ source }) => source === 'QR');
  expect(request).toMatchObject({ requesterId: accountId('carol'), status: 'ACCEPTED' });

  await refuse({ path: '/chat/users/*' });
  await page.reload(); // scanned again, while nobody says who that is
  // They are friends already, but with the lookup refused the page can't tell and offers to send.
  // Two dialogs follow one another; after the second is cancelled the page must have learned of
  // the friendship and offer the chat.
  await page.getByTestId(`friend-add-send-${accountId('bob')}`).click();
  await page.getByTestId('friend-add-send-confirm').click();
  await press(page, 'Got It');
  await press(page, 'Cancel');
  await page.getByTestId(`friend-add-chat-${accountId('bob')}`).click();
  await expect(page).toHaveURL(/\/chatx\?roomId=/);
});

test('a friendship shows although the answer that began it got lost', async ({
  page,
  startAs,
  bend,
}) => {
  await startAs('alice');
  await page.goto('/friend-add');
  await page.setViewportSize({ width: 390, height: 480 }); // what a keyboard leaves
  await page.getByTestId('friend-add-search-input').fill('dave');
  // On this short screen the result has to be visible without scrolling. The accept button also
  // relies on the seed, where Dave has already asked Alice.
  await expect(page.getByTestId(`friend-add-accept-${accountId('dave')}`)).toBeInViewport();
  const match = { path: '/chat/friends/requests/*/accept' };
  // The star stands for the ID of the request. The sandbox accepts it, but its answer never
  // arrives: the app reports a failure, yet the chat button below must turn up without a second
  // click on accept.
  await bend('POST', 'rules', { match, answer: 'drop' });
  await page.getByTestId(`friend-add-accept-${accountId('dave')}`).click();
  await expect(dialog(page)).toContainText('Something went wrong');
  await press(page, 'OK');
  await page.getByTestId(`friend-add-chat-${accountId('dave')}`).click();
  await expect(page).toHaveURL(/\/chatx\?roomId=.*&title=Dave%20Okafor$/);
});

test('whoever is asked after asking themselves is a friend at once', async ({ page, startAs }) => {
  const dave = accountId('dave');
  await startAs('alice');
  // With `auto=1` the step for sending is open at once, so the test confirms without pressing a
  // send button first. Dave's own request is still waiting, and asking him back makes them friends
  // without another accept.
  await page.goto(`/friend-add?userId=${dave}&auto=1`);
  await expect(page.getByTestId(`friend-add-accept-${dave}`)).toBeVisible();
  await page.getByTestId('friend-add-send-confirm').click();
  await page.getByTestId(`friend-add-chat-${dave}`).click();
  await expect(page).toHaveURL(/\/chatx\?roomId=.*&title=Dave%20Okafor$/);
});

test('a thousand contacts are there at once, and a letter leads to its names', async ({
  page,
  startAs,
  bend,
}) => {
  // The contacts are filled in before Alice signs in, so that her first look at the list already
  // has all of them to cope with.
  await bend('POST', 'fill', { contacts: 1000 });
  await startAs('alice');
  await page.goto('/contacts');
  await expect(page.getByTestId('contacts-section-A')).toBeVisible({ timeout: 20_000 });
  // The order jumps far down, further down, and back up again, so the letters are tried in both
  // directions. After each jump the pressed letter must also be marked as the current one.
  for (const letter of ['Q', 'Z', 'B']) {
    await page.getByTestId(`contacts-alpha-${letter}`).click();
    await expect(page.getByTestId(`contacts-section-${letter}`)).toBeInViewport();
    await expect(page.getByTestId(`contacts-alpha-${letter}`)).toHaveAttribute(
      'aria-current',
      'true',
    );
  }
});

test('friends get remarks together, and a failure loses none of them', async ({
  page,
  startAs,
  bend,
}) => {
  await startAs('alice');
  await page.goto('/contacts');
  await page.getByTestId('contacts-manage').click();
  for (const name of ['Bobby', 'Mia Rossi']) await page.getByRole('checkbox', { name }).click();
  await page.getByTestId('manage-batch-remark').click();
  const fields = page.getByTestId(/^manage-remark-input-/);
  // Waits until the fields hold the present remarks; filling earlier could be overwritten. It also
  // pins the order: the first field is Bob's, the last is Mia's.
  await expect(fields.first()).toHaveValue('Bobby');
  // A blank remark takes the old one away, which is why Bob's row shows his own name at the end
  // instead of "Bobby".
  await fields.first().fill(' ');
  await fields.last().fill('Mia of the cafe');

  await bend('POST', 'rules', { match: { path: '/chat/friends/remarks' }, answer: 'drop' });
  await page.getByTestId('manage-remark-submit').click();
  await expect(page.getByText('Something went wrong')).toBeVisible();
  await press(page, 'OK');
  // Sent again without filling anything in, so both entries must have survived the failed attempt.
  await page.getByTestId('manage-remark-submit').click();
  await expect(page.getByTestId(`contact-row-${accountId('mia')}`)).toContainText(
    'Mia of the cafe',
  );
  await expect(page.getByTestId(`contact-row-${accountId('bob')}`)).toContainText('Bob Tanaka');
});

// One step back leads from the remark fields to the choice of contacts, two lead out to the plain
// list. Each row names a test ID that is on screen only at that point.
for (const [steps, where, shown] of [
  [1, 'the choice', 'manage-batch-remark'],
  [2, 'the contacts', 'contacts-manage'],
] as const) {
  test(`remarks that are still on their way show up after a step back to ${where}`, async ({
    page,
    signIn,
    hold,
  }) => {
    // A locator is looked up when it is used, so it can be made before the page is open.
    const mia = page.getByTestId(`contact-row-${accountId('mia')}`);
    await signIn('alice');
    await page.goto('/contacts');
    await page.getByTestId('contacts-manage').click();
    await page.getByRole('checkbox', { name: 'Mia Rossi' }).click();
    await page.getByTestId('manage-batch-remark').click();
    await page.getByTestId(/^manage-remark-input-/).fill('Mia of the cafe');
    const saving = await hold({ path: '/chat/friends/remarks' }, { work: 'late' });
    await page.getByTestId('manage-remark-submit').click();
    // The request must have reached the sandbox before the steps back, otherwise the test might
    // leave before anything was on its way.
    await saving.arrived();

    for (let step = 0; step < steps; step += 1) {
      // Screens that lie underneath may keep a Back button of their own in the page; the filter
      // leaves the one that can be seen.
      await page.getByRole('button', { name: 'Back' }).filter({ visible: true }).click();
    }
    await expect(page.getByTestId(shown)).toBeVisible();
    await saving.letGo();
    await expect(mia).toContainText('Mia of the cafe');
    await expect(page).toHaveURL('/contacts');
  });
}

test('a section of requests that was empty, and then could not be read, offers another try', async ({
  page,
  startAs,
  sandbox,
  bend,
}) => {
  // Put straight into the sandbox before Erin signs in. Its fixed ID, "request", is the last part
  // of the decline button's test ID below.
  sandbox.world.friendships.put({
    id: 'request',
    requesterId: accountId('dave'),
    addresseeId: accountId('erin'),
    status: 'PENDING',
    source: 'SEARCH',
    createdAt: sandbox.world.clock.isoNow(),
  });
  await startAs('erin');
  await page.goto('/friend-requests');
  const decline = page.getByTestId('friend-request-reject-request');
  await expect(decline).toBeVisible();
  await expect(page.getByText('Sent by me')).toBeHidden();

  const match = { path: '/chat/friends/requests', query: { direction: 'outgoing' } };
  // Only the list of sent requests fails; the received ones still load. Declining makes the page
  // read again, and the section that was hidden for being empty must now appear with its Retry.
  // The next answer is an empty list again, so the section disappears.
  await bend('POST', 'rules', { match, answer: { status: 500 } });
  await decline.click();
  await expect(page.getByText('Declined')).toBeVisible();
  await expect(page.getByText('Sent by me')).toBeVisible();
  await page.getByRole('button', { name: 'Retry' }).click();
  await expect(page.getByText('Sent by me')).toBeHidden();
});

test('what could not be loaded or saved never looks like an empty list or a saved change', async ({
  page,
  startAs,
  refuse,
}) => {
  await startAs('alice');
  const retry = page.getByRole('button', { name: 'Retry' });

  // `refuse` hands back the function that ends the refusal. Just the received requests are
  // refused, so the sent ones must show beside the Retry.
  const giveRequests = await refuse({
    path: '/chat/friends/requests',
    query: { direction: 'incoming' },
  });
  await page.goto('/friend-requests');
  await expect(page.getByText('Sent by me')).toBeVisible();
  await expect(retry).toBeVisible();
  await giveRequests();
  await retry.click();
  await expect(page.getByTestId(/^friend-request-accept-/)).toBeVisible();

  const giveBlocks = await refuse({ path: '/consumer/moderation/blocks' });
  await page.goto('/blocked-list');
  await expect(retry).toBeVisible();
  await giveBlocks();
  await retry.click();
  await expect(page.getByText('No blocked users')).toBeVisible();

  await page.goto('/chat-settings');
  // Only saving is refused, so the settings can still be read. After the failed change the mark
  // must be back on the choice that is really stored.
  await refuse({ method: 'PUT', path: '/chat/settings' });
  await page.getByTestId('chat-settings-option-CLOSED').click();
  await expect(page.getByText('Could not save this change')).toBeVisible();
  await expect(page.getByTestId('chat-settings-selected-REQUIRE_APPROVAL')).toBeVisible();
});
