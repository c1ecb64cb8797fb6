/*
 * Shows one recorded direct transfer with its status, its facts and the steps still open for it.
 * The stage and the message state of the record pick the buttons, and each button hands the whole
 * record back to the caller, which does the work. Two things hold buttons back: a record made for
 * another server, and work under way on any payment. Showing the card can itself report something,
 * through onSeen.
 */
import { useFocusEffect } from 'expo-router';
import { useCallback } from 'react';

import { getApiBaseUrl } from '@/environment';
import { useTranslation } from '@/i18n';
import { centsToDisplay } from '@/i18n/amounts';
import { AppText } from '@/ui/AppText';
import { PrimaryButton, SecondaryButton } from '@/ui/Button';
import { useTheme } from '@/ui/theme';

import type { DirectTransferIntentRecord } from '../public/directTransferIntents';
import { isRefused, isUnheardOf } from '../chatIntents/doubts';
import { directStatusOf } from '../questions/directStatusOf';
import { PaymentAddress, PaymentFact } from '../questions/PaymentSummary';
import { IntentCard } from './IntentCard';

type Act = (record: DirectTransferIntentRecord) => unknown;

type Props = {
  record: DirectTransferIntentRecord;
  recipient: string;
  /** The payment that something is being done about. */
  busyKey?: string;
  onSendAgain: Act;
  onCheck: Act;
  onTellAgain: Act;
  /** Somebody has been shown that a payment was accepted. */
  onSeen: Act;
};

/**
 * The handlers are gathered in acts, a new object on each render. That is why onSeen is taken out
 * of it below before it becomes a dependency.
 */
export function DirectIntentCard({ record, recipient, busyKey, ...acts }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const { idempotencyKey: key, stage, messageState, request, backend } = record;
  const status = directStatusOf(record);
  const kind = t(`directTransferRecovery.${request.kind === 'GIFT' ? 'gift' : 'transfer'}`);
  const isOfThisServer = backend === getApiBaseUrl();
  // Any busyKey disables the buttons of every card, while only the card with that key looks busy.
  // With "a" under way, card "b" is disabled but shows no progress.
  const disabled = !isOfThisServer || busyKey !== undefined;
  const { onSeen } = acts;
  // The callback must be memoized, or the focus effect would run again after each render. It runs
  // when the screen gains focus and when the stage, record or handler changes, so onSeen can be
  // called more than once for a payment. A PREPARED record is never reported as seen.
  useFocusEffect(
    useCallback(() => {
      if (stage !== 'PREPARED' && isUnheardOf(record)) onSeen(record);
    }, [stage, record, onSeen]),
  );

  // Money and message are separate matters. Sending again is offered only at PREPARED and not
  // after a refusal, checking only at ACCEPTED, and telling again whenever the message is PENDING,
  // so an accepted payment with a pending message has two buttons. A record without a backend gets
  // its own text, since its server is unknown rather than different.
  return (
    <IntentCard
      testID={`direct-recovery-${key}`}
      status={{ text: t(status.key), tone: status.tone }}
      title={`${kind} · ${centsToDisplay(record.amountCents)}`}
      isBusy={busyKey === key}
      buttons={
        <>
          {stage === 'PREPARED' && !isRefused(record) && (
            <PrimaryButton
              isFinal
              testID={`direct-recovery-money-${key}`}
              label={t('directTransferRecovery.retrySameRequest')}
              disabled={disabled}
              onPress={() => acts.onSendAgain(record)}
            />
          )}
          {stage === 'ACCEPTED' && (
            <SecondaryButton
              testID={`direct-recovery-check-${key}`}
              label={t('directTransferRecovery.checkStatus')}
              disabled={disabled}
              onPress={() => acts.onCheck(record)}
            />
          )}
          {messageState === 'PENDING' && (
            <SecondaryButton
              testID={`direct-recovery-message-${key}`}
              label={t('directTransferRecovery.retryMessage')}
              disabled={disabled}
              onPress={() => acts.onTellAgain(record)}
            />
          )}
        </>
      }
    >
      <PaymentFact label={t('directTransferRecovery.recipient')} value={recipient} />
      <PaymentFact label={t('directTransferRecovery.room')} value={request.roomId} />
      <PaymentAddress
        testID={`direct-recovery-token-${key}`}
        label={t('directTransferRecovery.token')}
        value={request.tokenAddress}
      />
      {messageState !== 'NONE' && (
        <AppText preset="footnote">
          {t(
            messageState === 'SENT'
              ? 'directTransferRecovery.messageSent'
              : 'directTransferRecovery.messagePending',
          )}
        </AppText>
      )}
      {!isOfThisServer && (
        <AppText preset="footnote" style={{ color: colors.dangerText }}>
          {t(
            backend
              ? 'directTransferRecovery.environmentMismatch'
              : 'directTransferRecovery.environmentUnknown',
          )}
        </AppText>
      )}
    </IntentCard>
  );
}
