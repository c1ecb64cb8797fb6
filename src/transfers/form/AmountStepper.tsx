/*
 * Shows a number between a minus and a plus button without holding it as state: a press hands the
 * next number to onChange, and the display moves once the parent passes that back as value. One
 * helper makes the props of both buttons. It works out where a press would lead, and switches the
 * button off if that is outside min to max.
 */
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';

type Props = {
  value: number;
  onChange: (value: number) => void;
  min?: number;
  /**
   * Undefined means no upper bound, as the default is Infinity.
   */
  max?: number;
  step?: number;
  disabled?: boolean;
  testID?: string;
};

/** Counts uses or pieces. */
export function AmountStepper({
  value,
  onChange,
  min = 0,
  max = Infinity,
  step = 1,
  disabled = false,
  testID,
}: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  // The bounds are checked against the number after the press: with value 4, step 2 and max 5 the
  // plus button is off, since 6 is too high.
  const buttonTo = (next: number, name: 'decrement' | 'increment') => ({
    testID: testID && `${testID}-${name}`,
    isDisabled: disabled || next < min || next > max,
    onPress: () => onChange(next),
  });
  return (
    <View testID={testID} style={styles.row}>
      <StepButton {...buttonTo(value - step, 'decrement')} label={t('common.decrease')} sign="−" />
      <AppText testID={testID && `${testID}-value`} aria-live="polite" style={styles.value}>
        {value}
      </AppText>
      <StepButton {...buttonTo(value + step, 'increment')} label={t('common.increase')} sign="+" />
    </View>
  );
}

type StepButtonProps = {
  label: string;
  sign: string;
  isDisabled: boolean;
  onPress: () => void;
  testID?: string;
};

function StepButton({ label, sign, isDisabled, onPress, testID }: StepButtonProps) {
  const styles = useStyles();
  return (
    <Pressable
      testID={testID}
      role="button"
      aria-label={label}
      disabled={isDisabled}
      hitSlop={10}
      onPress={onPress}
      style={({ pressed }) => [styles.button, pressed && styles.pressed, isDisabled && styles.off]}
    >
      <AppText style={[styles.sign, isDisabled && styles.mutedSign]}>{sign}</AppText>
    </Pressable>
  );
}

/**
 * The minimum width and the equally wide digits keep the buttons from shifting while the number
 * changes.
 */
const useStyles = themedStyles(({ colors }) => ({
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 28 },
  value: {
    minWidth: 56,
    fontSize: 32,
    lineHeight: 40,
    fontWeight: '700',
    fontVariant: ['tabular-nums'],
    textAlign: 'center',
    color: colors.text,
  },
  button: {
    width: 40,
    height: 40,
    borderRadius: 20,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.surfaceMuted,
  },
  sign: { fontSize: 22, lineHeight: 26, color: colors.text },
  mutedSign: { color: colors.textMuted },
  pressed: { opacity: 0.6 },
  off: { opacity: 0.4 },
}));
