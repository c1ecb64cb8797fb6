/*
 * Asks for a final yes before a stored payment goes out again, showing its amount, recipient, room
 * and token. The record both opens the window and fills it: null hides the window and leaves out
 * the summary. The answer goes back through two callbacks that carry no record, so the caller has
 * to know which payment was asked about.
 */
import { useTranslation } from '@/i18n';
import { centsToDisplay } from '@/i18n/amounts';
import type { ChatFriend } from '@/services/api/types';
import { PrimaryButton, SecondaryButton } from '@/ui/Button';

import type { DirectTransferIntentRecord } from '../public/directTransferIntents';
import { PaymentFact, PaymentSummary } from '../questions/PaymentSummary';
import { QuestionWindow } from '../questions/QuestionWindow';
import { recipientLabel } from './recipientLabel';

type Props = {
  record: DirectTransferIntentRecord | null;
  /**
   * Used only to turn the recipient's id into a name; with an empty list the id itself is shown.
   */
  friends: readonly ChatFriend[];
  onConfirm: () => void;
  onCancel: () => void;
};

/** The last look at a payment that is sent again. */
export function SameKeyRetrySheet({ record, friends, onConfirm, onCancel }: Props) {
  const { t } = useTranslation();
  // The summary needs its own null check because the children are built even while the window is
  // hidden.
  return (
    <QuestionWindow
      visible={record !== null}
      onCancel={onCancel}
      title={t('directTransferRecovery.retryTitle')}
      message={t('directTransferRecovery.sameKeyWarning')}
      buttons={
        <>
          <PrimaryButton
            isFinal
            testID="direct-recovery-confirm-money"
            label={t('directTransferRecovery.retrySameRequest')}
            onPress={onConfirm}
          />
          <SecondaryButton
            testID="direct-recovery-cancel-money"
            label={t('common.cancel')}
            onPress={onCancel}
          />
        </>
      }
    >
      {record && (
        <PaymentSummary
          amount={centsToDisplay(record.amountCents)}
          label={t('directTransferRecovery.amount')}
          amountTestID="direct-recovery-confirm-amount"
        >
          <PaymentFact
            label={t('directTransferRecovery.recipient')}
            value={`${recipientLabel(record.request, friends)} (${record.request.recipientId})`}
          />
          <PaymentFact label={t('directTransferRecovery.room')} value={record.request.roomId} />
          <PaymentFact
            label={t('directTransferRecovery.token')}
            value={record.request.tokenAddress}
          />
        </PaymentSummary>
      )}
    </QuestionWindow>
  );
}
