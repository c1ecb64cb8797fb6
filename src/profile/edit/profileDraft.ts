/*
 * Turns a stored profile into editable text, judges that text and cleans it for saving. `draftOf`
 * fills the form, `findFaults` runs on what is typed, and `toSave` builds what is sent. The last
 * two share the same normalizing helpers, so a region text is judged in the form in which it would
 * be saved.
 */
import type { ConsumerProfile } from '@/services/api/types';

import { displayName } from '../displayName';

/** What the form edits, as typed. */
export type ProfileDraft = Pick<
  ConsumerProfile,
  | 'nickname'
  | 'avatarUrl'
  | 'coverUrl'
  | 'bio'
  | 'location'
  | 'regionCountryCode'
  | 'regionProvince'
  | 'regionCity'
>;

export const MAX_LOCATION_LENGTH = 120;
/**
 * The typed limits apply to the raw text, blanks included; `MAX_REGION_LENGTH` applies to what is
 * left after normalizing.
 */
const MAX_TYPED_COUNTRY_LENGTH = 16;
const MAX_TYPED_REGION_LENGTH = 160;
const MAX_REGION_LENGTH = 80;

/**
 * Missing values become empty strings, so every field of the draft is a string.
 */
export const draftOf = (profile: ConsumerProfile): ProfileDraft => ({
  nickname: displayName(profile),
  avatarUrl: profile.avatarUrl || '',
  coverUrl: profile.coverUrl || '',
  bio: profile.bio || '',
  location: profile.location || '',
  regionCountryCode: profile.regionCountryCode || '',
  regionProvince: profile.regionProvince || '',
  regionCity: profile.regionCity || '',
});

/** Full-width letters and digits, as Chinese keyboards write them, become plain ones. */
export const normalizedRegionText = (text: string) => text.normalize('NFKC').trim();

const countryCodeOf = (typed: string) => normalizedRegionText(typed).toUpperCase();

/**
 * The raw length comes first, so an overlong text is turned down before it is normalized.
 */
const isRegionTooLong = (typed: string) =>
  typed.length > MAX_TYPED_REGION_LENGTH || normalizedRegionText(typed).length > MAX_REGION_LENGTH;

/**
 * An empty country code is no fault, since the pattern makes both letters optional as a pair: ' ca
 * ' passes as CA, 'C1' doesn't.
 */
export function findFaults(draft: ProfileDraft) {
  const { nickname, regionCountryCode, regionProvince, regionCity } = draft;
  return {
    isNicknameMissing: nickname.trim() === '',
    isCountryInvalid:
      regionCountryCode.length > MAX_TYPED_COUNTRY_LENGTH ||
      !/^([A-Z]{2})?$/.test(countryCodeOf(regionCountryCode)),
    isRegionTooLong: isRegionTooLong(regionProvince) || isRegionTooLong(regionCity),
  };
}

/** All fields, changed or not; an empty one is cleared. */
export const toSave = (draft: ProfileDraft): ProfileDraft => ({
  nickname: draft.nickname.trim(),
  avatarUrl: draft.avatarUrl.trim(),
  coverUrl: draft.coverUrl.trim(),
  bio: draft.bio.trim(),
  location: draft.location.trim(),
  regionCountryCode: countryCodeOf(draft.regionCountryCode),
  regionProvince: normalizedRegionText(draft.regionProvince),
  regionCity: normalizedRegionText(draft.regionCity),
});
