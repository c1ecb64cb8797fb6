/*
 * Maps each outcome of a discount purchase to the tone, texts and optional action of a feedback
 * card. Besides the outcomes of a sent purchase it takes 'invalid', which the form hook puts in
 * when the input fails its check. The switch has no default, so under strict null checks a new
 * kind without a case fails to compile.
 */
import type { Translate } from '@/i18n';
import { getLocalizedApiErrorMessage } from '@/i18n/apiErrors';
import { replaceRoute } from '@/platform/navigation';
import type { Feedback } from '@/ui/form/FeedbackCard';

import type { PurchaseOutcome } from './purchaseOutcome';

export function purchaseFeedback(
  t: Translate,
  outcome: PurchaseOutcome | { kind: 'invalid' },
  symbol: string,
): Feedback {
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
    // The one case with an action: its button replaces the current route instead of stacking a new
    // one on it.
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
        message: getLocalizedApiErrorMessage(t, outcome.message, 'discount.purchaseFailedHint'),
      };
    // Toned as information, not as an error, because the Token may have been bought all the same.
    case 'unknown':
      return {
        tone: 'info',
        title: t('discount.purchaseResultUnknownTitle'),
        message: t('discount.purchaseResultUnknownHint'),
      };
  }
}
