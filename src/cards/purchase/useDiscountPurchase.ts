import { useState } from 'react';
import { Keyboard } from 'react-native';

import { useAction } from '@/loading/useAction';
import { useAsyncOperation } from '@/services/api/useAsyncOperation';

import { estimatePurchase, type LockPeriodDiscount, readPurchaseAmount } from './discountRules';
import { type Purchase, type PurchaseOutcome, refusalOf } from './purchaseOutcome';
import { sendPurchase } from './sendPurchase';
import { useLostPurchase } from './useLostPurchase';

/** The form that buys a Token with a lock period, and what becomes of the purchase. */
export function useDiscountPurchase(tokenAddress: string, periods: LockPeriodDiscount[]) {
  const [amount, setAmount] = useState('');
  const [choice, setChoice] = useState<{ of: LockPeriodDiscount[]; period: LockPeriodDiscount }>();
  /** Waits for the second press. */
  const [draft, setDraft] = useState<Purchase>();
  /** Followed until it settles, whatever is typed meanwhile. */
  const [followed, setFollowed] = useState<Purchase>();
  const [outcome, setOutcome] = useState<PurchaseOutcome>();
  const { run, isBusy } = useAction();
  const operation = useAsyncOperation({
    onSuccess: () => followed && setOutcome({ kind: 'bought', purchase: followed }),
    onFailure: ({ errorMessage }) => setOutcome({ kind: 'refused', message: errorMessage }),
    onNeedsReview: () => setOutcome({ kind: 'unknown' }),
  });
  const lost = useLostPurchase(tokenAddress, setOutcome);
  const isPending = operation.isPending || lost.isInDoubt;

  // A new offer begins with its first period.
  const period = choice?.of === periods ? choice.period : periods[0];
  const estimate = estimatePurchase(amount, period?.discountPercent ?? 0);

  function edit() {
    setDraft(undefined);
    setOutcome(undefined);
  }

  function settle(result: PurchaseOutcome) {
    setDraft(undefined);
    setOutcome(result);
  }

  return {
    amount,
    period,
    estimate,
    draft,
    outcome,
    isSubmitting: isBusy,
    isPending,
    canSubmit: !isBusy && !draft && estimate.amount > 0 && period !== undefined,

    changeAmount(typed: string) {
      setAmount(readPurchaseAmount(typed));
      edit();
    },

    choosePeriod(chosen: LockPeriodDiscount) {
      setChoice({ of: periods, period: chosen });
      edit();
    },

    submit() {
      if (!period || !(estimate.amount > 0 && Number.isFinite(estimate.amount))) {
        return setOutcome({ kind: 'invalid' });
      }
      Keyboard.dismiss();
      setOutcome(undefined);
      setDraft({ amount, period, price: estimate.price });
    },

    cancel: () => setDraft(undefined),

    confirm() {
      if (!draft || isPending) return;
      setOutcome(undefined);
      lost.follow(undefined);
      void run(
        ({ isWanted }) => sendPurchase(tokenAddress, draft, isWanted),
        (sent) => {
          if ('lost' in sent) {
            lost.follow(sent.lost);
            return settle({ kind: 'unknown' });
          }
          const { operationId, status = 'QUEUED' } = sent.operation ?? {};
          if (!operationId) return settle({ kind: 'bought', purchase: draft });
          settle({ kind: 'submitted' });
          setFollowed(draft);
          operation.track(
            { operationId, status },
            { type: 'TOKEN_DISCOUNT_PURCHASE', entityType: 'TOKEN', entityId: tokenAddress },
          );
        },
        (error) => {
          console.error('Discount purchase failed:', error);
          settle(refusalOf(error));
        },
      );
    },
  };
}
