/*
 * Connects the badge loop to the app: the chat supplies the unread messages, the server the
 * summary, and publishAppBadge passes the result on. Changes of session, server or chat client
 * reset the loop, while notices, conversations and a timer only ask for a spaced refresh. The last
 * counted conversation list is kept in the module, so that chat events without a change cause no
 * request.
 */
import { useEffect } from 'react';

import { subscribeServerEnvironment } from '@/environment';
import { startAfterFirstScreen } from '@/loading/firstScreen';
import { foreground } from '@/platform/foreground';
import { apiRequest } from '@/services/api/client';
import type { BadgeSummary, NoticeChannel } from '@/services/api/types';
import {
  type ConversationSummary,
  listConversations,
  subscribeClientReset,
  subscribeConversations,
} from '@/services/matrix';
import { subscribePersonalNoticeChanges } from '@/services/notices';
import { noticeChannelOf } from '@/services/notices/noticeChannel';
import { onBadgeRefresh, publishAppBadge } from '@/services/push';
import {
  authStore,
  type FinancialSession,
  registerLogoutHook,
  subscribeSessionChanges,
} from '@/session';
import { createSharedWork } from '@/store/createSharedWork';

import { createBadgeLoop } from './createBadgeLoop';

const REFRESH_MS = 15_000;

/** Android shows no number on the launcher's icon. */
const setAppIconBadge = async (_count: number) => {};

/** What was counted last. The list is another one as soon as anything in it has changed. */
let counted: { channel: NoticeChannel; conversations: readonly ConversationSummary[] } | undefined;

/**
 * Leaves out the system room, system conversations and mirrors of notices, as the loop expects
 * messages without notices. Unread counts of 2, 3 and a mirror's 4 give 5. The list is remembered
 * for hasNews before it is filtered, since that compares the list itself.
 */
async function countUnreadMessages(session: FinancialSession) {
  const channel = await noticeChannelOf(session);
  const conversations = await listConversations(channel);
  counted = { channel, conversations };
  return conversations
    .filter(
      ({ roomId, isSystem, isNoticeMirror }) =>
        roomId !== channel.systemRoomId && !isSystem && !isNoticeMirror,
    )
    .reduce((sum, { unreadCount }) => sum + unreadCount, 0);
}

/** The chat tells of every answer of its server, and most of them bring nothing. */
async function hasNews() {
  // Before the first count there is nothing to compare with, so everything is news.
  if (!counted) return true;
  const { channel, conversations } = counted;
  return (await listConversations(channel)) !== conversations;
}

/**
 * A count of 0 is sent like any other; only undefined, when the chat couldn't say, leaves out the
 * body and so leaves the counting to the server.
 */
const fetchBadges = ({ token, environment }: FinancialSession, chatUnread?: number) =>
  apiRequest<BadgeSummary>('/push/badge', {
    token,
    environment,
    contextId: 'personal',
    ...(chatUnread !== undefined && { method: 'POST', body: { chatUnread } }),
  });

const keepBadgesFresh = createSharedWork(() => {
  const loop = createBadgeLoop({
    session: authStore,
    countUnreadMessages,
    fetchBadges,
    publish: publishAppBadge,
    setAppIconBadge,
  });
  // Empties what was shown before and starts the first run without waiting for the interval.
  loop.reset();
  // In the background the timer goes on but asks for nothing; the return to the foreground
  // requests a refresh at once.
  const interval = setInterval(() => {
    if (foreground.getSnapshot()) loop.requestSoon();
  }, REFRESH_MS);
  const subscriptions = [
    subscribeSessionChanges(loop.reset),
    subscribeServerEnvironment(loop.reset),
    registerLogoutHook(loop.reset),
    subscribeClientReset(loop.reset),
    subscribePersonalNoticeChanges(loop.requestSoon),
    onBadgeRefresh(loop.requestSoon),
    subscribeConversations(async () => {
      // When the check itself fails, it counts as news: one refresh too many is better than a
      // missed message.
      if (await hasNews().catch(() => true)) loop.requestSoon();
    }),
    foreground.subscribe((isForeground) => isForeground && loop.requestNow()),
  ];
  // The sources are cut off first, then the loop is stopped, which also sets the icon back to 0.
  return () => {
    clearInterval(interval);
    subscriptions.forEach((unsubscribe) => unsubscribe());
    loop.stop();
  };
});

/** Keeps the badges fresh for as long as tabs are shown, also when they are open twice. */
export const useAppIconBadge = () => useEffect(() => startAfterFirstScreen(keepBadgesFresh), []);
