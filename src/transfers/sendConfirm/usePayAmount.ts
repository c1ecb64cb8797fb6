/*
 * Gives the amount to pay, taken from the entry hook or fixed from outside. The hook runs in both
 * cases, because React needs the same hooks on each render; a fixed amount then replaces only its
 * amount and quantity.
 */
import { useState } from 'react';

import type { Display } from '@/services/api/types';
import { createStore } from '@/store/createStore';

import { NO_AMOUNT } from '../form/followInputs';
import type { TransferCard } from '../form/transferCard';
import { useTransferAmount } from '../form/useTransferAmount';
import { countUses } from './amountChecks';

const noLink = { hasErc681Request: false, isValidErc681Request: false, isGift: false };

/** The amount that is typed or counted, unless the merchant's code fixes it. */
export function usePayAmount(card: TransferCard | null, fixedAmount: Display) {
  const [kept] = useState(() => createStore(NO_AMOUNT));
  const entry = useTransferAmount({ selectedCard: card, ...noLink }, kept);
  if (fixedAmount === '') return entry;
  return { ...entry, amount: fixedAmount, payQuantity: countUses(fixedAmount, card?.usagePrice) };
}
