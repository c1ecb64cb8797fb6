import type { TextStyle, ViewStyle } from 'react-native';

import { readableFill, readableLabel, type Theme } from '@/ui/theme';
import { minTouchTarget } from '@/ui/touchTarget';

/** What can be done with an airdrop, and what has become of it: `themedStyles(airdropActionStyles)`. */
export function airdropActionStyles({ colors, radius, spacing, tag, typography }: Theme) {
  const pill: ViewStyle = {
    minHeight: minTouchTarget(),
    flexShrink: 0,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: spacing.lg,
    borderRadius: radius.pill,
  };
  const { fontSize, lineHeight } = typography.footnote; // its font file has one weight only
  const label: TextStyle = { fontSize, lineHeight, fontWeight: '600' };
  return {
    button: { ...pill, backgroundColor: colors.highlight },
    text: {
      ...label,
      textAlign: 'center',
      color: readableLabel(colors.highlight, colors.onDark),
    },
    /** Over `button`, as `disabledText` over `text`. */
    disabled: { backgroundColor: colors.surfaceMuted },
    disabledText: { color: colors.textMuted },
    retry: { ...pill, backgroundColor: readableFill(colors.danger, colors.onDark) },
    retryText: { ...label, color: colors.onDark },
    claimed: {
      ...pill,
      flexDirection: 'row',
      gap: 4,
      backgroundColor: colors.successSoft,
    },
    claimedText: { ...label, color: tag.success.text },
  } satisfies Record<string, ViewStyle | TextStyle>;
}
