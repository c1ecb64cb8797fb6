import type { TokenType } from '@tavrin/shared-domain';

import { WHOLE_UNIT_ONLY_TOKEN_TYPES } from '@/tokens/wholeUnitTokens';
import { centsOf } from '@/i18n/amounts';
import type { PaymentSessionPreview } from '@/services/api/types';

export type AmountGranularityIssue = 'WHOLE_UNIT' | 'USAGE_PRICE_MULTIPLE' | 'FACE_VALUE_MULTIPLE';

const isMultiple = (cents: string, unit: string | undefined) => {
  const unitCents = centsOf(unit);
  return !unitCents || BigInt(cents) % unitCents === 0n; // no unit sets no rule
};

/** Why this Token can't pay exactly that much; the first rule that is broken. */
export function amountGranularityIssue(
  tokenType: TokenType,
  usagePrice: string | undefined,
  faceValue: string | undefined,
  amountCents: string,
): AmountGranularityIssue | null {
  if (!/^[0-9]+$/.test(amountCents)) return null;
  if (WHOLE_UNIT_ONLY_TOKEN_TYPES.has(tokenType) && BigInt(amountCents) % 100n !== 0n)
    return 'WHOLE_UNIT';
  if (!isMultiple(amountCents, usagePrice)) return 'USAGE_PRICE_MULTIPLE';
  if (!isMultiple(amountCents, faceValue)) return 'FACE_VALUE_MULTIPLE';
  return null;
}

/** What is wrong with a typed amount. A balance that can't be read is no cap; a missing one is 0. */
export function judgeAmount(
  typed: string,
  { token, availableBalance }: Pick<PaymentSessionPreview, 'token' | 'availableBalance'>,
) {
  const cents = centsOf(typed.trim());
  const cap = centsOf(availableBalance ?? '0');
  const isAmount = cents !== null && cents > 0n;
  return {
    isAmount,
    isOverCap: isAmount && cap !== null && cents > cap,
    issue: isAmount
      ? amountGranularityIssue(token.type, token.usagePrice, token.faceValue, String(cents))
      : null,
  };
}
