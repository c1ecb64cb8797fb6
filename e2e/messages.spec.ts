/*
 * Drives the Messages tab in a browser while the test plays the other side: it posts messages into
 * the sandbox homeserver, bends or holds single answers, and then checks rows, counts and dots on
 * the page. The helpers at the top derive room ids from seed handles and test ids from room ids,
 * so a posted message and the row it must change are tied by one id. Where a request is held, the
 * test waits for its arrival before it renews the session or switches the account, and lets it go
 * afterwards, which fixes the order of the race.
 */
import type { Page } from '@playwright/test';

import { accountId } from '../sandbox/seed/people';
import { merchantId } from '../sandbox/seed/merchants';
import { directRoomOf, matrixUserOf, merchantRoomOf } from '../sandbox/world/rooms';
import { APP_WITH_TEST_PAGES, expect, signInAs, test } from './fixtures';
import type { ChatTools } from './pages/chat';

test.slow(); // everybody signs in first

/**
 * The default room of the helpers below: rowOf(page) without a second argument means Alice's
 * conversation with Mia.
 */
const ROOM = directRoomOf(accountId('alice'), accountId('mia'));
const rowOf = (page: Page, roomId = ROOM) => page.getByTestId(`chatx-conversation-${roomId}`);
const unreadIn = (page: Page, roomId = ROOM) => page.getByTestId(`chatx-unread-${roomId}`);
/**
 * The "!" is what a Matrix room id begins with, so the pattern skips ids such as
 * chatx-conversation-avatar-…, and first() takes the top row in page order.
 */
const firstRow = (page: Page) => page.getByTestId(/^chatx-conversation-!/).first();
const openTab = (page: Page) => page.getByRole('tab', { name: 'Messages' }).click();

/**
 * Builds the event for homeserver.postMessage; the second handle only picks the room. The tests
 * rely on directRoomOf giving one room for both orders: says('mia', …) asks for Mia and Alice,
 * ROOM for Alice and Mia.
 */
const says = (handle: string, body: string, to = 'alice') => ({
  roomId: directRoomOf(accountId(handle), accountId(to)),
  sender: matrixUserOf({ id: accountId(handle) }),
  content: { msgtype: 'm.text', body },
});

test('a message moves its row up at once, and reading it on another device clears its count', async ({
  page,
  browser,
  baseURL,
  signIn,
  sandbox,
}) => {
  await signIn('alice');
  await openTab(page);
  await expect(rowOf(page)).toContainText('Mia Rossi');
  // Mia must not be on top yet, or the check after the message would pass without any row having
  // moved.
  await expect(firstRow(page)).not.toContainText('Mia Rossi');
  const { homeserver } = sandbox.world.rooms;
  // Posted while the tab is already open, so only a live update can bring the row up.
  homeserver.postMessage(says('mia', 'The oven is hot'));
  await expect(firstRow(page)).toContainText('The oven is hot');
  await expect(unreadIn(page)).toHaveText('1');

  // A second context has its own storage, so it acts as another device of Alice and has to sign in
  // for itself.
  const device = await browser.newContext({ baseURL, hasTouch: true });
  const tablet = await device.newPage();
  await signInAs(tablet, 'alice');
  await openTab(tablet);
  await rowOf(tablet).click();
  await expect(tablet).toHaveURL(/\/chatx\?roomId=.*&title=Mia%20Rossi$/);
  // The first page is not touched here; its count element must vanish altogether, not show a zero.
  await expect(unreadIn(page)).toHaveCount(0);
  await device.close();
});

test('a search looks here at once, then on the chat server', async ({
  page,
  signIn,
  bend,
  sandbox,
}) => {
  const { homeserver } = sandbox.world.rooms;
  // The order matters: "Or not" becomes the text shown in the row, which leaves "Saffron buns
  // tomorrow" to be found by searching only.
  homeserver.postMessage(says('mia', 'Saffron buns tomorrow'));
  homeserver.postMessage(says('mia', 'Or not'));
  await signIn('alice');
  await openTab(page);
  await expect(rowOf(page)).toContainText('Or not');
  const search = page.getByTestId('chatx-search-input');
  // The spaces and capitals are deliberate: " ROSSI " still has to find Mia Rossi by name.
  await search.fill(' ROSSI ');
  await expect(page.getByTestId(/^chatx-conversation-!/)).toHaveCount(1);
  await expect(page.getByTestId('conversation-notice-center')).toHaveCount(0);

  // The word stands in the older message, so the row must now show that message in place of its
  // latest one.
  await search.fill('saffron');
  await expect(rowOf(page)).toContainText('Saffron buns tomorrow');
  await search.fill('zzz');
  await expect(page.getByText('No matching conversations')).toBeVisible();
  const answer = { status: 500, errorCode: 'M_UNKNOWN' };
  // The rule is set only after "zzz" has got a real empty result. The next term has to differ from
  // it, hence "zzzz", so that the field changes and the search runs into the error.
  await bend('POST', 'rules', { match: { path: '/_matrix/client/v3/search' }, times: 0, answer });
  await search.fill('zzzz');
  await expect(page.getByText('Message search failed')).toBeVisible();
  // An empty field brings back the whole list, with the latest message in the row and the notice
  // center, even after a failed search.
  await search.fill('');
  await expect(rowOf(page)).toContainText('Or not');
  await expect(page.getByTestId('conversation-notice-center')).toBeVisible();
});

test('the menu opens under its button in a wide window too, and says who waits', async ({
  page,
  signIn,
}) => {
  await page.setViewportSize({ width: 1280, height: 800 });
  await signIn('alice');
  await openTab(page);
  const button = page.getByTestId('chatx-add-button');
  // The badge on the button is the sum of what the menu shows: 2 group invites and 1 friend
  // request make 3.
  await expect(page.getByTestId('chatx-add-button-badge')).toHaveText('3');
  await button.click();
  await expect(page.getByTestId('chatx-menu-group-invites-badge')).toHaveText('2');
  const requests = page.getByTestId('chatx-menu-friend-requests');
  await expect(requests).toContainText('1');
  const [above, entry] = await Promise.all([button.boundingBox(), requests.boundingBox()]);
  // Compares the right edges of the button and the menu entry. With edges at 1260 and 1248 the
  // distance is 12 and passes; from 20 on it fails.
  expect(Math.abs(entry!.x + entry!.width - above!.x - above!.width)).toBeLessThan(20);
  await requests.click();
  await expect(page).toHaveURL(/\/friend-requests$/);
});

test('without the chat server the tab says so, until a retry brings it back', async ({
  page,
  signIn,
  refuse,
}) => {
  // Refused before the sign-in, so that the first request for a chat session already fails. The
  // returned function ends the refusal and has to run before the retry is pressed.
  const giveSession = await refuse({ path: '/chat/session' }, { status: 503 });
  await signIn('alice');
  await openTab(page);
  await expect(page.getByText('Chat is temporarily unavailable')).toBeVisible({ timeout: 15_000 });
  await giveSession();
  await page.getByTestId('chatx-retry').click();
  await expect(rowOf(page)).toBeVisible();
});

test('notices lose their dots once the server has heard, and the tab follows', async ({
  page,
  signIn,
  bend,
}) => {
  await signIn('alice');
  await openTab(page);
  const entry = page.getByTestId('conversation-notice-center');
  await expect(page.getByTestId('conversation-notice-dot')).toBeVisible();
  await entry.click();

  const payment = page.getByRole('button', { name: 'Token expense' }).first();
  const dots = page.getByTestId(/^personal-notice-unread-/);
  // Searched inside the payment's own button, unlike the dots above, which are counted over the
  // whole page.
  const unread = payment.getByTestId(/^personal-notice-unread-/);
  await expect(unread).toBeVisible();
  const before = await dots.count();
  // The first press loses its answer, so the sheet opens but the number of dots stays; the second
  // press is answered and takes one away. With 4 dots at the start the page shows 4, then 3.
  await bend('POST', 'rules', { match: { path: '/wallet-notices/consumer/read' }, answer: 'drop' });
  await payment.click();
  const sheet = page.getByTestId('notice-transaction-detail');
  await expect(sheet).toContainText('Transaction ID');
  await expect(sheet).toContainText('-10');
  await sheet.getByRole('button', { name: 'Close' }).click();
  await expect(dots).toHaveCount(before);
  await payment.click();
  await sheet.getByRole('button', { name: 'Close' }).click();
  await expect(dots).toHaveCount(before - 1);

  await page
    .getByRole('button', { name: /Liked your post/ })
    .first()
    .click();
  await expect(page).toHaveURL(/\/ledger-post\?post=.*&comments=1/);
  await page.goBack();
  await page.getByRole('button', { name: 'Mark all as read' }).click();
  await expect(dots).toHaveCount(0);
  await page.getByTestId('consumer-nav-back').last().click();
  await expect(entry).toBeVisible();
  await expect(page.getByTestId('conversation-notice-dot')).toHaveCount(0);
});

// Two requests are caught on their way while the session is renewed: marking all notices as read,
// and looking up the merchant behind an avatar. Both must still have their effect once they are
// let go.
test('a press counts although the session is renewed before its answer comes', async ({
  page,
  signIn,
  openBeforeRenewal,
  hold,
}) => {
  const letRenew = async (renew: () => Promise<void>) => {
    // The wait is set up before the renewal starts; afterwards it could miss a quick response and
    // hang until the timeout.
    const renewed = page.waitForResponse((response) => response.url().includes('/auth/refresh'));
    await renew();
    await renewed;
    await page.waitForTimeout(500); // it is stored
  };
  await signIn('alice');
  const renewNotices = await openBeforeRenewal('/personal-notices');
  const dots = page.getByTestId(/^personal-notice-unread-/);
  await expect(dots.first()).toBeVisible();
  const before = await dots.count();
  const reading = await hold({ path: '/wallet-notices/consumer/read-all' }, { work: 'late' });
  await page.getByRole('button', { name: 'Mark all as read' }).click();
  // Only once the request has arrived is it certain that it left under the session from before the
  // renewal.
  await reading.arrived();
  await letRenew(renewNotices);
  await page.getByRole('button', { name: 'Token expense' }).first().click();
  const sheet = page.getByTestId('notice-transaction-detail');
  await expect(sheet).toContainText('Transaction ID');
  // A single notice is read while read-all still hangs. With 4 dots this leaves 3, and the
  // remaining ones go when read-all is let go.
  await expect(dots).toHaveCount(before - 1);
  await sheet.getByRole('button', { name: 'Close' }).click();
  await reading.letGo();
  await expect(dots).toHaveCount(0);

  const renewTab = await openBeforeRenewal('/messages');
  const roomId = merchantRoomOf(accountId('alice'), merchantId('cafe'));
  const looking = await hold({ path: '/chat/rooms/*/merchant' });
  await page.getByTestId(`chatx-conversation-avatar-${roomId}`).click();
  await looking.arrived();
  // The press on the avatar is still waiting for its lookup here; the merchant page may open only
  // after the answer, under the renewed session.
  await letRenew(renewTab);
  await looking.letGo();
  await expect(page).toHaveURL(/merchant-detail/);
});

test('an opened notice of the merchants’ platform is read, and a lost right ends the list', async ({
  page,
  signIn,
  bend,
}) => {
  await signIn('mia');
  await openTab(page);
  await expect(page.getByTestId('conversation-vusk-unread')).toBeVisible();
  await page.getByTestId('conversation-vusk-notices').click();
  const dots = page.getByTestId(/^wallet-notice-unread-/);
  await expect(dots.first()).toBeVisible();
  const before = await dots.count();
  // A hex digit must follow the prefix, which keeps out the dots: the "u" of
  // wallet-notice-unread-… is none.
  await page
    .getByTestId(/^wallet-notice-[0-9a-f]/)
    .first()
    .click();
  await expect(page.getByTestId('wallet-notice-amount')).toBeVisible();
  await page.goBack();
  await expect(dots).toHaveCount(before - 1);
  // Only read-all is answered with 403, so the list gives way to the message about the lost right,
  // and the retry can load it again.
  await bend('POST', 'rules', {
    match: { path: '/wallet-notices/vusk/read-all' },
    answer: { status: 403 },
  });
  await page.getByTestId('wallet-notices-read-all').click();
  await expect(page.getByText('Access revoked')).toBeVisible();
  await page.getByTestId('wallet-notices-retry').click();
  await expect(page.getByTestId('wallet-notices-list')).toBeVisible();
});

test.describe('with a way to switch the account', () => {
  // The test below needs the /chat page, which hands its tools to the browser as a global.
  test.use({ appDir: APP_WITH_TEST_PAGES });

  test('nobody sees the conversations of the account before', async ({
    page,
    signIn,
    hold,
    sandbox,
  }) => {
    // Alice signs in last and is the current account, while Bob stays among the saved ones. The
    // switch further down finds him as the one whose id differs.
    await signIn('bob');
    await signIn('alice');
    await page.goto('/chat');
    await page.getByText('The chat is ready').waitFor();
    // The global exists only once the page has rendered, hence the wait for its text above.
    const chat = await page.evaluateHandle<ChatTools>('chat');
    // Held before the tab opens, so that Alice's friends are still on their way when the account
    // changes.
    const friends = await hold({ path: '/chat/friends', account: 'alice' });
    // Moves inside the running app; a page.goto would load a new document and make the handle
    // useless.
    await chat.evaluate(({ openRoute }) => openRoute('/(tabs)/messages'));
    await expect(rowOf(page)).toContainText('Mia Rossi');
    await friends.arrived();
    await chat.evaluate(async ({ authStore }) => {
      const current = await authStore.getAuthUser();
      const other = (await authStore.getSavedAccounts()).find(({ id }) => id !== current?.id);
      await authStore.switchToAccount(other!.publicId);
    });
    await openTab(page);
    const alicesRow = rowOf(page, directRoomOf(accountId('alice'), accountId('bob')));
    await expect(alicesRow).toContainText('Alice Morgan');
    // Alice's answer arrives only now, when Bob is already looking at his own list.
    await friends.letGo();
    const { homeserver } = sandbox.world.rooms;
    // Goes to the room of the row above. Its arrival shows that Bob's list is live, so the two
    // absence checks that follow cannot pass merely because the list is empty or stale.
    homeserver.postMessage(says('alice', 'Is it you, Bob?', 'bob'));
    await expect(alicesRow).toContainText('Is it you, Bob?');
    await expect(rowOf(page)).toHaveCount(0);
    await expect(page.getByText('Bobby')).toHaveCount(0);
  });
});
