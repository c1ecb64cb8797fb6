import { useIsFocused } from 'expo-router';
import { useEffect, useState } from 'react';

import type { ConversationSummary } from '@/services/matrix';
import { searchConversationMessages } from '@/services/matrix';

const TYPING_PAUSE_MS = 300;
const nothing: ReadonlyMap<string, string> = new Map();

type Answer = { to: string; found?: ReadonlyMap<string, string> };

/** Has the chat server look for messages. It knows more of them than this device has loaded. */
export function useMessageSearch(query: string, conversations: readonly ConversationSummary[]) {
  const isFocused = useIsFocused();
  const [answer, setAnswer] = useState<Answer>();
  // Each new message reorders the rooms; the same rooms in another order are no new question.
  const rooms = conversations
    .map(({ roomId }) => roomId)
    .sort()
    .join(' ');
  const question = `${rooms} ${query}`;

  useEffect(() => {
    if (!query || !isFocused) return;
    const search = new AbortController();
    const settle = (found?: ReadonlyMap<string, string>) => {
      if (!search.signal.aborted) setAnswer({ to: question, found });
    };
    const timer = setTimeout(() => {
      const roomIds = rooms ? rooms.split(' ') : [];
      searchConversationMessages(query, roomIds, search.signal).then(settle, () => settle());
    }, TYPING_PAUSE_MS);
    return () => {
      clearTimeout(timer);
      search.abort();
    };
  }, [query, rooms, question, isFocused]);

  if (!query) return { status: 'idle', found: nothing } as const;
  if (answer?.to !== question) return { status: 'loading', found: nothing } as const;
  if (!answer.found) return { status: 'error', found: nothing } as const;
  return { status: 'idle', found: answer.found } as const;
}
