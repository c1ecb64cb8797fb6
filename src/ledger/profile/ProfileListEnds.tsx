/*
 * Fills the two ends of a profile tab's list: what stands there when it has no rows, and what
 * follows the last one. Both parts read the same list state and divide the cases between them, so
 * that a failure with nothing loaded shows one retry line, not two. A locked tab is answered by
 * the empty part alone, and the footer stays away.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import type { LedgerUserProfile } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import { PageEnd } from '@/ui/PageEnd';
import { RetryLine } from '@/ui/RetryLine';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';

import type { ProfileTab } from './profileTabs';
import type { ProfileItems } from './useProfileItems';

type Props = { profile: LedgerUserProfile; tab: ProfileTab; list: ProfileItems };

/** Stands where a tab without rows would be, and says why there are none. */
export function ProfileEmpty({ profile, tab, list }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const { pages, items, isLocked, error } = list;

  // Comes before loading and error: a refused tab shows its lock whatever phase the pages are in.
  if (isLocked) return <LockCard isFriend={profile.relation === 'friend'} />;
  if (pages.phase === 'loading') {
    return <Spinner size="small" color={colors.accent} style={styles.loading} />;
  }
  if (error) {
    return (
      <RetryLine
        testID="profile-card-retry"
        message={t('ledger.cardLoadFailed')}
        onRetry={pages.refresh}
      />
    );
  }
  // Something is there, only not in rows of this list, or not for this viewer.
  const holdsAssets = tab === 'trace' && Boolean(profile.heldAssets?.length);
  // While further pages remain, the tab can't be called empty, because rows may still come with
  // them.
  const isComplete = pages.phase === 'ready' && pages.nextPage === 'none';
  // With 20 items loaded of which none became a row, this gives null, and the footer offers the
  // button for more instead.
  if (items.length > 0 || holdsAssets || !isComplete) return null;
  return (
    <AppText testID="profile-card-empty" preset="callout" style={styles.empty}>
      {t('ledger.cardEmpty')}
    </AppText>
  );
}

/**
 * A friend who is refused meets content kept for its owner alone, so the text must not suggest
 * that becoming friends would open it.
 */
function LockCard({ isFriend }: { isFriend: boolean }) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <View
      testID={isFriend ? 'profile-lock-card-self-only' : 'profile-lock-card'}
      style={styles.lock}
    >
      <AppText preset="headline" style={styles.centred}>
        {t(isFriend ? 'ledger.lockSelfOnlyTitle' : 'ledger.lockTitle')}
      </AppText>
      <AppText preset="footnote" style={[styles.centred, styles.muted]}>
        {t(isFriend ? 'ledger.lockSelfOnlyBody' : 'ledger.lockBody')}
      </AppText>
    </View>
  );
}

/** Below the last row: the way to further ones. */
export function ProfileFooter({ tab, list }: Pick<Props, 'tab' | 'list'>) {
  const { t } = useTranslation();
  const { pages, items, rows, error } = list;
  // An error without items is left to ProfileEmpty, which has its own retry. With items on the
  // page the footer reports it, through tellsRefresh.
  if (pages.phase !== 'ready' || list.isLocked || (error && items.length === 0)) return null;
  // With rows left out the end of the list may never come into view by scrolling.
  const needsPress = tab === 'favorite' || rows.length < items.length;
  // Without a text in more, no press is asked for, and further pages come by the list's
  // onEndReached.
  return (
    <PageEnd
      pages={pages}
      more={needsPress ? t('ledger.loadMore') : undefined}
      moreTestID="profile-load-more"
      tellsRefresh={Boolean(error)}
      failedMessage={t('ledger.cardLoadFailed')}
      retryTestID="profile-card-retry"
    />
  );
}

const useStyles = themedStyles(({ card, colors, spacing }) => ({
  loading: { marginTop: 32 },
  empty: { padding: spacing._4xl, textAlign: 'center', color: colors.textMuted },
  lock: { ...card, margin: spacing.xl, padding: spacing.xl, gap: spacing.sm },
  centred: { textAlign: 'center' },
  muted: { color: colors.textMuted },
}));
