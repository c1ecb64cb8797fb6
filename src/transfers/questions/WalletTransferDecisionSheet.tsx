import { useTranslation } from '@/i18n';
import { formatStoredCentsAmount } from '@/i18n/amounts';
import { formatLocalizedDateTime } from '@/i18n/dates';
import { PrimaryButton, SecondaryButton } from '@/ui/Button';

import type { WalletTransferIntentRecord } from '../public/walletTransferIntents';
import { PaymentAddress, PaymentSummary } from './PaymentSummary';
import { QuestionWindow } from './QuestionWindow';
import type { WalletTransferDecision } from './useWalletTransferDecisions';

type Props = {
  decision: WalletTransferDecision | null;
  onConfirm: () => void;
  onCancel: () => void;
};

export function WalletTransferDecisionSheet({ decision, onConfirm, onCancel }: Props) {
  const { t, i18n } = useTranslation();
  const { kind = 'retry', records = [] } = decision ?? {};
  const texts =
    kind === 'paid'
      ? {
          title: t('walletTransfer.succeeded'),
          message: formatLocalizedDateTime(records[0]?.createdAt ?? '', i18n.language),
          confirm: t('walletTransfer.unresolvedConfirm'),
        }
      : {
          title: t(`walletTransfer.${kind}Title`),
          message: t(`walletTransfer.${kind}Message`),
          confirm: t(`walletTransfer.${kind}Confirm`),
        };
  /** What had no confirmed result may have one by now. */
  const endOf = (status: WalletTransferIntentRecord['terminalStatus']) =>
    kind === 'unresolved' && status
      ? t(status === 'SUCCEEDED' ? 'walletTransfer.succeeded' : 'walletTransfer.failed')
      : undefined;
  return (
    <QuestionWindow
      visible={decision !== null}
      onCancel={onCancel}
      title={texts.title}
      message={texts.message}
      buttons={
        <>
          <PrimaryButton
            testID="wallet-decision-confirm"
            label={texts.confirm}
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
      {records.map(({ idempotencyKey, draft, order, terminalStatus }) => (
        <PaymentSummary
          key={idempotencyKey}
          label={endOf(terminalStatus)}
          amount={formatStoredCentsAmount(draft.amountCents)}
        >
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
