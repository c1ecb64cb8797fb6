import type { TextKey, Translate } from '@/i18n';
import { getLocalizedApiErrorMessage, wordsOf } from '@/i18n/apiErrors';
import { getApiErrorCode } from '@/services/api/apiError';

/** Null when nothing needs saying. */
type Fault = [title: TextKey, message: string] | null;

/** The other codes say only that somebody should look. */
const walletTexts: { [code: string]: TextKey | null | undefined } = {
  AUTHORIZATION_CANCELLED: null,
  WORKFLOW_CHANGED: null,
  UNRESOLVED_INTENT: null,
  // The token was renewed while the payment was on its way.
  SESSION_CHANGED: 'walletTransfer.accountChanged',
  INTENT_STORAGE_INVALID: 'walletTransfer.storageUnavailable',
  SECURITY_STATUS_UNAVAILABLE: 'scan.securityCheckUnavailable',
  PAYMENT_PIN_LOCKED: 'paymentErrors.pinLocked',
};

/** After a payment from the wallet: its record tells the rest. */
export function walletPaymentFault(t: Translate, error: unknown): Fault {
  const code = getApiErrorCode(error);
  const title = 'walletTransfer.pending';
  if (!code) return [title, getLocalizedApiErrorMessage(t, wordsOf(error), title)];
  const message = walletTexts[code];
  return message === null ? null : [title, t(message ?? title)];
}

const chatTexts: { [code: string]: [title: TextKey, message: TextKey] | null | undefined } = {
  AUTHORIZATION_CANCELLED: null,
  SESSION_CHANGED: null,
  ACCEPTANCE_UNCERTAIN: ['directTransfer.submittedTitle', 'directTransfer.uncertain'],
  UNRESOLVED_INTENT: ['scan.payFailed', 'directTransfer.unresolved'],
  INTENT_STORAGE_INVALID: ['scan.payFailed', 'directTransfer.storageUnavailable'],
  SESSION_MISSING: ['scan.payFailed', 'scan.securityCheckUnavailable'],
  SECURITY_STATUS_UNAVAILABLE: ['scan.payFailed', 'scan.securityCheckUnavailable'],
  PAYMENT_PIN_LOCKED: ['scan.payFailed', 'paymentErrors.pinLocked'],
};

/** After a payment in a chat: a refusal is final there, and is told in the server's words. */
export function chatPaymentFault(t: Translate, error: unknown): Fault {
  const texts = chatTexts[getApiErrorCode(error) ?? ''];
  if (texts === null) return null;
  if (texts) return [texts[0], t(texts[1])];
  return ['scan.payFailed', getLocalizedApiErrorMessage(t, wordsOf(error), 'scan.payFailedHint')];
}
