/*
 * Draws a row of buttons from a fixed table, each opening its route. The button for transactions
 * differs from the others: it takes the summary of personal notices and turns it into a badge on
 * its icon and an addition to its spoken label. Nothing is fetched or marked as read by the code
 * here; it only shows what the notices hook returns.
 */
import { Pressable, View } from 'react-native';

import { type TextKey, useTranslation } from '@/i18n';
import { openRoute } from '@/platform/navigation';
import type { Route } from '@/platform/routes';
import { usePersonalNoticeSummary } from '@/services/notices';
import { useAppearancePreferences } from '@/ui/appearance';
import { AppText } from '@/ui/AppText';
import { themedStyles, useTheme } from '@/ui/theme';
import { touchTargetFrame } from '@/ui/touchTarget';

import { type WalletAction, WalletActionIcon } from './WalletActionIcon';

/**
 * The order here is the order in the row. The action is also the React key and picks the icon, so
 * it must not occur twice.
 */
const actions: { action: WalletAction; label: TextKey; route: Route }[] = [
  { action: 'receive', label: 'home.receive', route: '/receive' },
  { action: 'pay', label: 'home.send', route: '/transfer' },
  { action: 'scan', label: 'home.scan', route: '/scan' },
  { action: 'txns', label: 'home.bills', route: '/transaction-history' },
];

export function WalletActions() {
  const styles = useStyles();
  const { buttons } = useTheme();
  const { t } = useTranslation();
  // Reduced motion only drops the shrinking of a pressed button; the fading stays, so a press can
  // still be seen.
  const { reduceMotion } = useAppearancePreferences();
  const notices = usePersonalNoticeSummary();
  // Stays undefined while there is no summary or it isn't available, and the label is then read
  // without a count. A count of 0 is still spoken, though the badge needs more than 0.
  const unread = notices?.available
    ? t('home.unreadTransactions', { count: notices.unreadCount })
    : undefined;
  // The transactions button shows a short label but is read out with the full one, followed by the
  // unread count if there is one: its aria-label takes the place of the texts inside it.
  return (
    <View style={styles.row}>
      {actions.map(({ action, label, route }) => (
        <Pressable
          key={action}
          role="button"
          aria-label={action === 'txns' && unread ? `${t(label)}, ${unread}` : t(label)}
          accessibilityHint={action === 'txns' ? t('home.unreadTransactionsHint') : undefined}
          onPress={() => openRoute(route)}
          style={({ pressed }) => [
            styles.action,
            pressed && styles.pressed,
            pressed && !reduceMotion && styles.shrunk,
          ]}
        >
          <View testID={`wallet-action-${action}-icon`} style={styles.circle}>
            <WalletActionIcon action={action} color={String(buttons.primary.label.color)} />
            {action === 'txns' && notices?.available && notices.unreadCount > 0 && (
              <View testID="wallet-new-transaction" aria-label={unread} style={styles.badge}>
                <AppText numberOfLines={1} maxFontSizeMultiplier={1.3} style={styles.badgeText}>
                  {notices.unreadCount}
                </AppText>
              </View>
            )}
          </View>
          <AppText
            preset="caption"
            numberOfLines={1}
            maxFontSizeMultiplier={1.4}
            style={styles.label}
          >
            {t(action === 'txns' ? 'home.billsShort' : label)}
          </AppText>
        </Pressable>
      ))}
    </View>
  );
}

/**
 * The badge is positioned absolutely, so it overlaps the edge of the circle without moving the
 * icon. Its minWidth equals its height, which keeps one digit round and lets longer numbers widen
 * it.
 */
const useStyles = themedStyles(({ buttons, colors, spacing }) => ({
  row: {
    flexDirection: 'row',
    paddingHorizontal: spacing.md,
    paddingTop: spacing.lg,
    paddingBottom: spacing.md,
    backgroundColor: colors.bg,
  },
  action: { ...touchTargetFrame(), flex: 1, alignItems: 'center', gap: 6 },
  pressed: { opacity: 0.65 },
  shrunk: { transform: [{ scale: 0.96 }] },
  circle: {
    width: 52,
    height: 52,
    borderRadius: 26,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: buttons.primary.container.backgroundColor,
  },
  badge: {
    position: 'absolute',
    top: -3,
    right: -5,
    minWidth: 20,
    height: 20,
    paddingHorizontal: 5,
    borderRadius: 10,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.danger,
  },
  badgeText: { fontSize: 11, lineHeight: 14, fontWeight: '700', color: '#FFFFFF' },
  label: { color: colors.textMuted, textAlign: 'center' },
}));
