/*
 * Draws one selectable tab whose state lives with the caller: `isSelected` comes in, `onPress`
 * goes out, and nothing is remembered here. Role and `aria-selected` tell assistive technology the
 * same thing the underline and heavier label show. Pressing a tab that is already selected still
 * calls `onPress`, so the caller has to cope with repeats.
 */
import type { PropsWithChildren } from 'react';
import { Pressable } from 'react-native';

import { AppText } from './AppText';
import { themedStyles } from './theme';
import { minTouchTarget } from './touchTarget';

/** `children` stand behind the label. */
type Props = PropsWithChildren<{
  testID?: string;
  label: string;
  isSelected: boolean;
  onPress: () => void;
}>;

/** One of a few that share the width of their `tablist`. */
export function Tab({ testID, label, isSelected, onPress, children }: Props) {
  const styles = useStyles();
  return (
    <Pressable
      testID={testID}
      role="tab"
      aria-selected={isSelected}
      onPress={onPress}
      style={({ pressed }) => [
        styles.tab,
        isSelected && styles.selected,
        pressed && styles.pressed,
      ]}
    >
      <AppText preset="subhead" style={[styles.label, isSelected && styles.selectedLabel]}>
        {label}
      </AppText>
      {children}
    </Pressable>
  );
}

/**
 * The transparent bottom border keeps its two points of height in an unselected tab, so selecting
 * one recolours the line without shifting the label.
 */
const useStyles = themedStyles(({ colors, spacing }) => ({
  tab: {
    flex: 1,
    minHeight: minTouchTarget(),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    paddingVertical: spacing.xs,
    borderBottomWidth: 2,
    borderBottomColor: 'transparent',
  },
  selected: { borderBottomColor: colors.text },
  pressed: { opacity: 0.7 },
  label: { flexShrink: 1, textAlign: 'center', color: colors.textMuted },
  selectedLabel: { fontWeight: '600', color: colors.text },
}));
