/*
 * A centred column of icon, title and text, with room below for children such as the spinner or
 * the button of a search.
 */
import type { PropsWithChildren } from 'react';
import { View } from 'react-native';

import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { themedStyles, useTheme } from '@/ui/theme';

type Props = PropsWithChildren<{ title: string; text: string; testID?: string }>;

/** Stands in the middle of the page while it waits, or where there is nothing to show. */
export function DiscoverNotice({ title, text, testID, children }: Props) {
  const { colors } = useTheme();
  const styles = useStyles();
  return (
    <View testID={testID} style={styles.notice}>
      <AppIcon name="discover" size={32} color={colors.textTertiary} />
      <AppText preset="headline" style={styles.title}>
        {title}
      </AppText>
      <AppText preset="subhead" style={styles.text}>
        {text}
      </AppText>
      {children}
    </View>
  );
}

/**
 * `alignItems` centres only the boxes of the texts. A text of several lines fills its box, and
 * needs `textAlign` too, or its lines would start at the edge.
 */
const useStyles = themedStyles(({ colors, spacing }) => ({
  notice: { alignItems: 'center', gap: spacing.sm, padding: spacing._3xl },
  title: { textAlign: 'center' },
  text: { textAlign: 'center', color: colors.textMuted, marginBottom: spacing.sm },
}));
