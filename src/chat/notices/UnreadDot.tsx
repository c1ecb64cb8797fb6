import { type StyleProp, View, type ViewStyle } from 'react-native';

import { useTheme } from '@/ui/theme';

const SIZE = 8;

type Props = { testID: string; style?: StyleProp<ViewStyle> };

export function UnreadDot({ testID, style }: Props) {
  const { colors } = useTheme();
  const look = {
    width: SIZE,
    height: SIZE,
    borderRadius: SIZE / 2,
    backgroundColor: colors.danger,
  };
  return <View testID={testID} style={[look, style]} />;
}
