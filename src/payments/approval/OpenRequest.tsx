/*
 * Shows an open payment request with its amount and parties, and lets the payer reject or approve
 * it. It keeps no state of its own: what is drawn follows from `approval`, and each press calls a
 * function handed in from `usePaymentApproval`. The confirmation sheet and the PIN input both hang
 * on the one value `asks`, so they can never be visible together. A failed answer is shown on the
 * page, a PIN error inside the PIN input.
 */
import type { PropsWithChildren } from 'react';
import { ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { WHOLE_UNIT_ONLY_TOKEN_TYPES } from '@/tokens/wholeUnitTokens';
import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { PrimaryButton, SecondaryButton } from '@/ui/Button';
import { DetailRow } from '@/ui/DetailRow';
import { FeedbackCard } from '@/ui/form/FeedbackCard';
import { LargeAmount } from '@/ui/LargeAmount';
import { themedStyles } from '@/ui/theme';

import { ownReasonText } from '../public/moneyFault';
import { PaymentConfirmSheet } from '../public/PaymentConfirmSheet';
import { paymentErrorText } from '../public/paymentErrorText';
import { PinInputModal } from '../public/PinInputModal';
import type { Approval } from './createPaymentApproval';
import type { usePaymentApproval } from './usePaymentApproval';

/**
 * The props are derived from what the hook returns, so the two can't drift apart. `approval` is
 * narrowed to its 'ready' phase, which lets the fields below be read without a check; the caller
 * has to make that check first. `refresh` is left out, as this page offers no reload.
 */
type Props = Omit<ReturnType<typeof usePaymentApproval>, 'approval' | 'refresh'> & {
  approval: Extract<Approval, { phase: 'ready' }>;
};

/** The request as the payer has to judge it. */
export function OpenRequest({ approval, approve, confirm, submitPin, reject, stopAsking }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { bottom } = useSafeAreaInsets();
  // `pinError` becomes `null` for the modal while it is undefined. For `failure`, the text of
  // `ownReasonText` goes first; if that gives null or undefined, `paymentErrorText` is used with a
  // hint that depends on which answer failed.
  const { request, asks, pinError, sending, failure } = approval;
  // Amount, merchant and receiver may be missing. The page then shows '--', for an empty amount
  // too, because `||` is used there. The confirmation sheet gets an empty string for a missing
  // amount or merchant name, and '--' for a missing balance preview. A token type without a
  // translation is shown by its raw name.
  const { amount, token, merchant, receiver } = request;
  // While either answer is being sent both buttons are disabled, so the payer can't reject a
  // request that is just being approved. Only the button of that answer changes its label: with
  // `sending` at 'reject', the approve button keeps its usual text.
  const isSending = sending !== undefined;

  // The footer is a sibling of the scroll view, so the buttons stay in sight however long the
  // details are. Its bottom padding is the larger of the inset and 16: an inset of 34 gives 34, an
  // inset of 0 gives 16.
  return (
    <>
      <ScrollView contentContainerStyle={styles.content}>
        <Section title={t('paymentRequest.amountSectionTitle')}>
          <View testID="payment-request-amount-card" style={[styles.card, styles.amountCard]}>
            <LargeAmount amount={amount || '--'} fontSize={44} />
            <AppText preset="callout" style={styles.tokenName}>
              {token.name}
            </AppText>
          </View>
        </Section>
        <Section title={t('paymentRequest.detailsSectionTitle')}>
          <View style={styles.card}>
            <Row label={t('paymentRequest.merchant')} value={merchant?.name} />
            <View style={styles.rule} />
            <Row label={t('paymentRequest.receiver')} value={receiver?.walletLabel} />
          </View>
        </Section>
        {failure && (
          <FeedbackCard
            testID="payment-request-feedback"
            feedback={{
              tone: 'error',
              title: t('paymentRequest.errorTitle'),
              message:
                ownReasonText(t, failure.error) ??
                paymentErrorText(
                  t,
                  failure.error,
                  failure.answer === 'approve'
                    ? 'paymentRequest.approveFailedHint'
                    : 'paymentRequest.rejectFailedHint',
                ),
            }}
          />
        )}
      </ScrollView>
      <View style={[styles.footer, { paddingBottom: Math.max(bottom, 16) }]}>
        <SecondaryButton
          isFinal
          label={t(sending === 'reject' ? 'paymentRequest.rejecting' : 'paymentRequest.reject')}
          disabled={isSending}
          onPress={reject}
          style={styles.button}
        />
        <PrimaryButton
          isFinal
          testID="payment-request-approve"
          label={t(sending === 'approve' ? 'paymentRequest.confirming' : 'paymentRequest.approve')}
          disabled={isSending}
          onPress={approve}
          style={styles.button}
        />
      </View>

      <PaymentConfirmSheet
        visible={asks === 'confirmation'}
        quantity={WHOLE_UNIT_ONLY_TOKEN_TYPES.has(token.type)}
        amount={amount ?? ''}
        symbol={t(`cardType.${token.type}`, { defaultValue: token.type })}
        cardName={token.name}
        merchantName={merchant?.name ?? ''}
        balanceAfter={request.remainingBalancePreview ?? '--'}
        onConfirm={confirm}
        onCancel={stopAsking}
      />
      <PinInputModal
        testID="payment-request-pin-hidden-input"
        visible={asks === 'pin'}
        title={t('paymentRequest.pinPrompt')}
        isBusy={isSending}
        errorMessage={
          pinError === undefined
            ? null
            : paymentErrorText(t, pinError, 'paymentRequest.pinFailedHint')
        }
        onSubmit={submitPin}
        onCancel={stopAsking}
      />
    </>
  );
}

/**
 * The title has the role of a heading, so a screen reader can announce it as one.
 */
function Section({ title, children }: PropsWithChildren<{ title: string }>) {
  const styles = useStyles();
  return (
    <View style={styles.section}>
      <AppText role="heading" preset="footnote" style={styles.label}>
        {title}
      </AppText>
      {children}
    </View>
  );
}

/**
 * `||` replaces an empty string as well as undefined, so a row never has a blank value.
 */
function Row({ label, value }: { label: string; value: string | undefined }) {
  const styles = useStyles();
  return (
    <View style={styles.row}>
      <DetailRow preset="body" label={label} value={value || '--'} valueStyle={styles.value} />
    </View>
  );
}

/**
 * The rows bring the vertical padding of the details card, while `amountCard` adds its own, which
 * is why `card` pads only the sides. `flex: 1` keeps both buttons equally wide when a label
 * changes during sending.
 */
const useStyles = themedStyles(({ colors, hairline, radius, spacing }) => ({
  content: { padding: spacing.lg, gap: spacing._2xl },
  section: { gap: spacing.sm },
  label: { color: colors.textMuted },
  card: {
    paddingHorizontal: spacing.lg,
    borderRadius: radius.xl,
    backgroundColor: colors.surface,
  },
  amountCard: { alignItems: 'center', paddingVertical: spacing._3xl, gap: spacing.xs },
  tokenName: { color: colors.textMuted, textAlign: 'center' },
  row: { paddingVertical: spacing.lg },
  rule: { height: hairline, backgroundColor: colors.borderStrong },
  value: { fontWeight: '600' },
  footer: { flexDirection: 'row', gap: spacing.md, padding: spacing.lg },
  button: { flex: 1 },
}));
