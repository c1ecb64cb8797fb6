/*
 * Breaks Alice's connection in several ways and checks that her chat neither loses a message nor
 * shows it twice. Before each test she is signed in and her room with Bob is open, so a test
 * begins by changing how the sandbox answers: `bend` sets rules for matching requests, and `hold`
 * keeps requests waiting until they are let go. Other people's messages go straight into the home
 * server. Results are read from Alice's page, the sandbox log and the world. A rule must be in
 * place before the request that it is meant for.
 */
import type { Page } from '@playwright/test';

import { accountId } from '../sandbox/seed/people';
import { acceptFriendship } from '../sandbox/world/friendships';
import { newId } from '../sandbox/world/ids';
import { accountByReference, addAccount } from '../sandbox/world/people';
import { directRoomOf, matrixUserOf } from '../sandbox/world/rooms';
import type { Sandbox } from '../sandbox/createSandbox';
import { expect, setVisible, test, tabs } from './fixtures';
import { addressOf, bubble, FRIENDS, say, SENDING, SYNC, thread } from './rooms';

test.slow(); // everybody signs in first

const ALICE = matrixUserOf({ id: accountId('alice') });
/**
 * The accounts stand in the same order as in `hear`, so the unread badge is looked up for the very
 * room that Mia's messages go into.
 */
const WITH_MIA = directRoomOf(accountId('alice'), accountId('mia'));

/**
 * Matches the marker of any failed message, so its count is the number of failures on the page. A
 * click through it needs exactly one match, because Playwright refuses an ambiguous locator.
 */
const failed = (page: Page) => page.getByTestId(/^chatx-failed-/);

/** Bob and Mia need no window of their own. */
const hear = ({ world }: Sandbox, handle: string, body: string) =>
  world.rooms.homeserver.postMessage({
    roomId: directRoomOf(accountId('alice'), accountId(handle)),
    sender: matrixUserOf({ id: accountId(handle) }),
    content: { msgtype: 'm.text', body },
  });

test.beforeEach(async ({ page, startAs }) => {
  await startAs('alice');
  await page.goto(addressOf(FRIENDS));
  await expect(thread(page)).toBeVisible({ timeout: 20_000 });
});

test('what was missed while the connection hung is shown and counted, also above one’s own words', async ({
  page,
  sandbox,
  bend,
}) => {
  // Comes before the messages, because anything posted earlier could still reach the page in the
  // ordinary way.
  await bend('POST', 'rules', { match: SYNC, answer: 'hang' });
  for (let count = 1; count <= 12; count += 1) {
    hear(sandbox, 'bob', `Missed ${count}.`);
    hear(sandbox, 'mia', `Unread ${count}.`);
  }
  await say(page, 'Anybody there?');
  await expect(bubble(page, 'Anybody there?')).toBeVisible();
  // Proves that the sync is really stuck; otherwise the test would also pass on a connection that
  // never broke.
  await expect(bubble(page, 'Missed 12.')).toHaveCount(0);

  // Back in the app nobody waits for the dead connection.
  await setVisible(page, false);
  await setVisible(page, true);
  await expect(bubble(page, 'Missed 12.')).toBeVisible({ timeout: 5000 });
  // The oldest, a middle one and her own text: a gap would give a count of 0, a message read in
  // twice a count of 2. The full stop keeps "Missed 1." from being a part of "Missed 12.".
  for (const text of ['Missed 1.', 'Missed 7.', 'Anybody there?']) {
    await expect(bubble(page, text)).toHaveCount(1);
  }
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(tabs(page)).toBeVisible();
  // Mia's room stays closed throughout, so each of her 12 messages still counts as unread.
  await expect(page.getByTestId(`chatx-unread-${WITH_MIA}`)).toHaveText('12');
});

test('a text outlives a refused token, and a failed one the client that it failed with', async ({
  page,
  sandbox,
  bend,
}) => {
  const { homeserver } = sandbox.world.rooms;
  // Takes the newest request with this text, so after a resend it gives the status of the second
  // attempt. Until such a request is logged the result is undefined, which is why it is polled.
  const statusOf = (text: string) =>
    sandbox.log().findLast(({ body }) => (body as { body?: string } | undefined)?.body === text)
      ?.status;
  // With `work: 'skip'` the text never gets into the room. The same rule without it, further down,
  // loses the answer only.
  await bend('POST', 'rules', { match: SENDING, answer: 'drop', work: 'skip' });
  await say(page, 'Lost on the way');
  await expect(failed(page)).toHaveCount(1);
  await bend('POST', 'rules', { match: SENDING, answer: 'drop' });
  await say(page, 'Only the answer was lost');
  await expect.poll(() => statusOf('Only the answer was lost')).toBe(0); // the server has taken it
  // Must follow the poll above. If the session ended earlier, the second text could be refused
  // instead of taken without an answer.
  homeserver.endSession(ALICE);
  await say(page, 'With the old token');

  await expect(bubble(page, 'With the old token')).toBeVisible();
  // The one marker left belongs to the first text, as the tap on it shows. The other two have to
  // recover without a tap.
  await expect(failed(page)).toHaveCount(1, { timeout: 20_000 });
  await failed(page).click();
  await expect.poll(() => statusOf('Lost on the way')).toBe(200);
  await page.reload(); // now all of it comes from the server
  for (const text of ['Lost on the way', 'Only the answer was lost', 'With the old token']) {
    // Resending the text whose answer was lost could have put a second copy into the room; the
    // count of 1 rules that out as well as a loss.
    await expect(bubble(page, text)).toHaveCount(1, { timeout: 20_000 });
  }
});

test('a message that hangs keeps the next one waiting, but doesn’t take it along', async ({
  page,
  bend,
  hold,
}) => {
  // The clock has to be replaced before the page loads again, so that the app's timers run on it
  // and can be moved forward.
  await page.clock.install();
  await page.reload();
  await expect(thread(page)).toBeVisible({ timeout: 20_000 });
  const sending = await hold(SENDING, { work: 'late' });
  await say(page, 'This one hangs');
  // Fixes the order: the first text is on its way before the second is written.
  await sending.arrived();
  await say(page, 'This one follows');
  await page.clock.fastForward(31_000);
  await expect(failed(page)).toHaveCount(1);
  await expect(bubble(page, 'This one follows')).toBeVisible();
  await bend('DELETE', 'rules');
  await page.reload();
  await expect(bubble(page, 'This one follows')).toHaveCount(1, { timeout: 20_000 });
});

test('rooms that take long to arrive are waited for, and not asked for again', async ({
  page,
  hold,
  sandbox,
}) => {
  await page.clock.install();
  const rooms = await hold({ ...SYNC, query: { _cacheBuster: '*' } });
  // Marks the end of the log so far. The start in `beforeEach` has synced already, and its
  // requests must not be counted below.
  const asked = sandbox.log().length;
  await page.goto('/messages');
  await rooms.arrived();
  await page.clock.fastForward(21_000);
  await expect(page.getByText('Chat is temporarily unavailable')).toBeVisible();
  await page.getByTestId('chatx-retry').click();
  // Let go only after the tap on retry, so that the tap finds the first request still open and has
  // a chance to send another.
  await rooms.letGo();
  await expect(page.getByTestId(`chatx-conversation-${WITH_MIA}`)).toBeVisible();
  const firstSyncs = sandbox
    .log()
    .slice(asked)
    .filter(({ path, query }) => path === SYNC.path && !query.since);
  // A sync without `since` starts from nothing. A single one means that neither the long wait nor
  // the retry began again.
  expect(firstSyncs).toHaveLength(1);
});

test('everybody who became a friend meanwhile has a room, and none of them delays a message', async ({
  page,
  sandbox,
  bend,
  hold,
}) => {
  const { world } = sandbox;
  const alice = accountByReference(world, 'alice')!;
  await page.clock.install();
  const rooms = Array.from({ length: 12 }, (_, at) => {
    const friend = addAccount(world, { handle: `friend${at}`, nickname: `Friend ${at}` });
    const friendship = { id: newId(), requesterId: alice.id, addresseeId: friend.id };
    return { friend, friendship };
  });
  for (const { friendship } of rooms)
    await bend('PUT', `state/friendships/${friendship.id}`, friendship);
  for (const { friend, friendship } of rooms) {
    acceptFriendship(world, world.friendships.get(friendship.id)!, friend);
  }
  const history = await hold(
    { path: '/_matrix/client/v3/rooms/*/messages', account: 'alice' },
    { times: 0 },
  );
  await page.reload();
  await say(page, 'Hello to you, too');
  await expect(bubble(page, 'Hello to you, too')).toBeVisible();
  // The greeting was visible before this line, so it can't have waited for the history of a room.
  await history.letGo();

  const joined = () =>
    rooms.filter(({ friend }) =>
      world.rooms.homeserver.membersOf(directRoomOf(alice.id, friend.id)).includes(ALICE),
    ).length;
  // Alice enters 10 of the 12 rooms at first. The other two follow only when time has passed on
  // both sides: the sandbox clock is set a minute ahead, and the page's timers run for half a
  // minute.
  await expect.poll(joined).toBe(10);
  await bend('PUT', 'state/settings/settings', { clockOffsetMs: 60_000 });
  await page.clock.runFor(30_000);
  await expect.poll(joined).toBe(12);
});

test('whoever reads far above keeps their place over a gap, and nobody reads what was taken back', async ({
  page,
  sandbox,
  bend,
}) => {
  const lines = (from: number, to: number) => {
    for (let line = from; line <= to; line += 1) hear(sandbox, 'bob', `Line ${line}.`);
  };
  lines(1, 60);
  const eventId = hear(sandbox, 'bob', 'Sent by mistake');
  // Wait until the message is there; its absence after the take-back would prove nothing
  // otherwise.
  await expect(bubble(page, 'Sent by mistake')).toBeVisible();
  await bend('POST', 'chat/take-back', { ...FRIENDS, eventId });
  await expect(bubble(page, 'Sent by mistake')).toHaveCount(0);

  await thread(page).hover();
  await page.mouse.wheel(0, -1500);
  const read = page.getByText('Line 35.', { exact: true });
  await read.scrollIntoViewIfNeeded();
  await page.waitForTimeout(500); // the list notes what is in view
  // Rounded, because a bounding box may have fractions of a pixel and the positions are compared
  // for equality.
  const topOf = async () => Math.round((await read.boundingBox())!.y);
  const before = await topOf();
  await bend('POST', 'rules', { match: SYNC, answer: 'hang' });
  lines(61, 100);
  await setVisible(page, false);
  await setVisible(page, true);
  const shownLines = () => page.getByText(/^Line (6[1-9]|[78]\d)\.$/).count();
  await expect.poll(shownLines).toBeGreaterThan(0);
  // Asked only after lines from the gap are in the list, since the position is bound to be
  // unchanged before that.
  await expect.poll(topOf).toBe(before);
});
