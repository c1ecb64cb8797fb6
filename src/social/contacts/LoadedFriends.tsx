/*
 * Chooses between a loading page, the friends and a failure card with a retry, for the screens
 * that need the friend list.
 */
import type { ReactElement } from 'react';

import { useTranslation } from '@/i18n';
import type { ChatFriend } from '@/services/api/types';
import { LoadingPage } from '@/ui/LoadingPage';
import { FailureCard } from '@/ui/NoteCard';

import type { Friends } from './useFriends';

type Props = {
  friends: Friends;
  retryTestID: string;
  /**
   * A function, so that the content is built only with data at hand.
   */
  children: (friends: ChatFriend[]) => ReactElement;
};

/** The friends, unless the last look at them failed: an old list would hide that. */
export function LoadedFriends({ friends, retryTestID, children }: Props) {
  const { t } = useTranslation();
  if (friends.phase === 'loading') return <LoadingPage />;
  // After a failed refresh the phase can still be 'ready', with the error beside the data, so the
  // phase alone is not enough.
  if (friends.phase === 'ready' && friends.refreshError === undefined)
    return children(friends.data);
  return (
    <FailureCard
      message={t('chatx.contactsLoadError')}
      testID={retryTestID}
      onRetry={friends.reload}
    />
  );
}
