/*
 * Picks one button, or none, from how the user and the person in the profile stand, and carries
 * out what it offers. To write, it finds the room first and then has the dialog object open the
 * chat. To ask, it sends the request, tells the outcome and has the profile read again, from which
 * the next button follows. Both ways share one action for their busy state.
 */
import { useTranslation } from '@/i18n';
import { useAction } from '@/loading/useAction';
import { openRoute } from '@/platform/navigation';
import { chatDisplayName } from '@/services/friends';
import { PrimaryButton } from '@/ui/Button';

import { askToBeFriends } from '../public/changePeople';
import { findRoomWith } from '../findRoomWith';
import type { ProfileActions } from './ProfileActions';

/** The next step with somebody: to write to a friend, or to become one. */
export function PrimaryAction({ profile, dialog, onChanged }: ProfileActions) {
  const { t } = useTranslation();
  const action = useAction();
  const { id, username, friendshipStatus, isSelf, blockedByMe } = profile;

  const openChat = () =>
    action.run(
      () => findRoomWith(profile),
      (roomId) => dialog.openChat(roomId, chatDisplayName(profile)),
      dialog.sayFailed,
    );

  const ask = () =>
    action.run(
      () => askToBeFriends(username || id, { source: 'CARD' }),
      (status) => {
        // ACCEPTED means that the two are friends already, with no request left to wait for.
        const isRestored = status === 'ACCEPTED';
        dialog.show('', t(isRestored ? 'chatx.profileFriendRestored' : 'chatx.profileRequestSent'));
        void onChanged();
      },
      () => {
        dialog.sayFailed();
        void onChanged(); // the request may have arrived
      },
    );

  // Comes before the switch because it outweighs any friendship status: a blocked friend gets no
  // button either.
  if (isSelf || blockedByMe) return null;
  switch (friendshipStatus) {
    case 'ACCEPTED':
      return (
        <PrimaryButton
          testID="profile-send-message"
          label={t('chatx.profileSendMessage')}
          loading={action.isBusy}
          onPress={openChat}
        />
      );
    case 'PENDING_OUTGOING':
      return (
        <PrimaryButton
          disabled
          label={t('chatx.profilePendingOutgoing')}
          style={{ opacity: 0.45 }}
        />
      );
    case 'PENDING_INCOMING':
      return (
        <PrimaryButton
          testID="profile-pending-incoming"
          label={t('chatx.profilePendingIncoming')}
          onPress={() => openRoute('/friend-requests')}
        />
      );
    // Catches each status not named above, so a new one would offer the request until it gets a
    // case.
    default:
      return (
        <PrimaryButton
          testID="profile-add-friend"
          label={t('chatx.profileAddFriend')}
          loading={action.isBusy}
          onPress={ask}
        />
      );
  }
}
