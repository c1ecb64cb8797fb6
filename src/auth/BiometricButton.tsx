/*
 * Offers the unlock by face or finger as a secondary button and leaves the outcome of a press to
 * its parent.
 */
import Face from '@ant-design/icons-svg/lib/asn/SmileOutlined';

import { useTranslation } from '@/i18n';
import { SecondaryButton } from '@/ui/Button';
import { LineIcon } from '@/ui/LineIcon';
import { useTheme } from '@/ui/theme';

/** Always there: whether it can help shows when it is pressed. */
export function BiometricButton({ onPress }: { onPress: () => void }) {
  const { t } = useTranslation();
  // The icon takes its colour from the button's own label, so the two match.
  const { buttons } = useTheme();
  return (
    <SecondaryButton
      label={t('auth.useFaceId')}
      leadingIcon={<LineIcon icon={Face} size={20} color={buttons.secondary.label.color} />}
      onPress={onPress}
    />
  );
}
