/*
 * Brings the sources of the tab together and chooses between a loading page, a failure card with a
 * retry, and the list. Each hook loads its own part, and the loaded conversations then feed the
 * search, the notice row and the filtering in listedConversations. useFirstLook is told whether
 * the conversations are there and whether the rest has settled, and its answer decides when the
 * list replaces the loading page. A pull reloads four of the sources.
 */
import { useState } from 'react';
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { hasFailedToLoad } from '@/loading/hasFailedToLoad';
import { useDayClock } from '@/loading/useDayClock';
import { getMatrixSyncState, retryMatrixClient } from '@/services/matrix';
import { useConsumerNoticeSummary } from '@/services/notices';
import { AppText } from '@/ui/AppText';
import { SecondaryButton } from '@/ui/Button';
import { LoadingPage } from '@/ui/LoadingPage';
import { themedStyles } from '@/ui/theme';

import { ConversationList } from './ConversationList';
import { listedConversations } from './listedConversations';
import { MessageCard } from './MessageCard';
import { MessagesHeader } from './MessagesHeader';
import { MerchantNoticesRow, NoticeCentreRow } from './NoticeRows';
import { useFirstLook } from './useFirstLook';
import { useConversations } from './useConversations';
import { useMerchantNoticesEntry } from './useMerchantNoticesEntry';
import { useMessageSearch } from './useMessageSearch';
import { useNewcomers } from './useNewcomers';
import { useRoomDirectory } from './useRoomDirectory';

/** Everything of the tab that one chat client has brought. */
export function Conversations() {
  const { t } = useTranslation();
  const styles = useStyles();
  const [text, setText] = useState('');
  // Outer spaces and capitals don't count: " Tea " becomes "tea". Spaces alone become an empty
  // query, which means that nobody searches.
  const query = text.trim().toLowerCase();
  const { conversations, noticeRoomId, ...chat } = useConversations();
  // Also empty while loading or after a failure, so an empty array alone doesn't prove that there
  // are no conversations.
  const all = conversations.phase === 'ready' ? conversations.data : [];
  const search = useMessageSearch(query, all);
  const { directory, ...people } = useRoomDirectory();
  const newcomers = useNewcomers();
  const merchantNotices = useMerchantNoticesEntry();
  const summary = useConsumerNoticeSummary();
  const now = useDayClock();
  const [isPulled, setPulled] = useState(false);
  const isThere = conversations.phase === 'ready';
  // The sorting, the directory and the merchants' entry have to settle. Newcomers and the notice
  // summary aren't waited for.
  const isComplete = chat.isSorted && people.isSettled && merchantNotices.isSettled;
  const isShown = useFirstLook({ isThere, isComplete });

  async function refresh() {
    // This component ends with the old client, and another one begins to load.
    if (all.length === 0 && getMatrixSyncState() === 'ERROR') return retryMatrixClient();
    setPulled(true);
    const sources = [chat, people, newcomers, merchantNotices];
    // Started together, so a pull lasts as long as its slowest source and not as long as all of
    // them in turn.
    await Promise.all(sources.map(({ reload }) => reload()));
    setPulled(false);
  }

  // Made once for two places: the header of the list, and above the failure card, so that it is
  // still there when the conversations can't be loaded.
  const merchantRow = <MerchantNoticesRow entry={merchantNotices} now={now} />;
  const isUnavailable = hasFailedToLoad(conversations);

  // A failure goes before isShown, so exactly one of the three views is drawn under the header.
  // The list gets a search only with a query that isn't empty; otherwise it would hide its own
  // header. The card for an empty list is left out while the merchants' entry is shown, since the
  // tab then has something to offer.
  return (
    <View style={styles.page}>
      <MessagesHeader search={text} onSearch={setText} newcomers={newcomers} />
      {!isUnavailable && !isShown && <LoadingPage />}
      {isUnavailable && (
        <>
          {merchantRow}
          <MessageCard title={t('chatx.unavailable')}>
            <SecondaryButton
              testID="chatx-retry"
              label={t('chatx.retry')}
              onPress={retryMatrixClient}
            />
          </MessageCard>
        </>
      )}
      {!isUnavailable && isShown && (
        <ConversationList
          conversations={listedConversations(
            all,
            noticeRoomId,
            { query, found: search.found, friends: directory.friends },
            t,
          )}
          directory={directory}
          noticeRoomId={noticeRoomId}
          now={now}
          search={query ? search : undefined}
          pull={{ isRefreshing: isPulled, refresh }}
          header={
            <>
              <NoticeCentreRow
                summary={summary}
                conversations={all}
                noticeRoomId={noticeRoomId}
                now={now}
              />
              {merchantRow}
            </>
          }
          empty={
            !merchantNotices.isShown && (
              <MessageCard title={t('chatx.empty')}>
                <AppText style={styles.hint}>{t('chatx.emptyHint')}</AppText>
              </MessageCard>
            )
          }
        />
      )}
    </View>
  );
}

const useStyles = themedStyles(({ colors }) => ({
  page: { flex: 1, backgroundColor: colors.bg },
  hint: { textAlign: 'center', color: colors.textMuted },
}));
