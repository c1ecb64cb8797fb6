/*
 * Shows one person as a row: picture, name, handle and the one next step that their friendship
 * allows. `FoundUser` lays out the row and hands everything but the looks on to `UserAction`,
 * which picks the buttons by status. No status is kept here: a press goes to `friendships` or
 * `onAsk`, and the row changes when the parent passes in a new `user`. So callers should pass the
 * result of `friendships.latest`, or a row won't show what was just done.
 */
import { type ReactElement, useState } from 'react';
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { openRoute } from '@/platform/navigation';
import type { ChatUserSearchResult } from '@/services/api/types';
import { chatDisplayHandle, chatDisplayName } from '@/services/friends';
import Avatar from '@/ui/Avatar';
import { AvatarPreview } from '@/ui/media/AvatarPreview';

import { Person } from '../Person';
import { PillButton } from '../PillButton';
import { useRowStyles } from '../rowStyles';
import type { Friendships } from './useFriendships';

export type UserActions = {
  user: ChatUserSearchResult;
  friendships: Friendships;
  /**
   * Only opens the dialog for a request; nothing is sent by the press itself.
   */
  onAsk: (userId: string) => void;
};

export function FoundUser({ user, ...actions }: UserActions) {
  const styles = useRowStyles();
  const { id, avatarUrl } = user;
  const name = chatDisplayName(user);
  const [isEnlarged, setEnlarged] = useState(false);
  // A tap opens the profile, a long press enlarges the picture. Without a picture the long press
  // does nothing.
  const avatar = (
    <Pressable
      testID={`friend-add-avatar-${id}`}
      role="button"
      aria-label={name}
      onPress={() => openRoute('/ledger-profile', { userId: id })}
      onLongPress={() => avatarUrl && setEnlarged(true)}
    >
      <Avatar label={name} imageUrl={avatarUrl} />
    </Pressable>
  );
  // The preview is always mounted and opens by its `url`: null keeps it shut.
  return (
    <View testID={`friend-add-result-${id}`} style={styles.row}>
      <Person name={name} handle={chatDisplayHandle(user)} avatar={avatar} />
      <UserAction user={user} {...actions} />
      <AvatarPreview
        testIDPrefix="friend-add-"
        url={isEnlarged ? avatarUrl : null}
        onClose={() => setEnlarged(false)}
      />
    </View>
  );
}

/** What can be done next about somebody; it follows how the two stand. */
export function UserAction({ user, friendships, onAsk }: UserActions): ReactElement {
  const { t } = useTranslation();
  const { id } = user;
  // Goes by person, not by button, so accepting somebody makes their reject button busy as well.
  const isBusy = friendships.isBusyWith(user);

  switch (user.friendshipStatus) {
    // Has no `onPress`: the muted look disables the button, which only tells that the request is
    // out.
    case 'PENDING_OUTGOING':
      return (
        <PillButton
          testID={`friend-add-requested-${id}`}
          look="muted"
          label={t('chatx.statusRequested')}
        />
      );
    case 'PENDING_INCOMING':
      return (
        <View style={{ flexDirection: 'row', gap: 12 }}>
          <PillButton
            testID={`friend-add-accept-${id}`}
            label={t('chatx.statusAccept')}
            isBusy={isBusy}
            onPress={() => friendships.accept(user)}
          />
          <PillButton
            testID={`friend-add-reject-${id}`}
            look="outline"
            label={t('chatx.reject')}
            isBusy={isBusy}
            onPress={() => friendships.decline(user)}
          />
        </View>
      );
    // Busy here while the room is being looked up, which may take a call to the server.
    case 'ACCEPTED':
      return (
        <PillButton
          testID={`friend-add-chat-${id}`}
          look="outline"
          label={t('chatx.statusMessage')}
          isBusy={isBusy}
          onPress={() => friendships.openChat(user)}
        />
      );
    // Takes 'NONE' and whatever status has no case above. A block is looked at only here, so a
    // pending or accepted status decides before it. Somebody blocked gets a way to their profile
    // instead of a request.
    default:
      return user.blockedByMe ? (
        <PillButton
          testID={`friend-add-blocked-${id}`}
          look="outline"
          label={t('chatx.statusBlocked')}
          onPress={() => openRoute('/user-profile', { id })}
        />
      ) : (
        <PillButton
          testID={`friend-add-send-${id}`}
          label={t('chatx.addFriend')}
          onPress={() => onAsk(id)}
        />
      );
  }
}
