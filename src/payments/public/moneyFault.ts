import type { TextKey, Translate } from '@/i18n';
import { getApiErrorCode } from '@/services/api/apiError';
import type { MoneyFailure } from '@/services/api/moneyAnswer';

import { paymentErrorText } from './paymentErrorText';

/** What a page says first about money that was to move. */
export const moneyTitles = {
  refused: 'scan.payFailed',
  unknown: 'walletTransfer.pending',
  /** It is on its way. */
  accepted: 'directTransfer.submittedTitle',
} as const satisfies Record<MoneyFailure | 'accepted', TextKey>;

/** Why nothing left, where the app itself has stopped. Null: the person did, or knows already. */
const ownReasons: { [code: string]: TextKey | null | undefined } = {
  AUTHORIZATION_CANCELLED: null,
  WORKFLOW_CHANGED: null,
  SESSION_MISSING: 'scan.securityCheckUnavailable',
  SECURITY_STATUS_UNAVAILABLE: 'scan.securityCheckUnavailable',
  SECURITY_VERIFY_UNAVAILABLE: 'scan.securityCheckUnavailable',
  BIOMETRIC_UNAVAILABLE: 'biometric.failed',
  PAYMENT_PIN_LOCKED: 'paymentErrors.pinLocked',
  INTENT_STORAGE_INVALID: 'directTransfer.storageUnavailable',
  INTENT_NOT_SAVED: 'directTransfer.storageUnavailable',
  UNRESOLVED_INTENT: 'directTransfer.unresolved',
};

/** The engines fail with this code where money may have moved, and with any other where it hasn't. */
const failureIn = (error: unknown): MoneyFailure =>
  getApiErrorCode(error) === 'ACCEPTANCE_UNCERTAIN' ? 'unknown' : 'refused';

function ownReasonOf(error: unknown): TextKey | null | undefined {
  // A payment in doubt carries why it couldn't be sent again.
  const reason = (error as { reason?: unknown } | undefined)?.reason ?? error;
  const code = getApiErrorCode(reason);
  const isWallets = (reason as Partial<Error> | undefined)?.name === 'WalletTransferIntentError';
  // No room on the device would help: the list itself can't be read.
  if (isWallets && code === 'INTENT_STORAGE_INVALID') return 'walletTransfer.storageUnavailable';
  return ownReasons[code ?? ''];
}

/** Undefined unless the app itself has stopped. */
export function ownReasonText(t: Translate, error: unknown): string | undefined {
  const reason = ownReasonOf(error);
  return reason ? t(reason) : undefined;
}

/** Nobody could look at earlier payments then: an equal one may have been made. */
const UNREAD = ['SESSION_MISSING', 'SESSION_CHANGED', 'INTENT_STORAGE_INVALID'];

/** Without a title the app can't say whether money has left. */
type MoneyFault = { title?: TextKey; message: string; tone: 'error' | 'info' };

/**
 * What people read when money didn't move as they asked, with the reason of whoever refused. Null when
 * nothing needs saying. Whoever pays without an engine names the `failure`: `failureOf(doubt)`.
 */
export function moneyFault(
  t: Translate,
  error: unknown,
  failure: MoneyFailure = failureIn(error),
): MoneyFault | null {
  const title = moneyTitles[failure];
  const reason = ownReasonText(t, error);
  // The server's reason of a repetition says nothing about the request before it.
  if (failure === 'unknown') {
    return { title, message: reason ?? t('directTransfer.uncertain'), tone: 'info' };
  }
  if (ownReasonOf(error) === null) return null;
  if (UNREAD.includes(getApiErrorCode(error) ?? '')) {
    return { message: reason ?? t('scan.securityCheckUnavailable'), tone: 'error' };
  }
  const message = reason ?? paymentErrorText(t, error, 'scan.payFailedHint');
  return { title, message, tone: 'error' };
}
