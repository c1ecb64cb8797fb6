/*
 * Takes a payment request from the session id in the route to its outcome. The screen checks the
 * id, `PaymentRequest` turns each phase of `usePaymentApproval` into a page, and `ApprovedPayment`
 * follows the session once the payer has approved.
 */
import { useTranslation } from '@/i18n';
import { useTextParameters } from '@/platform/useTextParameters';
import { LoadingPage } from '@/ui/LoadingPage';
import { RetryPage } from '@/ui/RetryPage';
import { TitledPage } from '@/ui/TitledPage';

import { paymentErrorText } from '../public/paymentErrorText';
import { usePaymentSessionStatus } from '../sessions/usePaymentSessionStatus';
import { ApprovalEnd } from './ApprovalEnd';
import { OpenRequest } from './OpenRequest';
import { usePaymentApproval } from './usePaymentApproval';

/** Asks the payer whether a merchant gets the amount that it has requested. */
export function PaymentRequestApprovalScreen() {
  const { t } = useTranslation();
  // Without an id, or with an empty one, the hook for the approval is never called and an error
  // page is shown. The id is also the `key` below, so a new session mounts afresh and takes over
  // no state from the last.
  const { sessionId } = useTextParameters<'/payment-request'>();

  return (
    <TitledPage title={t('paymentRequest.title')}>
      {sessionId ? (
        <PaymentRequest key={sessionId} sessionId={sessionId} />
      ) : (
        <ApprovalEnd
          title={t('paymentRequest.errorTitle')}
          message={t('paymentRequest.errorInvalidSession')}
        />
      )}
    </TitledPage>
  );
}

function PaymentRequest({ sessionId }: { sessionId: string }) {
  const { t } = useTranslation();
  // The rest, `actions`, is just what `OpenRequest` expects beside the approval.
  const { approval, refresh, ...actions } = usePaymentApproval(sessionId);
  if (approval.phase === 'loading') return <LoadingPage text={t('common.loading')} />;
  // This phase can be tried again through `refresh`, while 'failed' further down is an end page.
  if (approval.phase === 'unanswered')
    return <RetryPage error={approval.error} onRetry={refresh} />;
  if (approval.phase === 'ready') return <OpenRequest approval={approval} {...actions} />;
  if (approval.phase === 'failed') {
    return (
      <ApprovalEnd
        title={t('paymentRequest.errorTitle')}
        message={paymentErrorText(t, approval.error, 'paymentRequest.errorNotAvailable')}
      />
    );
  }
  // All other phases have returned by now, so `answer` can be read. `ApprovedPayment` is a
  // component of its own because its hook must run only after an approval, and a hook can't be
  // called conditionally.
  return approval.answer === 'approve' ? (
    <ApprovedPayment sessionId={sessionId} />
  ) : (
    <ApprovalEnd
      title={t('paymentRequest.rejectedTitle')}
      message={t('paymentRequest.rejectedHint')}
    />
  );
}

/** The payer has paid as far as they are concerned; whether money moved is seen later. */
function ApprovedPayment({ sessionId }: { sessionId: string }) {
  const { t } = useTranslation();
  // A terminal failure is checked first and replaces the good page. Until success is known the
  // title already says approved, but the message is the pending one.
  const { isTerminalFailure, isSucceeded } = usePaymentSessionStatus({ sessionId });
  return isTerminalFailure ? (
    <ApprovalEnd title={t('receipt.failedTitle')} message={t('receipt.failedMessage')} />
  ) : (
    <ApprovalEnd
      isGood
      title={t('paymentRequest.approvedTitle')}
      message={t(isSucceeded ? 'paymentRequest.approvedHint' : 'receipt.pendingMessage')}
    />
  );
}
