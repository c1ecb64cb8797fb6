import { useCallback, useEffect, useState } from 'react';

import { calculateWholeUsageCount } from '@/i18n/amounts';
import type { Store } from '@/store/createStore';

import { type AmountInputs, type AmountState, followInputs, isUsageCard } from './followInputs';

/**
 * The amount of a transfer, which the chosen card, a payment link or a quantity can fill in. It goes on
 * from the one that was kept last, and is kept for the next form.
 */
export function useTransferAmount(inputs: AmountInputs, kept: Store<AmountState>) {
  const [state, setState] = useState(kept.getSnapshot);
  const current = followInputs(state, inputs);
  if (current !== state) setState(current);
  useEffect(() => kept.set(current), [kept, current]);

  const setAmount = useCallback(
    (amount: string) => setState((former) => ({ ...former, amount })),
    [],
  );
  const setPayQuantity = useCallback(
    (payQuantity: number) => setState((former) => ({ ...former, payQuantity })),
    [],
  );

  const { selectedCard } = inputs;
  const isCounted = isUsageCard(selectedCard);
  return {
    amount: current.amount,
    setAmount,
    payQuantity: current.payQuantity,
    setPayQuantity,
    isUsageCard: isCounted,
    /** How many uses the balance pays for. */
    usageRemaining:
      isCounted && selectedCard?.usagePrice
        ? (calculateWholeUsageCount(selectedCard.balance || '0', selectedCard.usagePrice) ?? null)
        : null,
  };
}
