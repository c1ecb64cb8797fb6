import { Pressable } from 'react-native';

import { useTranslation } from '@/i18n';
import AppIcon from '../AppIcon';
import { themedStyles, useTheme } from '../theme';
import { touchTargetFrame } from '../touchTarget';

type Props = { onPress: () => void; disabled?: boolean; hasFrame?: boolean };

/** The way back on the pages that lead to a sign-in. */
export function ArrowBackButton({ onPress, disabled, hasFrame = false }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  return (
    <Pressable
      role="button"
      aria-label={t('common.back')}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        styles.button,
        hasFrame && styles.frame,
        (pressed || disabled) && styles.faint,
      ]}
    >
      <AppIcon name="arrow-left" color={colors.text} />
    </Pressable>
  );
}

const useStyles = themedStyles(({ colors, radius }) => ({
  // Without a frame the arrow itself stands at the edge of the page.
  button: { ...touchTargetFrame(), alignSelf: 'flex-start', justifyContent: 'center' },
  frame: {
    alignItems: 'center',
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: radius.lg,
    backgroundColor: colors.surface,
  },
  faint: { opacity: 0.6 },
}));
