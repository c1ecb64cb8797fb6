/*
 * Lists the recorded direct transfers and lets each be sent again, checked or told about again.
 * useDirectRecovery holds the state and the actions, while the screen turns them into rows,
 * feedback and questions. A row's button calls an action there, and what the action needs to ask
 * comes back as state for the retry sheet, the decision sheet or the PIN dialog. With no rows, a
 * separate view tells loading, failure and an empty list apart.
 */
import { useMemo } from 'react';
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { AuthorizationPinModal } from '@/payments/public/AuthorizationPinModal';
import { getApiErrorStatus } from '@/services/api/apiError';
import { AppText } from '@/ui/AppText';
import Button from '@/ui/Button';
import { LongList } from '@/ui/longList';
import { Spinner } from '@/ui/Spinner';
import { MovingRows } from '@/ui/rest/MovingRows';
import { themedStyles, useTheme } from '@/ui/theme';
import { TitledPage } from '@/ui/TitledPage';

import { WalletTransferDecisionSheet } from '../questions/WalletTransferDecisionSheet';
import { DirectIntentCard } from './DirectIntentCard';
import { recipientLabel } from './recipientLabel';
import { Gap } from './Gap';
import { RecoveryFeedback } from './RecoveryFeedback';
import { SameKeyRetrySheet } from './SameKeyRetrySheet';
import { useDirectRecovery } from './useDirectRecovery';

/** Every payment to a chat friend that this device has begun, and what is left to do about it. */
export function DirectTransferRecoveryScreen() {
  const { t } = useTranslation();
  const styles = useStyles();
  const recovery = useDirectRecovery();
  const { transfers, friends, authorization, sameKeyRetry } = recovery;

  // The spread makes a copy first, because reverse changes an array in place and would turn the
  // loaded data round. Stored a, b, c appears as c, b, a. Memoizing keeps the same array until
  // transfers changes, so the list doesn't get new data on each render.
  const records = useMemo(
    () => (transfers.phase === 'ready' ? [...transfers.data].reverse() : []),
    [transfers],
  );

  // The sheets and the PIN dialog stand outside the choice between list and empty view, so a
  // question stays open even if the rows change or vanish. The list gets busyKey and friends as
  // extraData because rows depend on them while the records stay the same. The idempotencyKey
  // identifies a row both for the list and for its movement, so the two must use the same key.
  return (
    <TitledPage title={t('directTransferRecovery.title')} material="chrome">
      <RecoveryFeedback
        testID="direct-recovery-feedback"
        isBusy={recovery.busyKey !== undefined}
        {...recovery.feedback}
      />
      {records.length === 0 ? (
        <NothingToShow transfers={transfers} />
      ) : (
        <MovingRows ids={records.map(({ idempotencyKey }) => idempotencyKey)}>
          <LongList
            testID="direct-recovery-list"
            data={records}
            keyExtractor={({ idempotencyKey }) => idempotencyKey}
            renderItem={({ item }) => (
              <DirectIntentCard
                record={item}
                recipient={recipientLabel(item.request, friends)}
                busyKey={recovery.busyKey}
                onSendAgain={recovery.sendAgain}
                onCheck={recovery.check}
                onTellAgain={recovery.tellAgain}
                onSeen={recovery.markSeen}
              />
            )}
            extraData={[recovery.busyKey, friends]}
            contentContainerStyle={styles.content}
            ItemSeparatorComponent={Gap}
            ListHeaderComponent={
              <AppText preset="footnote" style={styles.hint}>
                {t('directTransferRecovery.accountWideHint')}
              </AppText>
            }
          />
        </MovingRows>
      )}
      <SameKeyRetrySheet
        record={sameKeyRetry.subject}
        friends={friends}
        onConfirm={sameKeyRetry.agree}
        onCancel={sameKeyRetry.decline}
      />
      <WalletTransferDecisionSheet {...recovery.decisionSheet} />
      <AuthorizationPinModal authorization={authorization} />
    </TitledPage>
  );
}

type Props = Pick<ReturnType<typeof useDirectRecovery>, 'transfers'>;

/**
 * Used whenever there are no rows, which is also the case while loading and after a failure, so
 * the phase decides what is said.
 */
function NothingToShow({ transfers }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  if (transfers.phase === 'loading') {
    return <Spinner color={colors.accent} style={styles.empty} />;
  }
  // Ready with no rows means that nothing is recorded, so this is a plain note without an alert or
  // a retry.
  if (transfers.phase === 'ready') {
    return (
      <View style={styles.empty}>
        <AppText preset="callout" style={styles.note}>
          {t('directTransferRecovery.empty')}
        </AppText>
      </View>
    );
  }
  // What remains is a failed load, the only phase here whose error is read. Status 401 gets the
  // text about the session and any other error the general one; both offer the same retry.
  const isSignedOut = getApiErrorStatus(transfers.error) === 401;
  return (
    <View style={styles.empty}>
      <AppText role="alert" preset="callout" style={styles.note}>
        {t(
          isSignedOut
            ? 'directTransferRecovery.sessionUnavailable'
            : 'directTransferRecovery.loadFailed',
        )}
      </AppText>
      <Button
        testID="direct-recovery-retry"
        variant="secondary"
        fullWidth={false}
        label={t('common.retry')}
        onPress={transfers.refresh}
      />
    </View>
  );
}

/**
 * The empty style fills the free space and centres its content, and it serves the spinner as well
 * as both notes, so they appear in the same place as the phase changes.
 */
const useStyles = themedStyles(({ colors, spacing }) => ({
  content: { padding: spacing.lg, paddingBottom: spacing._4xl },
  hint: { marginBottom: spacing.lg, color: colors.textMuted },
  empty: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    padding: spacing._4xl,
    gap: spacing.xl,
  },
  note: { textAlign: 'center', color: colors.textMuted },
}));
