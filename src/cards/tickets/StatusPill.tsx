/*
 * Draws a short status text on a rounded background coloured by its tone.
 */
import { View } from 'react-native';

import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';

import type { Tone } from './ticketRules';

/**
 * The tone is used directly as a key of the styles, so each Tone needs an entry of the same name
 * there. Only danger changes the text colour as well.
 */
export function StatusPill({ text, tone }: { text: string; tone: Tone }) {
  const styles = useStyles();
  return (
    <View style={[styles.pill, styles[tone]]}>
      <AppText preset="caption" style={[styles.text, tone === 'danger' && styles.dangerText]}>
        {text}
      </AppText>
    </View>
  );
}

/**
 * Renaming success, danger, warning or neutral here breaks that lookup.
 */
const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  pill: {
    alignSelf: 'flex-start',
    paddingHorizontal: spacing.md,
    paddingVertical: spacing.xs,
    borderRadius: radius.lg,
  },
  success: { backgroundColor: colors.successSoft },
  danger: { backgroundColor: colors.dangerSoft },
  warning: { backgroundColor: colors.highlightSoft },
  neutral: { backgroundColor: colors.surfaceMuted },
  text: { fontWeight: '600' },
  dangerText: { color: colors.dangerText },
}));
