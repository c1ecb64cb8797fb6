import { useIsFocused } from 'expo-router';
import { useEffect, useEffectEvent, useRef } from 'react';

import { useLoaded } from '@/loading/useLoaded';
import {
  type ConversationSummary,
  listConversations,
  subscribeConversations,
} from '@/services/matrix';
import { noticeChannelOf } from '@/services/notices/noticeChannel';
import { recordCrashError } from '@/session/crashReporting';

import { orderConversations } from './listedConversations';

const CHANNEL_RETRY_MS = 10_000;

/** All conversations of the account, which follow what happens in them while the screen is shown. */
export function useConversations() {
  const channelAskedAt = useRef(0);
  const channel = useLoaded(
    (session) => {
      channelAskedAt.current = Date.now();
      return noticeChannelOf(session);
    },
    [],
    { isFinancial: true, onFocus: true },
  );
  const noticeChannel = channel.phase === 'ready' ? channel.data : undefined;

  const latest = useRef<ConversationSummary[]>([]);
  const conversations = useLoaded(
    async () => {
      const listed = orderConversations(await listConversations(noticeChannel));
      const { length } = latest.current;
      if (listed.length === 0 && length > 0) {
        // Nobody leaves all rooms at once: the chat is changing its client.
        const report = `[chatx] rejected transient empty, prev=${length}`;
        recordCrashError(new Error(report), 'ChatListTransientEmpty');
        return latest.current;
      }
      latest.current = listed;
      return listed;
    },
    [noticeChannel],
    { keepsFormer: true, onFocus: true },
  );

  const follow = useEffectEvent(() => {
    void conversations.reload();
    const isDue = Date.now() - channelAskedAt.current >= CHANNEL_RETRY_MS;
    if (channel.phase !== 'failed' || !isDue) return;
    channelAskedAt.current = Date.now(); // without a proven wallet the question itself is never asked
    void channel.reload();
  });
  const isFocused = useIsFocused();
  useEffect(() => {
    if (isFocused) return subscribeConversations(() => follow());
  }, [isFocused]);

  return {
    conversations,
    /** Whether the notice room can be told from the others, or nobody says which it is. */
    isSorted:
      channel.phase !== 'loading' && conversations.phase === 'ready' && !conversations.isRefreshing,
    noticeRoomId: noticeChannel?.systemRoomId,
    reload: () => Promise.all([conversations.reload(), channel.reload()]),
  };
}
