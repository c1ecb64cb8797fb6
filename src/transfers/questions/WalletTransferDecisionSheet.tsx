import { useTranslation } from '@/i18n';
import { formatStoredCentsAmount } from '@/i18n/amounts';
import { PrimaryButton, SecondaryButton } from '@/ui/Button';

import { PaymentAddress, PaymentSummary } from './PaymentSummary';
import { QuestionWindow } from './QuestionWindow';
import type { WalletTransferDecision } from './useWalletTransferDecisions';

type Props = {
  decision: WalletTransferDecision | null;
  onConfirm: () => void;
  onCancel: () => void;
};

export function WalletTransferDecisionSheet({ decision, onConfirm, onCancel }: Props) {
  const { t } = useTranslation();
  const kind = decision?.kind ?? 'retry';
  return (
    <QuestionWindow
      visible={decision !== null}
      onCancel={onCancel}
      title={t(`walletTransfer.${kind}Title`)}
      message={t(`walletTransfer.${kind}Message`)}
      buttons={
        <>
          <PrimaryButton
            testID="wallet-decision-confirm"
            label={t(`walletTransfer.${kind}Confirm`)}
            onPress={onConfirm}
          />
          <SecondaryButton
            testID="wallet-decision-cancel"
            label={t('common.cancel')}
            onPress={onCancel}
          />
        </>
      }
    >
      {decision?.records.map(({ idempotencyKey, draft, order }) => (
        <PaymentSummary key={idempotencyKey} amount={formatStoredCentsAmount(draft.amountCents)}>
          <PaymentAddress
            testID={`wallet-decision-token-${idempotencyKey}`}
            label={t('walletTransfer.token')}
            value={draft.tokenAddress}
          />
          <PaymentAddress
            testID={`wallet-decision-recipient-${idempotencyKey}`}
            label={t('walletTransfer.receiver')}
            value={order?.targetAddress ?? draft.targetAddress}
          />
        </PaymentSummary>
      ))}
    </QuestionWindow>
  );
}
