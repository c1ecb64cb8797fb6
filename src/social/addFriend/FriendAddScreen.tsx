import { useState } from 'react';
import { ActivityIndicator, FlatList, Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { goBack, openRoute } from '@/platform/navigation';
import { useTextParameters } from '@/platform/useTextParameters';
import type { ChatUserSearchResult, FriendRequestSource } from '@/services/api/types';
import AppDialog from '@/ui/AppDialog';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import NavBar from '@/ui/NavBar';
import { SearchField } from '@/ui/SearchField';
import { themedStyles, useTheme } from '@/ui/theme';

import { FailureCard, NoteCard } from '../NoteCard';
import { Person } from '../Person';
import { useRowStyles } from '../rowStyles';
import { usePeopleDialog } from '../usePeopleDialog';
import { FoundUser, UserAction } from './FoundUser';
import { OwnCard } from './OwnCard';
import { RequestDialog } from './RequestDialog';
import { SentToast } from './SentToast';
import { useFriendRequest } from './useFriendRequest';
import { useFriendships } from './useFriendships';
import { useUserSearch } from './useUserSearch';

/** Somebody whom the page was opened for: more than that isn't known of them. */
const offeredUser = (id: string, nickname = ''): ChatUserSearchResult => ({
  id,
  username: id,
  nickname,
  friendshipStatus: 'NONE',
  friendshipId: null,
  blockedByMe: false,
});

export function FriendAddScreen() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const rowStyles = useRowStyles();
  const { userId, nickname, source, auto } = useTextParameters<'/friend-add'>();
  const [typed, setTyped] = useState('');
  const search = useUserSearch(typed);
  const dialog = usePeopleDialog();
  const friendships = useFriendships(dialog, search.reload);
  const [sent, setSent] = useState({ count: 0, isRestored: false });
  const request = useFriendRequest({
    // The server knows the sources, and refuses others.
    source: (source || (userId ? 'QR' : 'SEARCH')) as FriendRequestSource,
    first: auto === '1' && userId ? userId : undefined,
    onSent(id, status) {
      friendships.setStatus(id, status);
      setSent(({ count }) => ({ count: count + 1, isRestored: status === 'ACCEPTED' }));
    },
    onFailed: search.reload,
  });
  const actions = { friendships, onAsk: request.open };
  const offered = userId ? offeredUser(userId, nickname) : undefined;
  const foundNobody = typed.trim() !== '' && !search.isSearching && search.found.length === 0;

  return (
    <View style={styles.page}>
      <NavBar title={t('chatx.addFriend')} onBack={goBack} />
      <FlatList
        keyboardShouldPersistTaps="handled"
        data={search.found}
        keyExtractor={({ id }) => id}
        renderItem={({ item }) => <FoundUser user={item} {...actions} />}
        ListHeaderComponent={
          <>
            {offered && (
              <View style={rowStyles.row}>
                <Person name={nickname || offered.id} avatarSize={44} />
                <UserAction user={offered} {...actions} />
              </View>
            )}
            <View style={styles.search}>
              <SearchField
                testID="friend-add-search-input"
                value={typed}
                onChangeText={setTyped}
                placeholder={t('chatx.searchPlaceholder')}
              />
            </View>
            <ScanRow />
            <OwnCard />
            {search.isSearching && (
              <ActivityIndicator
                color={colors.accent}
                aria-label={t('common.loading')}
                style={styles.searching}
              />
            )}
            {search.hasFailed && <FailureCard onRetry={search.reload} />}
            {foundNobody && !search.hasFailed && <NoteCard title={t('chatx.searchEmpty')} />}
          </>
        }
      />
      <RequestDialog request={request} />
      {sent.count > 0 && (
        <SentToast
          key={sent.count}
          text={t(sent.isRestored ? 'chatx.profileFriendRestored' : 'chatx.requestSent')}
        />
      )}
      <AppDialog {...dialog.dialogProps} />
    </View>
  );
}

function ScanRow() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  return (
    <View testID="friend-add-scan-card" style={styles.scanCard}>
      <Pressable
        testID="friend-add-scan-button"
        role="button"
        onPress={() => openRoute('/chat-scan')}
        style={({ pressed }) => [styles.scan, pressed && styles.pressed]}
      >
        <AppIcon name="scan" color={colors.accentText} />
        <View style={styles.scanTexts}>
          <AppText preset="headline">{t('home.scan')}</AppText>
          <AppText preset="footnote" numberOfLines={1} style={styles.hint}>
            {t('chatx.scanFriendHint')}
          </AppText>
        </View>
      </Pressable>
    </View>
  );
}

const useStyles = themedStyles(({ card, colors, spacing }) => ({
  page: { flex: 1, backgroundColor: colors.bg },
  search: { paddingHorizontal: spacing.lg, paddingVertical: spacing.sm },
  searching: { minHeight: 48 },
  scanCard: {
    ...card,
    marginHorizontal: spacing.lg,
    marginTop: spacing.sm,
    marginBottom: spacing.md,
  },
  scan: { flexDirection: 'row', alignItems: 'center', gap: spacing.md, padding: spacing.lg },
  scanTexts: { flex: 1, minWidth: 0 },
  hint: { color: colors.textMuted },
  pressed: { opacity: 0.7 },
}));
