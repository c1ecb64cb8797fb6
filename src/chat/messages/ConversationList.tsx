/*
 * Draws the given conversations as a scrolling list, and opens a room or what stands behind its
 * picture. It doesn't load the conversations: they come in as props together with the search hits
 * and the directory, and each row gets what belongs to its room id. While a search is passed in,
 * its state takes the place of the header and of the usual empty view. A press on a picture may
 * ask the server for the merchant of the room.
 */
import { useFocusEffect } from 'expo-router';
import { type ReactNode, useCallback } from 'react';
import { FlatList } from 'react-native';

import { useTranslation } from '@/i18n';
import { outcomeOf } from '@/loading/answerOf';
import { openRoute } from '@/platform/navigation';
import { accepted } from '@/services/api/accepted';
import { getChatRoomMerchant } from '@/services/api/chat';
import type { ConversationSummary } from '@/services/matrix';
import { useRuns } from '@/session';
import { AppText } from '@/ui/AppText';
import { useDockScroll } from '@/ui/dock/useDockScroll';
import { Pull, type Refreshable } from '@/ui/Pull';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';

import { ConversationRow } from './ConversationRow';
import type { RoomDirectory } from './listedConversations';
import { MessageCard } from './MessageCard';
import { readQuietly } from './readQuietly';

const idOf = ({ roomId }: ConversationSummary) => roomId;

type Props = {
  conversations: readonly ConversationSummary[];
  directory: RoomDirectory;
  noticeRoomId: string | undefined;
  now: number;
  /** Only while somebody searches. */
  search?: { status: 'idle' | 'loading' | 'error'; found: ReadonlyMap<string, string> };
  pull: Refreshable;
  /** Above and in place of the conversations, unless somebody searches. */
  header: ReactNode;
  empty: ReactNode;
};

export function ConversationList(props: Props) {
  const { conversations, directory, noticeRoomId, now, search, pull, header, empty } = props;
  const { t } = useTranslation();
  const { bottomInset, ...dockScroll } = useDockScroll();
  const openAvatar = useOpenAvatar(directory);
  // Kept between renders, because ConversationRow is memoised and a new function would make each
  // row draw again.
  const open = useCallback(
    ({ roomId, groupId }: ConversationSummary, title: string) => {
      readQuietly(roomId);
      // Tells the route that this is the notice room. For other rooms the parameter stays
      // undefined.
      const notice = roomId === noticeRoomId ? '1' : undefined;
      openRoute('/chatx', { roomId, title, groupId, notice });
    },
    [noticeRoomId],
  );

  // During a search the empty card waits for the idle status. While the search runs or after it
  // has failed, an empty list doesn't yet mean that nothing matches.
  return (
    <FlatList
      {...dockScroll}
      testID="chatx-conversation-list"
      data={conversations}
      keyExtractor={idOf}
      keyboardShouldPersistTaps="handled"
      refreshControl={<Pull of={pull} />}
      contentContainerStyle={{ paddingBottom: bottomInset + 24 }}
      renderItem={({ item }) => (
        <ConversationRow
          conversation={item}
          friend={directory.friends.get(item.roomId)}
          merchantLogo={directory.merchantLogos.get(item.roomId)}
          found={search?.found.get(item.roomId)}
          now={now}
          onPress={open}
          onPressAvatar={openAvatar}
        />
      )}
      ListHeaderComponent={<>{search ? <SearchState status={search.status} /> : header}</>}
      ListEmptyComponent={
        <>
          {!search && empty}
          {search?.status === 'idle' && <MessageCard title={t('chatx.conversationSearchEmpty')} />}
        </>
      }
    />
  );
}

function SearchState({ status }: { status: 'idle' | 'loading' | 'error' }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  if (status === 'loading') {
    return <Spinner color={colors.accent} style={styles.searching} />;
  }
  // Nothing is drawn when the search is done, since the list below then tells the result by its
  // rows or its empty card.
  if (status === 'idle') return null;
  return (
    <AppText role="alert" preset="footnote" style={styles.failure}>
      {t('chatx.conversationSearchFailed')}
    </AppText>
  );
}

/** Opens the friend or the merchant of a room. A group's picture opens nothing. */
function useOpenAvatar({ friends }: RoomDirectory) {
  const lookups = useRuns();
  // The cleanup runs when the screen loses focus or goes away, so a slow lookup doesn't open a
  // merchant over the page that the person has gone to meanwhile.
  useFocusEffect(useCallback(() => lookups.cancel, [lookups]));
  return useCallback(
    async (roomId: string) => {
      // A known friend is found in the map, without a request.
      const friend = friends.get(roomId);
      if (friend) return openRoute('/ledger-profile', { userId: friend.userId });
      const outcome = await outcomeOf(lookups, () => accepted(getChatRoomMerchant(roomId)));
      // Any outcome without data becomes null, and then nothing opens. The same holds for a
      // merchant without an id.
      const merchant = outcome && 'data' in outcome ? outcome.data : null;
      if (merchant?.id) openRoute('/merchant-detail', { id: merchant.id });
    },
    [friends, lookups],
  );
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  searching: { padding: spacing.md },
  failure: { padding: spacing.md, textAlign: 'center', color: colors.dangerText },
}));
