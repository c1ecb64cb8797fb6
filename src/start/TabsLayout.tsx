/*
 * Draws the tab shell: four visible tabs in the app's own dock, and a banner for pending payment
 * requests above them. Unread messages and friend requests are read here and turned into the badge
 * of the messages tab. While the shell is mounted, useAppIconBadge keeps those unread counts
 * fresh. Icons, background and styles are made once outside the component, so drawing anew doesn't
 * give the navigator new ones.
 */
import { Tabs, useIsFocused } from 'expo-router';
import { type ColorValue, StyleSheet, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { PendingPaymentRequestBanner } from '@/payments/public/PendingPaymentRequestBanner';
import { useAppBadgeSummary } from '@/services/push';
import { usePendingFriendRequestsTotal } from '@/social/public/usePendingFriendRequestsTotal';
import AppIcon, { type AppIconName } from '@/ui/AppIcon';
import { AppDock } from '@/ui/dock/AppDock';
import { DOCK_CONFIG } from '@/ui/dock/dockConfig';
import { DockProfileIcon } from '@/ui/dock/DockProfileIcon';
import { DockProvider } from '@/ui/dock/DockProvider';
import Surface from '@/ui/Surface';
import { useTheme } from '@/ui/theme';

import { useAppIconBadge } from './badges/useAppIconBadge';
import { messagesBadge } from './messagesBadge';

type IconProps = { color: ColorValue; size?: number; focused: boolean };

/**
 * Builds a component for one icon name. It must be called at module level: a component made during
 * drawing would be a new type each time, and React would mount it afresh. The focused tab gets the
 * filled form of its icon.
 */
const tabIcon = (name: AppIconName) =>
  function TabIcon({ color, size = 24, focused }: IconProps) {
    return <AppIcon name={name} color={String(color)} size={size} filled={focused} />;
  };

const walletIcon = tabIcon('dkp-wallet');
const ledgerIcon = tabIcon('history');
const messagesIcon = tabIcon('aqo-chat-message');
const profileIcon = ({ color, ...props }: IconProps) => (
  <DockProfileIcon color={String(color)} {...props} />
);

/**
 * The bar's own style is transparent and has neither border nor elevation, so this surface is what
 * gives the dock its look.
 */
const dockBackground = () => <Surface variant="chrome" blur={false} style={styles.background} />;

export function TabsLayout() {
  // Another page may cover the tabs while they stay mounted. The banner is drawn only while they
  // have the focus, so it doesn't work behind that page.
  const isShown = useIsFocused();
  const { t } = useTranslation();
  const { colors } = useTheme();
  useAppIconBadge();
  const { chat } = useAppBadgeSummary();
  const friendRequests = usePendingFriendRequestsTotal();

  // The badge options are spread last, so a key they share with the title or icon would win. An
  // href of null keeps the discover route reachable but takes its button out of the bar; without
  // that entry the router would add a tab for it by itself.
  return (
    <DockProvider>
      <View testID="consumer-tab-shell" style={[styles.shell, { backgroundColor: colors.bg }]}>
        <Tabs
          tabBar={(props) => <AppDock {...props} />}
          screenOptions={{
            headerShown: false,
            sceneStyle: { backgroundColor: colors.bg },
            tabBarActiveTintColor: colors.accentText, // the accent itself may be too pale for a label
            tabBarInactiveTintColor: colors.textMuted,
            tabBarHideOnKeyboard: true,
            tabBarBackground: dockBackground,
            tabBarAllowFontScaling: false, // the bar doesn't grow either
            tabBarLabelPosition: 'below-icon',
            tabBarStyle: styles.bar,
            tabBarIconStyle: styles.icon,
            tabBarLabelStyle: styles.label,
          }}
        >
          <Tabs.Screen name="index" options={{ title: t('tabs.wallet'), tabBarIcon: walletIcon }} />
          <Tabs.Screen
            name="ledger"
            options={{ title: t('tabs.ledger'), tabBarIcon: ledgerIcon }}
          />
          <Tabs.Screen
            name="messages"
            options={{
              title: t('tabs.messages'),
              tabBarIcon: messagesIcon,
              ...messagesBadge(chat, friendRequests),
            }}
          />
          <Tabs.Screen name="profile" options={{ title: t('tabs.me'), tabBarIcon: profileIcon }} />
          <Tabs.Screen name="discover" options={{ href: null }} />
        </Tabs>
        {isShown && <PendingPaymentRequestBanner />}
      </View>
    </DockProvider>
  );
}

/**
 * The bar and its background take the same radius from DOCK_CONFIG. Change them together, or the
 * corners of the surface no longer fit the bar.
 */
const styles = StyleSheet.create({
  shell: { flex: 1 },
  bar: {
    height: DOCK_CONFIG.height,
    paddingVertical: DOCK_CONFIG.paddingVertical,
    borderRadius: DOCK_CONFIG.radius,
    borderTopWidth: 0,
    backgroundColor: 'transparent',
    elevation: 0,
  },
  icon: { marginTop: 4 }, // the bar is higher than its items, which stand at its top
  background: { flex: 1, borderRadius: DOCK_CONFIG.radius },
  label: { fontSize: 11, fontWeight: '600', letterSpacing: 0.2, fontFamily: 'Inter_600SemiBold' },
});
