/*
 * Checks a person's page in the ledger as it looks to that person, to friends and to strangers.
 * Some tests open a second page for somebody else and compare what the two people see, others look
 * into the sandbox's world for what was kept. Requests are held, refused or dropped to show the
 * moments between a press and its answer. The helpers take the page as an argument because two can
 * be open at once.
 */
import type { Page } from '@playwright/test';

import { expect, LAKE, test } from './fixtures';

const openPage = (page: Page, userId: string) => page.goto(`/ledger-profile?userId=${userId}`);
const header = (page: Page) => page.getByTestId('profile-header-body');
const tab = (page: Page, name: 'feed' | 'trace' | 'favorite') =>
  page.getByTestId(`profile-tab-${name}`);
const star = (page: Page) => page.getByTestId('profile-favorite');
/**
 * Fits only ids of 36 hex digits and dashes, so other test ids that begin with trace- are not
 * counted.
 */
const traces = (page: Page) => page.getByTestId(/^trace-[0-9a-f-]{36}$/);
/**
 * The name has to be exact: 'Block' is also part of 'Add to Blocklist', and 'Delete' of 'Delete
 * post'. Menus and the questions that follow them use the same card, so this serves for both.
 */
const choose = (page: Page, name: string) =>
  page.getByTestId('app-dialog-card').getByRole('button', { name, exact: true }).click();
const choosePersonMenu = async (page: Page, name: string) => {
  await page.getByTestId('profile-more').click();
  await choose(page, name);
};

test('a friend’s page shows who they are, what they post, hold and save', async ({
  page,
  startAs,
}) => {
  await startAs('alice');
  await openPage(page, 'bob');
  await expect(header(page)).toContainText('Bobby');
  // Bobby is the remark alice keeps for bob. While there is one it takes the place of his name,
  // which moves behind "Nickname".
  await expect(header(page)).toContainText('Nickname: Bob Tanaka');
  await expect(page.getByText('Cake count of the week: four.').first()).toBeVisible();

  await tab(page, 'trace').click();
  await expect(page.getByTestId(/^profile-held-asset-/).first()).toBeVisible();
  await expect(traces(page).first()).toBeVisible();
  // Somebody else's traces offer nothing to manage, so they have no menus.
  await expect(page.getByTestId(/^profile-item-more-/)).toHaveCount(0);

  await tab(page, 'favorite').click();
  await expect(page.getByTestId(/^favorite-entity-card-/).first()).toContainText(
    'Night Owl Noodles',
  );
  await page.getByTestId('profile-message').click();
  await expect(page).toHaveURL(/\/chatx\?roomId=/);
});

test('what a stranger keeps for friends is locked, at once or as soon as the server says so', async ({
  page,
  startAs,
  bend,
  sandbox,
}) => {
  await startAs('alice');
  await openPage(page, 'erin');
  await tab(page, 'trace').click();
  await expect(page.getByTestId('profile-lock-card')).toBeVisible();
  // The page knows of this lock beforehand and must not even ask for the traces. The favourites
  // below go the other way: they are asked for, and the 403 brings the lock.
  const asked = sandbox.log().filter(({ path }) => path.endsWith('/traces'));
  expect(asked).toEqual([]);

  const match = { path: '/ledger/users/*/favorites' };
  await bend('POST', 'rules', { match, answer: { status: 403 } });
  await tab(page, 'favorite').click();
  await expect(page.getByTestId('profile-lock-card')).toBeVisible();
  await expect(tab(page, 'favorite')).toContainText('🔒');

  // Dave shows strangers nothing, and no lock either.
  await openPage(page, 'dave');
  await tab(page, 'trace').click();
  await expect(page.getByTestId('profile-card-empty')).toBeVisible();
  await expect(tab(page, 'trace')).not.toContainText('🔒');
});

test('names and blocks somebody, and lets them in again', async ({ page, startAs, bend }) => {
  await startAs('alice');
  await openPage(page, 'bob');
  await choosePersonMenu(page, 'Edit remark');
  const remark = page.getByTestId('profile-remark-input');
  await expect(remark).toHaveValue('Bobby');
  // Spaces alone count as no remark. Bob's own name becomes the heading again, and the Nickname
  // line, which would only repeat it, goes.
  await remark.fill('   ');
  await page.getByTestId('profile-remark-submit').click();
  await expect(page.getByRole('heading', { name: 'Bob Tanaka' })).toBeVisible();
  await expect(header(page)).not.toContainText('Nickname');

  const match = { path: '/consumer/moderation/blocks' };
  // Refuses the first attempt only. The same steps are then taken again, to show that the error
  // leaves the page fit for another try.
  await bend('POST', 'rules', { match, answer: { status: 409 } });
  await choosePersonMenu(page, 'Add to Blocklist');
  await choose(page, 'Block');
  await expect(page.getByText('Something went wrong. Please try again later.')).toBeVisible();
  await choose(page, 'OK');
  await choosePersonMenu(page, 'Add to Blocklist');
  await choose(page, 'Block');
  await expect(page.getByText('This user has been blocked')).toBeVisible();
  await choose(page, 'Done');
  await expect(page.getByTestId('ledger-profile')).toBeHidden();

  await openPage(page, 'bob');
  await choosePersonMenu(page, 'Remove from Blocklist');
  await choose(page, 'Unblock');
  // A menu opened too early may still offer to unblock. Each round closes what is open and opens
  // the menu anew, until it offers blocking again.
  await expect(async () => {
    await page.keyboard.press('Escape');
    await page.getByTestId('profile-more').click({ timeout: 1000 });
    const again = page.getByRole('button', { name: 'Add to Blocklist' });
    await expect(again).toBeVisible({ timeout: 500 });
  }).toPass();
});

test('a star shows at once, and goes when the server refuses it', async ({
  page,
  startAs,
  hold,
  bend,
  sandbox,
}) => {
  await startAs('alice');
  await openPage(page, 'bob');
  await expect(star(page)).toHaveText('☆');
  const match = { method: 'PUT', path: '/ledger/favorites/PROFILE/*' };
  // While the save is held, the star must already be filled and the button must take no second
  // press.
  const saving = await hold(match);
  await star(page).click();
  await expect(star(page)).toHaveText('★');
  await expect(star(page)).toBeDisabled();
  await saving.arrived();
  await saving.letGo();
  await expect(star(page)).toBeEnabled();
  // Shows that the star was stored and not just drawn.
  await page.reload();
  await expect(star(page)).toHaveText('★');

  // Takes the stored star away first, so that the press to be refused is one that adds. The rule
  // fits PUT alone, and the refusal has to lead back to ☆.
  await star(page).click();
  await expect(star(page)).toBeEnabled();
  await bend('POST', 'rules', { match, answer: { status: 500 } });
  await star(page).click();
  await expect(page.getByText('Something went wrong. Please try again later.')).toBeVisible();
  await expect(star(page)).toHaveText('☆');
  const [alice] = sandbox.world.accounts.filter(({ handle }) => handle === 'alice');
  const saved = sandbox.world.favorites.filter(
    ({ accountId, targetType }) => accountId === alice!.id && targetType === 'PROFILE',
  );
  // The star that was taken away is gone from the world, and the refused one never got there.
  expect(saved).toEqual([]);
});

test('a hidden trace is gone for friends, who see it again without a press', async ({
  page,
  startAs,
  openFor,
}) => {
  // Two people's pages and the waits for updates between them need more than the usual time.
  test.setTimeout(90_000);
  await startAs('alice');
  await openPage(page, 'alice');
  await tab(page, 'trace').click();
  // What remains is the bare id, by which the same trace is found on bob's page and in its own
  // menu button.
  const id = (await traces(page).first().getAttribute('data-testid'))!.slice('trace-'.length);

  const bob = await openFor('bob');
  await openPage(bob, 'alice');
  await tab(bob, 'trace').click();
  const seenByBob = bob.getByTestId(`trace-${id}`);
  await expect(seenByBob).toBeVisible();

  await page.getByTestId(`profile-item-more-${id}`).click();
  await choose(page, 'Hide (only me)');
  await expect(page.getByText('Hidden. Only you can see it.')).toBeVisible();
  // Nobody touches or reloads bob's page; it has to learn of the change by itself within these ten
  // seconds.
  await expect(seenByBob).toHaveCount(0, { timeout: 10_000 });

  await page.getByTestId(`profile-item-more-${id}`).click();
  await choose(page, 'Unhide (friends can see)');
  await expect(page.getByText('No longer hidden.')).toBeVisible();
  await expect(seenByBob).toBeVisible({ timeout: 10_000 });
});

test('a broken record takes no others away, whenever it comes', async ({ page, startAs, bend }) => {
  await startAs('alice');
  await openPage(page, 'bob');
  await tab(page, 'trace').click();
  await expect(traces(page).first()).toBeVisible();
  // The page asks again by itself; the note tells that it has.
  const patch = [
    { path: 'data.items.0', value: { id: 'broken', title: null } },
    { path: 'data.items.1.note', value: 'Came later' },
  ];
  const match = { path: '/ledger/users/*/traces' };
  // Set only after the list was drawn, so the broken record arrives with an update. The rule stays
  // on, or the next update could bring the whole list back before the test has looked.
  await bend('POST', 'rules', { match, times: 0, patch });
  // The note belongs to the record right behind the broken one, so seeing it proves that the
  // update came and that the neighbour survived it.
  await expect(page.getByText('Came later')).toBeVisible({ timeout: 15_000 });
  await expect(page.getByTestId('trace-broken')).toHaveCount(0);
});

test('what one account began on a page never shows to the next', async ({
  page,
  startAs,
  switchAccount,
  hold,
}) => {
  await startAs('carol', 'alice');
  await openPage(page, 'bob');
  await expect(header(page)).toContainText('Bobby');
  const saving = await hold({ method: 'PUT', path: '/ledger/favorites/PROFILE/*' });
  await star(page).click();
  await saving.arrived();

  // Alice's star is still on its way when carol takes over. Its answer comes only afterwards and
  // must not fill the star that carol sees.
  await switchAccount('alice', 'carol');
  await saving.letGo();

  await openPage(page, 'bob');
  await expect(header(page)).toContainText('Bob Tanaka');
  // The remark is alice's own, so seeing it here would mean that her view of bob was kept for
  // carol.
  await expect(header(page)).not.toContainText('Bobby');
  await expect(star(page)).toBeEnabled();
  await expect(star(page)).toHaveText('☆');
});

test('a new name and cover show on the page that a friend has open', async ({
  page,
  startAs,
  openFor,
  bend,
}) => {
  test.setTimeout(60_000);
  // Bob opens the page before anything changes, so that what he holds is the former name and
  // cover.
  const bob = await openFor('bob');
  await openPage(bob, 'alice');
  const cover = bob.getByTestId('profile-cover-image').locator('img');
  const before = await cover.getAttribute('src');

  await startAs('alice');
  await openPage(page, 'alice');
  await page.getByTestId('profile-cover-edit').click();
  // The wait begins before the click, which could otherwise open the chooser unnoticed. It is
  // awaited only after the click, as awaiting it here would hold up the very step that ends it.
  const chooser = page.waitForEvent('filechooser');
  await page.getByTestId('edit-cover-picker').click();
  await (await chooser).setFiles(LAKE);
  await page.getByTestId('cover-crop-done').click();
  await page.getByRole('textbox', { name: 'Nickname' }).fill('Ada Morgan');
  await page.getByTestId('profile-save').click();
  await expect(page.getByRole('heading', { name: 'Ada Morgan' })).toBeVisible();

  // Goes to the chat and back instead of reloading, so the page has to pick up the change on its
  // return.
  await bob.getByTestId('profile-message').click();
  await bob.goBack();
  await expect(bob.getByRole('heading', { name: 'Ada Morgan' })).toBeVisible();
  // The new cover's address can't be known beforehand, so it is read from the stored account and
  // first compared with the former one.
  const [alice] = await bend<{ coverUrl: string }[]>('GET', 'state/accounts?handle=alice');
  expect(alice!.coverUrl).not.toBe(before);
  await expect(cover.last()).toHaveAttribute('src', alice!.coverUrl); // the former one fades out under it
  await expect(cover).toHaveCount(1);
});

test('people take back what they posted and saved, also when the answers get lost', async ({
  page,
  startAs,
  bend,
  sandbox,
}) => {
  const menus = page.getByTestId(/^profile-item-more-/);
  await startAs('alice');
  await openPage(page, 'alice');
  const post = page.getByTestId(/^post-/).filter({ hasText: 'Worth getting up for.' });
  await expect(header(page)).toContainText('16 posts');
  await post.getByTestId(/^profile-item-more-/).click();
  await choose(page, 'Delete post');
  // The post is deleted but the answer never comes. A page that took this for a failure would put
  // the post back and count 16 again.
  await bend('POST', 'rules', {
    match: { method: 'DELETE', path: '/ledger/posts/*' },
    answer: 'drop',
  });
  await choose(page, 'Delete');
  await expect(post).toHaveCount(0);
  await expect(header(page)).toContainText('15 posts');
  expect([...sandbox.world.posts.filter(({ text }) => text === 'Worth getting up for.')]).toEqual(
    [],
  );

  await tab(page, 'favorite').click();
  await expect(menus.first()).toBeVisible();
  // Only the first removal loses its answer; the ones after it go their usual way.
  await bend('POST', 'rules', {
    match: { method: 'DELETE', path: '/ledger/favorites/*' },
    answer: 'drop',
  });
  // With three saved, the rounds expect 2, 1 and 0. Waiting for the count each time keeps first()
  // from pressing the menu of an entry that is about to go.
  for (let left = await menus.count(); left > 0; left -= 1) {
    await menus.first().click();
    await choose(page, 'Unfavorite');
    await expect(menus).toHaveCount(left - 1);
  }
  await expect(page.getByTestId('profile-card-empty')).toBeVisible();
  // A lost answer must not leave an error dialog behind, since the removals were carried out.
  await expect(page.getByTestId('app-dialog-card')).toHaveCount(0);
});

test('one’s own page is sent to a friend, who opens it from the chat', async ({
  page,
  startAs,
  openFor,
}) => {
  test.setTimeout(60_000);
  await startAs('alice');
  await openPage(page, 'alice');
  await page.getByTestId('profile-share').click();
  await page.getByTestId('share-panel').getByText('Bobby').click();
  await expect(page).toHaveURL(/\/chatx\?roomId=/);

  const bob = await openFor('bob');
  // Bob opens the room that alice was led to. Everything from the title on is cut off her address,
  // which leaves the room's id.
  await bob.goto(page.url().replace(/&title=.*/, ''));
  // Takes the last match, as alice's name may stand on other buttons further up.
  await bob
    .getByRole('button', { name: /Alice Morgan/ })
    .last()
    .click();
  await expect(bob).toHaveURL(/\/ledger-profile\?userId=/);
  await expect(header(bob)).toContainText('Alice Morgan');
});
