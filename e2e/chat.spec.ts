/*
 * Tests the chat between several devices at once. Each device is a browser context of its own with
 * a signed-in person, and the test holds a handle to the chat functions of its page. The helpers
 * run those functions inside the page and bring back plain values, such as texts and counts.
 * Because messages reach another device with a delay, what it shows is polled, while results on
 * the acting device can often be read at once. The sandbox supplies the server, so a test can lock
 * a user or spoil single requests.
 */
import type { BrowserContext, JSHandle } from '@playwright/test';

import { accountId } from '../sandbox/seed/people';
import { directRoomOf, matrixUserOf } from '../sandbox/world/rooms';
import { APP_WITH_TEST_PAGES, expect, test as base, startPageAs } from './fixtures';
import type { ChatTools } from './pages/chat';
import { SENDING } from './rooms';

/** The chat of one device. */
type Chat = JSHandle<ChatTools>;

/** Signs people in on a device of their own, one after the other; the last one stays. */
type SignIn = (...handles: string[]) => Promise<Chat>;

const test = base.extend<{ signInWithChat: SignIn }>({
  signInWithChat: async ({ browser, baseURL }, use) => {
    const devices: BrowserContext[] = [];
    // A context per call keeps storage and session apart, so alice can be signed in on two devices
    // in the same test. The devices are collected because they can be closed only after the test
    // has finished with them.
    await use(async (...handles) => {
      const device = await browser.newContext({ baseURL });
      devices.push(device);
      const page = await device.newPage();
      await startPageAs(page, ...handles);
      await page.goto('/chat');
      // The handle below is taken from the page's global chat, so the page must have set it up
      // first.
      await page.getByText('The chat is ready').waitFor();
      return page.evaluateHandle<ChatTools>('chat');
    });
    await Promise.all(devices.map((device) => device.close()));
  },
});
test.use({ appDir: APP_WITH_TEST_PAGES });
test.slow(); // every person signs in first

/**
 * The room's id follows from the two accounts, so both sides and the test know it without asking
 * the server.
 */
const ROOM = directRoomOf(accountId('alice'), accountId('bob'));

const messagesOf = (chat: Chat) =>
  chat.evaluate(async ({ getMatrixClient, waitForRoom, roomMessages }, roomId) => {
    const client = await getMatrixClient();
    const room = await waitForRoom(roomId);
    return roomMessages(room!, client.getUserId()!, client);
  }, ROOM);
const lastMessage = async (chat: Chat) => (await messagesOf(chat)).at(-1)!;
const lastText = async (chat: Chat) => (await lastMessage(chat)).body;

const unreadIn = (chat: Chat) =>
  chat.evaluate(async ({ listConversations }, id) => {
    const conversations = await listConversations();
    // Gives undefined when the room isn't in the list, which a check for 0 doesn't accept: a
    // missing conversation cannot pass for a read one.
    return conversations.find(({ roomId }) => roomId === id)?.unreadCount;
  }, ROOM);
const say = (chat: Chat, text: string) =>
  chat.evaluate(({ sendText }, [roomId, body]) => sendText(roomId!, body!), [ROOM, text]);

test('two people exchange texts, answers and pictures', async ({ signInWithChat }) => {
  const [alice, bob] = await Promise.all([signInWithChat('alice'), signInWithChat('bob')]);
  await say(alice, 'Lunch?');
  await expect.poll(() => lastText(bob)).toBe('Lunch?');
  const question = await lastMessage(bob);
  // Takes just the three fields that a reply carries, so the same object can be compared with what
  // alice receives.
  const quote = { eventId: question.eventId, sender: question.sender, body: question.body };
  await bob.evaluate(({ sendText }, { roomId, replyTo }) => sendText(roomId, 'Noon', { replyTo }), {
    roomId: ROOM,
    replyTo: quote,
  });
  await expect.poll(() => lastMessage(alice)).toMatchObject({ body: 'Noon', replyTo: quote });

  const progress = await bob.evaluate(async ({ sendImage }, roomId) => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 300, height: 200 });
    const blob = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve));
    const shares: number[] = [];
    await sendImage(
      roomId,
      {
        uri: URL.createObjectURL(blob!),
        mimeType: 'image/png',
        fileName: 'map.png',
        width: 300,
        height: 200,
      },
      (loaded, total) => shares.push(loaded / total),
    );
    return shares;
  }, ROOM);
  // The last reported share must be 1, meaning that as many bytes were loaded as there are in
  // total.
  expect(progress.at(-1)).toBe(1);
  await expect.poll(() => lastMessage(alice)).toMatchObject({ kind: 'image', body: 'map.png' });
  const picture = await alice.evaluate(
    async ({ getMatrixClient }, url) => {
      const token = (await getMatrixClient()).getAccessToken();
      // The picture is fetched with alice's access token and decoded. Its size of 300 by 200 shows
      // that the file itself arrived and not merely a message about it.
      const answer = await fetch(url!, { headers: { Authorization: `Bearer ${token}` } });
      return createImageBitmap(await answer.blob()).then(({ width, height }) => [width, height]);
    },
    (await lastMessage(alice)).imageUrl,
  );
  expect(picture).toEqual([300, 200]);
});

test('a money message stands once in both rooms, however often it was sent', async ({
  signInWithChat,
  bend,
}) => {
  const [alice, bob] = await Promise.all([signInWithChat('alice'), signInWithChat('bob')]);
  const send = (operationId: string) =>
    alice.evaluate(
      async ({ authStore, sendDirectTransferBubble }, [roomId, id]) => {
        const owner = await authStore.prepareFinancialSession();
        const message = { operation_id: id!, amount_cents: '1250', token_symbol: 'TEA' };
        // The transaction id depends on the operation alone. Sending "lost" again therefore
        // repeats "direct-transfer:lost", by which the repeated message can be told from a new
        // one.
        const txnId = `direct-transfer:${id}`;
        const bubble = { isGift: false, txnId };
        // Turns the outcome into a word, so that a failure is a value to compare and doesn't end
        // the test.
        return sendDirectTransferBubble(owner!, roomId!, message, bubble).then(
          () => 'sent',
          () => 'failed',
        );
      },
      [ROOM, operationId],
    );
  // One entry per message of the operation, so comparing with a list of one finds duplicates as
  // well as a wrong status. The 1250 cents appear as 12.50 in the text.
  const statusesOf = async (chat: Chat, operationId: string) =>
    (await messagesOf(chat))
      .filter(({ custom }) => custom?.content.operation_id === operationId)
      .map(({ status, body }) => `${status}: ${body}`);
  const once = ['sent: [转账] 12.50 TEA'];

  await bend('POST', 'rules', {
    match: SENDING,
    answer: { status: 403, errorCode: 'M_FORBIDDEN' },
  });
  expect(await send('refused')).toBe('failed');
  expect(await statusesOf(alice, 'refused')).toEqual(['failed: [转账] 12.50 TEA']);

  // Alice sees a failure in both cases, but for different reasons: "refused" was rejected by the
  // server, while for "lost" the answer never came. Both must end as one sent message.
  await bend('POST', 'rules', { match: SENDING, answer: 'drop' });
  expect(await send('lost')).toBe('failed');

  for (const operation of ['refused', 'lost']) {
    expect(await send(operation)).toBe('sent');
    // Sending again after a success must leave the count at one, too.
    expect(await send(operation)).toBe('sent');
    await expect.poll(() => statusesOf(alice, operation)).toEqual(once);
    await expect.poll(() => statusesOf(bob, operation)).toEqual(once);
  }
});

test('what is read on one device is read on the other', async ({ signInWithChat }) => {
  const [phone, tablet, bob] = await Promise.all([
    signInWithChat('alice'),
    signInWithChat('alice'),
    signInWithChat('bob'),
  ]);
  const read = (chat: Chat) => chat.evaluate(({ markRoomRead }, id) => markRoomRead(id), ROOM);
  const devices = [phone, tablet];
  // The reader changes from turn to turn, so reading is passed on in both directions. The turn's
  // number makes the text unique, or the wait could be met by the former message.
  for (const [turn, reader] of [phone, tablet, phone].entries()) {
    const text = `Are you there? ${turn}`;
    await say(bob, text);
    for (const device of devices) {
      await expect.poll(() => lastText(device)).toBe(text);
      // Both devices must count the message as unread first. Otherwise the 0 after reading could
      // be left over from before.
      await expect.poll(() => unreadIn(device)).toBeGreaterThan(0);
    }
    await read(reader);
    for (const device of devices) await expect.poll(() => unreadIn(device)).toBe(0);
  }
});

test('the chat goes on after a refused token and a lost network', async ({
  signInWithChat,
  bend,
}) => {
  const [alice, bob] = await Promise.all([signInWithChat('alice'), signInWithChat('bob')]);
  // Starts alice's client before the rules are set, so the refused token hits a chat that is
  // already running.
  await messagesOf(alice);
  const sync = { path: '/_matrix/client/v3/sync', account: 'alice' };
  await bend('POST', 'rules', {
    match: sync,
    answer: { status: 401, errorCode: 'M_UNKNOWN_TOKEN' },
  });
  await say(bob, 'After the token');
  await expect.poll(() => lastText(alice)).toBe('After the token');

  // Three requests in a row get no answer. The longer timeout below leaves room for the client's
  // repeated attempts.
  await bend('POST', 'rules', { match: sync, times: 3, answer: 'drop' });
  await say(bob, 'After the network');
  await expect.poll(() => lastText(alice), { timeout: 30_000 }).toBe('After the network');
});

test('a locked chat account says so, and works again once it is open', async ({
  signInWithChat,
  sandbox,
}) => {
  const alice = await signInWithChat('alice');
  // Gives "open" or the text of the error, so one poll can watch for the change from one to the
  // other.
  const ask = () =>
    alice.evaluate(({ getMatrixClient }) =>
      getMatrixClient().then(
        () => 'open',
        ({ message }: Error) => message,
      ),
    );
  expect(await ask()).toBe('open');
  const { homeserver } = sandbox.world.rooms;
  const me = matrixUserOf({ id: accountId('alice') });
  homeserver.lockUser(me, 'M_USER_LOCKED');
  // Polled, because the running client learns of the lock with some delay.
  await expect.poll(ask).toBe('Chat account is locked. Contact support.');
  homeserver.lockUser(me, undefined);
  // The client is reset after the unlocking, so the next request has to build a new one instead of
  // meeting the old failure.
  await alice.evaluate(({ resetMatrixClient }) => resetMatrixClient());
  expect(await ask()).toBe('open');
});

test('whoever the account is switched to has a chat of their own', async ({ signInWithChat }) => {
  // Alice signs in last and is therefore the current account, with bob saved beside her. Her list
  // names Bob; after the switch his list names Alice.
  const chat = await signInWithChat('bob', 'alice');
  const titles = () =>
    chat.evaluate(async ({ listConversations }) =>
      (await listConversations()).map(({ title }) => title),
    );
  expect(await titles()).toContain('Bob Tanaka');
  await chat.evaluate(async ({ authStore }) => {
    const current = await authStore.getAuthUser();
    const other = (await authStore.getSavedAccounts()).find(({ id }) => id !== current?.id);
    await authStore.switchToAccount(other!.publicId);
  });
  expect(await titles()).toContain('Alice Morgan');
  // The former account's conversations must be gone as well, or the new one would show a mixture
  // of both.
  expect(await titles()).not.toContain('Bob Tanaka');
});

test('friends find themselves in one room without asking for it', async ({ signInWithChat }) => {
  const [alice, dave] = await Promise.all([signInWithChat('alice'), signInWithChat('dave')]);
  // Gets dave's chat going before the request is accepted, so that the new room has to reach a
  // client that is already there.
  await dave.evaluate(({ listConversations }) => listConversations());
  const roomId = await alice.evaluate(async ({ friends }) => {
    const { data } = await friends.getChatFriendRequests();
    return (await friends.acceptChatFriendRequest(data[0]!.friendshipId)).data.roomId;
  });
  const isIn = (chat: Chat) =>
    chat.evaluate(async ({ waitForRoom }, id) => (await waitForRoom(id)) !== null, roomId);
  // Dave did nothing about the room himself, yet waitForRoom must find it for him under the id
  // that alice got from accepting.
  expect(await isIn(dave)).toBe(true);
  expect(await isIn(alice)).toBe(true);
});
