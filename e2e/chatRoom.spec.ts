/*
 * Walks through chat rooms the way their users do: writing, answering, sending pictures,
 * mentioning, reporting, blocking, paying and reading far back. Mostly `openRoom` gives each
 * person a page of their own, and what one does is checked on the other's page or on their own.
 * What a page can't show is read from the sandbox log or its world. Refusals, lost sessions and
 * damaged data are made with `bend` and `hold`, which have to be set before the request they
 * concern.
 */
import type { Page } from '@playwright/test';

import { accountId } from '../sandbox/seed/people';
import { matrixUserOf, noticeRoomOf } from '../sandbox/world/rooms';
import { enterPin, expect, setVisible } from './fixtures';
import {
  addressOf,
  bubble,
  composer,
  FRIENDS,
  openMenu,
  say,
  SENDING,
  SYNC,
  test,
  thread,
} from './rooms';

test.slow(); // every person signs in first

const NOTICES = { roomId: noticeRoomOf(accountId('alice')) };
/**
 * The answer that Matrix gives to an access token it no longer knows. Given to a sync, it makes
 * the app replace its chat client while a room is open.
 */
const LOGGED_OUT = { status: 401, errorCode: 'M_UNKNOWN_TOKEN' };

/** A picture as large as a camera's, of which nothing can be squeezed out. */
const drawNoise = (page: Page, width: number, height: number) =>
  page.evaluate(
    async ([w, h]) => {
      // From here on the code runs in the browser and sees nothing of the test's own scope, which
      // is why the size is handed over as an argument.
      const canvas = Object.assign(document.createElement('canvas'), { width: w, height: h });
      const context = canvas.getContext('2d')!;
      const image = context.createImageData(w!, h!);
      // Each pixel has four bytes, the last of them its opacity. Positions 3, 7, 11 and so on get
      // 255, so the picture is opaque; the others get random values below 256, which the clamped
      // array rounds and keeps within 255.
      image.data.forEach((_, at) => (image.data[at] = at % 4 === 3 ? 255 : Math.random() * 256));
      context.putImageData(image, 0, 0);
      // Cuts off the part of the data URL before the comma, so that only the base64 text is left
      // for `Buffer.from`.
      return canvas.toDataURL('image/jpeg').split(',')[1]!;
    },
    [width, height],
  );

test('two friends exchange texts and answers', async ({ openRoom, sandbox }) => {
  // The room id is right and the group id contradicts it. Alice must still get her room with Bob
  // under his name.
  const misled = { ...FRIENDS, groupId: 'of another room' };
  const [alice, bob] = await Promise.all([openRoom('alice', misled), openRoom('bob', FRIENDS)]);
  await expect(alice.getByRole('heading', { name: 'Bobby' })).toBeVisible(); // whatever the address says
  await say(alice, '  Lunch at noon?  ');
  await expect(composer(alice)).toHaveValue('');
  await expect(bubble(bob, 'Lunch at noon?')).toBeVisible();

  await openMenu(bob, bubble(bob, 'Lunch at noon?'));
  await bob.getByTestId('chatx-msg-reply').click();
  await expect(bob.getByTestId('chatx-reply-bar')).toContainText('Alice Morgan: Lunch at noon?');
  await expect(composer(bob)).toBeFocused();
  await say(bob, 'See you there');
  await expect(bob.getByTestId('chatx-reply-bar')).toBeHidden();
  // Bob didn't type her name; it comes from the quote of the message that he answered.
  await expect(bubble(alice, 'See you there')).toContainText('Alice Morgan');

  const [writer, sender] = ['bob', 'alice'].map((name) => matrixUserOf({ id: accountId(name) }));
  // Posted past the app, with a quote that names a made-up event and Alice as its sender. The
  // quoted words may be shown, but not her name, since no message of hers bears them out.
  sandbox.world.rooms.postRoomMessage(FRIENDS.roomId, writer!, {
    ...{ msgtype: 'm.text', body: 'As agreed' },
    'com.tavrin.reply': { event_id: '$never', sender, body: 'I owe you 900' },
  });
  await expect(bubble(alice, 'As agreed')).toContainText('I owe you 900');
  await expect(bubble(alice, 'As agreed')).not.toContainText('Alice'); // she never said so

  await alice.clock.install();
  await alice.reload();
  const today = thread(alice).getByText('Today', { exact: true });
  // Must be seen before the day changes, or the check for its absence at the end would pass
  // without a reason.
  await expect(today).toBeVisible();
  await setVisible(alice, false);
  // Setting the system time fires no timers. The page therefore has to notice the new day when it
  // becomes visible again.
  await alice.clock.setSystemTime(Date.now() + 24 * 60 * 60 * 1000);
  await setVisible(alice, true);
  await expect(today).toBeHidden(); // whoever comes back on the next day reads "Yesterday"
});

test('a picture shows its progress, then stands in both rooms', async ({
  page: alice,
  signIn,
  slowUploads,
  openRoom,
  sandbox,
}) => {
  const bob = await openRoom('bob', FRIENDS);
  await signIn('alice');
  await alice.goto(addressOf(FRIENDS));
  await expect(thread(alice)).toBeVisible({ timeout: 20_000 });
  const photo = Buffer.from(await drawNoise(alice, 2000, 1000), 'base64');
  // Slowed down before the picture is chosen, so that the upload lasts long enough for its
  // progress to be read.
  await slowUploads(200_000);
  await alice.getByTestId('chatx-plus').click();
  // The waiting starts before the click, because an event that fires earlier would be missed.
  const choosing = alice.waitForEvent('filechooser');
  await alice.getByTestId('chatx-menu-photo').click();
  // The name claims another format than the type and the bytes, which are JPEG. The name that is
  // sent, checked below, follows the content and keeps nothing of this one.
  await (await choosing).setFiles({ name: 'IMG_1.heic', mimeType: 'image/jpeg', buffer: photo });
  // Accepts 10% to 99% only, so the upload has to be caught in the middle, neither at its start
  // nor at its end.
  await expect(alice.getByTestId('chatx-pending-image-progress')).toHaveText(/^[1-9]\d%$/);

  const pictures = (page: Page) => page.getByTestId(/^chatx-image-press-/);
  // Counted while Alice's picture is still on its way, so it covers just what the room held
  // before.
  const before = await pictures(bob).count();
  await expect(alice.getByTestId('chatx-pending-image')).toBeHidden({ timeout: 30_000 });
  await expect(pictures(bob)).toHaveCount(before + 1);
  const sent = sandbox.log().findLast(({ path }) => path.includes('/send/m.room.message/'));
  // The longer side is brought down from 2000 to 1600, a factor of 0.8, and the height follows
  // from 1000 to 800.
  expect(sent?.body).toMatchObject({
    body: expect.stringMatching(/^photo-\d+\.jpg$/),
    info: { mimetype: 'image/jpeg', w: 1600, h: 800 },
  });
  await pictures(bob).first().click();
  const shown = bob.getByTestId('chatx-image-preview').locator('img');
  // An image has a natural width of 0 until it is loaded, hence the poll. 1600 is the width that
  // was sent, so the preview shows the picture in full size.
  await expect.poll(() => shown.evaluate((img: HTMLImageElement) => img.naturalWidth)).toBe(1600);
  await bob.getByRole('dialog').waitFor(); // it hears no key before it has faded in
  await bob.keyboard.press('Escape');
  await expect(shown).toBeHidden();
});

test('a refused answer is sent again once, with all that it carried', async ({
  openRoom,
  bend,
  sandbox,
}) => {
  const [alice, bob] = await Promise.all([openRoom('alice', FRIENDS), openRoom('bob', FRIENDS)]);
  await say(bob, 'Are you in?');
  await openMenu(alice, bubble(alice, 'Are you in?'));
  await alice.getByTestId('chatx-msg-reply').click();
  const refusal = { status: 403, errorCode: 'M_FORBIDDEN' };
  // The rule is not removed before the resend, which nevertheless succeeds, so the first attempt
  // must have used it up.
  await bend('POST', 'rules', { match: SENDING, answer: refusal });
  await say(alice, 'Count me in');
  await alice.getByText("This person has blocked you. You can't send messages.").waitFor();
  await alice.getByRole('button', { name: 'OK', exact: true }).click();

  const failed = alice.getByTestId(/^chatx-failed-/);
  await expect(failed).toHaveText('Send failed · Tap to resend');
  // Two quick taps, as an impatient user makes them, must lead to one new attempt.
  await failed.dblclick();
  await expect(failed).toHaveCount(0);
  // The quote of Bob's question was part of the refused message and has to survive the resend.
  await expect(bubble(bob, 'Count me in')).toContainText('Are you in?');
  await expect(bubble(alice, 'Count me in')).toHaveCount(1);
  const { method, account } = SENDING;
  const sent = sandbox
    .log()
    .filter((entry) => entry.method === method && entry.account === account);
  // One refused attempt and one resend. A third request would mean that the second tap was sent as
  // well, even if the room showed a single bubble.
  expect(sent.filter(({ path }) => path.includes('/m.room.message/'))).toHaveLength(2);
});

test('an open room goes on after the chat client was replaced', async ({ openRoom, bend }) => {
  const [alice, bob] = await Promise.all([openRoom('alice', FRIENDS), openRoom('bob', FRIENDS)]);
  await bend('POST', 'rules', { match: SYNC, answer: LOGGED_OUT });
  await say(bob, 'Still there?');
  // The old client is logged out, so this text can arrive only through its successor. The answer
  // below shows that the open room also sends through the new one.
  await expect(bubble(alice, 'Still there?')).toBeVisible({ timeout: 20_000 });
  await say(alice, 'Always');
  await expect(bubble(bob, 'Always')).toBeVisible();
});

test('a text that never got into the room returns to the field', async ({
  openRoom,
  bend,
  hold,
  sandbox,
}) => {
  const alice = await openRoom('alice', FRIENDS);
  const asked = { method: 'POST', path: '/chat/session', account: 'alice' };
  // Must stand before the sync is refused. The refusal makes the app ask for a new session, and
  // that request is to wait here and then fail with 403.
  const session = await hold(asked, { answer: { status: 403 } });
  await bend('POST', 'rules', { match: SYNC, answer: LOGGED_OUT });
  // From here on the app is known to be without a session, so the text written next has nowhere to
  // go yet.
  await session.arrived();
  await say(alice, 'Keep me');
  await expect(composer(alice)).toHaveValue('');
  await composer(alice).fill('and');
  await composer(alice).fill(''); // still empty, after second thoughts
  await alice
    .getByTestId(/^chatx-avatar-me-/)
    .first()
    .click();
  await expect(thread(alice)).toBeHidden();
  // Let go only after the room is closed. The sending then fails while no field is there to take
  // the text back, so it has to be kept until the room opens again.
  await session.letGo();
  const isRefused = () =>
    sandbox.log().some(({ path, status }) => path === asked.path && status === 403);
  // Alice returns only after the refusal is in the log; otherwise she could be back before the
  // sending has failed.
  await expect.poll(isRefused).toBe(true);
  await alice.goBack();
  await expect(composer(alice)).toHaveValue('Keep me', { timeout: 20_000 });
});

test('a mention names exactly the people who were picked and still stand in the text', async ({
  openRoom,
  sandbox,
}) => {
  const group = sandbox.world.groups.find(({ name }) => name === 'Sunday Brunch')!;
  const alice = await openRoom('alice', { roomId: group.roomId!, groupId: group.id });
  await expect(alice.getByRole('heading', { name: 'Sunday Brunch' })).toBeVisible();
  // Typed key by key, since `fill` would set the whole value in one step and the list of people is
  // to open on the typed "@".
  await composer(alice).pressSequentially('Hi @');
  await alice.setViewportSize({ width: 360, height: 380 }); // a small phone above its keyboard
  // A ratio of 1 asks for the whole button, not just an edge of it. The field has to fit in as
  // well.
  await expect(alice.getByTestId('chatx-mention-confirm')).toBeInViewport({ ratio: 1 });
  await expect(composer(alice)).toBeInViewport({ ratio: 1 });
  for (const name of ['Bob Tanaka', 'Mia Rossi']) {
    await alice.getByRole('checkbox', { name }).click();
  }
  await alice.getByTestId('chatx-mention-confirm').click();
  // The "@" that was typed becomes part of the first mention and isn't left standing before it.
  await expect(composer(alice)).toHaveValue('Hi @Bob Tanaka @Mia Rossi ');
  await say(alice, 'Hi @Bob Tanaka, and Mia');
  await expect(bubble(alice, 'and Mia')).toBeVisible();
  const bodies = () => sandbox.log().map(({ body }) => body as Record<string, unknown> | undefined);
  await expect
    .poll(() => bodies().find((body) => body?.body === 'Hi @Bob Tanaka, and Mia')?.['m.mentions'])
    .toEqual({ user_ids: [matrixUserOf({ id: accountId('bob') })] });
});

test('a message can be reported, and its sender blocked', async ({ openRoom, sandbox, bend }) => {
  const [alice, bob] = await Promise.all([openRoom('alice', FRIENDS), openRoom('bob', FRIENDS)]);
  await say(bob, 'Buy my coins');
  await openMenu(alice, bubble(alice, 'Buy my coins'));
  await alice.getByTestId('chatx-msg-report').click();
  await alice.getByTestId('chatx-report-reason-OTHER').click();
  await alice.getByTestId('chatx-report-submit').click();
  // The reason OTHER needs a description, so the first attempt ends in this hint.
  await expect(alice.getByText('Please describe the problem before submitting')).toBeVisible();
  await alice.getByTestId('chatx-report-desc').fill(' He sells coins ');

  // The sheet doesn't cover the page that a notification opens, and waits below it as it was.
  await bend('POST', 'push', { account: 'alice', data: { deepLink: '/my-qr-card' }, tapped: true });
  await expect(alice).toHaveURL(/my-qr-card/);
  await expect(alice.getByRole('dialog')).toHaveCount(0);
  await alice.getByRole('button', { name: 'Back' }).click();
  // The spaces at both ends are still there: the draft comes back exactly as typed and is trimmed
  // only in the report.
  await expect(alice.getByTestId('chatx-report-desc')).toHaveValue(' He sells coins ');

  await alice.getByTestId('chatx-report-submit').click();
  await alice.getByText('Report submitted. Thank you.').waitFor();
  await alice.getByRole('button', { name: 'OK', exact: true }).click();
  // Matching against an array also compares its length. There is exactly one report, so the
  // attempt without a description has left nothing behind.
  expect(sandbox.world.reports.all().map(({ content }) => content)).toMatchObject([
    { reason: 'OTHER', description: 'He sells coins', contentSnapshot: 'Buy my coins' },
  ]);

  await openMenu(alice, bubble(alice, 'Buy my coins'));
  await alice.getByTestId('chatx-msg-block').click();
  await alice.getByRole('button', { name: 'Block', exact: true }).click();
  await alice.getByText('This user has been blocked').waitFor();
  await say(bob, 'Hello?');
  // Bob learns of the block only when he tries to write.
  await bob.getByText("This person has blocked you. You can't send messages.").waitFor();
  await alice.getByRole('button', { name: 'Done' }).click();
  await expect(thread(alice)).toBeHidden();
});

test('the notice room can only be read, and shows notices as the server tells them', async ({
  openRoom,
}) => {
  const alice = await openRoom('alice', NOTICES);
  await expect(alice.getByTestId('personal-wallet-notice-card').first()).toBeVisible();
  await expect(composer(alice)).toBeHidden();
  await bubble(alice, 'Bob Tanaka liked your post').click();
  // A notice leads to its post in the ledger, with the comments asked for in the address.
  await expect(alice).toHaveURL(/\/ledger\?post=.+&comments=1/);
  await alice.goBack();
  await expect(thread(alice)).toBeVisible();
});

test('a conversation can be read where the room holds much else', async ({ openRoom, sandbox }) => {
  const { groups, accounts, rooms } = sandbox.world;
  const group = groups.find(({ name }) => name === 'Sunday Brunch')!;
  const sam = accounts.get(accountId('sam'))!;
  // The message goes in after 301 renames, numbers 0 to 300, and 99 more follow it. Whoever reads
  // back from the end meets a long stretch without any text and must not take it for an empty
  // room.
  for (let count = 0; count < 400; count += 1) {
    rooms.renameMember({ ...sam, nickname: `Sam ${count}` });
    if (count === 300)
      rooms.postRoomMessage(group.roomId!, matrixUserOf(sam), {
        msgtype: 'm.text',
        body: 'That is my name now',
      });
  }
  const alice = await openRoom('alice', { roomId: group.roomId!, groupId: group.id });
  await expect(bubble(alice, 'That is my name now')).toBeVisible();
  // Not posted by this test, so it is older than all 400 renames and is reached only by reading
  // past them.
  await expect(bubble(alice, 'The big table is ours at eleven.')).toBeVisible();
});

test('whoever has paid sees their payment, also where they read far above; whoever hasn’t keeps their place', async ({
  openRoom,
  bend,
}) => {
  await bend('POST', 'fill', { messages: 100 });
  const alice = await openRoom('alice', FRIENDS);
  await expect(bubble(alice, 'Message 100')).toBeVisible();
  await say(alice, 'I owe you a coffee.');
  await expect(bubble(alice, 'I owe you a coffee.')).toBeVisible();
  // The wheel turns whatever lies under the pointer, so the pointer has to be over the thread
  // first.
  await thread(alice).hover();
  await alice.mouse.wheel(0, -1500);
  const read = alice.getByText('Message 80', { exact: true });
  await read.scrollIntoViewIfNeeded();
  const openForm = async () => {
    await alice.getByTestId('chatx-plus').click();
    await alice.getByTestId('chatx-menu-transfer').click();
    await expect(alice).toHaveURL(/\/transfer/);
  };
  await openForm();
  await alice.getByRole('button', { name: 'Back' }).last().click();
  await expect(read).toBeInViewport();
  await alice.waitForTimeout(1000); // the room is read again
  // Checked a second time, because the first check came before the room was read again, which
  // could still move the list.
  await expect(read).toBeInViewport();

  await openForm();
  // The next client no longer hears which of the messages came from this device.
  await bend('POST', 'rules', { match: SYNC, answer: LOGGED_OUT, times: 1 });
  await alice.getByTestId('consumer-transfer-card-selector').click();
  await alice.getByRole('radio', { name: 'Corner Cafe Gift Card' }).click();
  // An unusual amount, so that the text looked for at the end can hardly belong to another
  // payment.
  await alice.getByTestId('consumer-transfer-amount-input').fill('3.21');
  await alice.getByTestId('consumer-transfer-action').click();
  await alice
    .getByRole('dialog')
    .getByRole('button', { name: /^Confirm/ })
    .click();
  await enterPin(alice);
  await expect(alice).toHaveURL(/\/chatx/);
  // Being in the list is not enough: the thread was scrolled far up before, so it has to move down
  // to the payment by itself.
  await expect(thread(alice).getByText('3.21 Token')).toBeInViewport();
});

test('a message that can’t be drawn takes nothing else with it', async ({ openRoom, bend }) => {
  // Puts a number where the name of a shop belongs, so that the cards that use it can't be drawn.
  await bend('POST', 'rules', {
    match: { path: '/consumer/merchants/*' },
    times: 0,
    patch: [{ path: 'data.name', value: 7 }],
  });
  const alice = await openRoom('alice', FRIENDS);
  // Two of the messages are cards of shops.
  await expect(thread(alice).getByText('Unavailable', { exact: true })).toHaveCount(2);
  // The failure stays within the two messages and offers no retry in the thread.
  await expect(thread(alice).getByText('Try again')).toHaveCount(0);
  await say(alice, 'What was that?');
  await expect(bubble(alice, 'What was that?')).toBeVisible();
  await bend('DELETE', 'rules');
  await alice.reload();
  await expect(alice.getByTestId('merchant-card-bubble')).toBeVisible({ timeout: 20_000 });
  await alice.getByRole('button', { name: 'Back' }).click(); // from a page that nothing has led to
  await expect(alice).toHaveURL(/\/messages$/);
});

test('a room of 5,000 messages can be read back to its first one', async ({ openRoom, bend }) => {
  // Replaces the limit that `test.slow()` has set, since reading back 5,000 messages takes many
  // rounds.
  test.setTimeout(240_000);
  await bend('POST', 'fill', { messages: 5000 });
  const alice = await openRoom('alice', FRIENDS);
  await expect(bubble(alice, 'Message 5000')).toBeVisible();
  await thread(alice).hover();
  // Scrolls again and again until the first message turns up, as older messages are loaded only
  // bit by bit. The short look and the short interval keep each round from wasting time.
  await expect(async () => {
    await alice.mouse.wheel(0, -20_000);
    // Without `exact`, "Message 1" would also match "Message 10" or "Message 1000".
    await expect(alice.getByText('Message 1', { exact: true })).toBeVisible({ timeout: 20 });
  }).toPass({ intervals: [20] });
});
