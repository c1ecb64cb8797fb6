/*
 * Merchants and Tokens share one pressable row: an icon on a tinted square, a title, a subtitle
 * and an arrow. `Row` knows nothing of either kind; the two exported components turn their data
 * into its props and give it the route to open. A merchant adds its address as a child below the
 * subtitle, and a tier if asked to.
 */
import { type PropsWithChildren, memo } from 'react';
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { openRoute } from '@/platform/navigation';
import type { DiscoverMerchant, DiscoverToken } from '@/services/api/types';
import AppIcon, { type AppIconName } from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { themedStyles, useTheme } from '@/ui/theme';
import { useIsCrowded } from '@/ui/useIsCrowded';

import { businessTypeStyle } from './discoverStyles';

type RowProps = PropsWithChildren<{
  icon: AppIconName;
  color: string;
  /**
   * Fills the square behind the icon as it is. Without it, `color` does so at an opacity of 0.12.
   */
  tint?: string;
  title: string;
  subtitle: string;
  /**
   * Missing or empty, it leaves no badge at all.
   */
  tier?: string;
  onPress: () => void;
}>;

function Row({ icon, color, tint, title, subtitle, tier, onPress, children }: RowProps) {
  const { colors } = useTheme();
  const styles = useStyles();
  const isCrowded = useIsCrowded();
  // Made once and placed in one of two spots: beside the texts as a rule, or below them when it is
  // crowded, where it would take width from the title. The title may then also run to two lines.
  const badge = tier ? (
    <AppText preset="caption" style={[styles.tier, isCrowded && styles.below]}>
      {tier}
    </AppText>
  ) : null;
  return (
    <Pressable
      role="button"
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <View style={styles.icon}>
        <View
          style={[
            styles.tint,
            tint ? { backgroundColor: tint } : { backgroundColor: color, opacity: 0.12 },
          ]}
        />
        <View>
          <AppIcon name={icon} size={18} color={color} />
        </View>
      </View>
      <View style={styles.texts}>
        <AppText preset="headline" numberOfLines={isCrowded ? 2 : 1}>
          {title}
        </AppText>
        <AppText preset="footnote" numberOfLines={1} style={styles.muted}>
          {subtitle}
        </AppText>
        {children}
        {isCrowded && badge}
      </View>
      {!isCrowded && badge}
      <AppIcon name="arrow-right" size={16} color={colors.textTertiary} />
    </Pressable>
  );
}

/**
 * The tier is left out unless `withTier` is set, even for a merchant that has one.
 */
type MerchantRowProps = { merchant: DiscoverMerchant; withTier?: boolean };

/**
 * `memo` compares the props by identity, so a long list redraws a row only for another merchant
 * object or `withTier`. A merchant changed in place would keep its old row.
 */
export const DirectoryMerchantRow = memo(function DirectoryMerchantRow({
  merchant,
  withTier,
}: MerchantRowProps) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const { id, name, address, businessType, tier } = merchant;
  // A type without a translation of its own is shown as it came, and a missing type as an empty
  // subtitle.
  const { accent, icon, labelKey } = businessTypeStyle(businessType);
  return (
    <Row
      icon={icon}
      color={colors[accent]}
      title={name}
      subtitle={t(labelKey, { defaultValue: businessType ?? '' })}
      tier={withTier ? tier : undefined}
      onPress={() => openRoute('/merchant-detail', { id })}
    >
      {address ? (
        <View style={styles.address}>
          <AppIcon name="location" size={12} color={colors.textTertiary} />
          <AppText preset="caption" numberOfLines={1} style={[styles.muted, styles.texts]}>
            {address}
          </AppText>
        </View>
      ) : null}
    </Row>
  );
});

export function DirectoryTokenRow({ token }: { token: DiscoverToken }) {
  const { colors } = useTheme();
  // With the symbol TEA and the merchant Corner Shop the subtitle reads "TEA · Corner Shop";
  // without a merchant it is just "TEA", with no dot left over.
  const { contractAddress, name, symbol, merchantName } = token;
  return (
    <Row
      icon="card"
      color={colors.accentText}
      tint={colors.surfaceMuted}
      title={name}
      subtitle={merchantName ? `${symbol} · ${merchantName}` : symbol}
      onPress={() => openRoute('/card-detail', { address: contractAddress })}
    />
  );
}

/**
 * The tint is a layer of its own behind the icon, since an opacity set on their common box would
 * fade the icon too. `texts` serves twice: it gives the middle column the width that is left, and
 * makes a long address end in dots within its line.
 */
const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    minHeight: 64,
    paddingHorizontal: spacing.lg,
    paddingVertical: spacing.md,
  },
  pressed: { backgroundColor: colors.surfaceMuted },
  icon: { width: 40, height: 40, alignItems: 'center', justifyContent: 'center' },
  tint: { position: 'absolute', inset: 0, borderRadius: radius.md },
  texts: { flex: 1 },
  muted: { color: colors.textMuted },
  below: { alignSelf: 'flex-start', marginTop: spacing.xs },
  tier: {
    paddingHorizontal: spacing.sm,
    paddingVertical: 2,
    borderRadius: radius.pill,
    overflow: 'hidden',
    color: colors.textMuted,
    backgroundColor: colors.surfaceMuted,
  },
  address: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs },
}));
