/*
 * Shows whichever question a payment from the wallet raises, in one window for four kinds. The
 * kind of the decision picks the texts, and its records are listed below with amount, token and
 * receiver. Confirming and cancelling only call back, and the owner then sets the decision to
 * null, which hides the window.
 */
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
  // With no decision these defaults merely keep the code below working; the window is hidden then
  // and its content stays as last drawn.
  const { kind = 'retry', records = [] } = decision ?? {};
  // Only the texts of a paid question use this first record, and that question is asked about a
  // single payment.
  const made = records[0];
  const madeAt = formatLocalizedDateTime(made?.createdAt ?? '', i18n.language);
  const isOnItsWay = made?.stage === 'ACCEPTED';
  // The other kinds build their keys from their name: receiver reads walletTransfer.receiverTitle,
  // receiverMessage and receiverConfirm. A new kind therefore needs these three translations, or
  // its own branch.
  const texts =
    kind === 'paid'
      ? {
          title: t(isOnItsWay ? 'walletTransfer.submitted' : 'walletTransfer.succeeded'),
          message: isOnItsWay ? `${madeAt} · ${t('walletTransfer.pending')}` : madeAt,
          confirm: t('walletTransfer.unresolvedConfirm'),
        }
      : {
          title: t(`walletTransfer.${kind}Title`),
          message: t(`walletTransfer.${kind}Message`),
          confirm: t(`walletTransfer.${kind}Confirm`),
        };
  /** What had no confirmed result may have one by now. */
  function statusOf({ stage, terminalStatus }: WalletTransferIntentRecord) {
    // Without a status the amount stands alone. A terminal record counts as succeeded only if its
    // status says so; any other terminal status reads as failed.
    if (kind !== 'unresolved') return undefined;
    if (stage === 'ACCEPTED') return t('walletTransfer.submitted');
    if (stage !== 'TERMINAL') return undefined;
    return t(terminalStatus === 'SUCCEEDED' ? 'walletTransfer.succeeded' : 'walletTransfer.failed');
  }
  return (
    <QuestionWindow
      visible={decision !== null}
      onCancel={onCancel}
      title={texts.title}
      message={texts.message}
      buttons={
        <>
          <PrimaryButton
            isFinal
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
      {records.map((record) => {
        // The address in the order wins over the one in the draft, so a receiver question shows
        // the wallet that would really be paid.
        const { idempotencyKey, draft, order } = record;
        return (
          <PaymentSummary
            key={idempotencyKey}
            label={statusOf(record)}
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
        );
      })}
    </QuestionWindow>
  );
}
