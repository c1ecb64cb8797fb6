/*
 * Lays out a quote for the person to check before confirming: picture, name and issuer, a hint,
 * the amount with its network, and the collector's address to copy. It keeps no state and shows
 * the values as the quote has them.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { labelled } from '@/i18n/labelled';
import type { DiscardQuote } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import CopyableValue from '@/ui/CopyableValue';
import { TOKEN_ARTWORK_FRAME } from '@/ui/media/frames';
import { themedStyles } from '@/ui/theme';

import { TokenPicture } from './TokenPicture';

/** What would leave the wallet, and where to. */
export function QuoteDetails({ quote }: { quote: DiscardQuote }) {
  const { t } = useTranslation();
  const styles = useStyles();
  // The amount is printed as it came and not turned into a number, so "10.00" keeps both zeros.
  const { card, amount, network, chainId, collectorAddress } = quote;
  // A fragment and not a View, so that the parts become direct children of the card and its gap
  // spaces them.
  return (
    <>
      <TokenPicture card={card} style={styles.picture} />
      <View>
        <AppText role="heading" preset="title3">
          {card.name}
        </AppText>
        <AppText preset="callout" style={styles.muted}>
          {card.issuerName}
        </AppText>
      </View>
      <AppText preset="footnote" style={styles.muted}>
        {t('discard.residualHint')}
      </AppText>
      <View style={styles.lines}>
        <AppText>
          {labelled(t('discard.amount'), '')}
          <AppText style={styles.amount}>{`${amount} ${card.symbol}`}</AppText>
        </AppText>
        <AppText preset="footnote" style={styles.muted}>
          {labelled(t('discard.network'), `${network} · ${chainId}`)}
        </AppText>
      </View>
      <View>
        <AppText preset="footnote" style={styles.muted}>
          {t('discard.collector')}
        </AppText>
        <CopyableValue
          testID="discard-collector"
          label={t('discard.collector')}
          value={collectorAddress}
        />
      </View>
    </>
  );
}

/**
 * The picture's style is applied after the frame style of TokenPicture and wins where both set the
 * same property.
 */
const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  picture: { ...TOKEN_ARTWORK_FRAME, borderRadius: radius.lg },
  lines: { gap: spacing.xs },
  amount: { fontWeight: '700', fontVariant: ['tabular-nums'] },
  muted: { color: colors.textMuted },
}));
