/*
 * Draws the two sideways scrolling rows of chat targets, one for groups and one for friends. Both
 * read the loaded lists from `targets` and hand a press to `sharing`, which sends and reports back
 * through `isBusy` and `sendingRoomId`. While something is being sent every tile is disabled, and
 * the tile whose room matches shows the spinner. The friends' row ends with a tile that leads to
 * the complete list.
 */
import type { ReactNode } from 'react';
import { ScrollView, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { chatDisplayName, namedFriend } from '@/services/friends';
import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';

import { NoFriends } from './NoFriends';
import { ShareAvatar } from './ShareAvatar';
import { ShareTile } from './ShareTile';
import type { ShareTargets } from './useShareTargets';
import type { Sharing } from './useSharing';

/**
 * Caps the row, not the choice: with eight friends the first six get tiles and the other two are
 * reached through the "+" tile. That tile also stands there when there are fewer than six.
 */
const FRIENDS_SHOWN = 6;

type Props = { targets: ShareTargets; sharing: Sharing };

export function GroupStrip({ targets, sharing }: Props) {
  const { t } = useTranslation();
  // The list is also empty while groups are loading, when they failed to load and when the server
  // has them turned off, so the row stays away in each of these cases.
  if (targets.groups.length === 0) return null;
  return (
    <Strip>
      {targets.groups.map((group) => (
        <ShareTile
          key={group.id}
          testID={`share-group-${group.id}`}
          label={group.name}
          spokenLabel={`${t('groups.title')} ${group.name}`}
          picture={<ShareAvatar name={group.name} />}
          disabled={sharing.isBusy}
          isBusy={sharing.sendingRoomId === group.roomId}
          onPress={() => sharing.sendToGroup(group)}
        />
      ))}
    </Strip>
  );
}

/** The friends that something is most likely meant for, and the way to all the others. */
export function FriendStrip({ targets, sharing, onMore }: Props & { onMore: () => void }) {
  const { t } = useTranslation();
  const styles = useStyles();
  // Friends that are still missing and a list that is empty both end here. NoFriends gets all of
  // `targets`, which also tells whether loading has failed.
  if (!targets.friends?.length) return <NoFriends targets={targets} />;
  return (
    <Strip>
      {targets.friends.slice(0, FRIENDS_SHOWN).map((friend) => {
        // The name is worked out once, so that the label and the avatar agree.
        const name = chatDisplayName(namedFriend(friend));
        return (
          <ShareTile
            key={friend.user.id}
            testID={`share-friend-${friend.user.id}`}
            label={name}
            picture={<ShareAvatar name={name} imageUrl={friend.user.avatarUrl} />}
            disabled={sharing.isBusy}
            isBusy={sharing.sendingRoomId === friend.roomId}
            onPress={() => sharing.sendToFriend(friend)}
          />
        );
      })}
      <ShareTile
        testID="share-friend-more"
        label={t('share.moreFriends')}
        picture={
          <View style={styles.more}>
            <AppText preset="title3" style={styles.plus}>
              +
            </AppText>
          </View>
        }
        disabled={sharing.isBusy}
        onPress={onMore}
      />
    </Strip>
  );
}

const Strip = ({ children }: { children: ReactNode }) => (
  <ScrollView
    horizontal
    showsHorizontalScrollIndicator={false}
    contentContainerStyle={{ paddingHorizontal: 16 }}
  >
    {children}
  </ScrollView>
);

const useStyles = themedStyles(({ colors }) => ({
  more: {
    width: 48,
    height: 48,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 24,
    borderWidth: 1.5,
    borderStyle: 'dashed',
    borderColor: colors.borderStrong,
  },
  plus: { color: colors.textMuted },
}));
