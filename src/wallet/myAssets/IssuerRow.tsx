/*
 * Draws the heading of one issuer in the wallet list: avatar, name and number of Token types,
 * together one button that opens the merchant's page. The merchant, count and position arrive
 * ready from the row that `listHomeAssets` built, so nothing is counted or sorted here. The Tokens
 * themselves are rows of their own that follow this one.
 */
import { memo } from 'react';
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { openRoute } from '@/platform/navigation';
import type { EffectiveAsset } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import Avatar from '@/ui/Avatar';
import DashedDivider from '@/ui/DashedDivider';
import { LIST_METRICS } from '@/ui/listStyles';
import { useNameLetters } from '@/ui/nameLetters';
import { themedStyles, useTheme } from '@/ui/theme';
import { minTouchTarget } from '@/ui/touchTarget';
import { useIsCrowded } from '@/ui/useIsCrowded';

/**
 * `tokenCount` covers the rows listed below, so a compact list can lower it: an issuer with two
 * held Tokens reads 1 if one of them was cut. `isFirst` leaves out the divider, since no other
 * issuer stands above.
 */
type Props = { merchant: EffectiveAsset['merchant']; tokenCount: number; isFirst: boolean };

/** Heads the Tokens of one issuer. */
export const IssuerRow = memo(function IssuerRow({ merchant, tokenCount, isFirst }: Props) {
  const { t } = useTranslation();
  const { palette } = useTheme();
  const { initialsFor } = useNameLetters();
  const styles = useStyles();
  // Uncrowded, name and count share a line and the name takes the width that is left. Crowded,
  // they stand in a column, where the name must lose its `flex: 1`, as that would then act on its
  // height.
  const isCrowded = useIsCrowded();
  const { id, name, logoUrl } = merchant;
  return (
    <View testID={`wallet-issuer-section-${id}`}>
      {!isFirst && (
        <DashedDivider
          testID="wallet-merchant-divider"
          color={palette.separator}
          style={styles.divider}
        />
      )}
      <Pressable
        testID="consumer-v1-merchant-card"
        role="button"
        onPress={() => openRoute('/merchant-detail', { id })}
        style={({ pressed }) => [styles.row, pressed && styles.pressed]}
      >
        <Avatar
          testID={`wallet-issuer-avatar-${id}`}
          label={initialsFor(name)}
          imageUrl={logoUrl}
          size={36}
        />
        <View style={[styles.texts, !isCrowded && styles.sideBySide]}>
          <AppText preset="headline" numberOfLines={2} style={!isCrowded && styles.name}>
            {name}
          </AppText>
          <AppText preset="caption" style={styles.count}>
            {t('home.tokenTypesCount', { count: tokenCount })}
          </AppText>
        </View>
      </Pressable>
    </View>
  );
});

const useStyles = themedStyles(({ colors, palette, spacing }) => ({
  divider: { marginVertical: spacing.sm },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    minHeight: minTouchTarget(),
    paddingHorizontal: LIST_METRICS.horizontalPadding,
    paddingVertical: spacing.sm,
  },
  pressed: { backgroundColor: palette.bgSubtle },
  texts: { flex: 1, minWidth: 0 },
  sideBySide: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  name: { flex: 1, minWidth: 0 },
  count: { color: colors.textTertiary },
}));
