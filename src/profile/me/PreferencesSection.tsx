/*
 * Groups the rows for preferences under one header. Only the airdrop row needs the profile; the
 * others read their own settings, so they work while the profile is loading or has failed.
 */
import { useTranslation } from '@/i18n';
import { ThemedListGroup } from '@/ui/ListGroup';

import { ColorSchemeRow } from '../looks/ColorSchemeRow';
import { DisplaySizeRow } from '../looks/DisplaySizeRow';
import { LanguageRow } from '../looks/LanguageRow';
import { ThemeModeRow } from '../looks/ThemeModeRow';
import type { OwnProfile } from '../useProfileData';
import { AirdropRow } from './AirdropRow';

export function PreferencesSection({ profile }: { profile: OwnProfile }) {
  const { t } = useTranslation();
  return (
    <ThemedListGroup header={t('profile.sectionPreferences')}>
      <AirdropRow profile={profile} />
      <ThemeModeRow />
      <ColorSchemeRow />
      <DisplaySizeRow />
      <LanguageRow />
    </ThemedListGroup>
  );
}
