import { centsOf, formatStoredCentsAmount } from '@/i18n/amounts';
import type { Address, Display } from '@/services/api/types';

import { advanceCardSelection } from './advanceCardSelection';
import { formatRequestedBaseUnits } from './amountRules';
import type { TransferCard } from './transferCard';

export type AmountInputs = {
  selectedCard: TransferCard | null;
  /** A payment link asks for an amount … */
  hasErc681Request: boolean;
  /** … and is good for this chain. */
  isValidErc681Request: boolean;
  initialContractAddress?: Address;
  requestedAmountBaseUnits?: string;
  isGift: boolean;
};

export type AmountState = {
  amount: Display | '';
  payQuantity: number;
  /** The last card that was selected, and the last one whose balance was filled in. */
  lastSelected: Address | null;
  lastFilled: Address | null;
  /** What the amount has followed already. */
  followed: (AmountInputs & { payQuantity: number }) | null;
};

export const NO_AMOUNT: AmountState = {
  amount: '',
  payQuantity: 0,
  lastSelected: null,
  lastFilled: null,
  followed: null,
};

/** The card is paid for by the use. */
export const isUsageCard = (card: TransferCard | null) => (centsOf(card?.usagePrice) ?? 0) > 0;

/**
 * The amount after the form around it has changed: the same state when nothing did. Four things fill it
 * in. Their order counts: when several change together, the later ones win.
 */
export function followInputs(state: AmountState, inputs: AmountInputs): AmountState {
  const { followed } = state;
  const isNew = (...names: (keyof AmountInputs)[]) =>
    names.some((name) => !followed || followed[name] !== inputs[name]);
  const { selectedCard: card, hasErc681Request } = inputs;
  const former = followed?.selectedCard ?? null;
  let { amount, payQuantity, lastSelected, lastFilled } = state;

  const isLinkNew = isNew(
    'initialContractAddress',
    'isValidErc681Request',
    'requestedAmountBaseUnits',
    'selectedCard',
  );
  const isAskedFor =
    inputs.isValidErc681Request &&
    card?.contractAddress.toLowerCase() === inputs.initialContractAddress?.toLowerCase();
  if (isLinkNew && isAskedFor && card) {
    amount = formatRequestedBaseUnits(inputs.requestedAmountBaseUnits ?? '', card.decimals);
  }

  const isAddressNew = !followed || former?.contractAddress !== card?.contractAddress;
  if (isAddressNew || isNew('hasErc681Request')) {
    payQuantity = 0;
    const selection = advanceCardSelection(lastSelected, card?.contractAddress ?? null);
    lastSelected = selection.lastSelected;
    if (selection.changed && !hasErc681Request) amount = '';
  }

  const isPriceNew = !followed || former?.usagePrice !== card?.usagePrice;
  const isQuantityNew = followed?.payQuantity !== payQuantity;
  const isCounted = isUsageCard(card) && !hasErc681Request;
  if (isCounted && (isPriceNew || isQuantityNew || isNew('hasErc681Request'))) {
    const cents = (centsOf(card?.usagePrice) ?? 0n) * BigInt(payQuantity);
    amount = payQuantity > 0 ? formatStoredCentsAmount(cents) : '';
  }

  const isGiftNew = inputs.isGift && card !== null && card.contractAddress !== lastFilled;
  if (isGiftNew && !isUsageCard(card)) {
    lastFilled = card.contractAddress;
    if ((centsOf(card.balance) ?? 0) > 0) amount = card.balance;
  }

  const isSame =
    followed && !isQuantityNew && !isNew(...(Object.keys(inputs) as [keyof AmountInputs]));
  if (isSame) return state;
  return { amount, payQuantity, lastSelected, lastFilled, followed: { ...inputs, payQuantity } };
}
