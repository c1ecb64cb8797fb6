import { Pressable, type PressableProps, type StyleProp, View, type ViewStyle } from 'react-native';

import { AppText } from '@/ui/AppText';
import { FinalPressable } from '@/ui/rest/FinalPressable';
import { themedStyles } from '@/ui/theme';
import { minTouchTarget } from '@/ui/touchTarget';

type Props = Omit<PressableProps, 'children' | 'style'> & {
  label: string;
  /** "muted" only tells how things are. */
  look?: 'accent' | 'outline' | 'danger' | 'muted';
  /** Waits for the server; can't be pressed meanwhile. */
  isBusy?: boolean;
  /** It can't be taken back: a second quick tap doesn't count (see `FinalPressable`). */
  isFinal?: boolean;
  style?: StyleProp<ViewStyle>;
};

/** A small button at the end of a row, or a few of them under a list. */
export function PillButton({
  label,
  look = 'accent',
  isBusy = false,
  isFinal = false,
  style,
  ...rest
}: Props) {
  const styles = useStyles();
  const Press = isFinal ? FinalPressable : Pressable;
  const isFaint = isBusy || (rest.disabled && look !== 'muted');
  return (
    <Press
      role="button"
      {...rest}
      aria-busy={isBusy}
      disabled={isBusy || rest.disabled || look === 'muted'}
      style={[styles.touchTarget, style]}
    >
      {({ pressed }) => (
        <View
          style={[styles.pill, styles[look], pressed && styles.pressed, isFaint && styles.faint]}
        >
          <AppText preset="footnote" style={[styles.label, styles[`${look}Label`]]}>
            {label}
          </AppText>
        </View>
      )}
    </Press>
  );
}

const useStyles = themedStyles(({ buttons, colors, radius, spacing }) => ({
  touchTarget: { minHeight: minTouchTarget(), justifyContent: 'center' },
  pill: {
    minHeight: 34,
    justifyContent: 'center',
    paddingHorizontal: spacing.lg,
    paddingVertical: 6,
    borderRadius: radius.pill,
    borderWidth: 1,
  },
  accent: { borderColor: colors.accent, backgroundColor: colors.accent },
  outline: { borderColor: colors.border },
  danger: { borderColor: colors.danger, backgroundColor: colors.danger },
  muted: { borderColor: 'transparent', backgroundColor: colors.surfaceMuted },
  pressed: { opacity: 0.7 },
  faint: { opacity: 0.5 },
  label: { fontWeight: '600', textAlign: 'center' },
  accentLabel: { color: buttons.primary.label.color },
  outlineLabel: { color: colors.accentText },
  dangerLabel: { color: '#FFFFFF' },
  mutedLabel: { color: colors.textMuted },
}));
