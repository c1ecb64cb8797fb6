/*
 * Picks a retry card, a spinner or a text from the state of `targets`. Failure is checked first,
 * so a failed load does not look like one still running. After that, missing `friends` means they
 * are still loading, and a list is taken to be empty, so this belongs only where there is no
 * friend to show.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { FailureCard } from '@/ui/NoteCard';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';

import type { ShareTargets } from './useShareTargets';

/** Stands where friends would: they are on their way, could not be had, or there are none. */
export function NoFriends({ targets }: { targets: ShareTargets }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  if (targets.haveFriendsFailed) {
    return <FailureCard message={t('chatx.contactsLoadError')} onRetry={targets.reload} />;
  }
  return (
    <View style={styles.note}>
      {targets.friends ? (
        <AppText preset="footnote" style={styles.text}>
          {t('chatx.noFriendsYet')}
        </AppText>
      ) : (
        <Spinner color={colors.accent} />
      )}
    </View>
  );
}

/**
 * Spinner and text share this box, whose least height softens the jump when one replaces the
 * other.
 */
const useStyles = themedStyles(({ colors, spacing }) => ({
  note: { minHeight: 72, alignItems: 'center', justifyContent: 'center', padding: spacing.lg },
  text: { textAlign: 'center', color: colors.textMuted },
}));
