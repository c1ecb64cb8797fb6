import { useState } from 'react';
import { FlatList, KeyboardAvoidingView, Pressable, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTranslation } from '@/i18n';
import { useLoaded } from '@/loading/useLoaded';
import { openRoute } from '@/platform/navigation';
import { useTextParameters } from '@/platform/useTextParameters';
import { getApiErrorCode } from '@/services/api/apiError';
import type { ChatUserSearchResult, FriendRequestSource } from '@/services/api/types';
import { authStore } from '@/session';
import AppDialog from '@/ui/AppDialog';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { FailureCard, NoteCard } from '@/ui/NoteCard';
import { SearchField } from '@/ui/SearchField';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';
import { TitledPage } from '@/ui/TitledPage';
import { useToast } from '@/ui/useToast';

import { Person } from '../Person';
import { useRowStyles } from '../rowStyles';
import { usePeopleDialog } from '../usePeopleDialog';
import { FoundUser, UserAction, type UserActions } from './FoundUser';
import { OwnCard } from './OwnCard';
import { RequestDialog } from './RequestDialog';
import { useFoundInSight } from './useFoundInSight';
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
  const { userId, nickname, source, auto } = useTextParameters<'/friend-add'>();
  const [typed, setTyped] = useState('');
  const search = useUserSearch(typed);
  const { list, measureAbove, follow, showFound } = useFoundInSight(search.isSearching);
  const dialog = usePeopleDialog();
  const friendships = useFriendships(dialog, search.reload);
  const { bottom } = useSafeAreaInsets();
  const { toast, showToast } = useToast(24 + Math.max(bottom, 16));
  const request = useFriendRequest({
    // The server knows the sources, and refuses others.
    source: (source || (userId ? 'QR' : 'SEARCH')) as FriendRequestSource,
    first: auto === '1' && userId ? userId : undefined,
    onSent(id, status) {
      friendships.setStatus(id, status);
      showToast(t(status === 'ACCEPTED' ? 'chatx.profileFriendRestored' : 'chatx.requestSent'));
    },
    onFailed(id, error) {
      if (getApiErrorCode(error) === 'ALREADY_FRIENDS') friendships.setStatus(id, 'ACCEPTED');
      void search.reload();
    },
  });
  const actions = { friendships, onAsk: request.open };
  const offered = userId ? offeredUser(userId, nickname) : undefined;
  const foundNobody = typed.trim() !== '' && !search.isSearching && search.found.length === 0;

  return (
    <TitledPage title={t('chatx.addFriend')}>
      <KeyboardAvoidingView behavior="padding" style={styles.body}>
        {offered && <OfferedUser user={offered} {...actions} />}
        <View style={styles.search}>
          <SearchField
            testID="friend-add-search-input"
            value={typed}
            onChangeText={(text) => {
              setTyped(text);
              follow(text);
            }}
            placeholder={t('chatx.searchPlaceholder')}
          />
        </View>
        <FlatList
          ref={list}
          keyboardShouldPersistTaps="handled"
          data={search.found}
          keyExtractor={({ id }) => id}
          renderItem={({ item }) => <FoundUser user={item} {...actions} />}
          onContentSizeChange={showFound}
          contentContainerStyle={{ paddingBottom: bottom }}
          ListHeaderComponent={
            <>
              <View onLayout={measureAbove}>
                <ScanRow />
                <OwnCard />
              </View>
              {search.isSearching && <Spinner color={colors.accent} style={styles.searching} />}
              {search.hasFailed && <FailureCard onRetry={search.reload} />}
              {foundNobody && !search.hasFailed && <NoteCard title={t('chatx.searchEmpty')} />}
            </>
          }
        />
      </KeyboardAvoidingView>
      <RequestDialog request={request} />
      {toast}
      <AppDialog {...dialog.dialogProps} />
    </TitledPage>
  );
}

function OfferedUser({ user, ...actions }: UserActions) {
  const rowStyles = useRowStyles();
  const me = useLoaded(async () => ({ user: await authStore.getAuthUser() }), []);
  const own = me.phase === 'ready' ? me.data.user : null;
  // People scan their own card, too: to see whether it works.
  const canBeAsked = me.phase !== 'loading' && ![own?.id, own?.publicId].includes(user.id);
  return (
    <View style={rowStyles.row}>
      <Person name={user.nickname || user.id} avatarSize={44} />
      {canBeAsked && <UserAction user={user} {...actions} />}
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
          <AppText preset="footnote" style={styles.hint}>
            {t('chatx.scanFriendHint')}
          </AppText>
        </View>
      </Pressable>
    </View>
  );
}

const useStyles = themedStyles(({ card, colors, spacing }) => ({
  body: { flex: 1 },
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
