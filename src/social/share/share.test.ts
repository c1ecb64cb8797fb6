/*
 * Checks the parts of sharing that need no screen: the texts and links for other apps, the stored
 * list of recent rooms and the order of friends. The room tests go through `plainStore` under one
 * key, so each of them writes its own starting value first.
 */
import { plainStore } from '@/platform/plainStore';

import { deepLinkFor, type ShareContent } from '../public/shareContent';
import { orderFriends, type ReachableFriend } from './orderFriends';
import { pushRecent, readRecents } from './recentRooms';
import { sharedText } from './sharedText';

test.each<[Partial<ShareContent>, { message: string; title?: string }]>([
  [
    { kind: 'merchant', title: 'Cafe', description: 'Coffee' },
    { message: 'https://api.test/v1/share/merchant/a%2Fb' },
  ],
  [
    { kind: 'token', title: 'Gift', description: 'Cafe' },
    {
      title: 'Gift From Cafe',
      message: 'Gift From Cafe\ntavrin\nhttps://api.test/v1/share/token/a%2Fb',
    },
  ],
  [
    { kind: 'profile', title: 'Ada', description: 'Likes tea' },
    {
      title: 'Ada',
      message: 'Ada\nLikes tea\ntavrin\nhttps://api.test/v1/share/profile/a%2Fb',
    },
  ],
])('tells other apps of %j', (content, shared) => {
  // The slash in the id must come out as `%2F`, or it would split the path of the link. The base
  // address ends with a slash to show that it isn't doubled.
  const whole = { kind: 'post', id: 'a/b', title: '', ...content } as const;
  expect(sharedText(whole, 'https://api.test/v1/')).toEqual(shared);
});

test('an id with signs of its own stays within the link', () => {
  expect(deepLinkFor({ kind: 'post', id: 'a&b=c' })).toBe('pexor://ledger?post=a%26b%3Dc');
});

describe('recent rooms', () => {
  const key = 'rooms';
  const many = Array.from({ length: 25 }, (_, at) => `!${at}`);

  // The third row mixes a valid id with one lacking the "!", a number, a duplicate and an id of
  // 1025 characters, one over the limit.
  test.each([
    ['what is no list', '{"a":1}', []],
    ['what is no JSON', 'rooms?', []],
    ['what is no room', JSON.stringify(['!a', 'b', 7, '!a', `!${'x'.repeat(1024)}`]), ['!a']],
    ['what is too much', JSON.stringify(many), many.slice(0, 20)],
  ])('leave out %s', async (_, stored, rooms) => {
    await plainStore.setItem(key, stored);
    expect(await readRecents(key)).toEqual(rooms);
  });

  test('quick ones all stay, the latest first and each once', async () => {
    await plainStore.setItem(key, JSON.stringify(['!a', '!b', '!c']));
    // Started together, the pushes still run in call order. From a, b, c the list becomes c, a, b,
    // then d, c, a, b, and finally a, d, c, b. Without the queue all three could read the same old
    // list, and the last write would win.
    await Promise.all([pushRecent(key, '!c'), pushRecent(key, '!d'), pushRecent(key, '!a')]);
    expect(await readRecents(key)).toEqual(['!a', '!d', '!c', '!b']);
  });
});

test('friends stand by the last share, then by the last word, then as the server has them', () => {
  const friends = ['!quiet', '!still', '!old', '!new', '!second', '!first'].map(
    (roomId) => ({ roomId }) as ReachableFriend,
  );
  const activity = new Map([
    ['!old', 1],
    ['!new', 2],
    ['!second', 9],
  ]);
  // The ranks are 0 for "!first", 2 for "!second" and 3 for everyone not listed; "!gone" matches
  // no friend and merely uses up rank 1. Among the threes, activity 2 comes before 1, and the two
  // without activity keep their given order because the sort is stable.
  const ordered = orderFriends(friends, ['!first', '!gone', '!second'], activity);
  expect(ordered.map(({ roomId }) => roomId)).toEqual([
    '!first',
    '!second',
    '!new',
    '!old',
    '!quiet',
    '!still',
  ]);
});
