/*
 * Draws one row of the discard history: a small picture beside the amount, time and remaining
 * balance, and below them the collector's address and the transaction hash, both ready to copy.
 * The row is memoized on its item, so it is drawn again for a new item object and not merely
 * because the list around it renders.
 */
import { memo } from 'react';
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { formatLocalizedDateTime } from '@/i18n/dates';
import { labelled } from '@/i18n/labelled';
import type { DiscardHistoryItem } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import CopyableValue from '@/ui/CopyableValue';
import { themedStyles } from '@/ui/theme';

import { TokenPicture } from './TokenPicture';

/** A Token that went back to its issuer. */
export const RemovedToken = memo(function RemovedToken({ item }: { item: DiscardHistoryItem }) {
  const { t, i18n } = useTranslation();
  const styles = useStyles();
  const { id, card, amount, confirmedAt, network, remainingBalance } = item;
  // The item's id keeps the test IDs of the rows apart, and the two references below add their own
  // endings to it.
  const testID = `discard-history-${id}`;
  // Only a null or undefined remainingBalance reads as unknown. A balance of "0" is a known one
  // and is shown, which || would also do for the text "0" but not for an empty one.
  return (
    <View testID={testID} style={styles.row}>
      <View style={styles.top}>
        <TokenPicture card={card} isSmall style={styles.picture} />
        <View style={styles.texts}>
          <AppText preset="callout" style={styles.name}>
            {`${card.name} · ${amount} ${card.symbol}`}
          </AppText>
          <AppText preset="footnote" style={styles.muted}>
            {`${formatLocalizedDateTime(confirmedAt, i18n.language)} · ${network}`}
          </AppText>
          <AppText preset="footnote" style={styles.muted}>
            {labelled(t('discard.remaining'), remainingBalance ?? t('discard.unknown'))}
          </AppText>
        </View>
      </View>
      <Reference
        testID={`${testID}-collector`}
        label={t('discard.collector')}
        value={item.collectorAddress}
      />
      <Reference testID={`${testID}-hash`} label={t('receipt.txHash')} value={item.txHash} />
    </View>
  );
});

/**
 * The props stay in one object because all three go on to CopyableValue, while the label is also
 * printed above it.
 */
function Reference(reference: { testID: string; label: string; value: string }) {
  const styles = useStyles();
  return (
    <View>
      <AppText preset="caption" style={styles.muted}>
        {reference.label}
      </AppText>
      <CopyableValue {...reference} />
    </View>
  );
}

/**
 * The picture has a fixed width and the texts take the rest. On the web minWidth 0 lets a long
 * name wrap or shrink instead of pushing the row wider.
 */
const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  row: {
    padding: spacing.lg,
    gap: spacing.md,
    borderRadius: radius.xl,
    backgroundColor: colors.surface,
  },
  top: { flexDirection: 'row', gap: spacing.md },
  picture: { alignSelf: 'flex-start', width: 104, borderRadius: radius.md },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  name: { fontWeight: '600' },
  muted: { color: colors.textMuted },
}));
