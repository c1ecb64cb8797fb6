/*
 * Pins down how typed profile fields are judged, cleaned for saving and first filled in. Each case
 * changes a valid draft in one or two places. The fault table merges its expectation over `none`,
 * so a case also fails when a fault it doesn't name turns up.
 */
import { draftOf, findFaults, type ProfileDraft, toSave } from './profileDraft';

const draft = (changes: Partial<ProfileDraft>): ProfileDraft => ({
  nickname: 'Ada',
  avatarUrl: '',
  coverUrl: '',
  bio: '',
  location: '',
  regionCountryCode: '',
  regionProvince: '',
  regionCity: '',
  ...changes,
});

const none = { isNicknameMissing: false, isCountryInvalid: false, isRegionTooLong: false };

// The 17 blanks would trim to a valid empty code, and the 161 characters to a single x; both fail
// only because the raw text is measured too.
test.each<[string, Partial<ProfileDraft>, Partial<typeof none>]>([
  ['nothing but a name', {}, {}],
  ['a blank name', { nickname: '  ' }, { isNicknameMissing: true }],
  ['a small country code', { regionCountryCode: ' ca ' }, {}],
  ['a full-width country code', { regionCountryCode: 'ｃａ' }, {}],
  ['three letters', { regionCountryCode: 'CAN' }, { isCountryInvalid: true }],
  ['a digit', { regionCountryCode: 'C1' }, { isCountryInvalid: true }],
  ['17 blanks', { regionCountryCode: ' '.repeat(17) }, { isCountryInvalid: true }],
  ['80 letters', { regionProvince: 'x'.repeat(80) }, {}],
  ['81 letters', { regionCity: 'x'.repeat(81) }, { isRegionTooLong: true }],
  ['161 typed', { regionProvince: 'x'.padEnd(161) }, { isRegionTooLong: true }],
])('%s', (_title, changes, faults) => {
  expect(findFaults(draft(changes))).toEqual({ ...none, ...faults });
});

test('saves what the server keeps, not what was typed', () => {
  // The city begins with an ideographic space, which NFKC turns into a plain one, so that `trim`
  // takes it away along with the blank at the end.
  const typed = draft({ nickname: ' Ada ', regionCountryCode: 'ｃａ', regionCity: '　Ｏttawa ' });
  expect(toSave(typed)).toEqual(
    draft({ nickname: 'Ada', regionCountryCode: 'CA', regionCity: 'Ottawa' }),
  );
});

test('somebody without a nickname starts from the id', () => {
  const profile = { ...draft({ nickname: '' }), id: 'ada1', email: null, locale: 'en' };
  expect(draftOf({ ...profile, receiveAirdrops: true }).nickname).toBe('ada1');
});
