/*
 * Draws a card icon in the middle of a tinted box, for use as the fallback when a recommendation
 * has no artwork to show.
 */
import { View } from 'react-native';

import AppIcon from '@/ui/AppIcon';
import { TOKEN_ARTWORK_BOX } from '@/ui/media/frames';
import { themedStyles, useTheme } from '@/ui/theme';

/** Stands where the picture of a recommendation would be. */
export function NoPicture({ testID }: { testID?: string }) {
  const { colors } = useTheme();
  const styles = useStyles();
  return (
    <View testID={testID} style={styles.box}>
      <AppIcon name="card" size={28} color={colors.textTertiary} />
    </View>
  );
}

/**
 * The shared frame is spread first, so the entries after it win over any of the same name.
 */
const useStyles = themedStyles(({ palette }) => ({
  box: {
    ...TOKEN_ARTWORK_BOX,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 12,
    backgroundColor: palette.bgSubtle,
  },
}));
