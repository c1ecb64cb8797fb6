/*
 * Draws a small round mark for something unread, with a label for screen readers because the dot
 * has no text.
 */
import { type StyleProp, View, type ViewStyle } from 'react-native';

import { useTranslation } from '@/i18n';
import { useTheme } from '@/ui/theme';

const SIZE = 8;

type Props = { testID: string; style?: StyleProp<ViewStyle> };

export function UnreadDot({ testID, style }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const look = {
    width: SIZE,
    height: SIZE,
    borderRadius: SIZE / 2,
    backgroundColor: colors.danger,
  };
  // The caller's `style` comes last and can override the look.
  return (
    <View
      testID={testID}
      role="img"
      aria-label={t('messages.summaryUnread')}
      style={[look, style]}
    />
  );
}
