/*
 * Runs one post search and shows how it ended: a spinner, a button to try again, or the list of
 * posts found. The query comes from the screen that owns the text field, and a retry goes back to
 * that screen through onRetry, which does not start the load here itself. A tap on a row opens the
 * profile of the post's author.
 */
import { FlatList, Pressable, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTranslation } from '@/i18n';
import { useLoaded } from '@/loading/useLoaded';
import { openRoute } from '@/platform/navigation';
import { answered } from '@/services/api/answered';
import { searchLedgerPosts } from '@/services/api/ledger';
import type { LedgerPost } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import Avatar from '@/ui/Avatar';
import { listStyles } from '@/ui/listStyles';
import { RowWall } from '@/ui/RowWall';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';
import { minTouchTarget } from '@/ui/touchTarget';

import { publicName } from '../records/names';

type Props = { query: string; onRetry: () => void };

/**
 * Standing outside the component, this is the same function on each render.
 */
const idOf = ({ id }: LedgerPost) => id;

/** The answer to one search. */
export function FoundPosts({ query, onRetry }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const { bottom } = useSafeAreaInsets();
  // Loads again when query changes. The hooks stand above the early returns, as React needs the
  // same hooks in the same order on each render.
  const found = useLoaded(() => answered(searchLedgerPosts(query)), [query]);

  if (found.phase === 'loading') {
    return <Spinner size="small" color={colors.accent} style={styles.loading} />;
  }
  // After this branch the phase is neither loading nor failed, which is what lets the list read
  // found.data.
  if (found.phase === 'failed') {
    return (
      <Pressable testID="ledger-search-retry" role="button" onPress={onRetry} style={styles.retry}>
        <AppText preset="callout" style={styles.retryText}>
          {t('common.retry')}
        </AppText>
      </Pressable>
    );
  }
  // "handled" lets the first tap on a row open it while the keyboard is up; by default that tap
  // would only close the keyboard.
  return (
    <FlatList
      data={found.data.items}
      keyExtractor={idOf}
      keyboardShouldPersistTaps="handled"
      renderItem={({ item }) => (
        <RowWall of={item}>
          <FoundPost post={item} />
        </RowWall>
      )}
      contentContainerStyle={{ paddingBottom: bottom }}
      ListEmptyComponent={<AppText style={styles.empty}>{t('ledger.searchEmpty')}</AppText>}
    />
  );
}

/**
 * A post without a user still shows up to three lines of its text, but its row is disabled, so no
 * profile is opened without an id.
 */
function FoundPost({ post: { id, user, text } }: { post: LedgerPost }) {
  const styles = useStyles();
  return (
    <Pressable
      testID={`search-post-${id}`}
      role="button"
      disabled={!user}
      onPress={() => openRoute('/ledger-profile', { userId: user?.id })}
      style={({ pressed }) => [styles.item, styles.post, pressed && styles.pressed]}
    >
      {user && (
        <View style={styles.author}>
          <Avatar
            circle
            size={34}
            testID={`search-post-avatar-image-${id}`}
            label={publicName(user, '?')}
            imageUrl={user.avatarUrl}
          />
          <AppText style={styles.name}>{user.nickname}</AppText>
        </View>
      )}
      <AppText numberOfLines={3}>{text}</AppText>
    </Pressable>
  );
}

/**
 * The shared list styles come first, so a key repeated below would win over theirs; item and
 * pressed are taken from them.
 */
const useStyles = themedStyles((theme) => ({
  ...listStyles(theme),
  loading: { padding: theme.spacing.md },
  retry: { minHeight: minTouchTarget(), alignItems: 'center', justifyContent: 'center' },
  retryText: { fontWeight: '600', color: theme.colors.accentText },
  post: { minHeight: minTouchTarget(), gap: theme.spacing.sm },
  author: { flexDirection: 'row', alignItems: 'center', gap: theme.spacing.sm },
  name: { flexShrink: 1, fontWeight: '700' },
  empty: { marginTop: 40, textAlign: 'center', color: theme.colors.textMuted },
}));
