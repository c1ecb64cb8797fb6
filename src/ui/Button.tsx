/*
 * Draws a pressable button with a label, an optional icon and a spinner while loading, in the look
 * that the theme keeps for its variant. The caller's other props are spread after the button's
 * own, so they can replace its test id or role, but not the disabled state or the style, which are
 * worked out here. Styles are stacked from the theme's to the caller's, and a height asked for is
 * turned into a minimum at the end. The named buttons further down only fix the variant.
 */
import type { ReactNode } from 'react';
import {
  Pressable,
  type PressableProps,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native';

import { AppText } from './AppText';
import { FinalPressable } from './rest/FinalPressable';
import { Spinner } from './Spinner';
import { useTheme } from './theme';
import { minTouchTarget } from './touchTarget';

type ButtonProps = Omit<PressableProps, 'children' | 'style'> & {
  label: string;
  variant?: 'primary' | 'secondary' | 'ghost' | 'danger' | 'text';
  /** It pays, claims or gives away: a second quick tap doesn't count (see `FinalPressable`). */
  isFinal?: boolean;
  /** Shows a spinner in place of the label, in a button of the same size that can't be pressed. */
  loading?: boolean;
  leadingIcon?: ReactNode;
  fullWidth?: boolean;
  style?: StyleProp<ViewStyle>;
};

export default function Button({
  label,
  variant = 'primary',
  isFinal = false,
  loading = false,
  disabled = false,
  leadingIcon,
  fullWidth = true,
  style,
  accessibilityLabel = label,
  ...rest
}: ButtonProps) {
  const { buttons } = useTheme();
  // 'text' borrows the label and the opacities of 'ghost', and `styles.bare` then takes away the
  // fill and the border.
  const look = buttons[variant === 'text' ? 'ghost' : variant];
  // `disabled` may also be null, which counts as enabled.
  const isInactive = loading || disabled === true;
  // A `height` of 60 ends up as `minHeight: 60`, or as the touch target if that is larger. A
  // percentage such as '50%' gives NaN, then 0, so only the touch target counts.
  const height = StyleSheet.flatten(style)?.height;

  // `subject` is handed over only with `FinalPressable`, as a plain `Pressable` has no such prop.
  const Press = isFinal ? FinalPressable : Pressable;

  return (
    <Press
      testID="consumer-v1-button"
      role="button"
      aria-label={accessibilityLabel}
      aria-busy={loading}
      disabled={isInactive}
      {...(isFinal && { subject: label })}
      {...rest}
      style={({ pressed }) => [
        look.container,
        styles.button,
        variant === 'text' && styles.bare,
        { alignSelf: fullWidth ? 'stretch' : 'center' },
        pressed && { opacity: look.pressedOpacity },
        isInactive && { opacity: look.disabledOpacity },
        height !== undefined && styles.withOwnHeight,
        style,
        // A long label may still make the button taller than the height asked for.
        height !== undefined && {
          height: 'auto',
          minHeight: Math.max(Number(height) || 0, minTouchTarget()),
        },
      ]}
    >
      <View aria-hidden={loading} style={[styles.content, loading && styles.invisible]}>
        {leadingIcon}
        <AppText style={[look.label, styles.label]}>{label}</AppText>
      </View>
      {loading && (
        <View style={styles.spinner}>
          <Spinner color={look.label.color} />
        </View>
      )}
    </Press>
  );
}

type FixedVariantProps = Omit<ButtonProps, 'variant'>;

/**
 * The variant comes after the spread, so it wins even over one that slips past the type.
 */
export const PrimaryButton = (props: FixedVariantProps) => <Button {...props} variant="primary" />;
export const SecondaryButton = (props: FixedVariantProps) => (
  <Button {...props} variant="secondary" />
);
export const GhostButton = (props: FixedVariantProps) => <Button {...props} variant="ghost" />;
export const TextButton = (props: FixedVariantProps) => <Button {...props} variant="text" />;

const styles = StyleSheet.create({
  button: {
    height: 'auto',
    minHeight: 52,
    paddingVertical: 12,
    paddingHorizontal: 16,
    outlineOffset: 2, // a browser's focus ring would vanish in the fill
  },
  bare: { backgroundColor: 'transparent', borderWidth: 0, minHeight: 44 },
  withOwnHeight: { paddingVertical: 6 },
  content: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    maxWidth: '100%',
  },
  invisible: { opacity: 0 },
  label: { flexShrink: 1, textAlign: 'center' },
  spinner: {
    position: 'absolute',
    inset: 0,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
