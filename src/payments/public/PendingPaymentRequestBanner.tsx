/*
 * Floats a pressable banner just below the top inset while a payment request is pending, and draws
 * nothing otherwise. The hook supplies the requests; the first one fills the text, and pressing
 * opens its page by session ID. Further requests show up as a number, and the next is presented
 * once the first has left the list.
 */
import { Pressable, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTranslation } from '@/i18n';
import { openRoute } from '@/platform/navigation';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { themedStyles, useTheme } from '@/ui/theme';

import { usePendingPaymentRequests } from './usePendingPaymentRequests';

/** Lies over the tabs while a merchant waits for the payer's answer. */
export function PendingPaymentRequestBanner() {
  const { t } = useTranslation();
  const { top } = useSafeAreaInsets();
  const { buttons } = useTheme();
  const styles = useStyles();
  const { requests } = usePendingPaymentRequests();
  // Taken from an empty list this is undefined, which ends the render below. That return has to
  // stay after the hooks, which React needs in the same order each time.
  const [first] = requests;
  if (!first) return null;

  // Amount and merchant may be missing; the subtitle then gets empty text in their place.
  const { sessionId, amount = '', merchant } = first;
  return (
    <Pressable
      testID="pending-payment-request-banner"
      role="button"
      onPress={() => openRoute('/payment-request', { sessionId })}
      style={({ pressed }) => [styles.banner, { top: top + 8 }, pressed && styles.pressed]}
    >
      <AppIcon name="bell" size={20} color={buttons.primary.label.color} />
      <View style={styles.texts}>
        <AppText preset="subhead" numberOfLines={1} style={styles.title}>
          {t('paymentRequest.bannerTitle')}
        </AppText>
        <AppText preset="footnote" numberOfLines={1} style={styles.text}>
          {t('paymentRequest.bannerSubtitle', { merchant: merchant?.name ?? '', amount })}
        </AppText>
      </View>
      {requests.length > 1 && (
        <View style={styles.badge}>
          <AppText preset="caption" style={styles.count}>
            {requests.length}
          </AppText>
        </View>
      )}
    </Pressable>
  );
}

/**
 * The badge turns the colours round: accent digits on the ink that the texts use. Its minimum
 * width equals its height, which keeps a single digit round and lets longer numbers widen it.
 */
const useStyles = themedStyles(({ buttons, colors, radius, spacing, shadow }) => {
  const ink = buttons.primary.label.color;
  return {
    banner: {
      position: 'absolute',
      left: 16,
      right: 16,
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.md,
      minHeight: 56,
      paddingHorizontal: spacing.lg,
      paddingVertical: spacing.sm,
      borderRadius: radius.lg,
      backgroundColor: colors.accent,
      ...shadow.float,
    },
    pressed: { opacity: 0.88 },
    texts: { flex: 1, minWidth: 0 },
    title: { color: ink, fontWeight: '700' },
    text: { color: ink },
    badge: {
      minWidth: 24,
      height: 24,
      paddingHorizontal: 6,
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: 12,
      backgroundColor: ink,
    },
    count: { color: colors.accent, fontWeight: '700' },
  };
});
