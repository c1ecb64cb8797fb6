/*
 * Draws one payment as a card: a status pill with an optional spinner beside it, then the title,
 * the caller's details and the caller's buttons. It keeps no state and decides nothing about the
 * payment, since status, title and busy state all come in as props.
 */
import type { PropsWithChildren, ReactNode } from 'react';
import { View } from 'react-native';

import { AppText } from '@/ui/AppText';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';

type Props = PropsWithChildren<{
  testID: string;
  status: { text: string; tone: 'success' | 'warning' | 'danger' };
  title: string;
  /** Something is being done about this payment. */
  isBusy: boolean;
  buttons?: ReactNode;
}>;

/** A stored payment with what can be done about it. */
export function IntentCard({ testID, status, title, isBusy, buttons, children }: Props) {
  const { colors, tag } = useTheme();
  const styles = useStyles();
  // Danger takes its pair from colors and the other tones from tag, so tag is looked up only with
  // 'success' or 'warning'.
  const { text: color, bg } =
    status.tone === 'danger'
      ? { text: colors.dangerText, bg: colors.dangerSoft }
      : tag[status.tone];
  return (
    <View testID={testID} style={styles.card}>
      <View style={styles.top}>
        <View style={[styles.status, { backgroundColor: bg }]}>
          <AppText preset="caption" aria-live="polite" style={[styles.statusText, { color }]}>
            {status.text}
          </AppText>
        </View>
        {isBusy && <Spinner color={colors.accent} />}
      </View>
      <AppText preset="title2" style={styles.title}>
        {title}
      </AppText>
      {children}
      {buttons}
    </View>
  );
}

/**
 * The top row is at least 24 high with or without the spinner, and a long status shrinks to leave
 * it room.
 */
const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  card: {
    padding: spacing.lg,
    gap: spacing.sm,
    borderRadius: radius.xl,
    backgroundColor: colors.surface,
  },
  top: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    minHeight: 24,
  },
  status: {
    flexShrink: 1,
    paddingHorizontal: spacing.sm,
    paddingVertical: spacing._2xs,
    borderRadius: radius.sm,
  },
  statusText: { fontWeight: '600' },
  title: { fontVariant: ['tabular-nums'] },
}));
