/*
 * Shows which name and initials a profile gets: the nickname, else the id, and 'T' where trimming
 * leaves no letters.
 */
import { displayName, initialsOf } from './displayName';

test.each([
  [{ id: 'ada1', nickname: 'Ada Lovelace' }, 'Ada Lovelace', 'AD'],
  [{ id: 'ada1', nickname: '' }, 'ada1', 'AD'],
  [{ id: 'ada1', nickname: '  ' }, '  ', 'T'],
  [{ id: '', nickname: '' }, '', 'T'],
  [{ id: 'ada1', nickname: '🦊x' }, '🦊x', '🦊X'],
])('%o is shown as "%s" or %s', (profile, name, initials) => {
  expect(displayName(profile)).toBe(name);
  expect(initialsOf(profile)).toBe(initials);
});
