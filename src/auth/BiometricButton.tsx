import { MaterialIcons } from '@/ui/iconGlyphs';

import { useTranslation } from '@/i18n';
import { SecondaryButton } from '@/ui/Button';
import { useTheme } from '@/ui/theme';

/** Always there: whether it can help shows when it is pressed. */
export function BiometricButton({ onPress }: { onPress: () => void }) {
  const { t } = useTranslation();
  const { buttons } = useTheme();
  return (
    <SecondaryButton
      label={t('auth.useFaceId')}
      leadingIcon={
        <MaterialIcons aria-hidden name="face" size={20} color={buttons.secondary.label.color} />
      }
      onPress={onPress}
    />
  );
}
