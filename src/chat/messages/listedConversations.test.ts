/*
 * Checks the pure functions behind the list: which rooms a search keeps, how the directory copes
 * with incomplete answers, and which text the notice centre picks. Rooms are built by a small
 * helper, and the translator returns its key, so the expected texts contain translation keys.
 */
import type { Translate } from '@/i18n';
import type { ChatFriend, ConsumerNotice } from '@/services/api/types';
import type { ConversationSummary } from '@/services/matrix';

import { listedConversations, roomDirectory } from './listedConversations';
import { noticeCentre } from './noticeCentre';

/**
 * An ordinary room that has been read. The overrides are spread last, so each test names only what
 * matters to it.
 */
const room = (roomId: string, more: Partial<ConversationSummary> = {}): ConversationSummary => ({
  roomId,
  title: `Room ${roomId}`,
  lastMessage: 'Hello',
  lastKind: 'text',
  lastTimestamp: 1,
  unreadCount: 0,
  isSystem: false,
  isNoticeMirror: false,
  ...more,
});
/**
 * Because keys stand in for words, a search for sendfailed can match chatx.sendFailed once that is
 * in lower case.
 */
const keyOf = ((key: string) => key) as Translate;

test('a search looks at every name of a friend, at the last message and at what the server found', () => {
  const user = { id: 'u', nickname: 'Robert', username: 'bob_t' };
  const { friends } = roomDirectory(
    [{ friendshipId: 'f', roomId: '1', remark: 'Uncle', user }],
    [],
  );
  // Room 1 fits through its friend's names and room 2 through its last message. The bot's room has
  // a fitting title but must stay out. The last three differ in kind and in failure, which changes
  // how their rows read.
  const rooms = [
    room('1'),
    room('2', { lastMessage: 'Uncle Sam?' }),
    room('3'),
    room('bot', { isNoticeMirror: true, title: 'Uncle' }),
    room('paid', { lastMessage: '[转账] 5.00 TEA', lastKind: 'custom' }),
    room('unsent', { lastMessage: 'Are you there?', hasFailed: true }),
    room('pretends', { lastMessage: '[转账] 5.00 TEA' }),
  ];
  // Queries are written in lower case because listedConversations lowers the texts but not the
  // query.
  const search = (query: string, found = new Map<string, string>()) =>
    listedConversations(rooms, 'notices', { query, found, friends }, keyOf).map(
      ({ roomId }) => roomId,
    );
  expect(search('uncle')).toEqual(['1', '2']);
  expect(search('bob_')).toEqual(['1']);
  expect(search('robert')).toEqual(['1']);
  // Nothing in room 3 contains xyz; only its entry in the found map lets it in.
  expect(search('xyz', new Map([['3', 'an old xyz']]))).toEqual(['3']);
  expect(search('transfer')).toEqual(['paid']); // as its row reads
  expect(search('sendfailed')).toEqual(['unsent']);
  expect(search('tea')).toEqual(['paid', 'pretends']);
  // An empty query keeps the given order and drops only the bot's room.
  expect(search('')).toEqual(['1', '2', '3', 'paid', 'unsent', 'pretends']);
});

test('a friend without a person and a merchant’s room without the merchant spoil nobody’s row', () => {
  // The casts let through answers that lack a part their types promise.
  const odd = { friendshipId: 'f', roomId: '1', remark: 'Uncle' } as ChatFriend;
  const user = { id: 'u', nickname: 'Robert', username: 'bob_t' };
  const nameless = { roomId: '3' } as Parameters<typeof roomDirectory>[1][number];
  const directory = roomDirectory(
    [odd, { friendshipId: 'g', roomId: '2', remark: '', user }],
    [nameless],
  );
  // The friend without a user is left out, so room 1 falls back to its own title.
  expect([...directory.friends.keys()]).toEqual(['2']);
  // The room stays in the map with an empty logo, because being a key there is what marks it as a
  // merchant's.
  expect([...directory.merchantLogos]).toEqual([['3', '']]);
});

test('the notice centre shows what came later, and of two at once the notice', () => {
  const lastNotice = {
    kind: 'ACTIVITY',
    businessAction: 'REDEMPTION',
    amountCents: '150',
    direction: 'OUT',
    merchant: { name: 'Café' },
    tokenSymbol: 'TEA',
    occurredAt: '2026-01-01T00:00:00.000Z',
  } as ConsumerNotice;
  const at = Date.parse(lastNotice.occurredAt);
  const textAfter = (lastTimestamp: number) =>
    noticeCentre(
      {
        summary: { available: true, unreadCount: 0, lastNotice },
        conversations: [room('n', { isSystem: true, lastTimestamp })],
        noticeRoomId: 'n',
      },
      keyOf,
    ).text;
  // At equal times the notice wins, as the comparison is >=. The 150 cents going out read as −1.5.
  expect(textAfter(at)).toBe('walletNotices.actions.redemption · Café · TEA · −1.5');
  // One millisecond later the bot's message is the newer one.
  expect(textAfter(at + 1)).toBe('Hello');
});
