import type { TextKey, Translate } from '@/i18n';
import { getLocalizedApiErrorMessage, wordsOf } from '@/i18n/apiErrors';
import { apiError, getApiErrorCode, getApiErrorStatus } from '@/services/api/apiError';

const faultTexts = {
  /** The app acts for another wallet, or this one may not distribute. */
  WALLET_NOT_ACTIVE: 'walletAccounts.loadFailed',
  INVALID_AMOUNT: 'merchantDistribution.invalidAmount',
  DISTRIBUTION_PENDING: 'merchantDistribution.pending',
  UNKNOWN_CODE: 'scan.invalidQRFormat',
} satisfies Record<string, TextKey>;

type Fault = keyof typeof faultTexts;

export const distributionFault = (fault: Fault) => apiError(fault, fault);

const isFault = (code: string | null): code is Fault =>
  code !== null && Object.hasOwn(faultTexts, code);

export function faultText(t: Translate, error: unknown): string {
  const code = getApiErrorCode(error);
  return isFault(code)
    ? t(faultTexts[code])
    : getLocalizedApiErrorMessage(t, wordsOf(error), 'common.pleaseTryLater');
}

/**
 * Whether the server has refused the request itself. It looks for a known key first, so nothing was sent
 * under this one, by an earlier attempt neither.
 */
export const isRefusedForGood = (error: unknown) =>
  [400, 404, 422].includes(getApiErrorStatus(error) ?? 0);
