/*
 * Draws a centred card with a message in the place of a list. `FailureCard` builds on `NoteCard`
 * and passes a retry button as its child, which shows that it is busy while the retry runs.
 */
import { type PropsWithChildren, useState } from 'react';
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import AppIcon, { type AppIconName } from './AppIcon';
import { AppText } from './AppText';
import Button from './Button';
import { themedStyles, useTheme } from './theme';

type Props = PropsWithChildren<{
  icon?: AppIconName;
  title: string;
  hint?: string;
  testID?: string;
}>;

/** Stands where a list would, and says why there is none. */
export function NoteCard({ icon, title, hint, testID, children }: Props) {
  const { colors } = useTheme();
  const styles = useStyles();
  return (
    <View testID={testID} aria-live="polite" style={styles.card}>
      {icon && (
        <View style={styles.icon}>
          <AppIcon name={icon} size={22} color={colors.accentText} />
        </View>
      )}
      <AppText preset="callout" style={styles.title}>
        {title}
      </AppText>
      {hint && (
        <AppText preset="footnote" style={styles.hint}>
          {hint}
        </AppText>
      )}
      {children}
    </View>
  );
}

/**
 * The promise of `onRetry` has to last until loading is over, as it alone decides how long the
 * button looks busy.
 */
type FailureProps = { message?: string; testID?: string; onRetry: () => Promise<void> };

/** Stands where a list would that could not be loaded. */
export function FailureCard({ message, testID, onRetry }: FailureProps) {
  const { t } = useTranslation();
  const [isRetrying, setRetrying] = useState(false);
  // The state is set before the call, so the button changes at once and not only when the answer
  // is there.
  async function retry() {
    setRetrying(true);
    await onRetry();
    setRetrying(false);
  }
  return (
    <NoteCard title={message ?? t('chatx.actionFailed')}>
      <Button
        testID={testID}
        variant="secondary"
        fullWidth={false}
        label={t('chatx.retry')}
        loading={isRetrying}
        onPress={retry}
      />
    </NoteCard>
  );
}

/**
 * The theme's `card` is spread first, so the margin, padding and alignment given here win over its
 * own. A radius of 24 on a box of 48 makes the icon's background a circle.
 */
const useStyles = themedStyles(({ card, colors, spacing }) => ({
  card: {
    ...card,
    alignItems: 'center',
    gap: spacing.md,
    margin: spacing.lg,
    padding: spacing._2xl,
  },
  icon: {
    width: 48,
    height: 48,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 24,
    backgroundColor: colors.accentSoft,
  },
  title: { textAlign: 'center', fontWeight: '600' },
  hint: { textAlign: 'center', color: colors.textMuted },
}));
