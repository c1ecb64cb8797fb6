/*
 * Lists the friend requests received and sent, past ones included, and lets the user answer those
 * received. Each direction is a load of its own, which `sectionOf` turns into a section with rows,
 * a section with a retry card, or one that is dropped. A row hands its choice to `answer`, which
 * runs it under the friendship's id and then reloads both lists, whether it worked or not.
 */
import { useCallback } from 'react';
import { SectionList } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { type TextKey, useTranslation } from '@/i18n';
import { type LoadedThing, useLoaded } from '@/loading/useLoaded';
import { useRowActions } from '@/loading/useRowActions';
import { accepted } from '@/services/api/accepted';
import { getChatFriendRequests, rejectChatFriendRequest } from '@/services/api/friends';
import { listOf } from '@/services/api/listOf';
import type { ChatFriendRequest } from '@/services/api/types';
import { chatDisplayName } from '@/services/friends';
import AppDialog from '@/ui/AppDialog';
import { AppText } from '@/ui/AppText';
import { LoadingPage } from '@/ui/LoadingPage';
import { LIST_METRICS } from '@/ui/listStyles';
import { FailureCard, NoteCard } from '@/ui/NoteCard';
import { MovingRows } from '@/ui/rest/MovingRows';
import { themedStyles } from '@/ui/theme';
import { TitledPage } from '@/ui/TitledPage';

import { acceptFriend } from '../public/changePeople';
import { usePeopleDialog } from '../usePeopleDialog';
import { type Answer, RequestRow } from './RequestRow';

type Requests = LoadedThing<ChatFriendRequest[]>;

/**
 * The history brings answered requests along with open ones, so whoever needs only the open ones
 * has to look at `status`.
 */
const useRequests = (direction: 'incoming' | 'outgoing'): Requests =>
  useLoaded(() => listOf(getChatFriendRequests(direction, { includeHistory: true })), [direction], {
    onFocus: true,
  });

type Section = {
  direction: 'incoming' | 'outgoing';
  title: TextKey;
  data: ChatFriendRequest[];
  /** Set when nobody knows what belongs here. */
  retry?: () => Promise<void>;
};

/**
 * Rows that are known outlast a failed refresh: three rows with a `refreshError` stay as they are,
 * without a retry. No rows with a `refreshError` gives a retry, since the list may not really be
 * empty. No rows after a clean load gives neither, and the screen then leaves the section out.
 */
function sectionOf(direction: Section['direction'], title: TextKey, requests: Requests): Section {
  const known = requests.phase === 'ready' ? requests : undefined;
  const data = known?.data ?? [];
  const isUnsure = !known || known.refreshError !== undefined;
  return {
    direction,
    title,
    data,
    retry: isUnsure && data.length === 0 ? requests.reload : undefined,
  };
}

/** Who wants to be a friend, whom the user has asked, and how it ended. */
export function FriendRequestsScreen() {
  const { t } = useTranslation();
  const styles = useStyles();
  const { bottom } = useSafeAreaInsets();
  const received = useRequests('incoming');
  const sent = useRequests('outgoing');
  const { dialogProps, sayFailed, offerChat } = usePeopleDialog();
  const { run, busyRows } = useRowActions();
  // Taken out so that `answer` depends on the two functions and not on the load objects around
  // them. The rows are memoized, and a new `answer` would draw them all again.
  const { reload: reloadReceived } = received;
  const { reload: reloadSent } = sent;

  const answer = useCallback(
    ({ friendshipId, user }: ChatFriendRequest, choice: Answer) => {
      // Also called after a failure, when the server may stand differently from what the list
      // shows. Nothing waits for these reloads.
      const reload = () => {
        void reloadReceived();
        void reloadSent();
      };
      // The friendship's id is the key of the run, and `busyRows` is asked for the same id, so the
      // other rows are not marked busy.
      void run(
        friendshipId,
        async () => {
          // Only accepting returns something. After a refusal `friendship` is undefined below, so
          // a chat is offered only for an accepted request that came with a `roomId`.
          if (choice === 'accept') return accepted(acceptFriend(friendshipId));
          await accepted(rejectChatFriendRequest(friendshipId));
        },
        (friendship) => {
          if (friendship?.roomId) offerChat(friendship.roomId, chatDisplayName(user));
          reload();
        },
        () => {
          sayFailed();
          reload();
        },
      );
    },
    [run, reloadReceived, reloadSent, offerChat, sayFailed],
  );

  // Waits for both directions, so that "no requests" is not shown while one of them may still
  // bring some.
  const isLoading = received.phase === 'loading' || sent.phase === 'loading';
  // With two clean, empty loads nothing is left here, and the list shows its empty note. If one of
  // them failed, its section stays for the sake of the retry card.
  const sections = [
    sectionOf('incoming', 'chatx.incomingRequests', received),
    sectionOf('outgoing', 'chatx.outgoingRequests', sent),
  ].filter(({ data, retry }) => data.length > 0 || retry);

  // Only received requests that are still open. An answered one keeps its row through the history,
  // but its id leaves this list once the reload has brought the new status.
  const unanswered = (received.phase === 'ready' ? received.data : [])
    .filter(({ status }) => status === 'PENDING')
    .map(({ friendshipId }) => friendshipId);

  return (
    <TitledPage title={t('chatx.friendRequests')}>
      {isLoading ? (
        <LoadingPage />
      ) : (
        <MovingRows ids={unanswered}>
          <SectionList
            sections={sections}
            stickySectionHeadersEnabled={false}
            contentContainerStyle={{ paddingBottom: bottom }}
            keyExtractor={({ friendshipId }) => friendshipId}
            renderSectionHeader={({ section }) => (
              <AppText role="heading" preset="subhead" style={styles.heading}>
                {t(section.title)}
              </AppText>
            )}
            renderItem={({ item, index, section }) => (
              <RequestRow
                request={item}
                isReceived={section.direction === 'incoming'}
                isLast={index === section.data.length - 1}
                isBusy={busyRows.has(item.friendshipId)}
                onAnswer={answer}
              />
            )}
            renderSectionFooter={({ section }) =>
              section.retry ? <FailureCard onRetry={section.retry} /> : null
            }
            ListEmptyComponent={<NoteCard title={t('chatx.noRequests')} />}
          />
        </MovingRows>
      )}
      <AppDialog {...dialogProps} />
    </TitledPage>
  );
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  heading: {
    paddingTop: spacing.xl,
    paddingBottom: spacing.sm,
    paddingHorizontal: LIST_METRICS.horizontalPadding,
    fontWeight: '600',
    color: colors.textMuted,
  },
}));
