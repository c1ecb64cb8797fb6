/*
 * Renders the receipt of one payment from the state that usePaymentReceipt derives from the route
 * and the followed operation. That state picks an entry in `looks`, which decides the icon,
 * colours, title and caption of the summary card, and the same title appears again as the status
 * in the detail card. The home button below depends on the state too: it opens only once the
 * payment is no longer pending. The screen keeps no state of its own, so each change in the hook's
 * result redraws it.
 */
import type { PropsWithChildren } from 'react';
import { ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { type TextKey, useTranslation } from '@/i18n';
import { getLocalizedApiErrorMessage } from '@/i18n/apiErrors';
import { formatLocalizedDateTime } from '@/i18n/dates';
import { replaceRoute } from '@/platform/navigation';
import AppIcon, { type AppIconName } from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { PrimaryButton } from '@/ui/Button';
import CopyableValue from '@/ui/CopyableValue';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';
import { TitledPage } from '@/ui/TitledPage';

import { type ReceiptState, usePaymentReceipt } from './usePaymentReceipt';

/**
 * `tag` names a colour set in the theme, not a colour, so the pill follows whatever theme is
 * active. Without a `message` the card has no caption.
 */
type Look = {
  icon: AppIconName;
  tag: 'warning' | 'danger' | 'success';
  title: TextKey;
  message?: TextKey;
};

/**
 * The Record type makes the compiler demand an entry for each new ReceiptState. `pending` and
 * `unconfirmed` look alike but differ in wording: the first still has an operation under way, the
 * second ended in RECONCILIATION_REQUIRED, where nobody can say yet whether money moved.
 */
const looks: Record<ReceiptState, Look> = {
  pending: {
    icon: 'history',
    tag: 'warning',
    title: 'receipt.pendingTitle',
    message: 'receipt.pendingMessage',
  },
  unconfirmed: {
    icon: 'history',
    tag: 'warning',
    title: 'receipt.resultUnknownTitle',
    message: 'receipt.resultUnknownMessage',
  },
  failed: {
    icon: 'close-circle',
    tag: 'danger',
    title: 'receipt.failedTitle',
    message: 'receipt.failedMessage',
  },
  complete: { icon: 'wallet', tag: 'success', title: 'receipt.paySuccess' },
};

/** What a customer has paid to a merchant, and whether it has arrived. */
export function PaymentReceiptScreen() {
  const { t, i18n } = useTranslation();
  const { tag } = useTheme();
  const styles = useStyles();
  // The footer pads by the larger of this inset and 16: an inset of 34 gives 34, an inset of 0
  // gives 16, so the button never touches the screen's edge.
  const { bottom } = useSafeAreaInsets();
  // Without an operation id in the route the state is `complete` from the first frame, so whoever
  // opens this screen without one must already know that the payment succeeded.
  const receipt = usePaymentReceipt();
  // The merchant's address and the time come from the route alone, and their rows show the
  // processing text when they are missing. The row for `txHash` is left out until the operation or
  // the route supplies one.
  const { state, amount, symbol, merchantAddress, timestamp, txHash } = receipt;
  const look = looks[state];
  const colors = tag[look.tag];
  // Only a failed payment passes on the operation's error message, with the look's own message as
  // the fallback. A complete payment has no message, so the expression stops at undefined and no
  // caption is drawn.
  const caption =
    look.message &&
    getLocalizedApiErrorMessage(t, state === 'failed' ? receipt.errorMessage : '', look.message);
  // Joins only the parts that exist: amount "12.5" with symbol "ABC" gives "12.5 ABC", a missing
  // amount gives "-- ABC", and a missing symbol leaves no trailing space.
  const shownAmount = [amount || '--', symbol].filter(Boolean).join(' ');

  return (
    <TitledPage title={t('screens.paymentReceipt')}>
      <ScrollView
        testID="consumer-receipt-screen"
        showsVerticalScrollIndicator={false}
        contentContainerStyle={styles.content}
      >
        <View testID="consumer-receipt-success-card" style={[styles.card, styles.summary]}>
          <View
            role="status"
            aria-live="polite"
            style={[styles.pill, { backgroundColor: colors.bg, borderColor: colors.border }]}
          >
            <AppIcon name={look.icon} size={16} color={colors.text} />
            <AppText preset="subhead" style={[styles.pillText, { color: colors.text }]}>
              {t(look.title)}
            </AppText>
          </View>
          <AppText style={styles.amount}>
            {amount || '--'}
            {symbol ? <AppText style={styles.symbol}>{` ${symbol}`}</AppText> : null}
          </AppText>
          {caption ? (
            <AppText preset="footnote" style={styles.caption}>
              {caption}
            </AppText>
          ) : null}
        </View>

        <View testID="consumer-tx-detail-screen" style={styles.card}>
          <AppText role="heading" preset="headline">
            {t('receipt.txDetail')}
          </AppText>
          <View testID="consumer-receipt-detail-card">
            <Detail label={t('receipt.status')} isFirst>
              <AppText>{t(look.title)}</AppText>
            </Detail>
            <Detail label={t('receipt.merchantAddress')}>
              {merchantAddress ? (
                <CopyableValue
                  testID="consumer-receipt-merchant-address"
                  value={merchantAddress}
                  label={t('receipt.merchantAddress')}
                />
              ) : (
                <AppText>{t('receipt.processing')}</AppText>
              )}
            </Detail>
            {txHash ? (
              <Detail label={t('txHistory.txId')}>
                <CopyableValue
                  testID="consumer-receipt-tx-hash"
                  value={txHash}
                  label={t('txHistory.txId')}
                />
              </Detail>
            ) : null}
            <Detail label={t('receipt.payAmount')}>
              <AppText style={styles.paid}>{shownAmount}</AppText>
            </Detail>
            <Detail label={t('receipt.txTime')}>
              <AppText>
                {timestamp
                  ? formatLocalizedDateTime(Number(timestamp), i18n.language)
                  : t('receipt.processing')}
              </AppText>
            </Detail>
          </View>
        </View>
      </ScrollView>
      <View style={[styles.footer, { paddingBottom: Math.max(bottom, 16) }]}>
        <HomeButton isPending={state === 'pending'} />
      </View>
    </TitledPage>
  );
}

/**
 * One labelled row of the detail card. Each row draws its dividing line on its own top edge, so
 * the first one must set `isFirst` or a line appears under the card's heading.
 */
function Detail({
  label,
  isFirst,
  children,
}: PropsWithChildren<{ label: string; isFirst?: true }>) {
  const styles = useStyles();
  return (
    <View style={[styles.detail, !isFirst && styles.ruled]}>
      <AppText preset="caption" style={styles.label}>
        {label}
      </AppText>
      {children}
    </View>
  );
}

/**
 * Stays disabled with a spinner while the payment is pending. An unconfirmed payment does enable
 * it, because the wait for its outcome has no end that this screen could show.
 */
function HomeButton({ isPending }: { isPending: boolean }) {
  const { t } = useTranslation();
  const { buttons } = useTheme();
  const { color } = buttons.primary.label;
  return (
    <PrimaryButton
      testID="consumer-receipt-primary-action"
      label={t(isPending ? 'receipt.goHomePending' : 'receipt.goHome')}
      leadingIcon={
        isPending ? (
          <Spinner aria-hidden color={color} />
        ) : (
          <AppIcon name="arrow-right" size={18} color={color} />
        )
      }
      disabled={isPending}
      onPress={() => replaceRoute('/(tabs)')}
    />
  );
}

/**
 * `ruled` is kept apart from `detail` so that a row can take the spacing without the line.
 */
const useStyles = themedStyles(({ colors, hairline, radius, spacing }) => ({
  content: { padding: spacing.lg, gap: spacing.lg },
  card: {
    padding: spacing.xl,
    gap: spacing.md,
    borderRadius: radius.xl,
    backgroundColor: colors.surface,
  },
  summary: { alignItems: 'center', paddingVertical: spacing._3xl },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.xs,
    paddingHorizontal: spacing.md,
    paddingVertical: 6,
    borderWidth: 1,
    borderRadius: radius.pill,
  },
  pillText: { flexShrink: 1, fontWeight: '600' },
  amount: {
    fontSize: 42,
    lineHeight: 52,
    fontWeight: '800',
    fontVariant: ['tabular-nums'],
    textAlign: 'center',
  },
  symbol: { fontSize: 20, fontWeight: '600', color: colors.textMuted },
  caption: { color: colors.textMuted, textAlign: 'center' },
  detail: { gap: 2, paddingVertical: spacing.md },
  ruled: { borderTopWidth: hairline, borderTopColor: colors.borderStrong },
  label: { color: colors.textMuted, textTransform: 'uppercase' },
  paid: { fontWeight: '700', color: colors.accentText },
  footer: { paddingHorizontal: spacing.lg, paddingTop: spacing.md },
}));
