/*
 * Draws one pressable tile, a picture above a label, sized so that a whole number of tiles fills a
 * row of the share panel. The width follows the window, its safe areas and whether texts are
 * large. The tile holds no state: its parent says when it is busy or disabled.
 */
import type { ReactNode } from 'react';
import { Pressable, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { AppText } from '@/ui/AppText';
import { FORM_CONTENT_MAX_WIDTH } from '@/ui/AppWindow';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';
import { useIsCrowded } from '@/ui/useIsCrowded';

const SIDE_PADDING = 16;

function useTileWidth(tilesInRow: number) {
  const window = useWindowDimensions();
  const { left, right } = useSafeAreaInsets();
  const sheetWidth = Math.min(FORM_CONTENT_MAX_WIDTH, window.width - left - right);
  // In a window 390 wide without insets, and with a larger maximum, 390 - 32 leaves 358: four
  // tiles of 89.5 each, or three of about 119.3. The lower bound of 1 keeps the width positive
  // when the window is narrower than the padding.
  return Math.max(1, sheetWidth - 2 * SIDE_PADDING) / tilesInRow;
}

type Props = {
  label: string;
  /** What a screen reader says in place of the label. */
  spokenLabel?: string;
  picture: ReactNode;
  /**
   * Changes only the looks and what a screen reader is told. It doesn't block presses, so the
   * parent has to set `disabled` as well. A tile with both keeps its full opacity, which makes the
   * working one stand out among the dimmed others.
   */
  isBusy?: boolean;
  disabled?: boolean;
  onPress: () => void;
  testID: string;
};

/** A picture with a name under it; four of them fill the width of the panel, or three with large texts. */
export function ShareTile({
  label,
  spokenLabel = label,
  picture,
  isBusy,
  disabled,
  onPress,
  testID,
}: Props) {
  const { colors } = useTheme();
  const styles = useStyles();
  const isCrowded = useIsCrowded();
  const width = useTileWidth(isCrowded ? 3 : 4);
  return (
    <Pressable
      testID={testID}
      role="button"
      aria-label={spokenLabel}
      aria-busy={isBusy}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        styles.tile,
        { width },
        pressed && styles.pressed,
        disabled && !isBusy && styles.disabled,
      ]}
    >
      <View style={styles.picture}>
        <View style={isBusy && styles.hidden}>{picture}</View>
        {isBusy && <Spinner color={colors.accent} style={styles.spinner} />}
      </View>
      <AppText preset="caption" numberOfLines={isCrowded ? 3 : 2} style={styles.label}>
        {label}
      </AppText>
    </Pressable>
  );
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  tile: { alignItems: 'center', gap: spacing.xs, padding: spacing.xs },
  picture: {
    minWidth: 32,
    minHeight: 32,
    alignItems: 'center',
    justifyContent: 'center',
  },
  hidden: { opacity: 0 }, // it keeps its room
  spinner: { position: 'absolute' },
  label: { textAlign: 'center', color: colors.text },
  pressed: { opacity: 0.6 },
  disabled: { opacity: 0.35 },
}));
