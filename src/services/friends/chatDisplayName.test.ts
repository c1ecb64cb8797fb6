/*
 * Checks the order in which a name is chosen (remark, nickname, username, then the first eight
 * characters of the id), with blank ones passed over, and that the handle is null when it would
 * repeat the name.
 */
import type { ChatFriend } from '@/services/api/types';

import { chatDisplayHandle, chatDisplayName, namedFriend } from './chatDisplayName';

const id = '0b7d41f2-5c3e-4a8b-9d21-6e0f3c8a7b19';

test.each([
  [{ remark: ' Mum ', nickname: 'Ann', username: 'ann' }, 'Mum', '@ann'],
  [{ remark: ' ', nickname: 'Ann', username: 'ann' }, 'Ann', '@ann'],
  [{ remark: null, nickname: 'ann', username: 'ann ' }, 'ann', null],
  [{ username: 'ann' }, 'ann', null],
  [{ nickname: '', username: null }, '0b7d41f2…', null],
])('%j is shown as %s, %s', (names, name, handle) => {
  const person = { id, ...names };
  expect([chatDisplayName(person), chatDisplayHandle(person)]).toEqual([name, handle]);
});

test('a friend without a remark is not named by an older one in their record', () => {
  // The user's record carries a remark of its own; the friendship's null has to overwrite it, or
  // 'Boss' would win over 'Ann'.
  const user = { id, remark: 'Boss', nickname: 'Ann' };
  const friend: ChatFriend = { friendshipId: '1', remark: null, user };
  expect(chatDisplayName(namedFriend(friend))).toBe('Ann');
});
