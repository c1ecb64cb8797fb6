import { useEffect, useState, useSyncExternalStore } from 'react';
import { Keyboard } from 'react-native';

import { plainStore } from '@/platform/plainStore';
import { discountPurchase } from '@/services/api/tokens';
import { getAsyncOperation, getUserTransactions } from '@/services/api/transactions';
import { createFinancialRuns } from '@/session';

import { createDiscountPurchase } from './createDiscountPurchase';
import { estimatePurchase, type LockPeriodDiscount, readPurchaseAmount } from './discountRules';
import type { Purchase } from './purchaseOutcome';

/** The form that buys a Token with a lock period, and what becomes of the purchase. */
export function useDiscountPurchase(tokenAddress: string, periods: LockPeriodDiscount[]) {
  const [service] = useState(() =>
    createDiscountPurchase(tokenAddress, {
      questions: createFinancialRuns(),
      purchases: createFinancialRuns(),
      // Not the storage of one environment: that one is erased when a staging server changes.
      storage: plainStore,
      server: { discountPurchase, getUserTransactions, getAsyncOperation },
    }),
  );
  useEffect(() => service.start(), [service]);
  const { step, outcome } = useSyncExternalStore(service.subscribe, service.getSnapshot);

  const [amount, setAmount] = useState('');
  const [choice, setChoice] = useState<{ of: LockPeriodDiscount[]; period: LockPeriodDiscount }>();
  const [begun, setDraft] = useState<Purchase>();
  /** Waits for the second press. Whoever hears that the former purchase was made begins another one anew. */
  const draft = outcome?.kind === 'bought' || outcome?.kind === 'unknown' ? undefined : begun;
  const [isInvalid, setInvalid] = useState(false);

  // A new offer begins with its first period.
  const period = choice?.of === periods ? choice.period : periods[0];
  const estimate = estimatePurchase(amount, period?.discountPercent ?? 0);

  function forgetOutcome() {
    setInvalid(false);
    service.forgetOutcome();
  }

  function edit() {
    setDraft(undefined);
    forgetOutcome();
  }

  return {
    amount,
    period,
    estimate,
    draft,
    outcome: isInvalid ? ({ kind: 'invalid' } as const) : outcome,
    isSubmitting: step === 'sending',
    isPending: step === 'settling',
    canSubmit: step !== 'sending' && !draft && estimate.amount > 0 && period !== undefined,

    changeAmount(typed: string) {
      setAmount(readPurchaseAmount(typed));
      edit();
    },

    choosePeriod(chosen: LockPeriodDiscount) {
      setChoice({ of: periods, period: chosen });
      edit();
    },

    submit() {
      forgetOutcome();
      if (!period || !(estimate.amount > 0 && Number.isFinite(estimate.amount))) {
        return setInvalid(true);
      }
      Keyboard.dismiss();
      setDraft({ amount, period, price: estimate.price });
    },

    cancel: () => setDraft(undefined),

    async confirm() {
      if (!draft || step !== 'ready') return;
      await service.buy(draft);
      setDraft(undefined);
    },
  };
}
