/*
 * Finds people to add: the one whom the page was opened for stands on top, those found by typing
 * stand in the list below. Both loads note when they asked, and each person passes through
 * `friendships.latest` with that time before being shown, so what was done on this page isn't
 * undone by an older answer. A row's button either opens the dialog of `useFriendRequest` or acts
 * through `useFriendships`. When one of these changes fails, `lookAgain` loads both sources anew,
 * since the server may have carried it out.
 */
import { useState } from 'react';
import { FlatList, KeyboardAvoidingView, Pressable, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTranslation } from '@/i18n';
import { useLoaded } from '@/loading/useLoaded';
import { openRoute } from '@/platform/navigation';
import { useTextParameters } from '@/platform/useTextParameters';
import { answered } from '@/services/api/answered';
import { getApiErrorCode } from '@/services/api/apiError';
import { getChatUserProfile } from '@/services/api/friends';
import type {
  ChatUserProfile,
  ChatUserSearchResult,
  FriendRequestSource,
} from '@/services/api/types';
import { chatDisplayName } from '@/services/friends';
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

/** Somebody whom the page was opened for, while the server doesn't say who they are. */
const unknownUser = (id: string, nickname = ''): ChatUserSearchResult => ({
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
  // Parameters arrive as texts, which is why `auto` is compared with '1'. Without a `userId`
  // nobody is offered and the page is only a search.
  const { userId, nickname, source, auto } = useTextParameters<'/friend-add'>();
  const [typed, setTyped] = useState('');
  const search = useUserSearch(typed);
  // Needs to know whether a search is under way: it keeps scrolling to the results with each
  // change of height until the answer is there.
  const { list, measureAbove, follow, showFound } = useFoundInSight(search.isSearching);
  const offered = useLoaded(
    async () => {
      // Taken before the call, not after it: a change made while the answer is on its way then
      // counts as newer than the answer.
      const askedAt = Date.now();
      return { profile: userId ? await answered(getChatUserProfile(userId)) : null, askedAt };
    },
    [userId],
    { onFocus: true },
  );
  // The two loads are independent, and neither is waited for. What is shown stays in use until
  // they answer.
  const lookAgain = () => {
    void search.reload();
    void offered.reload();
  };
  const dialog = usePeopleDialog();
  const friendships = useFriendships(dialog, lookAgain);
  const { bottom } = useSafeAreaInsets();
  // Keeps the toast clear of the bottom edge: 24 + 16 = 40 without an inset, 24 + 34 = 58 with an
  // inset of 34.
  const { toast, showToast } = useToast(24 + Math.max(bottom, 16));
  // A source in the parameters goes first; an empty or absent one becomes 'QR' with a `userId` and
  // 'SEARCH' without. `first` is read on the first render only, so the dialog opens by itself once
  // and not again after it is dismissed.
  const request = useFriendRequest({
    // The server knows the sources, and refuses others.
    source: (source || (userId ? 'QR' : 'SEARCH')) as FriendRequestSource,
    first: auto === '1' && userId ? userId : undefined,
    // The status comes from the server's answer and is noted at once, so the row changes without a
    // reload. It can be 'ACCEPTED' straight away, and then the toast speaks of a friendship
    // restored instead of a request sent.
    onSent(id, status) {
      friendships.setStatus(id, status);
      showToast(t(status === 'ACCEPTED' ? 'chatx.profileFriendRestored' : 'chatx.requestSent'));
    },
    onFailed(id, error) {
      // This refusal tells how the two stand, so it is noted like a success. The dialog still
      // explains it, as the error stays in `request`.
      if (getApiErrorCode(error) === 'ALREADY_FRIENDS') friendships.setStatus(id, 'ACCEPTED');
      lookAgain();
    },
  });
  // Null while loading, after a failure and when there is no profile; `OfferedUser` then falls
  // back on the bare id.
  const profile =
    offered.phase === 'ready' && offered.data.profile
      ? friendships.latest(offered.data.profile, offered.data.askedAt)
      : null;
  const actions = { friendships, onAsk: request.open };
  // Spaces alone don't count as a search. A failed search has no users either, so `hasFailed` is
  // checked as well before the page says that nobody was found.
  const foundNobody = typed.trim() !== '' && !search.isSearching && search.users.length === 0;

  return (
    <TitledPage title={t('chatx.addFriend')}>
      <KeyboardAvoidingView behavior="padding" style={styles.body}>
        {userId && (
          <OfferedUser
            profile={profile}
            user={friendships.latest(unknownUser(userId, nickname), 0)}
            canBeAsked={offered.phase === 'failed'}
            {...actions}
          />
        )}
        <View style={styles.search}>
          <SearchField
            testID="friend-add-search-input"
            value={typed}
            onChangeText={(text) => {
              setTyped(text);
              // Only typing asks for the scroll. Without this call the list stays put when its
              // height changes for another reason, such as a reload on focus.
              follow(text);
            }}
            placeholder={t('chatx.searchPlaceholder')}
          />
        </View>
        <FlatList
          ref={list}
          keyboardShouldPersistTaps="handled"
          data={search.users}
          keyExtractor={({ id }) => id}
          renderItem={({ item }) => (
            <FoundUser user={friendships.latest(item, search.askedAt)} {...actions} />
          )}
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

/**
 * `user` is the fallback and is always there; `profile` is what the server said, and goes first.
 */
type OfferedProps = UserActions & { profile: ChatUserProfile | null; canBeAsked: boolean };

/** A code names nobody but by their id: anybody can print one. */
function OfferedUser({ profile, user, canBeAsked, ...actions }: OfferedProps) {
  const rowStyles = useRowStyles();
  // People scan their own card, too: to see whether it works.
  if (profile && !profile.isSelf) return <FoundUser user={profile} {...actions} />;
  // Reached with the user's own profile, which shows a name and no action, or with no profile yet.
  // The nickname from the parameters is shown without a handle, as nothing has confirmed it.
  return (
    <View style={rowStyles.row}>
      <Person name={chatDisplayName(profile ?? user)} avatarSize={44} />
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

/**
 * The theme's `card` is spread first, so the margins after it win over its own.
 */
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
