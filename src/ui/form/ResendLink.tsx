/*
 * Draws the button that asks for another code: while seconds remain it shows the countdown, muted
 * and disabled; at 0 it takes the caller's colour and is disabled only while busy.
 */
import { useTranslation } from '@/i18n';
import { useTheme } from '../theme';

import { InlineButton } from './InlineButton';

type Props = { seconds: number; isBusy: boolean; color: string; onPress: () => void };

export function ResendLink({ seconds, isBusy, color, onPress }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const isWaiting = seconds > 0;
  return (
    <InlineButton
      label={isWaiting ? t('auth.codeResendIn', { seconds }) : t('auth.resendCode')}
      disabled={isWaiting || isBusy}
      textStyle={{ color: isWaiting ? colors.textMuted : color }}
      onPress={onPress}
    />
  );
}
