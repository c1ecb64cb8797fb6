/*
 * Checks the plain functions behind the rows without drawing anything: days, picture sizes, the
 * menu and repeated money. `message` makes a sent text from somebody else, and the cases change
 * what matters to them.
 */
import type { ChatMessage } from '@/services/matrix';

import { messageActions } from '../menu/messageActions';
import { buildRows } from './buildRows';
import { imageDisplaySize } from './imageDisplaySize';
import { repeatedMoney } from './repeatedMoney';

const message = (change: Partial<ChatMessage>): ChatMessage => ({
  eventId: '$1',
  key: '$1',
  roomId: '!room',
  sender: '@ann',
  isMe: false,
  timestamp: 0,
  kind: 'text',
  body: 'Hi',
  status: 'sent',
  ...change,
});

test('each day stands above its first message, the newest row comes first', () => {
  // Local time, as `buildRows` splits days by the local calendar. Months count from 0, hence
  // `2026-2-1` for March below.
  const at = (day: number, hour: number, minute = 0) =>
    new Date(2026, 2, day, hour, minute).getTime();
  // The second and third lie one minute apart across midnight. The 3rd has no message and must get
  // no separator.
  const times = [at(1, 12), at(1, 23, 59), at(2, 0), at(4, 8)];
  const messages = times.map((timestamp, index) =>
    message({ timestamp, eventId: `$${index}`, key: `$${index}` }),
  );
  const rows = buildRows(messages, (timestamp) => `day ${new Date(timestamp).getDate()}`);
  expect(rows.map((row) => (row.rowKind === 'separator' ? row.label : row.id))).toEqual(
    ['day 1', '$0', '$1', 'day 2', '$2', 'day 4', '$3'].reverse(),
  );
  expect(rows.at(-1)?.id).toBe('sep-2026-2-1-$0');
});

// The tighter side sets the scale: 1600 by 1200 gives 220 / 1600 = 0.1375, so 220 by 165; 1200 by
// 1600 gives 280 / 1600 = 0.175, so 210 by 280. A text is no length, even if it looks like a
// number.
test.each([
  [undefined, 220, 220],
  [{ w: 0, h: 100 }, 220, 220],
  [{ w: '1e400' as never, h: 100 }, 220, 220],
  [{ w: 100, h: 50 }, 100, 50],
  [{ w: 1600, h: 1200 }, 220, 165],
  [{ w: 1200, h: 1600 }, 210, 280],
])('a picture of %j stands in %i by %i points', (image, width, height) => {
  expect(imageDisplaySize(image)).toEqual({ width, height });
});

const peer = { userId: 'ann' };
const group = {} as never;
const notice = { walletNoticeRef: { noticeId: '1' } };

// The last column is the actions in their order; when it is empty, the row gets no long press.
test.each<[string, Partial<ChatMessage>, object, string]>([
  ["a friend's text", {}, { peer }, 'reply copy report block'],
  ["a merchant's text", {}, {}, 'reply copy'],
  ["a member's picture", { kind: 'image' }, { group }, 'reply report'],
  ["a friend's card", { kind: 'custom' }, { peer }, 'report block'],
  ['an own text', { isMe: true }, { peer }, 'reply copy'],
  ['an own card', { isMe: true, kind: 'custom' }, { peer }, ''],
  ['a failed text', { isMe: true, status: 'failed' }, { peer }, 'copy'],
  ['a notice', notice, { peer }, 'copy report block'],
  ['a text in a room that can only be read', {}, { peer, isReadOnly: true }, ''],
])('the menu of %s', (_, change, room, expected) => {
  const shown = { isReadOnly: false, peer: null, group: null, ...room };
  expect(messageActions(message(change), shown).join(' ')).toBe(expected);
});

test('money that was told of before shows once, but nobody can take the place of the reader’s own', () => {
  const says = (key: string, sender: string, id: string, more: object = {}) =>
    message({
      ...{ key, sender, isMe: sender === '@me' },
      custom: { msgtype: 'com.pexor.transfer', content: { operation_id: id, ...more } },
    });
  // 'AB-1', 'ab1' and 'ab-1' all become `ab1`. Ann's second mention repeats her first; the own one
  // doesn't, as only Ann spoke before; Ben's does, as the own one is older. Empty ids name no
  // money.
  const messages = [
    says('first', '@ann', 'AB-1'),
    says('the same', '@ann', 'ab1'),
    says('own', '@me', 'ab-1'),
    says('after the own', '@ben', 'ab-1'),
    says('another', '@ann', 'ab-2'),
    says('nothing', '@ann', ''),
    says('nothing again', '@ann', ''),
  ];
  expect([...repeatedMoney(messages)]).toEqual(['the same', 'after the own']);
});
