/*
 * Draws a search input with an icon in front and, while it holds text, a button that empties it.
 * The text belongs to the caller: typing and clearing both go through `onChangeText`, and the
 * field shows the `value` that comes back. Its own state is the focus, which sets the colour of
 * the frame. `useFitPlaceholder` gives the font size and the layout handler that goes with it.
 */
import { useEffect, useRef, useState } from 'react';
import { Pressable, TextInput, type TextInputProps, View } from 'react-native';

import { useTranslation } from '@/i18n';

import AppIcon from './AppIcon';
import { themedStyles, useTheme } from './theme';
import { minTouchTarget, touchTargetFrame } from './touchTarget';
import { useFitPlaceholder } from './useFitPlaceholder';

type SearchFieldProps = Omit<TextInputProps, 'style'> & {
  value: string;
  onChangeText: (text: string) => void;
  /** Names the field to screen readers, too. */
  placeholder: string;
};

/**
 * `onFocus` and `onBlur` are taken out because the field wraps them. The rest is spread after the
 * defaults, so a caller can change `enterKeyHint`, for example, but not the ref or the style,
 * which come later.
 */
export function SearchField({ onFocus, onBlur, ...input }: SearchFieldProps) {
  const { t } = useTranslation();
  const { colors, spacing, typography } = useTheme();
  const styles = useStyles();
  const field = useRef<TextInput>(null);
  const [isFocused, setFocused] = useState(false);
  const { fontSize, onLayout } = useFitPlaceholder({
    ...input,
    fontSize: typography.callout.fontSize,
    padding: spacing.lg,
  });
  const { autoFocus } = input;
  // Runs on mounting and whenever `autoFocus` changes. Going from false to true focuses the input;
  // going back to false doesn't take the focus away.
  useEffect(() => {
    if (autoFocus) field.current?.focus(); // also when it is asked for in a field that is there
  }, [autoFocus]);

  return (
    <View style={[styles.field, isFocused && styles.focused]}>
      <AppIcon name="csa-search" size={16} color={colors.textTertiary} />
      <TextInput
        aria-label={input.placeholder}
        autoCapitalize="none"
        autoCorrect={false}
        enterKeyHint="search"
        placeholderTextColor={colors.textTertiary}
        {...input}
        ref={field}
        onFocus={(event) => {
          setFocused(true);
          onFocus?.(event);
        }}
        onBlur={(event) => {
          setFocused(false);
          onBlur?.(event);
        }}
        onLayout={onLayout}
        style={[styles.input, { fontSize }]}
      />
      {input.value !== '' && (
        <Pressable
          role="button"
          aria-label={t('common.clear')}
          onPress={() => {
            // The button goes once the caller has taken over the empty `value`. Focusing the input
            // lets the person type the next search without another tap.
            input.onChangeText('');
            field.current?.focus();
          }}
          style={styles.clear}
        >
          <AppIcon name="close-circle" size={16} color={colors.textTertiary} />
        </Pressable>
      )}
    </View>
  );
}

const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  field: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: minTouchTarget() + 2, // holds the button and the frame: it doesn't grow with the first letter
    paddingLeft: spacing.lg,
    gap: spacing.sm,
    borderRadius: radius.pill,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  focused: { borderColor: colors.borderStrong },
  input: {
    flex: 1,
    minWidth: 0,
    paddingVertical: 0,
    paddingRight: spacing.lg,
    fontFamily: 'Inter_400Regular',
    color: colors.text,
    // The frame around the field shows the focus. Only browsers draw a ring, and know this value.
    outlineStyle: 'none' as 'solid',
  },
  clear: { ...touchTargetFrame(), alignItems: 'center', justifyContent: 'center' },
}));
