/*
 * Checks the way from raw records to the rows of a page: `readProfileItem` settles the kind or
 * refuses the record, then `profileRows` merges traces of one Token and drops what the viewer
 * shouldn't see. Items are listed newest first, as the merging keeps the first of each group.
 */
import type { LedgerTrace } from '@/services/api/types';

import { profileRows } from './profileRows';
import { type ProfileItem, readProfileItem } from './readProfileItem';

// The order of the field checks matters: the record with both `availability` and `favorite` has to
// come out as a favourite.
test.each([
  ['a post', { id: '1', text: '' }, 'post'],
  ['a trace', { id: '1', title: 'Coffee', text: 'x' }, 'trace'],
  ['news of a favourite', { id: '1', favorite: {}, title: 'x' }, 'favorite-activity'],
  ['a favourite', { id: '1', availability: 'UNAVAILABLE', favorite: {} }, 'favorite'],
  ['a trace without a title', { id: '1', title: null, text: 'x' }, undefined],
  ['news of nothing', { id: '1', favorite: null }, undefined],
  ['a favourite in an unknown state', { id: '1', availability: 'MAYBE' }, undefined],
  ['a record without an id', { text: 'x' }, undefined],
  ['nothing', null, undefined],
])('%s is told by its fields', (_case, record, kind) => {
  expect(readProfileItem(record)?.kind).toBe(kind);
});

/**
 * User and issuer are the same by default, so address and family alone decide the grouping unless
 * `more` says otherwise. The cast lets the record leave out fields that grouping doesn't read.
 */
function trace(id: string, address: string, family?: string, more: Partial<LedgerTrace> = {}) {
  const token = { address, issuer: { id: 'cafe' }, logicalTokenId: family };
  const record = { id, userId: 'bob', title: '', type: 'CONSUME', amount: '1', token, ...more };
  return { kind: 'trace', record } as unknown as ProfileItem;
}

// In the third case trace 2 ties 0xa to family `f`. Trace 1 takes that key too, trace 3 shares it
// through 0xb, and only 1 is left.
test.each([
  ['one Token', [trace('1', '0xA'), trace('2', '0xa'), trace('3', '0xb')], ['1', '3']],
  ['addresses of one Token', [trace('1', '0xa', 'f'), trace('2', '0xb', 'f')], ['1']],
  [
    'a Token whose newest trace does not name its family',
    [trace('1', '0xa'), trace('2', '0xa', 'f'), trace('3', '0xb', 'f')],
    ['1'],
  ],
  ['hidden amounts', [trace('1', '0xa'), trace('2', '0xa', 'f', { amount: null })], ['1', '2']],
  ['different people', [trace('1', '0xa'), trace('2', '0xa', '', { userId: 'eve' })], ['1', '2']],
])('traces of %s share a row where they are about the same', (_case, items, expected) => {
  expect(profileRows(items, false).map(({ item }) => item.record.id)).toEqual(expected);
});

test('the row of a Token stays when something newer happens to it', () => {
  const [before] = profileRows([trace('1', '0xa')], true);
  const [after] = profileRows([trace('2', '0xa'), trace('1', '0xa')], true);
  expect(after!.key).toBe(before!.key);
});

test('a favourite that is gone shows only to the person who saved it', () => {
  const gone = readProfileItem({ id: '1', availability: 'UNAVAILABLE' })!;
  expect(profileRows([gone], false)).toEqual([]);
  expect(profileRows([gone], true)).toHaveLength(1);
});
