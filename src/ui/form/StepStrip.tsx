/*
 * Draws a row of numbered chips, one for each step, which wraps where the width runs out. Steps up
 * to and including the current one look reached, while currentState is told which single step is
 * the current one. Nothing is remembered here: the caller moves the strip on by passing another
 * index.
 */
import { View } from 'react-native';

import { type TextKey, useTranslation } from '@/i18n';

import { AppText } from '../AppText';
import { currentState } from '../selectedState';
import { themedStyles } from '../theme';

/**
 * The index counts from 0, the badges from 1: with current at 1 of three steps, chips 1 and 2 look
 * reached and chip 3 is muted. The text keys must differ from each other, since they are also the
 * React keys.
 */
type Props = { steps: readonly TextKey[]; current: number; testID: string };

/** How far somebody has come in a form of several steps. */
export function StepStrip({ steps, current, testID }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <View testID={testID} style={styles.strip}>
      {steps.map((label, step) => {
        const isReached = step <= current;
        return (
          <View
            key={label}
            accessible
            {...currentState(step === current)}
            style={[styles.chip, isReached && styles.reachedChip]}
          >
            <View style={[styles.badge, isReached && styles.reachedBadge]}>
              <AppText preset="caption" style={isReached ? styles.reachedNumber : styles.muted}>
                {step + 1}
              </AppText>
            </View>
            <AppText preset="caption" style={!isReached && styles.muted}>
              {t(label)}
            </AppText>
          </View>
        );
      })}
    </View>
  );
}

/**
 * A chip has its border from the start, transparent until the step is reached, so that reaching it
 * doesn't add a border's width to the row.
 */
const useStyles = themedStyles(({ colors, radius }) => ({
  strip: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: 8 },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    padding: 6,
    paddingRight: 10,
    borderWidth: 1,
    borderColor: 'transparent',
    borderRadius: radius.pill,
    backgroundColor: colors.surfaceMuted,
  },
  reachedChip: { backgroundColor: colors.surface, borderColor: colors.borderStrong },
  badge: {
    width: 22,
    height: 22,
    borderRadius: 11,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.surfaceStrong,
  },
  reachedBadge: { backgroundColor: colors.accentSoft },
  reachedNumber: { color: colors.accentText, fontWeight: '700' },
  muted: { color: colors.textMuted },
}));
