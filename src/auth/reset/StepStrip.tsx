/*
 * Draws the steps of the password reset as a row of numbered chips, in the order of RESET_STEPS.
 * It keeps no state: the caller's current index decides which chips look reached.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';

import { RESET_STEPS } from './usePasswordReset';

export function StepStrip({ current }: { current: number }) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <View testID="consumer-forgot-step-strip" style={styles.strip}>
      {RESET_STEPS.map((label, step) => {
        // Steps already passed count as reached too. With current at 1 the first two chips are
        // highlighted and the third is muted, while aria-selected marks the second alone.
        const isReached = step <= current;
        return (
          <View
            key={label}
            accessible
            aria-selected={step === current}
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
 * The transparent border reserves its width, so a chip doesn't change size when it is reached and
 * the border gets a colour. The badge radius is half its side of 22, which makes it a circle.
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
