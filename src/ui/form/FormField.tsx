import { type ReactNode, type Ref, type RefObject, useState } from 'react';
import { TextInput, type TextInputProps, View } from 'react-native';

import { AppText } from '../AppText';
import { themedStyles, useTheme } from '../theme';
import { useFitPlaceholder } from '../useFitPlaceholder';

type Props = Omit<TextInputProps, 'style'> & {
  /** Names the field; drawn above it unless it only serves screen readers. */
  label: string;
  ref?: Ref<TextInput>;
  /** The field that the keyboard leads to from here. The last one has an `onSubmitEditing`. */
  next?: RefObject<TextInput | null>;
  showsLabel?: boolean;
  icon?: (color: string) => ReactNode;
  trailing?: ReactNode;
  /** Shown under the field, in the colour of errors. */
  error?: string;
  /** Shown under the field when nothing is wrong. */
  hint?: string;
  /** Keeps the line of an error free, so that the form below holds still. */
  keepsErrorLine?: boolean;
  hasError?: boolean;
  isBusy?: boolean;
};

/** A text field of the signed-out forms. */
export function FormField({
  label,
  next,
  showsLabel = false,
  icon,
  trailing,
  error,
  hint,
  keepsErrorLine = false,
  hasError = error !== undefined,
  isBusy = false,
  onFocus,
  onBlur,
  ...input
}: Props) {
  const styles = useStyles();
  const { colors, input: look } = useTheme();
  const [isFocused, setFocused] = useState(false);
  const note = error ?? hint;
  const { fontSize, onLayout } = useFitPlaceholder({ ...input, fontSize: look.text.fontSize });

  return (
    <View style={styles.group}>
      {showsLabel && <AppText preset="subhead">{label}</AppText>}
      <View
        style={[
          look.container,
          styles.field,
          isFocused && look.containerFocused,
          hasError && styles.wrong,
        ]}
      >
        {icon?.(isFocused ? colors.accent : colors.textMuted)}
        <TextInput
          {...(next && {
            enterKeyHint: 'next',
            submitBehavior: 'submit', // the keyboard stays open on the way
            onSubmitEditing: () => next.current?.focus(),
          })}
          {...input}
          aria-label={label}
          readOnly={isBusy}
          placeholderTextColor={colors.textTertiary}
          onLayout={onLayout}
          onFocus={(event) => {
            setFocused(true);
            onFocus?.(event);
          }}
          onBlur={(event) => {
            setFocused(false);
            onBlur?.(event);
          }}
          style={[look.text, styles.input, input.multiline ? styles.manyLines : { fontSize }]}
        />
        {trailing}
      </View>
      {(note || keepsErrorLine) && (
        <AppText
          preset="caption"
          role={error ? 'alert' : undefined}
          aria-live="polite"
          style={[styles.note, hasError && styles.error]}
        >
          {note}
        </AppText>
      )}
    </View>
  );
}

const useStyles = themedStyles(({ colors, spacing, typography }) => ({
  group: { gap: 6 },
  field: {
    flexDirection: 'row',
    alignItems: 'center',
    height: 'auto', // browsers keep the look's height beside an undefined one
    minHeight: 52,
    paddingLeft: spacing.lg,
    paddingRight: spacing.sm,
    gap: spacing.sm,
  },
  wrong: { borderColor: colors.danger },
  input: {
    flex: 1,
    minWidth: 0,
    minHeight: 48,
    fontFamily: 'Inter_400Regular',
    // The frame around the field shows the focus. Only browsers draw a ring, and know this value.
    outlineStyle: 'none' as 'solid',
  },
  manyLines: { minHeight: 96, paddingVertical: spacing.md, textAlignVertical: 'top' },
  note: { minHeight: typography.caption.lineHeight, color: colors.textMuted },
  error: { color: colors.dangerText },
}));
