/*
 * Sums up the user's holdings in a card with two figures: how many Tokens there are and what their
 * balances add up to. Both are worked out from the held list at each render, and nothing is drawn
 * when it is empty.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import type { TokenBalance } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import { LIST_METRICS } from '@/ui/listStyles';
import { themedStyles } from '@/ui/theme';
import { useIsCrowded } from '@/ui/useIsCrowded';

import { sumNominalBalances } from './sumNominalBalances';

type Props = { merchantName: string; held: readonly TokenBalance[] };

/** What the user holds of the merchant's Tokens, all in all. */
export function HoldingsSummary({ merchantName, held }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const isCrowded = useIsCrowded();
  // This return must stay below the hooks, since React needs the same hooks to run in each render,
  // also when the first Token arrives later.
  if (held.length === 0) return null;
  // The first figure counts the entries and not their amounts: balances of 3 and 4 make a count of
  // 2. In a crowded layout the stacked style comes last in the list and so turns the row into a
  // column.
  return (
    <View testID="issuer-my-assets" style={styles.card}>
      <AppText preset="headline">{t('issuer.myAssets', { name: merchantName })}</AppText>
      <View style={[styles.figures, isCrowded && styles.stacked]}>
        <Figure
          testID="issuer-asset-count"
          value={String(held.length)}
          unit={t('issuer.cardsUnit')}
          caption={t('issuer.assetQuantity')}
        />
        <Figure
          testID="issuer-asset-total"
          value={sumNominalBalances(held.map(({ balance }) => balance))}
          unit="Token"
          caption={t('issuer.assetTotalValue')}
        />
      </View>
    </View>
  );
}

type FigureProps = { testID: string; value: string; unit: string; caption: string };

function Figure({ testID, value, unit, caption }: FigureProps) {
  const styles = useStyles();
  // The value stays on one line and its font shrinks to fit, so a long total is made smaller
  // before it is cut off.
  return (
    <View style={styles.figure}>
      <View style={styles.valueLine}>
        <AppText
          testID={testID}
          preset="title2"
          numberOfLines={1}
          adjustsFontSizeToFit
          style={styles.value}
        >
          {value}
        </AppText>
        <AppText preset="caption" style={styles.muted}>
          {unit}
        </AppText>
      </View>
      <AppText preset="caption" style={styles.muted}>
        {caption}
      </AppText>
    </View>
  );
}

/**
 * The figures share the free width but start from the size of their content, so a long total gets
 * more room than a short count. With minWidth 0 they may shrink below that content, and valueLine
 * may wrap, which moves the unit to a line of its own when it no longer fits beside the value.
 */
const useStyles = themedStyles(({ card, colors, spacing }) => ({
  card: {
    ...card,
    gap: spacing.md,
    marginHorizontal: LIST_METRICS.horizontalPadding,
    marginBottom: spacing.md,
    padding: spacing.lg,
  },
  figures: { flexDirection: 'row', gap: spacing.lg },
  stacked: { flexDirection: 'column' },
  figure: { flexGrow: 1, flexShrink: 1, flexBasis: 'auto', minWidth: 0, gap: 2 },
  valueLine: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'baseline',
    columnGap: spacing.xs,
  },
  value: { flexShrink: 1, fontVariant: ['tabular-nums'] },
  muted: { color: colors.textMuted },
}));
