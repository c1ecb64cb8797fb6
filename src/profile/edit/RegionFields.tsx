/*
 * Draws the three region inputs of the profile form, which hold no state of their own: each shows
 * its part of `draft` and hands typed text to `change` as a one-field patch, while `faults`
 * decides about the errors.
 */
import { useTranslation } from '@/i18n';
import { FormField } from '@/ui/form/FormField';

import type { ProfileEdit } from './useProfileEdit';

/**
 * `isRegionTooLong` is one flag for province and city together, so its message stands below the
 * city even when the province is the text that is too long.
 */
export function RegionFields({ draft, change, faults }: ProfileEdit) {
  const { t } = useTranslation();
  return (
    <>
      <FormField
        testID="profile-region-country"
        label={t('profile.regionCountryCode')}
        placeholder={t('profile.regionCountryCode')}
        autoCapitalize="characters"
        autoCorrect={false}
        value={draft.regionCountryCode}
        onChangeText={(regionCountryCode) => change({ regionCountryCode })}
        error={faults.isCountryInvalid ? t('profile.regionCountryInvalid') : undefined}
      />
      <FormField
        testID="profile-region-province"
        label={t('profile.regionProvince')}
        placeholder={t('profile.regionProvince')}
        value={draft.regionProvince}
        onChangeText={(regionProvince) => change({ regionProvince })}
      />
      <FormField
        testID="profile-region-city"
        label={t('profile.regionCity')}
        placeholder={t('profile.regionCity')}
        value={draft.regionCity}
        onChangeText={(regionCity) => change({ regionCity })}
        error={faults.isRegionTooLong ? t('profile.regionTextTooLong') : undefined}
      />
    </>
  );
}
