/*
 * Draws the card that sums up a Token and the chosen offer: the lock period, the names and
 * description, three tiles of figures and two chips. It keeps no state, so a new period or price
 * shows with the next render of its parent. OfferHero turns its props into finished texts and
 * hands them to Tile and IconChip, which only lay them out.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import type { InventoryToken } from '@/services/api/types';
import AppIcon, { type AppIconName } from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { themedStyles, useTheme } from '@/ui/theme';
import { useIsCrowded } from '@/ui/useIsCrowded';

import type { LockPeriodDiscount } from './discountRules';

type Props = {
  token: InventoryToken;
  /**
   * Undefined while no period is chosen. That is no error: the discount then reads "0%" and the
   * lock label "--".
   */
  period: LockPeriodDiscount | undefined;
  /**
   * Ready to read, such as "9.50". It is shown as it comes, with the symbol behind it.
   */
  price: string;
  periodCount: number;
};

/** What is sold, and the offer that is chosen just now at a glance. */
export function OfferHero({ token, period, price, periodCount }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  // Only a showDescription of false hides the description: a Token without that field still shows
  // it, while an empty text draws nothing. An empty merchant name gives way to the symbol, which
  // ?? instead of || would not do.
  const { name, symbol, merchant, description, showDescription } = token;
  // Made once because it stands twice, in the pill at the top and in the chip with the tag, and
  // the two must agree.
  const lockLabel = period ? t('discount.lockDays', { days: period.lockDays }) : '--';
  return (
    <View testID="consumer-discount-purchase-hero" style={styles.card}>
      <View style={styles.top}>
        <AppIcon name="wallet" size={28} color={colors.accent} />
        <AppText preset="footnote" style={styles.pill}>
          {lockLabel}
        </AppText>
      </View>
      <View style={styles.texts}>
        <AppText preset="footnote" style={styles.muted}>
          {merchant?.name || symbol}
        </AppText>
        <AppText role="heading" preset="title2">
          {name}
        </AppText>
        {showDescription !== false && description ? (
          <AppText preset="callout" style={styles.muted}>
            {description}
          </AppText>
        ) : null}
      </View>
      <View testID="consumer-discount-purchase-overview-card" style={styles.tiles}>
        <Tile
          testID="consumer-discount-purchase-status-strip"
          value={`${period?.discountPercent ?? 0}%`}
          label={t('discount.discountLabel')}
        />
        <Tile
          testID="consumer-discount-purchase-context-row"
          value={symbol}
          label={t('discount.purchaseAmount')}
        />
        <Tile
          testID="consumer-discount-purchase-support-meta"
          value={String(periodCount)}
          label={t('discount.selectPeriod')}
        />
      </View>
      <View testID="consumer-discount-purchase-priority-strip" style={styles.chips}>
        <IconChip testID="consumer-discount-purchase-support-row" icon="tag" text={lockLabel} />
        <IconChip
          testID="consumer-discount-purchase-guidance-row"
          icon="wallet"
          text={`${price} ${symbol}`}
        />
      </View>
    </View>
  );
}

/**
 * The value keeps to one line, so a long symbol is cut off instead of making its tile taller. The
 * label may wrap, and is centred for that.
 */
function Tile({ value, label, testID }: { value: string; label: string; testID: string }) {
  const styles = useStyles();
  const isCrowded = useIsCrowded();
  return (
    <View testID={testID} style={[styles.tile, isCrowded && styles.wideTile]}>
      <AppText preset="headline" numberOfLines={1}>
        {value}
      </AppText>
      <AppText preset="caption" style={[styles.muted, styles.centred]}>
        {label}
      </AppText>
    </View>
  );
}

function IconChip({ icon, text, testID }: { icon: AppIconName; text: string; testID: string }) {
  const { colors } = useTheme();
  const styles = useStyles();
  return (
    <View testID={testID} style={styles.chip}>
      <AppIcon name={icon} size={14} color={colors.textMuted} />
      <AppText preset="footnote">{text}</AppText>
    </View>
  );
}

/**
 * With flex: 1 the tiles start from no width and share one row equally. wideTile comes later in
 * the style array, so its basis of 40% wins: two tiles take 80% and the gap, a third would make
 * 120%, so it wraps and grows to fill its own row. The pill hides its overflow because iOS would
 * otherwise paint a text's background past the rounded corners.
 */
const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  card: {
    padding: spacing.lg,
    gap: spacing.lg,
    borderRadius: radius.xl,
    backgroundColor: colors.surface,
  },
  top: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  pill: {
    paddingHorizontal: spacing.md,
    paddingVertical: 4,
    borderRadius: radius.pill,
    overflow: 'hidden',
    backgroundColor: colors.accentSoft,
  },
  texts: { gap: 2 },
  muted: { color: colors.textMuted },
  centred: { textAlign: 'center' },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
  tile: {
    flex: 1,
    alignItems: 'center',
    padding: spacing.sm,
    gap: 2,
    borderRadius: radius.lg,
    backgroundColor: colors.surfaceMuted,
  },
  wideTile: { flexBasis: '40%' }, // two in a row
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: spacing.md,
    paddingVertical: 6,
    borderRadius: radius.pill,
    backgroundColor: colors.surfaceMuted,
  },
}));
