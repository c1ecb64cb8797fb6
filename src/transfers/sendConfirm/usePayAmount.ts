import type { Display } from '@/services/api/types';

import type { TransferCard } from '../form/transferCard';
import { useTransferAmount } from '../form/useTransferAmount';
import { countUses } from './amountChecks';

const noLink = { hasErc681Request: false, isValidErc681Request: false, isGift: false };

/** The amount that is typed or counted, unless the merchant's code fixes it. */
export function usePayAmount(card: TransferCard | null, fixedAmount: Display) {
  const entry = useTransferAmount({ selectedCard: card, ...noLink });
  if (fixedAmount === '') return entry;
  return { ...entry, amount: fixedAmount, payQuantity: countUses(fixedAmount, card?.usagePrice) };
}
