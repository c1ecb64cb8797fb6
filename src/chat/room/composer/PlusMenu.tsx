/*
 * Shows a grid of things to send into the room: pictures through the room's sendPicture, the rest
 * through screens opened with openRoute. The room decides which entries there are; each entry
 * carries its own action, and MenuEntry runs it after closing the composer's panels.
 */
import { Pressable, View } from 'react-native';

import { type TextKey, useTranslation } from '@/i18n';
import { openRoute } from '@/platform/navigation';
import AppIcon, { type AppIconName } from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { themedStyles, useTheme } from '@/ui/theme';

import { useRoom } from '../RoomContext';
import { useComposer } from './ComposerContext';

type Entry = { id: string; label: TextKey; icon: AppIconName; open: () => void };

export function PlusMenu() {
  const { roomId, groupId, peer, openedAs, sendPicture } = useRoom();
  // In a group this is null even if a peer is known, so transfer and gift, which need one person,
  // are left out; so are they while a one-to-one room has no peer.
  const friend = groupId === undefined ? peer : null;
  // With || an empty name falls back too, not just a missing one.
  const peerName = friend?.name || openedAs;
  const entries: Entry[] = [
    {
      ...{ id: 'photo', label: 'chatx.menuPhoto', icon: 'picture' },
      open: () => sendPicture(false),
    },
    {
      ...{ id: 'camera', label: 'chatx.menuCamera', icon: 'camera' },
      open: () => sendPicture(true),
    },
    ...(friend
      ? ([
          {
            ...{ id: 'transfer', label: 'chatx.menuTransfer', icon: 'swap' },
            // A friend without a wallet address still gets the entry; the recipient is then passed
            // on empty, beside the peerUserId.
            open: () =>
              openRoute('/transfer', {
                recipient: friend.walletAddress ?? '',
                fromChatRoomId: roomId,
                peerUserId: friend.userId,
                fromChatTitle: peerName,
              }),
          },
          {
            ...{ id: 'gift', label: 'chatx.menuGift', icon: 'bph-gift' },
            open: () =>
              openRoute('/select-gift-card', { roomId, peerUserId: friend.userId, peerName }),
          },
        ] satisfies Entry[])
      : []),
    {
      ...{ id: 'contact-card', label: 'chatx.menuContactCard', icon: 'idcard' },
      open: () => openRoute('/contact-picker', { roomId }),
    },
  ];
  const styles = useStyles();
  return (
    <View style={styles.grid}>
      {entries.map((entry) => (
        <MenuEntry key={entry.id} {...entry} />
      ))}
    </View>
  );
}

function MenuEntry({ id, label, icon, open }: Entry) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const { closePanels } = useComposer();
  return (
    <Pressable
      testID={`chatx-menu-${id}`}
      role="button"
      onPress={() => {
        // Closes first, so that no panel is left open under the screen that comes next.
        closePanels();
        open();
      }}
      style={({ pressed }) => [styles.entry, pressed && styles.pressed]}
    >
      <View style={styles.tile}>
        <AppIcon name={icon} size={24} color={colors.text} />
      </View>
      <AppText preset="caption" style={styles.label}>
        {t(label)}
      </AppText>
    </Pressable>
  );
}

/**
 * Three entries to a line: 3 × 33.33% stays just below 100%, so the third doesn't wrap. Five
 * entries make lines of three and two, a group's three make one.
 */
const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  grid: { flexDirection: 'row', flexWrap: 'wrap', paddingVertical: spacing.sm },
  entry: {
    width: '33.33%',
    minHeight: 48,
    alignItems: 'center',
    gap: spacing.xs,
    paddingVertical: spacing.sm,
  },
  pressed: { opacity: 0.6 },
  tile: {
    width: 52,
    height: 52,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.lg,
    backgroundColor: colors.surfaceMuted,
  },
  label: { color: colors.textMuted, textAlign: 'center' },
}));
