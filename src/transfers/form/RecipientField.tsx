/*
 * A text input for a wallet address with room for buttons beside it, and an icon button that
 * shares its styles. The text belongs to the caller: it comes in as value, and each edit goes out
 * through onChangeText with its line breaks removed.
 */
import type { ReactNode } from 'react';
import { Keyboard, Pressable, TextInput, View } from 'react-native';

import { useTranslation } from '@/i18n';
import AppIcon, { type AppIconName } from '@/ui/AppIcon';
import { themedStyles, useTheme } from '@/ui/theme';
import { touchTargetFrame } from '@/ui/touchTarget';

type Props = {
  value: string;
  /**
   * Gets one line even after a paste: "0x12", a line break and "34" arrive as "0x1234". Spaces are
   * left in.
   */
  onChangeText: (text: string) => void;
  editable: boolean;
  autoFocus?: boolean;
  onFocus?: () => void;
  /** Other ways to name somebody. */
  buttons?: ReactNode;
  testID: string;
};

/** Takes the address of a wallet. It is long, so it may take several lines, but holds none. */
export function RecipientField({ onChangeText, buttons, ...field }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  // The caller's props are spread first, so those set here win. A multiline input would take
  // Return as a new line; submitBehavior makes it end the typing instead.
  return (
    <View style={styles.row}>
      <TextInput
        {...field}
        aria-label={t('send.receivingAccount')}
        placeholder={t('send.recipientPlaceholder')}
        placeholderTextColor={colors.textTertiary}
        multiline
        numberOfLines={2}
        autoCapitalize="none"
        autoCorrect={false}
        spellCheck={false}
        enterKeyHint="done"
        submitBehavior="blurAndSubmit"
        onSubmitEditing={Keyboard.dismiss}
        onChangeText={(text) => onChangeText(text.replace(/[\r\n]+/g, ''))}
        style={styles.field}
      />
      {buttons}
    </View>
  );
}

type ButtonProps = {
  icon: AppIconName;
  /**
   * Read out by screen readers, as the button shows nothing but its icon.
   */
  label: string;
  onPress: () => void;
  disabled?: boolean;
  testID: string;
};

export function RecipientButton({ icon, label, onPress, disabled, testID }: ButtonProps) {
  const { colors } = useTheme();
  const styles = useStyles();
  return (
    <Pressable
      testID={testID}
      role="button"
      aria-label={label}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [styles.button, (pressed || disabled) && styles.faint]}
    >
      <AppIcon name={icon} size={20} color={colors.accent} />
    </Pressable>
  );
}

/**
 * With minWidth 0 the field can shrink in a browser and leave the buttons their room. The cast of
 * outlineStyle satisfies the type alone; the value stays 'none'.
 */
const useStyles = themedStyles(({ colors, spacing, typography }) => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: spacing.lg,
    paddingRight: spacing.xs,
    paddingVertical: spacing.xs,
  },
  field: {
    ...typography.callout,
    flex: 1,
    minWidth: 0,
    paddingVertical: spacing.md,
    textAlignVertical: 'center',
    color: colors.text,
    outlineStyle: 'none' as 'solid', // the caret shows where one types
  },
  button: { ...touchTargetFrame(), alignItems: 'center', justifyContent: 'center' },
  faint: { opacity: 0.4 },
}));
