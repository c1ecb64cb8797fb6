/*
 * Checks that a chat stays usable after one member fills it with deeply nested and very long
 * content. The events are put straight into the sandbox's homeserver over HTTP while the chat is
 * open in a page held to a phone's limits. The nesting limit has to be installed before the chat
 * is opened, since it takes hold only in documents loaded afterwards. At the end the chat is
 * opened again from the list and has to take a new message.
 */
import type { Page } from '@playwright/test';

import type { Sandbox } from '../sandbox/createSandbox';
import { accountId } from '../sandbox/seed/people';
import { matrixUserOf } from '../sandbox/world/rooms';
import { expect, test } from './fixtures';
import { addressOf, bubble, FRIENDS, say, thread } from './rooms';

const BOB = matrixUserOf({ id: accountId('bob') });

/** Bob writes with a client of his own, which puts anything into a message. */
async function write({ url, world }: Sandbox, place: string, content: string) {
  const { accessToken } = world.rooms.homeserver.ensureSession(BOB);
  const room = `${url}/_matrix/client/v3/rooms/${encodeURIComponent(FRIENDS.roomId)}`;
  const response = await fetch(`${room}/${place}`, {
    method: 'PUT',
    headers: { Authorization: `Bearer ${accessToken}`, 'Content-Type': 'application/json' },
    body: content,
  });
  // A refused event is answered without an event_id, so a write that failed stops the test here
  // instead of letting it pass with nothing to show.
  expect(await response.json()).toEqual({ event_id: expect.any(String) });
}

/** Reads no deeper than the phone's engine does, and no faster than a phone. */
async function behaveLikeAPhone(page: Page) {
  // Runs ahead of the page's own scripts in each document loaded from now on, so the app never
  // gets hold of the native parser.
  await page.addInitScript(() => {
    const { parse } = JSON;
    // A primitive counts 0, an empty array 1 and [[]] 2.
    const levelsOf = (value: unknown): number =>
      typeof value === 'object' && value !== null
        ? 1 + Math.max(0, ...Object.values(value).map(levelsOf))
        : 0;
    JSON.parse = (json, reviver) => {
      const value = parse(json, reviver);
      // DEEP has 520 levels and the object around it adds one, so content that carries it throws
      // whenever it is parsed whole.
      if (levelsOf(value) > 511) throw new RangeError('Maximum nesting level exceeded');
      return value;
    };
    // The native json() doesn't call the replaced JSON.parse, so without this a fetched body would
    // escape the limit.
    Response.prototype.json = async function (this: Response) {
      return JSON.parse(await this.text());
    };
  });
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 4 });
}

const DEEP = '['.repeat(520) + ']'.repeat(520);
/**
 * A pattern that starts anew at each space of the run needs time that grows with the square of its
 * length.
 */
const LONG = `[转账] 1${' '.repeat(60_000)}\n`;
const PILE = `👍${'🏻'.repeat(15_000)}`;
/**
 * The second mark has a lower combining class than the first, so normalizing the name has to move
 * all 15,000 of them forward.
 */
const LONG_NAME = `Bob${'\u0301'.repeat(15_000)}${'\u0323'.repeat(15_000)}`;

test('no message takes the chat away, however deep or long it is', async ({
  page,
  startAs,
  sandbox,
}) => {
  test.slow(); // as a phone is
  await startAs('alice');
  await behaveLikeAPhone(page);
  await page.goto(addressOf(FRIENDS));
  await expect(thread(page)).toBeVisible();
  const text = `{ "msgtype": "m.text", "body": "Deep", "more": ${DEEP} }`;
  await write(sandbox, 'send/m.room.message/1', text);
  const member = `{ "membership": "join", "displayname": "${LONG_NAME}", "more": ${DEEP} }`;
  await write(sandbox, `state/m.room.member/${encodeURIComponent(BOB)}`, member);
  await expect(bubble(page, 'Deep')).toBeVisible();
  const payment = JSON.stringify({ msgtype: 'com.pexor.transfer', body: LONG });
  await write(sandbox, 'send/m.room.message/2', payment);
  const pile = JSON.stringify({ msgtype: 'm.text', body: PILE });
  await write(sandbox, 'send/m.room.message/3', pile);

  // Leaves by a full load, so the list and the chat are built again with these events already in
  // the room.
  await page.goto('/messages');
  await page.getByTestId(`chatx-conversation-${FRIENDS.roomId}`).click();
  await say(page, 'Still here');
  await expect(bubble(page, 'Still here')).toBeVisible();
});
