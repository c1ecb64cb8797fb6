/*
 * Lays out the purchase page and wires its parts to one useDiscountPurchase, which supplies the
 * amount, period, estimate, draft and outcome. Typing and presses go to that hook's functions, and
 * the new values come back down to the hero, the tiles, the field and the summary. While there is
 * a draft, a ConfirmCard with its own confirm and cancel stands above the submit button. The form
 * itself keeps nothing but a reference to the scroll view.
 */
import { useRef } from 'react';
import { KeyboardAvoidingView, ScrollView } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTranslation } from '@/i18n';
import type { InventoryToken } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import { type Feedback, FeedbackCard } from '@/ui/form/FeedbackCard';
import { FormField } from '@/ui/form/FormField';
import { SubmitButton } from '@/ui/form/SubmitButton';
import { themedStyles } from '@/ui/theme';
import { useIsCrowded } from '@/ui/useIsCrowded';

import { ConfirmCard } from './ConfirmCard';
import { CostSummary } from './CostSummary';
import type { LockPeriodDiscount } from './discountRules';
import { OfferHero } from './OfferHero';
import { PeriodTiles } from './PeriodTiles';
import { purchaseFeedback } from './purchaseFeedback';
import { PurchaseSection } from './PurchaseSection';
import { useDiscountPurchase } from './useDiscountPurchase';

type Props = {
  tokenAddress: string;
  token: InventoryToken;
  /**
   * Given to the hook as well as to the tiles, so both work from the same list. Its length is the
   * count in the hero.
   */
  periods: LockPeriodDiscount[];
  /** What is shown may be out of date. */
  hasReloadFailed: boolean;
};

/** The lock period, the amount, what it costs, and under them what came of the purchase. */
export function PurchaseForm({ tokenAddress, token, periods, hasReloadFailed }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { bottom } = useSafeAreaInsets();
  const isCrowded = useIsCrowded();
  // Lets the size handler below scroll to the end. Without a draft or an outcome the handler
  // leaves the position alone, so a change of height while somebody types doesn't make the page
  // jump.
  const scroll = useRef<ScrollView>(null);
  const purchase = useDiscountPurchase(tokenAddress, periods);
  const { amount, period, estimate, draft, outcome, isSubmitting } = purchase;
  const { symbol } = token;

  const loadFeedback: Feedback | undefined = hasReloadFailed
    ? { tone: 'error', title: t('discount.loadFailed'), message: t('discount.loadFailedMsg') }
    : undefined;
  // An outcome goes before a failed reload: with both, only the outcome is told. With neither this
  // is undefined, and the feedback card is still drawn unless a draft takes its place.
  const feedback = outcome ? purchaseFeedback(t, outcome, symbol) : loadFeedback;

  // "handled" lets a button take the first press while the keyboard is up; by default that press
  // would only close the keyboard. The lower padding adds the device's inset, so an inset of 34
  // gives 58.
  return (
    <KeyboardAvoidingView behavior="padding" style={styles.page}>
      <ScrollView
        ref={scroll}
        keyboardShouldPersistTaps="handled"
        // What the press brings up stands at the end, under the edge of most phones.
        onContentSizeChange={() => (draft || outcome) && scroll.current?.scrollToEnd()}
        contentContainerStyle={[styles.content, { paddingBottom: bottom + 24 }]}
      >
        <OfferHero
          token={token}
          period={period}
          price={estimate.price}
          periodCount={periods.length}
        />
        <PurchaseSection title={t('discount.selectPeriod')} hint={t('discount.periodHint')}>
          <PeriodTiles periods={periods} chosen={period} onChoose={purchase.choosePeriod} />
        </PurchaseSection>
        <PurchaseSection
          title={t('discount.purchaseAmount')}
          hint={t('discount.amountPlaceholder')}
        >
          <FormField
            testID="consumer-discount-purchase-amount"
            label={t('discount.purchaseAmount')}
            placeholder={isCrowded ? undefined : t('discount.amountPlaceholder')} // stands above, too
            inputMode="decimal"
            value={amount}
            onChangeText={purchase.changeAmount}
            trailing={<AppText style={styles.symbol}>{symbol}</AppText>}
          />
        </PurchaseSection>
        <CostSummary amount={amount} symbol={symbol} period={period} estimate={estimate} />
        {/* Between the summary and what is to be confirmed there is no room to keep. */}
        {(feedback || !draft) && (
          <FeedbackCard testID="consumer-discount-purchase-feedback-card" feedback={feedback} />
        )}
        {draft && (
          <ConfirmCard
            purchase={draft}
            symbol={symbol}
            isSubmitting={isSubmitting}
            isPending={purchase.isPending}
            onConfirm={purchase.confirm}
            onCancel={purchase.cancel}
          />
        )}
        <SubmitButton
          testID="consumer-discount-purchase-submit"
          label={t(isSubmitting ? 'discount.submittingPurchase' : 'discount.submitBtn')}
          isBusy={isSubmitting}
          disabled={!purchase.canSubmit}
          onPress={purchase.submit}
        />
      </ScrollView>
    </KeyboardAvoidingView>
  );
}

/**
 * The page fills its parent, so the padding added for the keyboard shrinks the scroll view inside
 * it. The content's padding holds on three sides only, as the form sets its own paddingBottom.
 */
const useStyles = themedStyles(({ spacing }) => ({
  page: { flex: 1 },
  content: { padding: spacing.lg, gap: spacing.lg },
  symbol: { paddingRight: spacing.sm, fontWeight: '600' },
}));
