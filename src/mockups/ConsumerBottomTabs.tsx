/*
 * Draws a fixed row of four tab labels for the mockups. Nothing can be pressed and no route is
 * read; the mark depends on position alone.
 */
import { View } from 'react-native';

import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';

/**
 * Each label is also its React key, so no two may be the same. The first is the marked one.
 */
const labels = ['卡包', '扫一扫', '消息', '我的'];

/** Drawn tabs: the first one is marked on every page. */
export function ConsumerBottomTabs() {
  const styles = useStyles();
  return (
    <View testID="consumer-ppt-v2-bottom-tabs" style={styles.tabs}>
      {labels.map((label, index) => (
        <AppText key={label} preset="caption" style={[styles.label, index === 0 && styles.active]}>
          {label}
        </AppText>
      ))}
    </View>
  );
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  tabs: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    paddingTop: spacing.md,
    borderTopWidth: 1,
    borderColor: colors.border,
  },
  label: { fontWeight: '600', color: colors.textTertiary },
  active: { color: colors.accent },
}));
