import type { TextKey } from '@/i18n';

import type { useOperationOutcome } from '../public/useOperationOutcome';
import type { readSessionStatus } from '../sessions/readSessionStatus';

export type CollectionEnd =
  | { tone: 'success' }
  | {
      tone: 'info' | 'error';
      title: TextKey;
      message: TextKey;
      /** The server's words, which say more than the message. */
      errorMessage?: string | null;
    };

type Progress = {
  /** The server demands a proof that the payer has never set up. */
  isPayerUnprepared: boolean;
  /** The request may have arrived, and the server can't be asked about it for now. */
  isUnanswered: boolean;
  /** Null while the operation is followed in its place. */
  session: Pick<ReturnType<typeof readSessionStatus>, 'isSucceeded' | 'isTerminalFailure'> | null;
  operation: ReturnType<typeof useOperationOutcome> & { errorMessage?: string | null };
};

const failed = {
  tone: 'error',
  title: 'paymentScanConfirm.collectFailed',
  message: 'paymentScanConfirm.collectFailedHint',
} as const;

/** The payment may have gone through. */
const unknown = {
  tone: 'info',
  title: 'paymentScanConfirm.resultUnknownTitle',
  message: 'paymentScanConfirm.resultUnknownHint',
} as const;

/** What there is to say of a collection instead of its form. */
export function findCollectionEnd(progress: Progress): CollectionEnd | null {
  const { isPayerUnprepared, isUnanswered, session, operation } = progress;
  if (isPayerUnprepared) {
    return {
      tone: 'error',
      title: 'paymentScanConfirm.authNotConfiguredTitle',
      message: 'paymentScanConfirm.authNotConfiguredHint',
    };
  }
  if (isUnanswered) return unknown;
  if (session) {
    if (session.isSucceeded) return { tone: 'success' };
    return session.isTerminalFailure ? failed : null;
  }
  if (operation.isSettled) return { tone: 'success' };
  if (operation.isAmbiguous) return unknown;
  return operation.isFailed ? { ...failed, errorMessage: operation.errorMessage } : null;
}
