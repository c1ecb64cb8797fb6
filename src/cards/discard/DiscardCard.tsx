/*
 * Draws the state that useDiscard holds for one Token and hands the presses back to it. The phase
 * chooses what appears: a spinner, a quote with a button to review or confirm it, or a line of
 * news about a request already sent. The person goes from review to confirm, and the PIN modal is
 * always mounted so that a confirmation can ask for authorization. A final status offers a new
 * start, and a success is also reported to the parent through onChanged.
 */
import { useEffect, useEffectEvent } from 'react';
import { View } from 'react-native';

import { type TextKey, useTranslation } from '@/i18n';
import { AuthorizationPinModal } from '@/payments/public/AuthorizationPinModal';
import { moneyFault } from '@/payments/public/moneyFault';
import { AppText } from '@/ui/AppText';
import Button, { PrimaryButton, SecondaryButton } from '@/ui/Button';
import { FormError } from '@/ui/form/FormError';
import { InlineButton } from '@/ui/form/InlineButton';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';

import { type Discard, isFinalStatus } from './createDiscard';
import { QuoteDetails } from './QuoteDetails';
import { useDiscard } from './useDiscard';

type Props = {
  tokenAddress: string;
  /** The list of removed Tokens has something new, or is worth another try. */
  onChanged: () => void;
};

/** One Token on its way back to its issuer, from the look at what would leave to the end. */
export function DiscardCard({ tokenAddress, onChanged }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const { discard, authorization, reload, review, confirm, startNew } = useDiscard(tokenAddress);
  // Outside "sent" there is no status, so the effect and the button for a new start stay idle.
  const status = discard.phase === 'sent' ? discard.status : undefined;

  // Reads the latest onChanged without being a dependency, so a new callback from the parent
  // doesn't report the same success twice.
  const tellChange = useEffectEvent(onChanged);
  useEffect(() => {
    if (status === 'SUCCEEDED') tellChange();
  }, [status]);

  function retry() {
    void reload();
    onChanged();
  }

  const news = newsOf(discard);
  // The button that was pressed is there again, so the reason is all that is missing.
  const refusal =
    discard.phase === 'offered' && discard.refusal !== undefined
      ? moneyFault(t, discard.refusal)?.message
      : undefined;
  // Recheck and retry exclude each other: the first needs hasFailed to be unset, the second needs
  // it set. A refusal hides retry, because the review button is back beside it.
  return (
    <View testID="discard-confirm-card" style={styles.card}>
      {discard.phase === 'loading' && <Spinner color={colors.accent} style={styles.waiting} />}
      {'quote' in discard && discard.quote && <QuoteDetails quote={discard.quote} />}
      {discard.phase === 'offered' &&
        (discard.step === 'quote' ? (
          <PrimaryButton testID="discard-review" label={t('discard.review')} onPress={review} />
        ) : (
          <Button
            isFinal
            testID="discard-confirm"
            variant="danger"
            label={t('discard.confirm')}
            loading={discard.step === 'confirming'}
            onPress={confirm}
          />
        ))}
      {news && (
        <AppText
          testID={status && 'discard-operation-status'}
          role="status"
          aria-live="polite"
          style={styles.news}
        >
          {t(news)}
        </AppText>
      )}
      {refusal && <FormError text={refusal} />}
      {discard.phase === 'hindered' && !discard.hasFailed && discard.obstacle !== 'unavailable' && (
        <SecondaryButton testID="discard-recheck" label={t('discard.startNew')} onPress={retry} />
      )}
      {isFinalStatus(status) && (
        <SecondaryButton
          testID="discard-start-new"
          label={t('discard.startNew')}
          onPress={startNew}
        />
      )}
      {discard.hasFailed && !refusal && status !== 'SUCCEEDED' && (
        <InlineButton testID="discard-retry" label={t('discard.retry')} onPress={retry} />
      )}
      <AuthorizationPinModal authorization={authorization} />
    </View>
  );
}

/**
 * RECONCILIATION_REQUIRED has a text of its own but isn't final for isFinalStatus, so it brings no
 * button for a new start.
 */
const statusTexts: Partial<Record<string, TextKey>> = {
  SUCCEEDED: 'discard.confirmed',
  FAILED: 'discard.failed',
  CANCELLED: 'discard.failed',
  RECONCILIATION_REQUIRED: 'discard.reconciliation',
};

/** What there is to say beside the quote. */
function newsOf(discard: Discard): TextKey | undefined {
  // The obstacle is part of the text key: "quoteUnavailable" gives "discard.quoteUnavailable". A
  // new obstacle therefore needs a text of that name.
  if (discard.phase === 'hindered') return `discard.${discard.obstacle}`;
  if (discard.phase !== 'sent') return undefined;
  // A status missing from the table, such as PROCESSING, reads as pending.
  if (discard.status) return statusTexts[discard.status] ?? 'discard.pending';
  // After a failed look without a status the retry button speaks alone.
  return discard.hasFailed ? undefined : 'discard.checking';
}

const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  card: {
    padding: spacing.lg,
    gap: spacing.lg,
    borderRadius: radius.xl,
    backgroundColor: colors.surface,
  },
  waiting: { minHeight: 160 },
  news: { textAlign: 'center', color: colors.textMuted },
}));
