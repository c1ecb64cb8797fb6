/*
 * Presents how a collection ended, in one of two layouts chosen by the tone of `end`. Success
 * shows the amount, the payer and the token; the other tones show a title, a message and an icon,
 * whose place a spinner takes while the server is still being asked. Below either layout stand the
 * same two buttons, one to the history of the collecting wallet and one to the tabs. Nothing is
 * requested from the server here, so a changed outcome arrives through the props.
 */
import { useState } from 'react';
import { ScrollView } from 'react-native';

import { useTranslation } from '@/i18n';
import { getLocalizedApiErrorMessage } from '@/i18n/apiErrors';
import { formatLocalizedDateTime } from '@/i18n/dates';
import { openRoute, replaceRoute } from '@/platform/navigation';
import type { PaymentSessionPreview } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import AppIcon from '@/ui/AppIcon';
import { InlineButton } from '@/ui/form/InlineButton';
import { LargeAmount } from '@/ui/LargeAmount';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';
import { TitledPage } from '@/ui/TitledPage';

import type { CollectionEnd } from './findCollectionEnd';

type Props = {
  /**
   * Not null here: PaymentCollection keeps the form on screen as long as there is no end.
   */
  end: CollectionEnd;
  /** The server is still being asked, and may change what is said here. */
  isOpen: boolean;
  /**
   * Supplies the names of merchant, payer and token, which a CollectionEnd doesn't carry.
   */
  preview: PaymentSessionPreview;
  /**
   * Shown on success only.
   */
  amount: string;
  /** Of the wallet that collects. */
  contextId: string;
};

/** What became of a collection; the way on leads out of the page. */
export function CollectionResult({ end, isOpen, preview, amount, contextId }: Props) {
  const { t, i18n } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  // `Date.now` is passed, not called, so React runs it on the first render and keeps the result. A
  // later change of `end` therefore leaves the time as it was when the page appeared.
  const [seenAt] = useState(Date.now);
  // Steers the parts outside the two layouts: the first button's test id and the time below.
  const isSuccess = end.tone === 'success';

  return (
    <TitledPage title={preview.merchant.name}>
      <ScrollView contentContainerStyle={styles.content}>
        {end.tone === 'success' ? (
          <>
            <AppIcon name="check-circle" size={56} color={colors.success} />
            <AppText role="alert" aria-live="polite" preset="section" style={styles.centred}>
              {t('paymentScanConfirm.collectSuccess')}
            </AppText>
            <LargeAmount amount={amount} fontSize={56} />
            <AppText preset="headline" style={styles.centred}>
              {t('paymentScanConfirm.fromPayer', { payer: preview.payer.displayName })}
            </AppText>
            <AppText style={styles.muted}>{preview.token.name}</AppText>
          </>
        ) : (
          <>
            {isOpen ? (
              <Spinner aria-hidden size="large" color={colors.accent} />
            ) : (
              <AppIcon
                name={end.tone === 'error' ? 'close-circle' : 'history'}
                size={56}
                color={end.tone === 'error' ? colors.danger : colors.textMuted}
              />
            )}
            <AppText role="alert" aria-live="polite" preset="section" style={styles.centred}>
              {t(end.title)}
            </AppText>
            <AppText style={styles.muted}>
              {getLocalizedApiErrorMessage(t, end.errorMessage ?? '', end.message)}
            </AppText>
            {end.tone === 'error' && (
              <AppText style={styles.muted}>{t('paymentScanConfirm.failureHint')}</AppText>
            )}
          </>
        )}
        <InlineButton
          testID={isSuccess ? 'merchant-payment-scan-confirm-tx-link' : undefined}
          label={t('paymentScanConfirm.transactionRecord')}
          onPress={() => openRoute('/transaction-history', { contextId })}
        />
        <InlineButton
          label={t('paymentScanConfirm.viewInWallet')}
          onPress={() => replaceRoute('/(tabs)')}
        />
        {isSuccess && (
          <AppText preset="caption" style={styles.muted}>
            {formatLocalizedDateTime(seenAt, i18n.language)}
          </AppText>
        )}
      </ScrollView>
    </TitledPage>
  );
}

/**
 * `flexGrow` stretches short content to the height of the scroll view, without which
 * `justifyContent` would have no spare room to centre it in; longer content still scrolls.
 */
const useStyles = themedStyles(({ colors, spacing }) => ({
  content: {
    flexGrow: 1,
    alignItems: 'center',
    justifyContent: 'center',
    padding: spacing._2xl,
    gap: spacing.md,
  },
  centred: { textAlign: 'center' },
  muted: { color: colors.textMuted, textAlign: 'center' },
}));
