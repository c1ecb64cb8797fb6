import type { TextKey, Translate } from '@/i18n';
import { getLocalizedApiErrorMessage, wordsOf } from '@/i18n/apiErrors';
import { getApiErrorCode } from '@/services/api/apiError';

/** What the page says about a payment that wasn't made, or of which nobody knows. */
export type Feedback = { title: string; message: string };

type Texts = { [code: string]: readonly [title: TextKey, message: TextKey] | null | undefined };

/** Codes that the table doesn't name say only that somebody should look. Null: nothing needs saying. */
const walletTexts: Texts = {
  AUTHORIZATION_CANCELLED: null,
  WORKFLOW_CHANGED: null,
  SESSION_CHANGED: null,
  ENVIRONMENT_CHANGED: null,
  UNRESOLVED_INTENT: null,
  INTENT_STORAGE_INVALID: ['walletTransfer.pending', 'walletTransfer.storageUnavailable'],
  SECURITY_STATUS_UNAVAILABLE: ['walletTransfer.pending', 'scan.securityCheckUnavailable'],
  PAYMENT_PIN_LOCKED: ['walletTransfer.pending', 'paymentErrors.pinLocked'],
};

/** After a payment from the wallet, whose record tells more. */
export function walletPaymentFault(t: Translate, error: unknown): Feedback | null {
  const code = getApiErrorCode(error);
  const title = t('walletTransfer.pending');
  if (!code) {
    const words = wordsOf(error);
    return { title, message: getLocalizedApiErrorMessage(t, words, 'walletTransfer.pending') };
  }
  const texts = walletTexts[code];
  if (texts === null) return null;
  return { title, message: t(texts?.[1] ?? 'walletTransfer.pending') };
}

const chatTexts: Texts = {
  AUTHORIZATION_CANCELLED: null,
  SESSION_CHANGED: null,
  ACCEPTANCE_UNCERTAIN: ['directTransfer.submittedTitle', 'directTransfer.uncertain'],
  UNRESOLVED_INTENT: ['scan.payFailed', 'directTransfer.unresolved'],
  INTENT_STORAGE_INVALID: ['scan.payFailed', 'directTransfer.storageUnavailable'],
  SESSION_MISSING: ['scan.payFailed', 'scan.securityCheckUnavailable'],
  SECURITY_STATUS_UNAVAILABLE: ['scan.payFailed', 'scan.securityCheckUnavailable'],
  PAYMENT_PIN_LOCKED: ['scan.payFailed', 'paymentErrors.pinLocked'],
};

/** After a payment in a chat. Here a refusal is final, and is told in the server's words. */
export function chatPaymentFault(t: Translate, error: unknown): Feedback | null {
  const texts = chatTexts[getApiErrorCode(error) ?? ''];
  if (texts === null) return null;
  if (texts) return { title: t(texts[0]), message: t(texts[1]) };
  const message = getLocalizedApiErrorMessage(t, wordsOf(error), 'scan.payFailedHint');
  return { title: t('scan.payFailed'), message };
}
