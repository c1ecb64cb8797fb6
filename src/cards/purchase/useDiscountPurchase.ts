import { useState } from 'react';
import { Keyboard } from 'react-native';

import { useAction } from '@/loading/useAction';
import { accepted, discountPurchase, useAsyncOperation } from '@/services/api';

import { estimatePurchase, type LockPeriodDiscount, readPurchaseAmount } from './discountRules';
import { outcomeOfFailure, type Purchase, type PurchaseOutcome } from './purchaseOutcome';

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
  const { track, isPending } = useAsyncOperation({
    onSuccess: () => followed && setOutcome({ kind: 'bought', purchase: followed }),
    onFailure: ({ errorMessage }) => setOutcome({ kind: 'refused', message: errorMessage }),
    onNeedsReview: () => setOutcome({ kind: 'unknown' }),
  });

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
      const { lockDays } = draft.period;
      setOutcome(undefined);
      void run(
        () => accepted(discountPurchase(tokenAddress, draft.amount, lockDays)),
        (operation) => {
          const { operationId, status = 'QUEUED' } = operation ?? {};
          if (!operationId) return settle({ kind: 'bought', purchase: draft });
          settle({ kind: 'submitted' });
          setFollowed(draft);
          track(
            { operationId, status },
            { type: 'TOKEN_DISCOUNT_PURCHASE', entityType: 'TOKEN', entityId: tokenAddress },
          );
        },
        (error) => {
          console.error('Discount purchase failed:', error);
          settle(outcomeOfFailure(error));
        },
      );
    },
  };
}

export type DiscountPurchase = ReturnType<typeof useDiscountPurchase>;
