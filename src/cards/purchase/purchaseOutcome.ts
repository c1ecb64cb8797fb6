import type { Translate } from '@/i18n';
import { wordsOf } from '@/i18n/apiErrors';
import { replaceRoute } from '@/platform/navigation';
import type { Feedback } from '@/ui/form/FeedbackCard';

import type { LockPeriodDiscount } from './discountRules';

/** A purchase as the person has confirmed it. */
export type Purchase = { amount: string; period: LockPeriodDiscount; price: string };

/** What came of the last press. */
export type PurchaseOutcome =
  | { kind: 'invalid' }
  | { kind: 'submitted' }
  | { kind: 'bought'; purchase: Purchase }
  | { kind: 'refused'; message?: string }
  /** The Token may have been bought all the same. */
  | { kind: 'unknown' };

/** Where the server gave no reason, the screen has its own words. */
export const refusalOf = (error: unknown): PurchaseOutcome => ({
  kind: 'refused',
  message: wordsOf(error).replace(/^API error: \d+$/, ''),
});

export function purchaseFeedback(t: Translate, outcome: PurchaseOutcome, symbol: string): Feedback {
  switch (outcome.kind) {
    case 'invalid':
      return {
        tone: 'error',
        title: t('discount.checkInput'),
        message: t('discount.checkInputMsg'),
      };
    case 'submitted':
      return {
        tone: 'info',
        title: t('discount.purchaseSubmitted'),
        message: t('discount.purchaseSubmittedMsg'),
      };
    case 'bought': {
      const { amount, period } = outcome.purchase;
      return {
        tone: 'success',
        title: t('discount.purchaseSuccess'),
        message: t('discount.purchaseSuccessMsg', { amount, symbol, days: period.lockDays }),
        action: {
          label: t('discount.purchaseSuccessAction'),
          run: () => replaceRoute('/(tabs)'),
        },
      };
    }
    case 'refused':
      return {
        tone: 'error',
        title: t('discount.purchaseFailed'),
        message: outcome.message || t('discount.purchaseFailedHint'),
      };
    case 'unknown':
      return {
        tone: 'info',
        title: t('discount.purchaseResultUnknownTitle'),
        message: t('discount.purchaseResultUnknownHint'),
      };
  }
}
