/*
 * Announces a finished payment on a floating card, with what the session tells about it and a way
 * to the transaction history. It keeps no visibility of its own: the parent shows it by mounting
 * it and takes it away when `onClose` is called.
 */
import { useState } from 'react';
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { formatLocalizedDateTime } from '@/i18n/dates';
import { openRoute } from '@/platform/navigation';
import type { PaymentSession } from '@/services/api/types';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { FloatingCard } from '@/ui/FloatingCard';
import { InlineButton } from '@/ui/form/InlineButton';
import { LargeAmount } from '@/ui/LargeAmount';
import { NavBarIconButton } from '@/ui/NavBar';
import { themedStyles, useTheme } from '@/ui/theme';

type Props = {
  payment: PaymentSession;
  /**
   * Empty text leaves the line out.
   */
  tokenName: string;
  onClose: () => void;
};

export function PaymentSuccessCard({ payment, tokenName, onClose }: Props) {
  const { t, i18n } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  // `Date.now` is passed uncalled, so React runs it once, on mounting. The time on the card is
  // therefore when the card appeared, not a time from the session, and it stays put through later
  // renders.
  const [seenAt] = useState(Date.now);
  // Either may be missing, and its line then goes too. The conditions end in `: null` rather than
  // use `&&`, which would hand an empty text to a View, where React Native allows no bare text.
  const { amount, merchant } = payment;

  // The cross and a press outside both end in `onClose`. The link to the history doesn't call it,
  // so the card is still there on the way back.
  return (
    <FloatingCard
      visible
      label={t('paymentQr.paymentSuccessTitle')}
      onClose={onClose}
      onPressOutside={onClose}
      style={styles.card}
    >
      <View style={styles.close}>
        <NavBarIconButton accessibilityLabel={t('common.done')} onPress={onClose}>
          <AppIcon name="close-circle" size={24} color={colors.textMuted} />
        </NavBarIconButton>
      </View>
      <AppIcon name="check-circle" size={48} color={colors.success} />
      <AppText role="heading" preset="section">
        {t('paymentQr.paymentSuccessTitle')}
      </AppText>
      {amount ? <LargeAmount amount={amount} fontSize={40} /> : null}
      {merchant?.name ? <AppText preset="headline">{merchant.name}</AppText> : null}
      {tokenName ? <AppText style={styles.muted}>{tokenName}</AppText> : null}
      <InlineButton
        testID="consumer-token-payment-qr-tx-link"
        label={t('paymentQr.transactionRecord')}
        onPress={() => openRoute('/transaction-history')}
      />
      <AppText preset="caption" style={styles.muted}>
        {formatLocalizedDateTime(seenAt, i18n.language)}
      </AppText>
    </FloatingCard>
  );
}

/**
 * The cross is placed absolutely, so it takes no room in the centred column.
 */
const useStyles = themedStyles(({ colors, spacing }) => ({
  card: { maxWidth: 360, alignItems: 'center', gap: spacing.sm, padding: spacing._2xl },
  close: { position: 'absolute', top: spacing.xs, right: spacing.xs },
  muted: { color: colors.textMuted, textAlign: 'center' },
}));
