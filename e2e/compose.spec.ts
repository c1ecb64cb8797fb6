import type { Page } from '@playwright/test';
import { resolve } from 'node:path';

import type { Sandbox } from '../sandbox/createSandbox';
import { expect, LAKE, startPageAs, test } from './fixtures';

const SUNRISE = resolve(__dirname, '../sandbox/pictures/sunrise.mp4');

const input = (page: Page) => page.getByTestId('compose-input');
const publish = (page: Page) => page.getByTestId('compose-publish');
const linkCard = (page: Page) => page.getByTestId('compose-link-card');
const thumbnails = (page: Page) => page.getByTestId(/^compose-img-\d$/);
const progress = (page: Page) => page.getByTestId('compose-video-progress');
const composer = (page: Page) => page.getByTestId('ledger-compose');
const entry = (page: Page, text: string) =>
  page.getByTestId(/^tl-post-[0-9a-f-]{36}$/).filter({ hasText: text });

const chosen = (page: Page, visibility: string) =>
  expect(page.getByTestId(`compose-vis-${visibility}`)).toHaveAttribute('aria-checked', 'true');

async function compose(page: Page) {
  await page.goto('/ledger');
  await page.getByTestId('ledger-compose-fab').click();
  await expect(input(page)).toBeEditable();
}

async function pick(page: Page, tile: string, files: string[]) {
  const opening = page.waitForEvent('filechooser');
  await page.getByTestId(tile).click();
  const chooser = await opening;
  await expect(publish(page)).toBeDisabled(); // else the post would go out without the files
  await chooser.setFiles(files);
}

const sent = (sandbox: Sandbox, method: string, path: string) =>
  sandbox.log().filter((request) => request.method === method && request.path.startsWith(path));
const posts = (sandbox: Sandbox) =>
  sent(sandbox, 'POST', '/ledger/posts').map(({ body }) => body as Record<string, unknown>);

test('nine pictures reach friends, and nobody else', async ({
  page,
  startAs,
  openFor,
  sandbox,
}) => {
  test.setTimeout(90_000);
  await startAs('alice');
  await compose(page);
  await input(page).fill(' Nine times the lake ');
  await pick(page, 'compose-add-image', Array(7).fill(LAKE));
  await pick(page, 'compose-add-image', Array(4).fill(LAKE));
  await expect(thumbnails(page)).toHaveCount(9);
  await expect(page.getByTestId('compose-add-image')).toHaveCount(0);
  await page.getByTestId('compose-vis-FRIENDS').click();
  await publish(page).dblclick();
  await expect(composer(page)).toHaveCount(0);
  await expect(entry(page, 'Nine times the lake').locator('img')).not.toHaveCount(0);

  expect(posts(sandbox)).toEqual([
    { text: 'Nine times the lake', visibility: 'FRIENDS', images: expect.any(Array) },
  ]);
  expect(new Set(posts(sandbox)[0]!.images as string[]).size).toBe(9);

  const [bob, dave] = await Promise.all([openFor('bob'), openFor('dave')]);
  await bob.goto('/ledger');
  await expect(entry(bob, 'Nine times the lake')).toBeVisible();
  for (const person of [bob, dave]) {
    await person.goto('/ledger-profile?userId=alice');
    await expect(person.getByText('Worth getting up for.').first()).toBeVisible();
  }
  await expect(bob.getByText('Nine times the lake').first()).toBeVisible();
  await expect(dave.getByText('Nine times the lake')).toHaveCount(0);
});

test('a video tells how far it is, can be stopped, and is published the next time', async ({
  page,
  startAs,
  slowUploads,
  openFor,
  sandbox,
}) => {
  test.setTimeout(90_000);
  await startAs('alice');
  await compose(page);
  await pick(page, 'compose-add-video', [SUNRISE]);
  await expect(page.getByTestId('compose-video-card')).toContainText('sunrise.mp4');
  await expect(page.getByTestId('compose-add-image')).toBeDisabled();

  await slowUploads(20_000);
  await publish(page).click();
  await expect(progress(page)).toContainText(/Uploading [6-9]\d%/);
  await expect(page.getByTestId('compose-close')).toBeDisabled();
  await page.getByTestId('compose-upload-cancel').click();
  await expect(progress(page)).toHaveCount(0);
  await expect(publish(page)).toBeEnabled();
  await expect(page.getByRole('status')).toHaveCount(0);

  await slowUploads(-1);
  await input(page).fill('For my eyes only');
  await page.getByTestId('compose-vis-PRIVATE').click();
  await publish(page).click();
  await expect(composer(page)).toHaveCount(0);
  await expect(entry(page, 'For my eyes only')).toBeVisible();
  expect(posts(sandbox)).toEqual([
    {
      text: 'For my eyes only',
      images: [],
      visibility: 'PRIVATE',
      videoUrl: expect.stringContaining('/media/'),
      videoThumbUrl: expect.stringContaining('/media/'),
      videoDurationSec: 6,
    },
  ]);

  const [post] = sandbox.world.posts.filter(({ text }) => text === 'For my eyes only');
  await expect.poll(() => post!.video!.status).toBe('READY');
  await page.reload();
  await entry(page, 'For my eyes only')
    .getByTestId(/^tl-post-video-.*-thumb$/)
    .click();
  await expect(page.locator('video').first()).toBeVisible();
  const bob = await openFor('bob');
  await bob.goto('/ledger');
  await expect(entry(bob, 'Worth getting up for.')).toBeVisible();
  await expect(entry(bob, 'For my eyes only')).toHaveCount(0);
});

test('a post whose answer gets lost is made once', async ({
  page,
  startAs,
  bend,
  refuse,
  sandbox,
}) => {
  const match = { method: 'POST', path: '/ledger/posts' };
  const feed = { path: '/ledger/users/*/feed' };
  const made = (text: string) => [...sandbox.world.posts.filter((post) => post.text === text)];
  await startAs('alice');
  // Nothing is sent before it is known which posts there are.
  await bend('POST', 'rules', { match: feed, answer: 'drop', times: 2 });
  await compose(page);
  await input(page).fill('Is this on?');
  await publish(page).click();
  await expect(page.getByRole('status')).toContainText('Failed to publish.');
  expect(posts(sandbox)).toEqual([]);
  await bend('POST', 'rules', { match, answer: 'drop' });
  await publish(page).click();
  await expect(composer(page)).toHaveCount(0);
  expect(made('Is this on?')).toHaveLength(1);

  await compose(page);
  await input(page).fill('Worth getting up for.'); // as an older post says
  await bend('POST', 'rules', { match, answer: 'drop', work: 'skip' });
  await publish(page).click();
  await expect(page.getByRole('status')).toContainText('Failed to publish.');
  await expect(input(page)).toHaveValue('Worth getting up for.');

  await bend('POST', 'rules', { match, answer: 'drop' });
  await publish(page).click();
  await expect(composer(page)).toHaveCount(0);
  expect(made('Worth getting up for.')).toHaveLength(2);

  // Without the network nobody can look whether the post is there.
  await compose(page);
  await input(page).fill('Did you hear me?');
  await bend('POST', 'rules', { match, answer: 'drop' });
  const giveFeed = await refuse(feed, 'drop');
  await publish(page).click();
  await expect(page.getByRole('status')).toContainText('Failed to publish.');
  await giveFeed();
  await input(page).fill('Did you hear me now?');
  await publish(page).click();
  await expect(entry(page, 'Did you hear me now?')).toBeVisible();
  expect(made('Did you hear me?')).toEqual([]);
  expect(made('Did you hear me now?')).toHaveLength(1);
});

test('a link gets its card while typing or at the latest when publishing', async ({
  page,
  startAs,
  hold,
  sandbox,
}) => {
  await startAs('alice');
  await compose(page);
  await chosen(page, 'PUBLIC'); // whoever writes before the settings are read stays among friends
  await input(page).fill('Read https://news.example/cafes.');
  await expect(linkCard(page)).toContainText('The city wakes up early');
  await page.getByTestId('compose-link-remove').click();
  await input(page).pressSequentially(' Or not');
  await page.waitForTimeout(700); // longer than the wait for a pause
  await expect(linkCard(page)).toHaveCount(0);

  // Nobody can look behind this one. As a card of its own it is refused, in a text it stands alone.
  await page.getByTestId('compose-add-link').click();
  await page.getByTestId('compose-link-input').fill('fail.example');
  await publish(page).click();
  await expect(page.getByRole('status')).toContainText('This page could not be read');
  expect(posts(sandbox)).toEqual([]);
  await page.getByTestId('compose-link-input').fill('');
  await input(page).fill('Read https://fail.example');
  await publish(page).click();
  await expect(composer(page)).toHaveCount(0);
  expect(posts(sandbox)).toEqual([
    { text: 'Read https://fail.example', images: [], visibility: 'PUBLIC' },
  ]);

  await compose(page);
  const preview = await hold({ path: '/ledger/link-preview' });
  const before = sent(sandbox, 'POST', '/ledger/link-preview').length;
  await input(page).fill('Read https://www.tavrin.example/a');
  await preview.arrived();
  await publish(page).click();
  await preview.letGo();
  await expect(composer(page)).toHaveCount(0);
  expect(posts(sandbox)[1]).toMatchObject({ link: { url: 'https://www.tavrin.example/a' } });
  expect(sent(sandbox, 'POST', '/ledger/link-preview').length - before).toBe(1);
});

test('a post that is edited in two windows keeps the first change and the second draft', async ({
  page,
  browser,
  baseURL,
  startAs,
  sandbox,
  bend,
}) => {
  test.setTimeout(90_000);
  await startAs('alice');
  const other = await browser.newPage({ baseURL });
  await startPageAs(other, 'alice');
  for (const window of [page, other]) {
    await window.goto('/ledger');
    const post = entry(window, 'Worth getting up for.');
    await post.getByTestId(/^tl-more-/).click();
    await window.getByRole('button', { name: 'Edit post' }).click();
    await expect(input(window)).toHaveValue('Worth getting up for.');
    await expect(window.getByTestId('compose-video-card')).toContainText('Attached video');
  }
  await input(page).fill('Worth every minute.');
  // The server has the change, whatever became of its answer.
  const match = { method: 'PATCH', path: '/ledger/posts/*' };
  await bend('POST', 'rules', { match, answer: 'drop' });
  await bend('POST', 'rules', { match: { ...match, method: 'GET' }, answer: 'drop' });
  await publish(page).click();
  await expect(page.getByRole('status')).toContainText('Failed to publish.');
  await input(page).fill('Worth every second.');
  await publish(page).click();
  await expect(entry(page, 'Worth every second.')).toBeVisible();
  const [change] = sent(sandbox, 'PATCH', '/ledger/posts/');
  expect(change!.body).toMatchObject({ expectedVersion: 1, videoProof: null, link: null });
  expect((change!.body as { videoId: string }).videoId).toBeTruthy();

  await input(other).fill('Worth a nap.');
  await publish(other).click();
  const reload = other.getByTestId('compose-reload-latest');
  await expect(reload).toBeVisible();
  await expect(input(other)).toHaveValue('Worth a nap.');
  await expect(input(other)).not.toBeEditable();
  await reload.click();
  await expect(input(other)).toHaveValue('Worth every second.');
  await other.getByTestId('compose-video-remove').click();
  await publish(other).click();
  await expect(entry(other, 'Worth every second.')).toBeVisible();
  expect(sent(sandbox, 'PATCH', '/ledger/posts/').at(-1)!.body).toMatchObject({
    expectedVersion: 3,
    videoId: null,
    videoUrl: null,
    videoThumbUrl: null,
    videoDurationSec: null,
  });
});

test('one’s own page shows what is written and changed from there', async ({ page, startAs }) => {
  await startAs('alice');
  await page.goto('/ledger-profile?userId=alice');
  await page.getByTestId('profile-compose-fab').click();
  await input(page).fill('From my own page');
  await publish(page).click();
  const post = page.getByTestId(/^post-[0-9a-f-]{36}$/).filter({ hasText: /my.* own page/ });
  await expect(post).toContainText('From my own page');
  await post.getByTestId(/^profile-item-more-/).click();
  await page.getByRole('button', { name: 'Edit post' }).click();
  await input(page).fill('From my very own page');
  await publish(page).click();
  await expect(post).toContainText('From my very own page');
});

test('a shared card takes the place of pictures and links', async ({ page, startAs, sandbox }) => {
  const [bob] = sandbox.world.accounts.filter(({ handle }) => handle === 'bob');
  const card = { entityKind: 'PROFILE', entityId: bob!.id, entityTitle: 'Bob Tanaka' };
  const prefill = 'Meet him at https://news.example';
  await startAs('alice');
  await page.goto(`/ledger-compose?${new URLSearchParams({ ...card, prefill })}`);
  await expect(page.getByTestId('compose-entity-card')).toContainText('Bob Tanaka');
  await expect(page.getByTestId('compose-add-image')).toHaveCount(0);
  await expect(page).toHaveURL('/ledger-compose'); // another account must not find them there
  await chosen(page, 'PUBLIC');
  await publish(page).click();
  await expect(composer(page)).toHaveCount(0);
  const entity = { kind: 'PROFILE', id: bob!.id };
  expect(posts(sandbox)).toEqual([{ text: prefill, images: [], visibility: 'PUBLIC', entity }]);
  expect(sent(sandbox, 'POST', '/ledger/link-preview')).toEqual([]);
});

test('another person’s post can’t be edited', async ({ page, startAs, sandbox }) => {
  await startAs('alice');
  const [post] = sandbox.world.posts.filter(({ text }) => text === 'Cake count of the week: four.');
  await page.goto(`/ledger-compose?editPostId=${post!.id}`);
  await expect(page.getByTestId('compose-edit-retry')).toBeVisible();
  await expect(publish(page)).toBeDisabled();
});

test('a draft outlives a renewed session, but no change of the account', async ({
  page,
  startAs,
  openBeforeRenewal,
  switchAccount,
  hold,
  refuse,
  sandbox,
}) => {
  test.setTimeout(90_000);
  await startAs('bob', 'alice');
  const renew = await openBeforeRenewal('/ledger-compose?prefill=From%20a%20friend');
  await expect(input(page)).toBeEditable();
  await input(page).fill('From a friend, and more');
  await renew();
  await page.waitForTimeout(500);
  await expect(input(page)).toHaveValue('From a friend, and more');

  await pick(page, 'compose-add-video', [SUNRISE]);
  await expect(page.getByTestId('compose-video-card')).toBeVisible();
  const upload = await hold({ path: '/upload/video' });
  await publish(page).click();
  await upload.arrived();
  await switchAccount('alice', 'bob');
  await upload.letGo();

  // A refused token takes no draft away.
  await compose(page);
  await chosen(page, 'PUBLIC');
  const refusals = [
    await refuse({ path: '/ledger/link-preview' }, { status: 401 }),
    await refuse({ method: 'POST', path: '/ledger/posts' }, { status: 401 }),
  ];
  await input(page).fill('Read https://news.example/cafes');
  await expect.poll(() => sent(sandbox, 'POST', '/ledger/link-preview')).not.toEqual([]);
  await input(page).fill('Read this');
  await publish(page).click();
  await expect(page.getByRole('status')).toContainText('Failed to publish.');
  await expect(input(page)).toHaveValue('Read this');
  for (const endRefusal of refusals) await endRefusal();

  // The author's newest posts are read before anything is sent.
  const feed = await hold({ path: '/ledger/users/*/feed', account: 'bob' });
  await compose(page);
  await feed.arrived();
  await input(page).fill('For Bob’s eyes only');
  await page.getByTestId('compose-vis-PRIVATE').click();
  await publish(page).click();
  await switchAccount('bob', 'alice');
  await feed.letGo();
  await page.waitForTimeout(1000);
  expect(posts(sandbox)).toEqual([{ text: 'Read this', images: [], visibility: 'PUBLIC' }]);
});

test('a new post is as private as the Ledger, unless its author was faster', async ({
  page,
  startAs,
  hold,
  bend,
  sandbox,
}) => {
  await startAs('alice');
  const match = { path: '/ledger/settings' };
  const patch = [{ path: 'data.feedCard', value: 'SELF' }];
  await bend('POST', 'rules', { match, patch });
  await compose(page);
  await chosen(page, 'PRIVATE');

  const settings = await hold(match, { patch });
  await compose(page);
  await settings.arrived();
  await chosen(page, 'FRIENDS');
  await page.getByTestId('compose-vis-PUBLIC').click();
  await settings.letGo();
  await page.waitForTimeout(500);
  await chosen(page, 'PUBLIC');

  // Once something is written, settings that come late let fewer people see it, never more.
  const lateSelf = await hold(match, { patch });
  await compose(page);
  await lateSelf.arrived();
  await input(page).fill('Dear diary');
  await lateSelf.letGo();
  await chosen(page, 'PRIVATE');

  const lateAll = await hold(match, { patch: [{ path: 'data.feedCard', value: 'ALL' }] });
  await compose(page);
  await lateAll.arrived();
  await input(page).fill('Party at mine');
  await lateAll.letGo();
  await page.waitForTimeout(500);
  await chosen(page, 'FRIENDS');
  await publish(page).click();
  await expect(composer(page)).toHaveCount(0);
  expect(posts(sandbox)).toEqual([{ text: 'Party at mine', images: [], visibility: 'FRIENDS' }]);
});
