/*
 * Draws the button that marks everything read; while busy it is disabled as well as dimmed, so
 * another press can't start the work twice.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { InlineButton } from '@/ui/form/InlineButton';

type Props = { isBusy: boolean; onPress: () => void; testID: string };

export function ReadAllButton({ isBusy, onPress, testID }: Props) {
  const { t } = useTranslation();
  return (
    <View style={isBusy && { opacity: 0.4 }}>
      <InlineButton
        testID={testID}
        label={t('noticeCenter.markAllRead')}
        disabled={isBusy}
        onPress={onPress}
      />
    </View>
  );
}
