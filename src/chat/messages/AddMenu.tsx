/*
 * Shows a small menu card over the window, each entry of which leads to another route. The entries
 * are plain data, built on each render from hasGroups and the two counts, and one loop turns them
 * into rows with an icon, a translated label and, where given, a badge. The parent owns the
 * visibility: a press on an entry or on the backdrop, or a request to close, is reported through
 * onClose.
 */
import { Pressable, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { type TextKey, useTranslation } from '@/i18n';
import { openRoute } from '@/platform/navigation';
import type { Route } from '@/platform/routes';
import AdaptiveModal from '@/ui/AdaptiveModal';
import AppIcon, { type AppIconName } from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { appWindowGeometry } from '@/ui/AppWindow';
import { Backdrop } from '@/ui/Backdrop';
import { themedStyles, useTheme } from '@/ui/theme';
import { minTouchTarget } from '@/ui/touchTarget';

import { CountBadge } from '@/ui/CountBadge';

type Entry = {
  /**
   * Also the React key of the row, so it must be unique among the entries.
   */
  testID: string;
  icon: AppIconName;
  label: TextKey;
  route: Route;
  /**
   * Left out for entries that have nothing to count. A count of 0 is still handed to CountBadge.
   */
  badge?: { testID: string; count: number };
};

type Props = {
  visible: boolean;
  onClose: () => void;
  hasGroups: boolean;
  groupInvitations: number;
  friendRequests: number;
};

/** The ways to new people and groups, under the button that opens it. */
export function AddMenu({ visible, onClose, ...newcomers }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  // The right inset is added to the gutter and a fixed 12. With a gutter of 100 and no inset, the
  // card ends 112 from the right edge of the window.
  const { top, right } = useSafeAreaInsets();
  // The menu lies over the whole window, the button in the app's column of it.
  const { gutter } = appWindowGeometry(useWindowDimensions().width);
  const groups: Entry = {
    testID: 'chatx-menu-groups',
    icon: 'messages',
    label: 'groups.title',
    route: '/chat-groups',
    badge: { testID: 'chatx-menu-group-invites-badge', count: newcomers.groupInvitations },
  };
  // Five entries with groups and four without. Their order here is their order in the menu.
  const entries: Entry[] = [
    ...(newcomers.hasGroups ? [groups] : []),
    {
      testID: 'chatx-menu-add-friend',
      icon: 'person-add',
      label: 'chatx.addFriend',
      route: '/friend-add',
    },
    {
      testID: 'chatx-menu-friend-requests',
      icon: 'mail',
      label: 'chatx.friendRequests',
      route: '/friend-requests',
      badge: { testID: 'chatx-menu-friend-requests-badge', count: newcomers.friendRequests },
    },
    { testID: 'chatx-menu-scan', icon: 'scan', label: 'home.scan', route: '/chat-scan' },
    { testID: 'chatx-menu-my-card', icon: 'qr-code', label: 'chatx.myCard', route: '/my-qr-card' },
  ];

  return (
    <AdaptiveModal
      transparent
      visible={visible}
      onRequestClose={onClose}
      aria-label={t('chatx.addFriend')}
    >
      <View style={[styles.card, { top: top + 52, right: gutter + right + 12 }]}>
        {entries.map(({ testID, icon, label, route, badge }) => (
          <Pressable
            key={testID}
            testID={testID}
            role="button"
            onPress={() => {
              // The menu closes first: visible belongs to the parent, and nothing here would hide
              // the card once the route has changed.
              onClose();
              openRoute(route);
            }}
            style={({ pressed }) => [styles.entry, pressed && styles.pressed]}
          >
            <AppIcon name={icon} size={20} color={colors.text} />
            <AppText style={styles.label}>{t(label)}</AppText>
            {badge && <CountBadge {...badge} />}
          </Pressable>
        ))}
      </View>
      <Backdrop isClear onPress={onClose} />
    </AdaptiveModal>
  );
}

/**
 * The card comes before the backdrop in the tree. Without its zIndex the backdrop, drawn later,
 * would lie over it and take its presses.
 */
const useStyles = themedStyles(({ colors, radius, shadow, spacing }) => ({
  card: {
    position: 'absolute',
    zIndex: 1,
    minWidth: 220,
    maxWidth: 320,
    paddingVertical: spacing.sm,
    borderRadius: radius.lg,
    backgroundColor: colors.surface,
    ...shadow.float,
  },
  entry: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    minHeight: minTouchTarget(),
    paddingHorizontal: spacing.lg,
  },
  pressed: { backgroundColor: colors.surfaceMuted },
  label: { flex: 1 },
}));
