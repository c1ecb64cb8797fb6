import { WHOLE_UNIT_ONLY_TOKEN_TYPES } from '@/tokens/wholeUnitTokens';
import type { TextKey } from '@/i18n';
import { centsOf, formatStoredCentsAmount } from '@/i18n/amounts';
import type { Display } from '@/services/api/types';

import { fitsWalletPrecision } from '../form/amountRules';
import { isPositiveUint256 } from '../form/isPositiveUint256';
import type { TransferCard } from '../form/transferCard';

/** The cents of an amount that can be paid: above zero, and not too large for the chain. */
export function positiveCents(amount: string | null | undefined): bigint | null {
  const value = centsOf(amount);
  return value !== null && isPositiveUint256(String(value)) ? value : null;
}

/** What one use or piece costs, if the card has such a price. */
const unitOf = ({ usagePrice, faceValue }: TransferCard) => usagePrice ?? faceValue;

export const hasBrokenUnit = (card: TransferCard) =>
  unitOf(card) !== null && positiveCents(unitOf(card)) === null;

export function exceedsBalance(card: TransferCard, amount: Display): boolean {
  const [paid, balance] = [centsOf(amount), centsOf(card.balance)];
  return paid !== null && (balance === null || paid > balance);
}

export function isTooFine(card: TransferCard, amount: Display): boolean {
  const value = positiveCents(amount);
  return value !== null && !fitsWalletPrecision(value, card.decimals);
}

/** Something about a payment that people are told. */
export type AmountIssue = { message: TextKey; values?: { unit: string } };

/** Why a card can't pay exactly this amount, though it may be worth it. */
export function findGranularityIssue(card: TransferCard, amount: Display): AmountIssue | null {
  const value = centsOf(amount);
  if (value === null) return null;
  if (WHOLE_UNIT_ONLY_TOKEN_TYPES.has(card.type) && value % 100n !== 0n) {
    return { message: 'scan.integerAmountRequired' };
  }
  const unit = unitOf(card);
  const unitCents = centsOf(unit);
  return unitCents && value % unitCents !== 0n
    ? { message: 'scan.faceValueMultipleRequired', values: { unit: unit ?? '' } }
    : null;
}

type Entry = {
  amount: Display;
  /** The merchant's code names the amount. */
  isFixed: boolean;
  /** For cards that are paid for by the use, how many. */
  uses: number | null;
};

/** What the form says about the amount while it is filled in, and whether it can be paid like that. */
export function judgeEntry(card: TransferCard | null, { amount, isFixed, uses }: Entry) {
  const isOverBalance = card !== null && exceedsBalance(card, amount);
  const isInvalid = card !== null && (hasBrokenUnit(card) || isTooFine(card, amount));
  const issue = card && findGranularityIssue(card, amount);
  return {
    isOverBalance,
    isInvalid,
    issue,
    isUsageMismatch: isFixed && uses === 0,
    isPayable: !isOverBalance && !isInvalid && !issue && uses !== 0,
  };
}

/** How many uses an amount pays for; 0 when it isn't a multiple of the price. */
export function countUses(amount: Display, usagePrice: Display | null | undefined): number {
  const [value, price] = [centsOf(amount), positiveCents(usagePrice)];
  if (value === null || price === null || value % price !== 0n) return 0;
  const uses = Number(value / price);
  return Number.isSafeInteger(uses) ? uses : 0;
}

export function balanceAfter(card: TransferCard | null, amount: Display): Display {
  const [balance, paid] = [centsOf(card?.balance), centsOf(amount)];
  if (balance === null || paid === null) return card?.balance || '0';
  return formatStoredCentsAmount(paid < balance ? balance - paid : 0n);
}
