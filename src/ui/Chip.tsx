/*
 * Draws small pill-shaped choices and the row that holds them. A chip keeps no selection of its
 * own: the caller says whether it is selected, and that drives both its colours and what screen
 * readers hear, in the terms of its role. The outer pressable takes the touches while the inner
 * view draws the pill, which fades when pressed or disabled.
 */
import type { PropsWithChildren } from 'react';
import {
  Pressable,
  type PressableProps,
  type Role,
  ScrollView,
  type ScrollViewProps,
  View,
} from 'react-native';

import { AppText } from './AppText';
import { pressedState } from './selectedState';
import { themedStyles } from './theme';
import { minTouchTarget } from './touchTarget';

type ChipProps = Omit<PressableProps, 'children' | 'style'> & {
  label: string;
  /**
   * Left out, the chip is announced without any on or off state; false says that it is off.
   */
  isSelected?: boolean;
};

/**
 * How each role tells whether it is selected: a tab with `aria-selected`, a radio with
 * `aria-checked`. A role that isn't here adds nothing, as spreading undefined has no effect.
 */
const selectedStates: Partial<Record<Role, (isSelected: boolean) => object>> = {
  button: pressedState,
  tab: (isSelected) => ({ 'aria-selected': isSelected }),
  radio: (isSelected) => ({ 'aria-checked': isSelected }),
};

/** One choice of a few. */
export function Chip({ label, isSelected, role = 'button', ...rest }: ChipProps) {
  const styles = useStyles();
  return (
    <Pressable
      role={role}
      {...(isSelected !== undefined && selectedStates[role]?.(isSelected))}
      {...rest}
      style={styles.touchTarget}
    >
      {({ pressed }) => (
        <View
          style={[
            styles.chip,
            isSelected && styles.selected,
            (pressed || rest.disabled) && styles.faint,
          ]}
        >
          <AppText preset="subhead" style={[styles.label, isSelected && styles.selectedLabel]}>
            {label}
          </AppText>
        </View>
      )}
    </Pressable>
  );
}

/** Chips on one line, which scrolls sideways when they are many. */
export function ChipRow({ children, ...rest }: PropsWithChildren<ScrollViewProps>) {
  const styles = useStyles();
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      {...rest}
      style={[styles.row, rest.style]}
      contentContainerStyle={[styles.chips, rest.contentContainerStyle]}
    >
      {children}
    </ScrollView>
  );
}

/**
 * `flexGrow: 0` on the row matters: a `ScrollView` grows by default and would take the free height
 * of a column.
 */
const useStyles = themedStyles(({ colors, radius, spacing, buttons }) => ({
  // Taller than what is drawn, for the finger.
  touchTarget: { minHeight: minTouchTarget(), justifyContent: 'center' },
  chip: {
    minHeight: 34,
    justifyContent: 'center',
    paddingHorizontal: spacing.lg,
    paddingVertical: 6,
    borderRadius: radius.pill,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  selected: { borderColor: colors.accent, backgroundColor: colors.accent },
  faint: { opacity: 0.6 },
  label: { color: colors.textMuted },
  selectedLabel: { color: buttons.primary.label.color, fontWeight: '600' },
  row: { flexGrow: 0 },
  chips: { gap: spacing.sm, paddingHorizontal: spacing.xl },
}));
