import { View } from 'react-native';

import { useTheme } from '@/ui/theme';

/** Between two cards of a list. */
export function Gap() {
  const { spacing } = useTheme();
  return <View style={{ height: spacing.lg }} />;
}
