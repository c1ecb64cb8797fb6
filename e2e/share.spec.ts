/*
 * Drives the share panel in a browser against the sandbox server. A table says what each kind of
 * content must turn into for a friend, a group, the composer and other apps, and a loop makes one
 * test of each row. The later tests hold, refuse or drop a request, act while the panel waits for
 * it or after it has failed, and look at what the panel does next. What was really sent is read
 * from the sandbox's log, since the screen alone can't tell.
 */
import type { Page } from '@playwright/test';
import { readFileSync } from 'node:fs';
import { isDeepStrictEqual } from 'node:util';

import { merchantId } from '../sandbox/seed/merchants';
import { accountId } from '../sandbox/seed/people';
import { mediaUrl, publicOrigin } from '../sandbox/world/publicOrigin';
import type { ShareContent } from '../src/social/public/shareContent';
import { APP_WITH_TEST_PAGES, expect, test } from './fixtures';
import { FRIENDS, thread } from './rooms';

test.use({ appDir: APP_WITH_TEST_PAGES });

const panel = (page: Page) => page.getByTestId('share-panel');
const bob = (page: Page) => page.getByTestId(`share-friend-${accountId('bob')}`);

/**
 * The content travels as JSON in the address. URLSearchParams escapes it, so the & in an id like
 * p&1 can't end the parameter early. Each call loads the page anew and leaves the panel open.
 */
async function open(page: Page, content: ShareContent) {
  await page.goto(`/share?${new URLSearchParams({ content: JSON.stringify(content) })}`);
  await page.getByRole('button', { name: 'Share', exact: true }).click();
  await expect(panel(page)).toBeVisible();
}

type Way = {
  content: ShareContent;
  /** Messages in the chat. */
  toFriend: Record<string, string>;
  /**
   * Kept apart from the friend's message because a profile differs: a friend gets a contact card,
   * a group gets a link as plain text.
   */
  toGroup: Record<string, string>;
  /** What the composer gets. */
  composer: Record<string, string>;
  /** What other apps get, with the address behind it. */
  text: string;
};

/**
 * The slash stays as it is in the card and in the composer's parameters. Only in an address does
 * it become %2F, as in /merchant/m%2F1.
 */
const merchantCard = { msgtype: 'com.pexor.merchant_card', merchant_id: 'm/1' };
const tokenCard = { msgtype: 'com.pexor.token_card', token_address: '0xA1', token_name: 'Gift' };
const link = (body: string) => ({ msgtype: 'm.text', body });

const ways: Way[] = [
  {
    content: { kind: 'merchant', id: 'm/1', title: 'Corner Cafe', description: 'Coffee' },
    toFriend: merchantCard,
    toGroup: merchantCard,
    composer: {
      entityKind: 'MERCHANT',
      entityId: 'm/1',
      entityTitle: 'Corner Cafe',
      entityDescription: 'Coffee',
    },
    text: '/merchant/m%2F1',
  },
  {
    content: { kind: 'token', id: '0xA1', title: 'Gift', imageUrl: '/none.png' },
    toFriend: tokenCard,
    toGroup: tokenCard,
    composer: {
      entityKind: 'TOKEN',
      entityId: '0xA1',
      entityTitle: 'Gift',
      entityImageUrl: '/none.png',
    },
    text: 'Gift\ntavrin\n/token/0xA1',
  },
  {
    content: { kind: 'profile', id: 'u1', title: 'Ada', stats: { friendCount: 2 } },
    toFriend: { msgtype: 'com.pexor.contact_card', user_id: 'u1', nickname: 'Ada' },
    toGroup: link('pexor://ledger-profile?userId=u1'),
    composer: {
      entityKind: 'PROFILE',
      entityId: 'u1',
      entityTitle: 'Ada',
      entityStats: '{"friendCount":2}',
    },
    text: 'Ada\ntavrin\n/profile/u1',
  },
  {
    content: { kind: 'post', id: 'p&1', title: 'Hello' },
    toFriend: link('pexor://ledger?post=p%261'),
    toGroup: link('pexor://ledger?post=p%261'),
    composer: { prefill: 'pexor://ledger?post=p%261' },
    text: 'Hello\ntavrin\n/post/p%261',
  },
];

// The kind is the only part of the title that changes, and Playwright refuses two tests with one
// title in a file, so a second row of the same kind needs another title.
for (const { content, toFriend, toGroup, composer, text } of ways) {
  test(`a ${content.kind} reaches a friend, a group, the Ledger and other apps`, async ({
    page,
    signIn,
    sandbox,
  }) => {
    const group = sandbox.world.groups.find(({ name }) => name === 'Sunday Brunch')!;
    const said = (roomId: string) => {
      const path = `/rooms/${encodeURIComponent(roomId).replace('%21', '!')}/send/`;
      // The log grows through the whole test, so the newest request to the room counts. With none
      // the result is undefined, and the comparison fails.
      return sandbox.log().findLast((request) => request.path.includes(path))?.body;
    };
    await signIn('alice');
    await open(page, content);
    await bob(page).click();
    await expect(thread(page)).toBeVisible();
    // The log is read once, without retrying, so the open chat has to be awaited first. Fields
    // beyond the expected ones are allowed.
    expect(said(FRIENDS.roomId)).toMatchObject(toFriend);

    await open(page, content);
    await page.getByTestId('share-ch-friend').click();
    await page.getByTestId(`share-picker-group-${group.id}`).click();
    await expect(page.getByRole('heading', { name: 'Sunday Brunch' })).toBeVisible();
    expect(said(group.roomId!)).toMatchObject(toGroup);

    await open(page, content);
    await page.getByTestId('share-ch-more').click();
    await expect(panel(page)).toHaveCount(0);
    const copied = await page.evaluate(() => navigator.clipboard.readText());
    // Without the public prefix, a token leaves three lines: Gift, tavrin and /token/0xA1. A
    // merchant leaves the bare path.
    expect(copied.replace(`${publicOrigin}/api/v1/share`, '')).toBe(text);

    await open(page, content);
    // The composer takes the parameters out of its address as soon as it has read them.
    const isHandedOver = ({ pathname, searchParams }: URL) =>
      pathname === '/ledger-compose' &&
      isDeepStrictEqual(Object.fromEntries(searchParams), composer);
    // The wait starts before the click, or the short-lived address could be gone before anybody
    // looks. The parameters must match exactly: one too many fails as well.
    const handingOver = page.waitForURL(isHandedOver);
    await page.getByTestId('share-ch-ledger').click();
    await handingOver;
    // A post arrives as text in the input, the other kinds as a card that shows their title.
    if (composer.prefill) {
      await expect(page.getByTestId('compose-input')).toHaveValue(composer.prefill);
    } else {
      await expect(page.getByTestId('compose-entity-card')).toContainText(content.title);
    }
  });
}

const token: ShareContent = { kind: 'token', id: '0xA1', title: 'Gift', description: 'Cafe' };

test('the poster waits for its picture', async ({ page, startAs, hold }) => {
  await startAs('alice');
  // Set up before the page opens, so that the very first request for the picture is caught.
  const picture = await hold({ path: '/media/cover-alice.svg' });
  await open(page, { ...token, imageUrl: mediaUrl('cover-alice.svg') });
  // From here on the picture is known to be under way, so the disabled button is seen while it is
  // missing and not before it was asked for.
  await picture.arrived();
  const poster = page.getByTestId('share-ch-poster');
  await expect(poster).toBeDisabled();
  await picture.letGo();
  const download = page.waitForEvent('download');
  await poster.click();
  const file = readFileSync(await (await download).path());
  // Eight bytes of signature, four of length and four of chunk type come first, which makes 16.
  expect(file.readUInt32BE(16)).toBe(1080); // where a PNG tells its width
  await expect(panel(page)).toHaveCount(0);
});

test('who closes the panel while it sends stays where they are', async ({
  page,
  startAs,
  hold,
}) => {
  await startAs('alice');
  await open(page, token);
  const sending = await hold({ method: 'PUT', path: '/_matrix/client/v3/rooms/*/send/*' });
  await bob(page).click();
  await sending.arrived();
  await expect(page.getByTestId('share-ch-more')).toBeDisabled();
  await page.getByTestId('share-cancel').click();
  await sending.letGo();
  await expect(panel(page)).toHaveCount(0);
  // Opening the panel again shows that the finished sending has left nothing disabled behind.
  await page.getByRole('button', { name: 'Share', exact: true }).click();
  await expect(bob(page)).toBeEnabled();
  expect(page.url()).toContain('/share?');
});

test('a change of account takes the panel away, and no chat opens late', async ({
  page,
  startAs,
  hold,
  switchAccount,
}) => {
  await startAs('bob', 'alice');
  await open(page, token);
  const sending = await hold({ method: 'PUT', path: '/_matrix/client/v3/rooms/*/send/*' });
  await bob(page).click();
  await sending.arrived();
  await switchAccount('alice', 'bob');
  await sending.letGo();
  // Remembered once it is sent.
  await page.waitForFunction(() =>
    Object.keys(localStorage).some((key) => key.startsWith('share.recentFriendRooms')),
  );
  // A count of zero passes at once, so it proves something only after the sending has run to its
  // end.
  await expect(panel(page)).toHaveCount(0);
  await expect(thread(page)).toHaveCount(0);
});

test('a group that has moved gets nothing in its old room', async ({
  page,
  startAs,
  hold,
  sandbox,
}) => {
  const group = sandbox.world.groups.find(({ name }) => name === 'Sunday Brunch')!;
  const sent = () => sandbox.log().filter(({ path }) => path.includes('/send/'));
  await startAs('alice');
  await open(page, token);
  const tile = page.getByTestId(`share-group-${group.id}`);
  // The look-up of the group answers with another room than the one the panel knows, as if the
  // group had moved in the meantime.
  const look = await hold(
    { path: `/chat/groups/${group.id}` },
    { patch: [{ path: 'data.roomId', value: '!new:tavrin.test' }] },
  );
  await tile.click();
  await look.arrived();
  await look.letGo();
  await expect(panel(page).getByRole('alert')).toHaveText('Send failed');
  expect(sent()).toEqual([]);
  // The second look-up is no longer patched, so the rooms agree and exactly one message goes out.
  await tile.click();
  await expect(thread(page)).toBeVisible();
  expect(sent()).toHaveLength(1);
});

test('what fails leaves the panel open and can be tried again', async ({
  page,
  signIn,
  bend,
  sandbox,
}) => {
  await signIn('alice');
  // One refusal each: the next try has to succeed without the test taking anything back.
  const refuse = (path: string) =>
    bend('POST', 'rules', { match: { path }, times: 1, answer: { status: 500 } });
  await refuse('/chat/friends');
  await open(page, { kind: 'merchant', id: merchantId('cafe'), title: 'Corner Cafe' });
  await expect(panel(page)).toContainText('Failed to load contacts');
  await panel(page).getByRole('button', { name: 'Retry' }).click();
  await expect(bob(page)).toBeVisible();

  await refuse('/ledger/favorites/*');
  const favorite = page.getByTestId('share-ch-favorite');
  await favorite.click();
  await expect(panel(page).getByRole('alert')).toHaveText(/^Something went wrong/);
  await favorite.click();
  await expect(panel(page)).toHaveCount(0);

  await page.getByRole('button', { name: 'Share', exact: true }).click();
  const path = '/_matrix/client/v3/rooms/*/send/m.room.message/*';
  await bend('POST', 'rules', { match: { path }, answer: 'drop' }); // it arrives all the same
  await bob(page).click();
  await expect(panel(page).getByRole('alert')).toHaveText('Send failed');
  await bob(page).click();
  await expect(thread(page)).toBeVisible();
  const card = { msgtype: 'com.pexor.merchant_card', merchant_id: merchantId('cafe') };
  // Laying the card over a body changes nothing exactly when the body holds those fields already,
  // so this picks the requests that carry the card.
  const names = sandbox
    .log()
    .filter(({ body }) => isDeepStrictEqual({ ...(body as object), ...card }, body))
    .map((request) => request.path);
  // The path ends in the transaction id by which a Matrix server knows a repeated message. Two
  // tries with one id give one path; a new id would give two, and the friend would get the card
  // twice.
  expect(new Set(names).size).toBe(1);
  await expect(page.getByTestId(/^chatx-failed-/)).toHaveCount(0);
});
