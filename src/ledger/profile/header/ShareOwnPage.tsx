/*
 * Puts a share button on the cover and keeps the open state of the panel that it raises. The panel
 * stays mounted while closed and gets its content from the current profile at each render.
 */
import { useState } from 'react';

import { useTranslation } from '@/i18n';
import type { LedgerUserProfile } from '@/services/api/types';
import { SharePanel } from '@/social/public/SharePanel';
import AppIcon from '@/ui/AppIcon';

import { CoverButton } from './ProfileCover';
import { profileTitle } from './profileNames';

/** Sends one's own page to others. */
export function ShareOwnPage({ profile }: { profile: LedgerUserProfile }) {
  const { t } = useTranslation();
  const [isOpen, setOpen] = useState(false);
  const { id, avatarUrl, bio, stats } = profile;
  const { friendCount, postCount, tokenTypeCount } = stats ?? {};
  // Only null and undefined fail here, so a count of 0 is shared. Should one of the three be
  // absent, all are left out rather than shown in part.
  const isCounted = friendCount != null && postCount != null && tokenTypeCount != null;
  return (
    <>
      <CoverButton testID="profile-share" label={t('share.title')} onPress={() => setOpen(true)}>
        <AppIcon name="share" color="#fff" />
      </CoverButton>
      <SharePanel
        visible={isOpen}
        onClose={() => setOpen(false)}
        content={{
          kind: 'profile',
          id,
          title: profileTitle(profile),
          imageUrl: avatarUrl || undefined,
          description: bio || undefined,
          stats: isCounted ? { friendCount, postCount, tokenTypeCount } : undefined,
        }}
      />
    </>
  );
}
