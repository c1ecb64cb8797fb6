/*
 * Tells of one received payment in a floating card with the amount, the token and the local time.
 * It keeps no state: the caller's payment opens it, and both ways of closing, the card's own and
 * the cross button, call the same onClose. The card goes away only once the caller passes null.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { formatLocalizedDateTime } from '@/i18n/dates';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { FloatingCard } from '@/ui/FloatingCard';
import { LargeAmount } from '@/ui/LargeAmount';
import { NavBarIconButton } from '@/ui/NavBar';
import { themedStyles, useTheme } from '@/ui/theme';

import type { IncomingPayment } from './createIncomingWatch';

type Props = { payment: IncomingPayment | null; onClose: () => void };

/** Stays until it is closed: whoever stands at the counter may look at it later. */
export function IncomingPaymentCard({ payment, onClose }: Props) {
  const { t, i18n } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  // This return must stay below the hooks above, since React needs the same hooks in the same
  // order whether or not there is a payment. Past it, payment is known to be set. An empty
  // tokenName leaves out the token line, so no sentence with a gap in it appears.
  if (!payment) return null;
  return (
    <FloatingCard
      visible
      testID="receive-payment"
      label={t('receive.paymentSuccessful')}
      onClose={onClose}
      style={styles.card}
    >
      <View style={styles.close}>
        <NavBarIconButton accessibilityLabel={t('common.done')} onPress={onClose}>
          <AppText aria-hidden style={styles.muted}>
            ✕
          </AppText>
        </NavBarIconButton>
      </View>
      <AppIcon name="check-circle" size={48} color={colors.success} />
      <AppText role="heading" preset="section" style={styles.centred}>
        {t('receive.paymentSuccessful')}
      </AppText>
      <LargeAmount amount={payment.amount} fontSize={40} />
      {payment.tokenName ? (
        <AppText preset="headline" style={styles.centred}>
          {t('receive.inToken', { name: payment.tokenName })}
        </AppText>
      ) : null}
      <AppText preset="caption" style={styles.muted}>
        {formatLocalizedDateTime(payment.createdAt, i18n.language)}
      </AppText>
    </FloatingCard>
  );
}

/**
 * The cross is positioned absolutely, so it takes no part in the centred column and its gaps.
 */
const useStyles = themedStyles(({ colors, spacing }) => ({
  card: { maxWidth: 360, alignItems: 'center', gap: spacing.sm, padding: spacing._2xl },
  close: { position: 'absolute', top: spacing.xs, right: spacing.xs },
  centred: { textAlign: 'center' },
  muted: { color: colors.textMuted },
}));
