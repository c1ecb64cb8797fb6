/*
 * Lists the cost of a purchase as rows: amount, lock period, discount, saving and the price to
 * pay. The figures come ready from the estimate, so nothing is calculated here beyond choosing
 * placeholders for what isn't known yet.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { DetailRow } from '@/ui/DetailRow';
import { themedStyles } from '@/ui/theme';

import type { LockPeriodDiscount, PurchaseEstimate } from './discountRules';
import { PurchaseSection } from './PurchaseSection';

type Props = {
  amount: string;
  symbol: string;
  period: LockPeriodDiscount | undefined;
  estimate: PurchaseEstimate;
};

/** What the purchase would cost, before anybody confirms it. */
export function CostSummary({ amount, symbol, period, estimate }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  // The amount is shown as its own text, but only if the estimate counts it as more than zero;
  // otherwise the row says 0.00. Before a period is chosen the lock row shows "--" and the rate
  // 0%.
  return (
    <PurchaseSection
      testID="consumer-discount-purchase-summary-card"
      title={t('discount.costSummary')}
      hint={t('discount.confirmPurchase')}
    >
      <Row
        label={t('discount.purchaseAmount')}
        value={`${estimate.amount > 0 ? amount : '0.00'} ${symbol}`}
      />
      <Row
        label={t('discount.lockPeriod')}
        value={period ? t('discount.lockDays', { days: period.lockDays }) : '--'}
      />
      <Row label={t('discount.discountRate')} value={`${period?.discountPercent ?? 0}%`} />
      <View style={styles.rule} />
      <Row label={t('discount.savedAmount')} value={`-${estimate.saving}`} />
      <Row label={t('discount.actualPayment')} value={`${estimate.price} ${symbol}`} isTotal />
    </PurchaseSection>
  );
}

/**
 * The total differs by its larger preset and label colour; without isTotal the label style is
 * simply left out.
 */
function Row({ label, value, isTotal }: { label: string; value: string; isTotal?: boolean }) {
  const styles = useStyles();
  return (
    <DetailRow
      label={label}
      value={value}
      preset={isTotal ? 'headline' : 'callout'}
      labelStyle={isTotal && styles.total}
      valueStyle={styles.figures}
    />
  );
}

/**
 * Tabular figures give all digits the same width, so the values line up from row to row.
 */
const useStyles = themedStyles(({ colors, hairline }) => ({
  total: { color: colors.text },
  figures: { fontVariant: ['tabular-nums'] },
  rule: { height: hairline, backgroundColor: colors.borderStrong },
}));
