import { useState } from 'react';

import { goBack } from '@/platform/navigation';
import { useTextParameters } from '@/platform/useTextParameters';

import { EditProfileScreen } from './edit/EditProfileScreen';
import { MeTab } from './me/MeTab';
import { useProfileData } from './useProfileData';

/** The Me tab, and the form that it turns into. The form can also be opened as a page of its own. */
export function ProfileScreen() {
  const opensForm = useTextParameters<'/edit-profile'>().edit === '1';
  const [isEditing, setEditing] = useState(opensForm);
  const profile = useProfileData();

  if (!isEditing) return <MeTab profile={profile} onEdit={() => setEditing(true)} />;
  return (
    <EditProfileScreen profile={profile} onClose={opensForm ? goBack : () => setEditing(false)} />
  );
}
