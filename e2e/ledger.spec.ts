/*
 * Checks the ledger's timeline and what opens from it: shared posts, videos, menus and profile
 * pages. Each test signs alice in and then shapes what the page gets, either by putting records
 * into the sandbox's world or by having bend change a record or an answer. This is done before the
 * load that has to show it, except where the page is meant to hold an older state than the server.
 */
import type { Page } from '@playwright/test';

import { expect, tabs, test } from './fixtures';

/**
 * The pattern wants the 36 characters of an id and then the end, so ids such as
 * tl-post-video-…-thumb are not taken for posts.
 */
const firstPost = (page: Page) => page.getByTestId(/^tl-post-[0-9a-f-]{36}$/).first();
const idOf = async (page: Page) =>
  (await firstPost(page).getAttribute('data-testid'))!.slice('tl-post-'.length);

test('a post that changed elsewhere is not deleted', async ({ page, startAs, bend }) => {
  await startAs('alice');
  await page.goto('/ledger');
  const id = await idOf(page);
  // Changes the stored post after the page has read it, so the version the page knows is out of
  // date when it asks to delete.
  await bend('PUT', `state/posts/${id}`, { version: 7 });
  await page.getByTestId(`tl-more-${id}`).click();
  await page.getByRole('button', { name: 'Delete post' }).click();
  // Without exact the name would also fit "Delete post".
  await page.getByRole('button', { name: 'Delete', exact: true }).last().click();
  await expect(page.getByText('This post changed elsewhere.')).toBeVisible();
  await expect(page.getByTestId(`tl-post-${id}`)).toHaveCount(1);
});

test('a shared post opens from its address, and closes to the timeline', async ({
  page,
  startAs,
}) => {
  await startAs('alice');
  await page.goto('/ledger');
  const id = await idOf(page);
  // Upper case in the address must find the same post; the test ids below still use the id as the
  // timeline gave it.
  await page.goto(`/ledger?post=${id.toUpperCase()}&comments=1`);
  await expect(page.getByTestId('shared-post-card')).toContainText('Worth getting up for.');
  await expect(page.getByText('Bob Tanaka: Beautiful!')).toBeVisible();
  const comment = page.getByTestId(`ledger-comment-input-${id}`);
  await comment.fill('Where is');
  // Goes to the author's page and back while a comment is half written, which must not cost the
  // text.
  await page.getByTestId('shared-post-author').click();
  await page.getByTestId('profile-back').click();
  await expect(comment).toHaveValue('Where is');
  await page.getByTestId('shared-post-close').click();
  await expect(page.getByTestId('shared-post-overlay')).toHaveCount(0);
  await expect(firstPost(page)).toBeVisible();
});

test('an address that names no post says so, and leads back', async ({ page, startAs }) => {
  await startAs('alice');
  await page.goto('/ledger-post?post=first');
  await expect(page.getByRole('alert')).toHaveText('This post is unavailable.');
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(tabs(page)).toBeVisible();
});

test('the video of a shared post plays over it, also after another one', async ({
  page,
  startAs,
}) => {
  await startAs('alice');
  await page.goto('/ledger');
  const id = await idOf(page);
  // Plays and closes a video in the timeline first, so that the one in the shared post is the
  // second player of the same visit.
  await page.getByTestId(`tl-post-video-${id}-thumb`).click();
  await page.getByTestId(`tl-post-video-${id}-close`).click();
  // Moves on by tabs and buttons, since a goto would load the document anew and forget the first
  // video.
  await tabs(page).getByRole('tab', { name: 'Messages' }).click();
  await page.getByTestId('conversation-notice-center').click();
  await page
    .getByRole('button', { name: /Liked your post/ })
    .first()
    .click();
  await page.getByTestId('shared-post-video-thumb').click();
  await page.getByTestId('shared-post-video-close').click(); // fails when something covers it
  await expect(page.getByTestId('shared-post-card')).toBeVisible();
});

test('the timeline reads on while all that came is folded into one entry, or hidden', async ({
  page,
  startAs,
  sandbox,
}) => {
  await startAs('alice');
  const [trace] = sandbox.world.traces.filter(({ type }) => type === 'CONSUME');
  // Forty copies of one trace, a second apart and all dated about now, come ahead of the older
  // posts. The test never scrolls, so a post can show only if the page reads past them by itself.
  for (let n = 0; n < 40; n += 1) {
    const createdAt = new Date(Date.now() - n * 1000).toISOString();
    const id = `00000000-0000-4000-8000-${String(n).padStart(12, '0')}`;
    sandbox.world.traces.put({ ...trace!, id, createdAt });
  }
  await page.goto('/ledger');
  await expect(firstPost(page)).toBeVisible();
});

test('entries show what there is, and one that can’t be drawn comes back whole', async ({
  page,
  startAs,
  bend,
  sandbox,
  drawingFaults,
}) => {
  await startAs('alice');
  const [used] = sandbox.world.traces.filter(({ type }) => type === 'CONSUME');
  // Dated now to come first, which the paths below rely on: items.0 is this trace and items.1 the
  // post behind it. 1250 cents have to show as 12.50.
  sandbox.world.traces.put({ ...used!, createdAt: new Date().toISOString(), cents: 1250 });
  // The first three take away what a trace can be drawn without. The last puts an object where
  // text belongs, so that this one entry can't be drawn.
  const patch = [
    { path: 'data.items.0.distributionGroup', value: null },
    { path: 'data.items.0.trace.token.address', remove: true },
    { path: 'data.items.0.trace.token.issuer.name', remove: true },
    { path: 'data.items.1.post.text', value: {} },
  ];
  // The test counts on the rule being spent with the first answer: the later visit has to get the
  // post as it is stored.
  await bend('POST', 'rules', { match: { path: '/ledger/timeline' }, patch });
  await page.goto('/ledger');
  await expect(page.getByTestId(`tl-trace-${used!.id}`)).toContainText('12.50');
  await expect(page.getByText('Unavailable', { exact: true })).toBeVisible();
  await expect(firstPost(page)).toBeVisible();
  await expect(page.getByText('Worth getting up for.')).toHaveCount(0);

  await tabs(page).getByRole('tab', { name: 'Wallet', exact: true }).click();
  await tabs(page).getByRole('tab', { name: 'Ledger', exact: true }).click();
  await expect(page.getByText('Worth getting up for.').first()).toBeVisible();
  await expect(page.getByText('Unavailable', { exact: true })).toHaveCount(0);
  // The one fault is the post's; the trace with its gaps must not have added another.
  expect(drawingFaults).toHaveLength(1);
});

test('a new note never makes a trace public that doesn’t say who sees it', async ({
  page,
  startAs,
  bend,
  sandbox,
}) => {
  await startAs('alice');
  const [alice] = sandbox.world.accounts.filter(({ handle }) => handle === 'alice');
  const [used] = sandbox.world.traces.filter(({ type }) => type === 'CONSUME');
  const { id } = used!;
  const createdAt = new Date().toISOString();
  // The trace is stored as private, while the rule below takes that field out of what the page
  // reads. Saving a note must therefore not fill in an audience the page only assumes.
  sandbox.world.traces.put({ ...used!, userId: alice!.id, visibility: 'PRIVATE', createdAt });
  const patch = [{ path: 'data.items.0.trace.visibility', remove: true as const }];
  // With times: 0 the rule stays on, so a later read doesn't tell the page the audience either.
  await bend('POST', 'rules', { match: { path: '/ledger/timeline' }, times: 0, patch });
  await page.goto('/ledger');
  await page.getByTestId(`tl-more-${id}`).click();
  await page.getByRole('button', { name: 'Edit post' }).click();
  await page.getByTestId('ledger-trace-note').fill('With Bob');
  await page.getByTestId('ledger-trace-save').click();
  await expect(page.getByTestId(`tl-trace-${id}`)).toContainText('With Bob');
  // Looks into the world itself, because the page was never told the audience and can't show
  // whether it changed.
  expect(sandbox.world.traces.get(id)).toMatchObject({ note: 'With Bob', visibility: 'PRIVATE' });
});

test('what several people did with one Token goes at once, but for the viewer’s own part', async ({
  page,
  startAs,
  sandbox,
}) => {
  await startAs('alice');
  const [trace] = sandbox.world.traces.filter(({ type }) => type === 'CONSUME');
  // Bob stands here twice, so the entry has to count three people and not four traces.
  const people = ['bob', 'alice', 'carol', 'bob'].map(
    (name) => sandbox.world.accounts.filter(({ handle }) => handle === name)[0]!,
  );
  const idAt = (n: number) => `00000000-0000-4000-8000-00000000000${n}`;
  people.forEach(({ id: userId }, n) => {
    const createdAt = new Date(Date.now() - n * 1000).toISOString();
    sandbox.world.traces.put({ ...trace!, id: idAt(n), userId, createdAt });
  });
  // Ids from idAt begin with eight zeros. Removing all others leaves just the four traces, so the
  // counts below speak for the whole timeline.
  sandbox.world.traces
    .filter(({ id }) => !id.startsWith('00000000'))
    .forEach(({ id }) => {
      sandbox.world.traces.remove(id);
    });

  await page.goto('/ledger');
  const traces = page.getByTestId(/^tl-trace-/);
  await expect(traces).toContainText('3 people transacted');
  // The folded entry goes by the id of its newest trace, n = 0, which is bob's. Alice's own is n =
  // 1 and has to stay when the rest goes.
  await page.getByTestId(`tl-more-${idAt(0)}`).click();
  await page.getByRole('button', { name: 'Not interested' }).click();
  const expectOwnAlone = async () => {
    await expect(page.getByTestId(`tl-trace-${idAt(1)}`)).toBeVisible();
    await expect(page.getByText('people transacted')).toHaveCount(0);
    await expect(traces).toHaveCount(1);
  };
  await expectOwnAlone();
  // Loads anew to see that the choice outlives the page.
  await page.reload();
  await expectOwnAlone();
});

test('a timeline that still rolls when a page opens over it is there on return', async ({
  page,
  startAs,
  sandbox,
}) => {
  await startAs('alice');
  const [post] = sandbox.world.posts.filter(({ text }) => text === 'Worth getting up for.');
  // Sixty posts, each a second older than the one before, put number 45 far below the first
  // screen.
  for (let n = 0; n < 60; n += 1) {
    const createdAt = new Date(Date.now() - n * 1000).toISOString();
    const id = `00000000-0000-4000-8000-${String(n).padStart(12, '0')}`;
    sandbox.world.posts.put({ ...post!, id, createdAt, text: `Post ${n}`, video: undefined });
  }
  await page.goto('/ledger');
  const list = page.getByTestId('ledger-timeline-list');
  const far = page.getByTestId('tl-post-00000000-0000-4000-8000-000000000045');
  // The post isn't in the document until the list has come near it, so the list is moved on in
  // steps of 1000 pixels until it is.
  await expect(async () => {
    await list.evaluate((element) => void (element.scrollTop += 1000));
    await expect(far).toBeAttached({ timeout: 300 });
  }).toPass({ intervals: [50] });
  await far.scrollIntoViewIfNeeded();
  // Scrolling and clicking share one call, so the page opens before the browser has even reported
  // the last 50 pixels. With two calls the list could come to rest in between.
  await list.evaluate((element) => {
    element.scrollTop -= 50;
    document.querySelector<HTMLElement>('[data-testid$="000000000045"][role=button]')!.click();
  });
  await page.getByTestId('profile-back').click();
  await expect(far).toBeInViewport();
});
