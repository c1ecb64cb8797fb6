import { WHOLE_UNIT_ONLY_TOKEN_TYPES } from '@/tokens/wholeUnitTokens';
import { centsOf } from '@/i18n/amounts';
import type { Display } from '@/services/api/types';

import { isPositiveUint256 } from './isPositiveUint256';
import type { TransferCard } from './transferCard';

/** In code points. */
export const NOTE_MAX_LENGTH = 50;

/** Whether the chain can hold the amount in a Token of so many decimals, without a rest. */
export function fitsWalletPrecision(cents: bigint, decimals: number): boolean {
  if (!Number.isInteger(decimals) || decimals < 0 || decimals > 77) return false;
  const units = cents * BigInt(`1${'0'.repeat(decimals)}`);
  const isWhole = units % 100n === 0n;
  return isWhole && (units === 0n || isPositiveUint256(String(units / 100n)));
}

export type GranularityIssue = 'WHOLE_UNIT' | 'USAGE_PRICE_MULTIPLE' | 'FACE_VALUE_MULTIPLE';

/** Why a card can't pay this amount, though it may be worth it. */
export function amountGranularityIssue(
  card: Pick<TransferCard, 'type' | 'usagePrice' | 'faceValue'>,
  amountText: string,
): GranularityIssue | null {
  if (amountText === '') return null;
  const cents = centsOf(amountText.trim());
  const isBroken = cents !== null && cents % 100n !== 0n;
  if (WHOLE_UNIT_ONLY_TOKEN_TYPES.has(card.type) && isBroken) return 'WHOLE_UNIT';

  const unit = card.usagePrice ?? card.faceValue;
  if (unit === null) return null;
  const unitCents = centsOf(unit.trim());
  const isMultiple =
    cents !== null && unitCents !== null && unitCents > 0n && cents % unitCents === 0n;
  if (isMultiple) return null;
  return card.usagePrice === null ? 'FACE_VALUE_MULTIPLE' : 'USAGE_PRICE_MULTIPLE';
}

/** An amount of the chain ("1505" with 2 decimals) as people read it ("15.05"). */
export function formatRequestedBaseUnits(baseUnits: string, decimals: number): Display {
  const digits = baseUnits.replace(/^0+(?=\d)/, '');
  if (decimals <= 0) return digits;
  const padded = digits.padStart(decimals + 1, '0');
  const fraction = padded.slice(-decimals).replace(/(?<!0)0+$/, '');
  const units = padded.slice(0, -decimals);
  return fraction ? `${units}.${fraction}` : units;
}
