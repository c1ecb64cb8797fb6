/*
 * Warns that earlier payments to a friend have an open outcome, and lists them with status,
 * recipient, token and room before a new one is made. The records decide both whether the window
 * shows and what it lists. Each button only calls back; the owner settles the question and clears
 * the records, which closes the window.
 */
import { useTranslation } from '@/i18n';
import { centsToDisplay } from '@/i18n/amounts';
import { AppText } from '@/ui/AppText';
import { PrimaryButton, SecondaryButton } from '@/ui/Button';

import type { DirectTransferIntentRecord } from '../chatIntents/directIntentFormat';
import { directStatusOf } from './directStatusOf';
import { PaymentFact, PaymentSummary } from './PaymentSummary';
import { QuestionWindow } from './QuestionWindow';

type Props = {
  /**
   * Null hides the window. An empty list would still open it, with the warning and no payments, so
   * the owner must not ask about none.
   */
  records: DirectTransferIntentRecord[] | null;
  onContinue: () => void;
  /**
   * Runs for the cancel button and also when the card itself is closed, so both must count as a
   * no.
   */
  onCancel: () => void;
  onReview: () => void;
};

export function UnresolvedIntentSheet({ records, onContinue, onCancel, onReview }: Props) {
  const { t } = useTranslation();
  return (
    <QuestionWindow
      visible={records !== null}
      onCancel={onCancel}
      title={t('directTransferRecovery.unresolvedTitle')}
      message={t('directTransferRecovery.unresolvedWarning')}
      buttons={
        <>
          <SecondaryButton
            testID="unresolved-review"
            label={t('directTransferRecovery.open')}
            onPress={onReview}
          />
          <PrimaryButton
            isFinal
            testID="unresolved-continue"
            label={t('directTransferRecovery.continueNewTransfer')}
            onPress={onContinue}
          />
          <SecondaryButton
            testID="unresolved-cancel"
            label={t('common.cancel')}
            onPress={onCancel}
          />
        </>
      }
    >
      {records?.map((record) => {
        // The status is worked out from the record at each render, and only its text key is used
        // here, not its tone. The idempotency key tells apart payments with equal amounts and
        // recipients.
        const { idempotencyKey, amountCents, request } = record;
        return (
          <PaymentSummary
            key={idempotencyKey}
            testID={`unresolved-intent-${idempotencyKey}`}
            amount={centsToDisplay(amountCents)}
            label={t('directTransferRecovery.amount')}
          >
            <AppText preset="footnote">{t(directStatusOf(record).key)}</AppText>
            <PaymentFact
              label={t('directTransferRecovery.recipient')}
              value={request.recipientId}
            />
            <PaymentFact label={t('directTransferRecovery.token')} value={request.tokenAddress} />
            <PaymentFact label={t('directTransferRecovery.room')} value={request.roomId} />
          </PaymentSummary>
        );
      })}
    </QuestionWindow>
  );
}
