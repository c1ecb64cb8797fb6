import { useTranslation } from '@/i18n';
import Button from '@/ui/Button';

type Props = { disabled?: boolean; onPress: () => void };

/** Says that the groups, or news of them, could not be had. */
export function RetryButton({ disabled, onPress }: Props) {
  const { t } = useTranslation();
  return (
    <Button
      testID="groups-retry"
      variant="ghost"
      fullWidth={false}
      label={t('groups.retry')}
      disabled={disabled}
      onPress={onPress}
      style={{ marginVertical: 16, paddingHorizontal: 28 }}
    />
  );
}
