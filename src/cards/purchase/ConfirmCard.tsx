/*
 * Asks for the final yes or no to a purchase. It shows the figures of the purchase it was given
 * and calculates none of them anew, and it leaves both answers to the parent. While a purchase is
 * being sent or an earlier one is pending, the confirm button turns busy and its label says which.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { SecondaryButton } from '@/ui/Button';
import { SubmitButton } from '@/ui/form/SubmitButton';
import { themedStyles } from '@/ui/theme';

import type { Purchase } from './purchaseOutcome';

type Props = {
  purchase: Purchase;
  symbol: string;
  isSubmitting: boolean;
  /** An earlier purchase hasn't settled yet. */
  isPending: boolean;
  onConfirm: () => void;
  onCancel: () => void;
};

/** The last look at a purchase. It shows exactly what will be sent. */
export function ConfirmCard({ purchase, symbol, isSubmitting, isPending, ...answers }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { amount, period, price } = purchase;
  // The pending text wins when both flags are set.
  const waiting = isPending ? 'discount.purchasePending' : 'discount.submittingPurchase';
  const isBusy = isSubmitting || isPending;
  // Cancel is disabled only while submitting, so a person can still leave when an earlier purchase
  // is pending. The accessibility label keeps naming the action while the visible label changes to
  // the waiting text.
  return (
    <View testID="consumer-discount-purchase-confirm-card" style={styles.card}>
      <AppText role="heading" preset="headline">
        {t('discount.confirmPurchase')}
      </AppText>
      <AppText preset="callout">
        {t('discount.confirmPurchaseMsg', {
          amount,
          symbol,
          days: period.lockDays,
          percent: period.discountPercent,
          price,
        })}
      </AppText>
      <SubmitButton
        isFinal
        label={t(isBusy ? waiting : 'discount.confirmBtn')}
        accessibilityLabel={t('discount.confirmBtn')}
        isBusy={isBusy}
        onPress={answers.onConfirm}
      />
      <SecondaryButton
        label={t('common.cancel')}
        disabled={isSubmitting}
        onPress={answers.onCancel}
      />
    </View>
  );
}

const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  card: {
    padding: spacing.lg,
    gap: spacing.md,
    borderWidth: 1.5,
    borderColor: colors.accent,
    borderRadius: radius.xl,
    backgroundColor: colors.surface,
  },
}));
