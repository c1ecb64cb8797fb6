/*
 * Checks the order and the search of contacts against four made-up friends, one of whom goes by a
 * remark instead of a nickname.
 */
import type { ChatFriend } from '@/services/api/types';

import { contactsByName, findContacts } from './contacts';

/**
 * The username serves as both ids as well, so the search cases can list what they expect by
 * username.
 */
const friend = (nickname: string, username: string, remark: string | null = null): ChatFriend => ({
  friendshipId: username,
  remark,
  user: { id: username, nickname, username },
});

const contacts = contactsByName([
  friend('Zoe', 'zoe', 'Émile’s sister'),
  friend('ben', 'ben'),
  friend('Ann', 'ann'),
  friend('adam', 'a42'),
]);

test('friends stand in the order of the names that the viewer gave them', () => {
  expect(contacts.map(({ name }) => name)).toEqual(['adam', 'Ann', 'ben', 'Émile’s sister']);
});

test.each([
  [' AN ', ['ann']],
  ['@ann', ['ann']],
  ['@ben', []], // the handle says no more than the name and isn't shown
  ['zoe', ['zoe']],
  ['  ', ['a42', 'ann', 'ben', 'zoe']],
])('%j finds %j', (typed, found) => {
  expect(findContacts(contacts, typed).map(({ userId }) => userId)).toEqual(found);
});
