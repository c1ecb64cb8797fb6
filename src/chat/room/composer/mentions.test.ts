/*
 * Pins down the way of a mention, from the "@" typed to the user ids found in the text, and the
 * check for refused words. The functions take plain values, so tables and one small group are
 * enough.
 */
import type { ChatGroup, ChatGroupMember } from '@/services/api/types';

import { containsBlockedContent } from './blockedWords';
import {
  findTypedAt,
  hasMemberMention,
  insertMentions,
  mentionCandidates,
  mentionedUserIds,
} from './mentions';

// In the pasted row the new stretch begins at 3 and its last "@" is 9 further on: 3 + 9 = 12. Rows
// with null put in no "@", though one may already stand there.
test.each([
  ['', '@', 0],
  ['Hi ', 'Hi @', 3],
  ['Hi all', 'Hi @all', 3],
  ['@', '@@', 1],
  ['Hi ', 'Hi @ann and @bob', 12], // pasted
  ['Hi @', 'Hi @b', null],
  ['Hi @b', 'Hi @', null],
  ['a@b', 'ab', null],
])('changing %j to %j types an "@" at %s', (before, after, at) => {
  expect(findTypedAt(before, after)).toBe(at);
});

test.each([
  ['@Ann', true],
  ['Hi @Ann, hello', true],
  ['你好\u3000@Ann。', true],
  ['@Anna and @Ann！', true],
  ['@Anna', false],
  ['mail@Ann', false],
  ['@ann', false],
])('%j mentions Ann: %s', (text, expected) => {
  expect(hasMemberMention(text, 'Ann')).toBe(expected);
});

const member = (name: string, change: Partial<ChatGroupMember> = {}): ChatGroupMember => ({
  key: `user:${name}`,
  id: name,
  kind: 'USER',
  matrixUserId: `@${name}`,
  name,
  role: 'MEMBER',
  membership: 'JOINED',
  inviteExpired: false,
  ...change,
});
/**
 * The second Ann has another key but the same matrixUserId, so she counts as the same person; Tea
 * has none and is told apart by kind and id.
 */
const group = {
  members: [
    member('Me'),
    member('Bob'),
    member('Ann'),
    member('Ann', { key: 'again' }),
    member('Eve', { membership: 'INVITED' }),
    member('Tea', { kind: 'MERCHANT', matrixUserId: null }),
  ],
} as ChatGroup;

test('everybody else who has joined can be mentioned, each once', () => {
  const names = mentionCandidates(group, 'Me').map(({ key }) => key);
  expect(names).toEqual(['user:Ann', 'user:Bob', 'user:Tea']);
  expect(mentionCandidates(null, 'Me')).toEqual([]);
});

test('picked names take the place of the "@", as long as it stands there', () => {
  expect(insertMentions('Hi @!', 3, ['Ann', 'Bob'])).toBe('Hi @Ann @Bob !');
  expect(insertMentions('Hi!', 3, ['Ann'])).toBe('Hi!');
});

// Bob stands there without an "@", Eve is only invited and Me was not picked, so Ann alone is
// left.
test('only people who were picked, have joined and still stand in the text are mentioned', () => {
  const picked = ['@Ann', '@Bob', '@Eve'];
  expect(mentionedUserIds(group, picked, '@Ann @Eve @Me and Bob')).toEqual(['@Ann']);
});

test.each([
  ['What a CRAP game', true],
  ['Scrap that', true],
  ['他妈的', true],
  ['What a lovely game', false],
])('%j is refused: %s', (text, expected) => {
  expect(containsBlockedContent(text)).toBe(expected);
});
