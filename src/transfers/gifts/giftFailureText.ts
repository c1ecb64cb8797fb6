/*
 * Turns the error of a failed gift into a text for the person, or into null where nothing is to be
 * said.
 */
import type { TextKey, Translate } from '@/i18n';
import { ownReasonText } from '@/payments/public/moneyFault';
import { paymentErrorText } from '@/payments/public/paymentErrorText';
import { getApiErrorCode } from '@/services/api/apiError';

/** Null where the person has ended it, or knows already. */
const knownTexts: Record<string, TextKey | null | undefined> = {
  AUTHORIZATION_CANCELLED: null,
  UNRESOLVED_INTENT: null,
  SESSION_CHANGED: null,
  ASSETS_UNAVAILABLE: 'giftCard.loadFailed',
  FRIEND_UNAVAILABLE: 'giftCard.loadFailed',
};

/** Why a gift wasn't sent. */
export function giftFailureText(t: Translate, error: unknown): string | null {
  const known = knownTexts[getApiErrorCode(error) ?? ''];
  // Null is a listed silence, undefined a code that isn't listed: only the second may go on to the
  // general texts below.
  if (known === null) return null;
  if (known) return t(known);
  return ownReasonText(t, error) ?? paymentErrorText(t, error, 'giftCard.sendFailed');
}
