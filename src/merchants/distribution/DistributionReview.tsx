/*
 * Lays out a finished draft and offers to send it or, where allowed, to cancel it. What it shows
 * comes from `draft` and not from the form's fields or the loaded token, so nothing typed or
 * reloaded since can slip in. Sending and cancelling belong to `distribution`. While it is busy,
 * the main button shows that it is loading and the cancel button is disabled.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import Avatar from '@/ui/Avatar';
import { PrimaryButton, SecondaryButton } from '@/ui/Button';
import { MiddleCutText } from '@/ui/copyable/MiddleCutText';
import { themedStyles } from '@/ui/theme';

import type { DistributionDraft } from './distributionDraft';
import type { Distribution } from './useDistribution';

/**
 * The draft is passed beside the distribution because the page has already made sure that it isn't
 * null.
 */
type Props = { distribution: Distribution; draft: DistributionDraft };

/** The last look at a distribution. It shows exactly what will be sent. */
export function DistributionReview({ distribution, draft }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  // Two separate flags: `isStored` adds the note about a pending distribution, and `mayCancel`
  // decides whether there is a cancel button at all.
  const { isStored, mayCancel, isBusy, submit, cancel } = distribution;
  // The two names may be missing from a draft and are then empty. The addresses have no such
  // default and stand under the names, so it is still plain which wallet and which token are
  // meant.
  const { recipientName = '', targetAddress, tokenLabel = '', tokenAddress, amount } = draft;

  // The amount keeps to one line. A long one is drawn smaller, down to 0.6 of its size, instead of
  // being broken in two, where it could be misread.
  return (
    <>
      <View testID="distribution-review" style={styles.card}>
        <AppText role="heading" preset="headline">
          {t('merchantDistribution.review')}
        </AppText>
        <View>
          <AppText preset="footnote" style={styles.muted}>
            {t('merchantDistribution.amount')}
          </AppText>
          <AppText
            preset="largeTitle"
            numberOfLines={1}
            adjustsFontSizeToFit
            minimumFontScale={0.6}
          >
            {amount}
          </AppText>
        </View>
        <View style={styles.recipient}>
          <Avatar circle size={38} label={recipientName} />
          <View style={styles.texts}>
            <AppText preset="caption" style={styles.muted}>
              {t('merchantDistribution.recipient')}
            </AppText>
            <AppText preset="callout">{recipientName}</AppText>
            <MiddleCutText selectable preset="caption" style={styles.muted}>
              {targetAddress}
            </MiddleCutText>
          </View>
        </View>
        <View style={styles.texts}>
          <AppText preset="caption" style={styles.muted}>
            {t('walletAccounts.inventory')}
          </AppText>
          <AppText preset="callout">{tokenLabel}</AppText>
          <MiddleCutText preset="caption" style={styles.muted}>
            {tokenAddress}
          </MiddleCutText>
        </View>
        {isStored && (
          <AppText role="status" preset="footnote" style={styles.muted}>
            {t('merchantDistribution.pending')}
          </AppText>
        )}
      </View>
      <PrimaryButton
        isFinal
        label={t('walletAccounts.distribute')}
        loading={isBusy}
        onPress={submit}
      />
      {mayCancel && (
        <SecondaryButton label={t('common.cancel')} disabled={isBusy} onPress={cancel} />
      )}
    </>
  );
}

/**
 * `minWidth: 0` together with `flexShrink` lets the texts beside the avatar become narrower than
 * their content. In browsers a flex item otherwise refuses to, and a long address would run out of
 * the card.
 */
const useStyles = themedStyles(({ card, colors, spacing }) => ({
  card: { ...card, gap: spacing.lg, padding: spacing.lg },
  recipient: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  texts: { flexShrink: 1, minWidth: 0, gap: 2 },
  muted: { color: colors.textMuted },
}));
