/*
 * A stepper for the number of contacts that a recovery needs. It keeps no number itself: a press
 * calls the hook, which applies the limits, and the new value comes back through `recovery`.
 */
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';
import { touchTargetFrame } from '@/ui/touchTarget';

import { RecoveryCard } from './RecoveryCard';
import type { SocialRecovery } from './useSocialRecovery';

type Props = { contactCount: number; recovery: SocialRecovery };

export function ThresholdCard({ contactCount, recovery }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { threshold, raise, lower } = recovery;
  // Called as a plain function, not rendered as a component: a component type created anew in each
  // render would be mounted again every time. The sign alone says little when read aloud, so the
  // label puts the card's title before it.
  const step = (sign: '+' | '-', onPress: () => void) => (
    <Pressable
      role="button"
      aria-label={`${t('recovery.thresholdTitle')} ${sign}`}
      onPress={onPress}
      style={styles.step}
    >
      <AppText preset="title3">{sign}</AppText>
    </Pressable>
  );
  // The buttons stay active at the limits, where a press gives the same number again. The polite
  // live region lets a screen reader announce a new value without interrupting.
  return (
    <RecoveryCard
      title={t('recovery.thresholdTitle')}
      text={t('recovery.thresholdDesc', { count: threshold })}
    >
      <View style={styles.stepper}>
        {step('-', lower)}
        <View style={styles.value}>
          <AppText testID="consumer-recovery-threshold" aria-live="polite" preset="largeTitle">
            {threshold}
          </AppText>
          <AppText preset="caption" style={styles.muted}>
            {t('recovery.thresholdOf', { count: contactCount })}
          </AppText>
        </View>
        {step('+', raise)}
      </View>
    </RecoveryCard>
  );
}

const useStyles = themedStyles(({ colors, radius }) => ({
  stepper: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  step: {
    ...touchTargetFrame(),
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.lg,
    backgroundColor: colors.surfaceMuted,
  },
  value: { flex: 1, alignItems: 'center' },
  muted: { color: colors.textMuted, textAlign: 'center' },
}));
