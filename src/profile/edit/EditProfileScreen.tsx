/*
 * Shows the edit form once the user's own profile is ready, and in any other phase a bar with a
 * way back above ProfileMissing. The form draws its own bar, so the one here belongs to the second
 * case alone.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { useBackKey } from '@/platform/useBackKey';
import NavBar from '@/ui/NavBar';

import { ProfileMissing } from '../me/ProfileCard';
import type { OwnProfile } from '../useProfileData';
import { ProfileForm } from './ProfileForm';

type Props = { profile: OwnProfile; onClose: () => void };

export function EditProfileScreen({ profile, onClose }: Props) {
  const { t } = useTranslation();
  // Registered ahead of the choice below, so the back key closes the screen in each phase.
  useBackKey(onClose);

  return (
    <View testID="consumer-edit-profile-screen" style={{ flex: 1 }}>
      {profile.phase === 'ready' ? (
        <ProfileForm profile={profile} shown={profile.data} onClose={onClose} />
      ) : (
        <>
          <NavBar title={t('profile.editProfileTitle')} onBack={onClose} />
          <ProfileMissing profile={profile} />
        </>
      )}
    </View>
  );
}
