/*
 * Draws a centred alert with a retry button beneath it; the trying again, and the decision when
 * the button is disabled, are left to the caller.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import Button from '@/ui/Button';

type Props = { disabled?: boolean; onPress: () => void };

/** Says that the groups, or news of them, could not be had. */
export function RetryButton({ disabled, onPress }: Props) {
  // The sentence comes from a text key of another feature, so rewording that text changes it here
  // too.
  const { t } = useTranslation();
  return (
    <View style={{ alignItems: 'center', gap: 8, padding: 16 }}>
      <AppText role="alert" style={{ textAlign: 'center' }}>
        {t('paymentSecurity.loadFailed')}
      </AppText>
      <Button
        testID="groups-retry"
        variant="ghost"
        fullWidth={false}
        label={t('groups.retry')}
        disabled={disabled}
        onPress={onPress}
        style={{ paddingHorizontal: 28 }}
      />
    </View>
  );
}
