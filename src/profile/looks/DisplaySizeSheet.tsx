/*
 * Lets each display scale be raised or lowered in steps, or all be reset. The rows come from
 * sizeScales, so a scale added there appears here without further code. A step goes from the
 * button through stepScale to the setter of the scale, and the row shows the new value once the
 * preferences change. The sheet holds no values of its own and keeps no earlier ones.
 */
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { BottomSheet } from '@/ui/BottomSheet';
import { SecondaryButton } from '@/ui/Button';
import { InlineButton } from '@/ui/form/InlineButton';
import { themedStyles, useThemePrefs } from '@/ui/theme';
import { touchTargetFrame } from '@/ui/touchTarget';

import { type SizeScale, sizeScales, stepScale } from './sizeScales';

type Props = { isOpen: boolean; onClose: () => void };

/** Each step shows in the whole app at once, and stays. */
export function DisplaySizeSheet({ isOpen, onClose }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <BottomSheet
      visible={isOpen}
      onClose={onClose}
      title={t('profile.interfaceScale')}
      maxHeight={0.9}
      action={
        <InlineButton
          testID="appearance-reset"
          label={t('profile.appearanceReset')}
          onPress={() => sizeScales.forEach(({ set }) => set(1))}
        />
      }
    >
      <View style={styles.content}>
        {sizeScales.map((scale) => (
          <ScaleRow key={scale.key} scale={scale} />
        ))}
        <SecondaryButton label={t('common.cancel')} onPress={onClose} />
      </View>
    </BottomSheet>
  );
}

/**
 * Works for any scale, since reading, writing and limits all come from the entry it is given.
 */
function ScaleRow({ scale }: { scale: SizeScale }) {
  const { t } = useTranslation();
  const styles = useStyles();
  // May lie outside the limits if it was stored so. With 1.3 stored and a maximum of 1.2, the row
  // shows 130%, plus is disabled and minus leads to 1.2.
  const value = scale.read(useThemePrefs());
  const label = t(scale.label);
  // The minus is the typographic sign, not a hyphen; the type makes the calls below use the same
  // character. Test ids get 'inc' or 'dec' instead of the sign.
  const stepper = (sign: '+' | '−', isAtLimit: boolean) => (
    <Pressable
      testID={`appearance-${scale.key}-${sign === '+' ? 'inc' : 'dec'}`}
      role="button"
      aria-label={`${label} ${sign}`}
      disabled={isAtLimit}
      onPress={() => scale.set(stepScale(value, sign === '+' ? 1 : -1, scale))}
      style={[styles.step, isAtLimit && styles.atLimit]}
    >
      <AppText preset="headline">{sign}</AppText>
    </Pressable>
  );
  return (
    <View style={styles.row}>
      <AppText preset="callout" style={styles.label}>
        {label}
      </AppText>
      {stepper('−', value <= scale.min)}
      <AppText
        testID={`appearance-${scale.key}-value`}
        aria-live="polite"
        preset="callout"
        style={styles.value}
      >
        {`${Math.round(value * 100)}%`}
      </AppText>
      {stepper('+', value >= scale.max)}
    </View>
  );
}

/**
 * A minimum width and digits of equal width keep the buttons in place when the text goes from 95%
 * to 100%.
 */
const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  content: { paddingHorizontal: 20, gap: spacing.lg },
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  label: { flex: 1 },
  step: {
    ...touchTargetFrame(),
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.lg,
    backgroundColor: colors.surfaceMuted,
  },
  atLimit: { opacity: 0.4 },
  value: { minWidth: 56, textAlign: 'center', fontVariant: ['tabular-nums'] },
}));
