/*
 * Draws a phone around a page: a status bar, the content and, if one is given, a footer. The
 * footer stands outside the content view, so it gets the wider gap of the shell and not the one
 * between the cards.
 */
import type { PropsWithChildren, ReactNode } from 'react';
import { View } from 'react-native';

import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';

/** The top of a drawn phone. */
export function MockStatusBar({ title }: { title: string }) {
  // Each text is its own React key, so a title of '9:41' or '100%' would collide with the fixed
  // ones.
  const styles = useStyles();
  return (
    <View style={styles.statusBar}>
      {['9:41', title, '100%'].map((text) => (
        <AppText key={text} preset="caption" style={styles.status}>
          {text}
        </AppText>
      ))}
    </View>
  );
}

type Props = PropsWithChildren<{ title: string; footer?: ReactNode }>;

/** A phone drawn around the content of a page. */
export function DeviceShell({ title, footer, children }: Props) {
  const styles = useStyles();
  return (
    <View style={styles.shell}>
      <MockStatusBar title={title} />
      <View style={styles.content}>{children}</View>
      {footer}
    </View>
  );
}

/**
 * `flexShrink` lets a long title give way instead of pushing the '100%' off the row.
 */
const useStyles = themedStyles(({ colors, curve, spacing }) => ({
  shell: {
    padding: spacing.lg,
    gap: spacing.lg,
    borderRadius: 28,
    borderCurve: curve.continuous,
    backgroundColor: colors.surface,
  },
  statusBar: { flexDirection: 'row', justifyContent: 'space-between', gap: spacing.sm },
  status: { flexShrink: 1, fontWeight: '600', color: colors.textTertiary },
  content: { gap: spacing.md },
}));
