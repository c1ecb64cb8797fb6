/*
 * Renders a checkbox whose state belongs to the caller: a press reports the opposite of
 * `isChecked`, and the mark changes once the new value comes back as a prop. Icon and label sit in
 * one pressable row, so touching the text toggles it too.
 */
import { Pressable } from 'react-native';

import { AppText } from '../AppText';
import { MaterialIcons } from '../iconGlyphs';
import { themedStyles, useTheme } from '../theme';
import { minTouchTarget } from '../touchTarget';

/**
 * `onChange` receives the wanted state, not the current one.
 */
type Props = { label: string; isChecked: boolean; onChange: (isChecked: boolean) => void };

export function Checkbox({ label, isChecked, onChange }: Props) {
  const styles = useStyles();
  const { colors } = useTheme();
  return (
    <Pressable
      role="checkbox"
      aria-checked={isChecked}
      aria-label={label}
      onPress={() => onChange(!isChecked)}
      style={styles.row}
    >
      <MaterialIcons
        aria-hidden
        name={isChecked ? 'check-box' : 'check-box-outline-blank'}
        size={22}
        color={isChecked ? colors.accent : colors.textMuted}
      />
      <AppText preset="subhead" style={styles.label}>
        {label}
      </AppText>
    </Pressable>
  );
}

/**
 * The row's minimum height gives the 22-point icon a large enough target.
 */
const useStyles = themedStyles(({ colors, spacing }) => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    flexShrink: 1,
    minHeight: minTouchTarget(),
    gap: spacing.sm,
  },
  label: { flexShrink: 1, color: colors.textMuted },
}));
