import { nowInSeconds } from '@/tokens/nowInSeconds';
import { WHOLE_UNIT_ONLY_TOKEN_TYPES } from '@/tokens/wholeUnitTokens';
import { centsOf } from '@/i18n/amounts';
import type { EffectiveAsset } from '@/services/api/types';

/** Whether the Token is good at this moment. Other transfers let it go until its last second is over. */
export function effectiveNow({ token }: Pick<EffectiveAsset, 'token'>): boolean {
  const { isExpired, expiryTime = 0, unlockTime = 0 } = token;
  const now = nowInSeconds();
  return !isExpired && !(expiryTime > 0 && expiryTime <= now) && unlockTime <= now;
}

export type GiftGranularityIssue = 'WHOLE_UNIT' | 'USAGE_UNIT' | 'FACE_VALUE' | 'INVALID_UNIT';

/** Why the Token can't be split like this. Stricter about units than the transfer form. */
export function amountGranularityIssue(
  { token }: Pick<EffectiveAsset, 'token'>,
  cents: bigint,
): GiftGranularityIssue | null {
  if (WHOLE_UNIT_ONLY_TOKEN_TYPES.has(token.tokenType) && cents % 100n !== 0n) {
    return 'WHOLE_UNIT';
  }
  const unit = token.usagePrice || token.faceValue;
  if (!unit) return null;
  const unitCents = centsOf(unit);
  if (!unitCents) return 'INVALID_UNIT';
  if (cents % unitCents === 0n) return null;
  return token.usagePrice ? 'USAGE_UNIT' : 'FACE_VALUE';
}

export type GiftAmountIssue = 'ABOVE_BALANCE' | GiftGranularityIssue;

/** Some amounts can't be sent without an issue that is worth a word: none yet, or a Token not good now. */
export function judgeGiftAmount(
  asset: Pick<EffectiveAsset, 'token' | 'balance'>,
  amount: string,
): { canSend: boolean; issue: GiftAmountIssue | null } {
  const cents = centsOf(amount);
  const balance = centsOf(asset.balance);
  if (!cents || balance === null) return { canSend: false, issue: null };
  const issue = cents > balance ? 'ABOVE_BALANCE' : amountGranularityIssue(asset, cents);
  return { canSend: issue === null && effectiveNow(asset), issue };
}
