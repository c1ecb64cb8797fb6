/*
 * Shows the wallet's stored payments as cards, with the last failure above them and the question
 * and PIN windows mounted beside them. useWalletActivity owns the loading, the running action and
 * the questions; the screen filters and sorts its data through listActivity and hands the actions
 * down to each card. With no records to show, one view stands for loading, failure and emptiness
 * alike. With an intentId in the route, only that payment is listed.
 */
import { useFocusEffect } from 'expo-router';
import { useCallback, useMemo } from 'react';
import { View } from 'react-native';

import { type Translate, useTranslation } from '@/i18n';
import { formatStoredCentsAmount } from '@/i18n/amounts';
import { formatLocalizedDateTime } from '@/i18n/dates';
import { useTextParameters } from '@/platform/useTextParameters';
import { AuthorizationPinModal } from '@/payments/public/AuthorizationPinModal';
import { ownReasonText } from '@/payments/public/moneyFault';
import { paymentErrorText } from '@/payments/public/paymentErrorText';
import { getApiErrorStatus, isOutcomeUnknown } from '@/services/api/apiError';
import { AppText } from '@/ui/AppText';
import { PrimaryButton, SecondaryButton } from '@/ui/Button';
import { LongList } from '@/ui/longList';
import { Spinner } from '@/ui/Spinner';
import { MovingRows } from '@/ui/rest/MovingRows';
import { themedStyles, useTheme } from '@/ui/theme';
import { TitledPage } from '@/ui/TitledPage';

import type { WalletTransferIntentRecord } from '../public/walletTransferIntents';
import { PaymentAddress } from '../questions/PaymentSummary';
import { WalletTransferDecisionSheet } from '../questions/WalletTransferDecisionSheet';
import { isRefused } from '../walletIntents/doubts';
import { Gap } from './Gap';
import { IntentCard } from './IntentCard';
import { listActivity } from './listActivity';
import { RecoveryFeedback } from './RecoveryFeedback';
import { useWalletActivity } from './useWalletActivity';

/** Every payment from the wallet that this device has begun, and what became of it. */
export function WalletTransferRecoveryScreen() {
  const { t } = useTranslation();
  const styles = useStyles();
  const { intentId } = useTextParameters<'/wallet-transfer-recovery'>();
  // What is left in actions is busyKey, error, refresh, markSeen, check and resume; the cards get
  // all of it by spreading and pick what they need.
  const { activity, authorization, decisionSheet, ...actions } = useWalletActivity(intentId);
  // Anything but a ready load gives an empty list, which brings up NoActivity rather than the
  // cards. The array stays the same one as long as activity and intentId do.
  const records = useMemo(
    () => (activity.phase === 'ready' ? listActivity(activity.data, intentId) : []),
    [activity, intentId],
  );

  const isReady = activity.phase === 'ready';
  // A refresh can fail while earlier records are still loaded, so this goes into the feedback
  // above them. A failed first load is told by NoActivity instead.
  const refreshFailure =
    isReady && activity.refreshError ? loadFailureOf(activity.refreshError) : undefined;

  // Stands in the empty view and in the list's footer, so a person can refresh in both cases. It
  // is disabled while a payment is being worked on.
  const refreshButton = (
    <SecondaryButton
      testID="wallet-refresh"
      label={t('walletTransfer.refresh')}
      disabled={actions.busyKey !== undefined}
      loading={isReady && activity.isRefreshing}
      onPress={actions.refresh}
    />
  );

  return (
    <TitledPage title={t('walletTransfer.activity')} material="chrome">
      <RecoveryFeedback
        testID="wallet-recovery-feedback"
        tone="error"
        isBusy={actions.busyKey !== undefined}
        text={actions.error ? failureText(t, actions.error) : refreshFailure && t(refreshFailure)}
      />
      {records.length === 0 ? (
        <View style={styles.empty}>
          <NoActivity activity={activity} isFiltered={intentId !== undefined} />
          {refreshButton}
        </View>
      ) : (
        <MovingRows ids={records.map(({ idempotencyKey }) => idempotencyKey)}>
          <LongList
            data={records}
            keyExtractor={({ idempotencyKey }) => idempotencyKey}
            renderItem={({ item }) => <WalletIntentCard record={item} {...actions} />}
            extraData={actions.busyKey}
            contentContainerStyle={styles.content}
            ItemSeparatorComponent={Gap}
            ListFooterComponent={<View style={styles.refresh}>{refreshButton}</View>}
          />
        </MovingRows>
      )}
      <WalletTransferDecisionSheet {...decisionSheet} />
      <AuthorizationPinModal authorization={authorization} />
    </TitledPage>
  );
}

/**
 * For both a failed first load and a failed refresh. Status 401 is told as a changed account; any
 * other error, even one with no status, as unavailable storage.
 */
const loadFailureOf = (error: unknown) =>
  getApiErrorStatus(error) === 401
    ? 'walletTransfer.accountChanged'
    : 'walletTransfer.storageUnavailable';

/** A refusal is final, and has a reason. After anything else the payment is still there to be checked. */
const failureText = (t: Translate, error: unknown) =>
  ownReasonText(t, error) ??
  (isOutcomeUnknown(error)
    ? t('walletTransfer.checkFailed')
    : paymentErrorText(t, error, 'walletTransfer.failed'));

type Actions = Pick<
  ReturnType<typeof useWalletActivity>,
  'busyKey' | 'check' | 'resume' | 'markSeen'
>;
type NoActivityProps = Pick<ReturnType<typeof useWalletActivity>, 'activity'> & {
  isFiltered: boolean;
};

function NoActivity({ activity, isFiltered }: NoActivityProps) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  if (activity.phase === 'loading') return <Spinner color={colors.accent} />;
  // Holds false unless the load failed, so the || below moves on to the two ordinary notes and the
  // alert role is left off.
  const failure = activity.phase === 'failed' && loadFailureOf(activity.error);
  return (
    <AppText role={failure ? 'alert' : undefined} preset="callout" style={styles.note}>
      {t(failure || (isFiltered ? 'walletTransfer.notFound' : 'walletTransfer.empty'))}
    </AppText>
  );
}

/**
 * Text and tone for each value that status can take in WalletIntentCard; a new outcome needs a row
 * here.
 */
const statuses = {
  SUCCEEDED: { key: 'walletTransfer.succeeded', tone: 'success' },
  FAILED: { key: 'walletTransfer.failed', tone: 'danger' },
  OPEN: { key: 'walletTransfer.pending', tone: 'warning' },
} as const;

type CardProps = Actions & { record: WalletTransferIntentRecord };

function WalletIntentCard({ record, busyKey, check, resume, markSeen }: CardProps) {
  const { t, i18n } = useTranslation();
  const styles = useStyles();
  const { idempotencyKey: key, stage, draft, order, tokenName, createdAt } = record;
  // A refusal counts as FAILED before terminalStatus is looked at. Otherwise a missing
  // terminalStatus means OPEN: a record at stage ACCEPTED without one reads as submitted and
  // pending, joined by a dot, and offers only the check.
  const status = isRefused(record) ? 'FAILED' : (record.terminalStatus ?? 'OPEN');
  const { key: statusKey, tone } = statuses[status];
  // Work on one payment disables the buttons of every card, while the spinner shows only on the
  // card whose key matches.
  const isBusy = busyKey !== undefined;
  // An open payment can be checked at any stage, but sent again only before it is ACCEPTED.
  const isOpen = status === 'OPEN';
  // Marks the payment as seen while the screen has focus, not merely when the card is rendered.
  // useCallback is needed: with a new function at each render the effect would run again each
  // time.
  useFocusEffect(
    useCallback(() => {
      if (record.isUnseen) void markSeen(record);
    }, [record, markSeen]),
  );

  return (
    <IntentCard
      testID={`wallet-record-${key}`}
      status={{
        text: [stage === 'ACCEPTED' && t('walletTransfer.submitted'), t(statusKey)]
          .filter(Boolean)
          .join(' · '),
        tone,
      }}
      title={formatStoredCentsAmount(draft.amountCents)}
      isBusy={busyKey === key}
      buttons={
        <>
          {isOpen && (
            <SecondaryButton
              testID={`wallet-check-${key}`}
              label={t('walletTransfer.check')}
              disabled={isBusy}
              onPress={() => check(record)}
            />
          )}
          {isOpen && stage !== 'ACCEPTED' && (
            <PrimaryButton
              isFinal
              testID={`wallet-retry-${key}`}
              label={t('walletTransfer.retry')}
              disabled={isBusy}
              onPress={() => resume(record)}
            />
          )}
        </>
      }
    >
      {tokenName ? <AppText preset="headline">{tokenName}</AppText> : null}
      {createdAt ? (
        <AppText testID={`wallet-time-${key}`} preset="footnote" style={styles.time}>
          {formatLocalizedDateTime(createdAt, i18n.language)}
        </AppText>
      ) : null}
      <PaymentAddress
        testID={`wallet-token-address-${key}`}
        label={t('walletTransfer.token')}
        value={draft.tokenAddress}
      />
      <PaymentAddress
        testID={`wallet-recipient-address-${key}`}
        label={t('walletTransfer.receiver')}
        value={order?.targetAddress ?? draft.targetAddress}
      />
    </IntentCard>
  );
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  content: { padding: spacing.lg, paddingBottom: spacing._4xl },
  refresh: { marginTop: spacing.lg },
  empty: { flex: 1, justifyContent: 'center', padding: spacing._4xl, gap: spacing.xl },
  note: { textAlign: 'center', color: colors.textMuted },
  time: { color: colors.textMuted },
}));
