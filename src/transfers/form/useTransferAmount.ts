import { useCallback, useState } from 'react';

import { calculateWholeUsageCount } from '@/i18n/amounts';

import { type AmountInputs, followInputs, isUsageCard, NO_AMOUNT } from './followInputs';

/** The amount of a transfer, which the chosen card, a payment link or a quantity can fill in. */
export function useTransferAmount(inputs: AmountInputs) {
  const [state, setState] = useState(NO_AMOUNT);
  const current = followInputs(state, inputs);
  if (current !== state) setState(current);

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
