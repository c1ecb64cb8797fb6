/*
 * Shows groups and then friends as one list, where pressing a row sends to it at once. Both kinds
 * are first brought into the same row shape with their own `onPress`, so the list and `PickerRow`
 * need not know which is which. `targets` supplies the people, while `sharing` does the sending
 * and tells which room is being sent to.
 */
import type { ReactNode } from 'react';
import { FlatList, Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { chatDisplayName, namedFriend } from '@/services/friends';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { NavBarIconButton } from '@/ui/NavBar';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';

import { Person } from '../Person';
import { useRowStyles } from '../rowStyles';
import { NoFriends } from './NoFriends';
import { ShareAvatar } from './ShareAvatar';
import type { ShareTargets } from './useShareTargets';
import type { Sharing } from './useSharing';

type Row = {
  /**
   * Also the key in the list. The words "group" and "friend" in it keep a group and a friend with
   * the same id apart.
   */
  testID: string;
  name: string;
  /**
   * Groups put their member count here; friends leave it out.
   */
  line?: string;
  imageUrl?: string | null;
  /**
   * Compared with `sharing.sendingRoomId` to find the row that shows the spinner.
   */
  roomId: string;
  onPress: () => void;
};

type Props = { targets: ShareTargets; sharing: Sharing; alert: ReactNode; onBack: () => void };

/** All groups and friends in one list. */
export function SharePicker({ targets, sharing, alert, onBack }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const { groups, friends } = targets;

  // Groups do not wait for friends: with two groups and friends still loading, the list has two
  // rows and a spinner in its footer. The footer goes once there is at least one friend.
  const rows: Row[] = [
    ...groups.map((group) => ({
      testID: `share-picker-group-${group.id}`,
      name: group.name,
      line: t('groups.memberCount', { count: group.memberCount }),
      roomId: group.roomId,
      onPress: () => sharing.sendToGroup(group),
    })),
    ...(friends ?? []).map((friend) => ({
      testID: `share-picker-friend-${friend.user.id}`,
      name: chatDisplayName(namedFriend(friend)),
      imageUrl: friend.user.avatarUrl,
      roomId: friend.roomId,
      onPress: () => sharing.sendToFriend(friend),
    })),
  ];
  return (
    <>
      <View style={styles.header}>
        <NavBarIconButton
          testID="share-picker-back"
          accessibilityLabel={t('common.back')}
          onPress={onBack}
        >
          <AppIcon name="arrow-left" color={colors.text} />
        </NavBarIconButton>
        <AppText role="heading" preset="headline" style={styles.title}>
          {t('chatx.pickFriend')}
        </AppText>
      </View>
      {alert}
      <FlatList
        data={rows}
        keyExtractor={({ testID }) => testID}
        renderItem={({ item }) => (
          <PickerRow
            {...item}
            disabled={sharing.isBusy}
            isBusy={sharing.sendingRoomId === item.roomId}
          />
        )}
        ListFooterComponent={friends?.length ? null : <NoFriends targets={targets} />}
        style={styles.list}
      />
    </>
  );
}

/**
 * `disabled` holds for all rows while something is being sent, so a second send cannot be started
 * from the list; `isBusy` marks only the row whose room is being sent to.
 */
type RowProps = Row & { disabled: boolean; isBusy: boolean };

function PickerRow({ testID, name, line, imageUrl, onPress, disabled, isBusy }: RowProps) {
  const { colors } = useTheme();
  const styles = useRowStyles();
  return (
    <Pressable
      testID={testID}
      role="button"
      aria-busy={isBusy}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <Person name={name} handle={line} avatar={<ShareAvatar name={name} imageUrl={imageUrl} />} />
      {isBusy && <Spinner color={colors.accent} />}
    </Pressable>
  );
}

/**
 * The limit on the list's height makes a long list scroll within itself, with the header and the
 * alert staying in view above it.
 */
const useStyles = themedStyles(({ spacing }) => ({
  header: { flexDirection: 'row', alignItems: 'center', paddingHorizontal: spacing.sm },
  title: { flex: 1 },
  list: { maxHeight: 360 },
}));
