/*
 * Draws a merchant as one pressable row of a list: avatar, up to three texts, something at the end
 * and a line below. Its measures come from `LIST_METRICS`, which also place the inset line, and
 * its colours from the theme.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import AppIcon from './AppIcon';
import { AppText } from './AppText';
import Avatar from './Avatar';
import DashedDivider from './DashedDivider';
import { LIST_METRICS } from './listStyles';
import { useNameLetters } from './nameLetters';
import { themedStyles, useTheme } from './theme';

type MerchantListRowProps = {
  name: string;
  address?: string;
  logoUrl?: string | null;
  /**
   * Stands above the address and is cut to one line, while the address may take two. An empty
   * string leaves no gap for either.
   */
  subtitle?: string;
  /** Replaces the arrow; `false` leaves the place empty. */
  trailing?: ReactNode;
  /**
   * Unlike a row of settings, this one is a button even without a handler.
   */
  onPress?: () => void;
  testID?: string;
  /**
   * `inset` begins under the texts, and `fullDashed` runs from edge to edge.
   */
  divider?: 'inset' | 'fullDashed' | 'none';
};

export default function MerchantListRow({
  name,
  address,
  logoUrl,
  subtitle,
  trailing,
  onPress,
  testID,
  divider = 'inset',
}: MerchantListRowProps) {
  // Needed beside the styles, because the arrow and the dashed line take their colour as a prop.
  const { palette } = useTheme();
  const { initialsFor } = useNameLetters();
  const styles = useStyles();

  return (
    <Pressable
      testID={testID}
      role="button"
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <Avatar label={initialsFor(name)} imageUrl={logoUrl} size={LIST_METRICS.avatarSize} />
      <View style={styles.texts}>
        <AppText preset="headline" numberOfLines={2} style={styles.name}>
          {name}
        </AppText>
        {subtitle ? (
          <AppText preset="caption" numberOfLines={1} style={styles.detail}>
            {subtitle}
          </AppText>
        ) : null}
        {address ? (
          <AppText preset="caption" numberOfLines={2} style={styles.detail}>
            {address}
          </AppText>
        ) : null}
      </View>
      {trailing ?? <AppIcon name="arrow-right" size={16} color={palette.textTertiary} />}
      {divider === 'inset' && <View style={styles.insetDivider} />}
      {divider === 'fullDashed' && (
        <DashedDivider color={palette.separator} style={styles.fullDivider} />
      )}
    </Pressable>
  );
}

const { horizontalPadding, verticalPadding, avatarSize, gap, minRowHeight } = LIST_METRICS;

/**
 * Both dividers are positioned absolutely, so they add neither height nor another `gap` to the
 * row. With a padding of 16, an avatar of 48 and a gap of 12, for example, the inset line would
 * start at 76, right where the texts do.
 */
const useStyles = themedStyles(({ palette }) => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap,
    minHeight: minRowHeight,
    paddingHorizontal: horizontalPadding,
    paddingVertical: verticalPadding,
  },
  pressed: { backgroundColor: palette.bgSubtle },
  texts: { flex: 1, minWidth: 0, gap: 4 },
  name: { color: palette.textPrimary },
  detail: { color: palette.textSecondary },
  insetDivider: {
    position: 'absolute',
    left: horizontalPadding + avatarSize + gap, // begins under the texts
    right: horizontalPadding,
    bottom: 0,
    height: StyleSheet.hairlineWidth,
    backgroundColor: palette.separator,
    pointerEvents: 'none',
  },
  fullDivider: { position: 'absolute', left: 0, right: 0, bottom: 0 },
}));
