/*
 * Searches for people once the typing rests, and stamps each answer with the time it was asked
 * for.
 */
import { useLoaded } from '@/loading/useLoaded';
import { useSettled } from '@/loading/useSettled';
import { searchChatUsers } from '@/services/api/friends';
import { listOf } from '@/services/api/listOf';
import type { ChatUserSearchResult } from '@/services/api/types';

const TYPING_PAUSE_MS = 500;
const nobody: { users: ChatUserSearchResult[]; askedAt: number } = { users: [], askedAt: 0 };

/** Whom the typed text finds. Those found before stay until the next answer. */
export function useUserSearch(typed: string) {
  const text = typed.trim();
  // An emptied field settles without the pause.
  const settled = useSettled(text, text ? TYPING_PAUSE_MS : 0);
  const search = useLoaded(
    async () => {
      const askedAt = Date.now();
      return settled ? { users: await listOf(searchChatUsers(settled)), askedAt } : nobody;
    },
    [settled],
    { keepsFormer: true, onFocus: true },
  );
  const isReady = search.phase === 'ready';
  // Counts as searching from the first key: with 'ann' typed and 'an' settled, the pause is part
  // of the wait, so no "nobody found" flashes up.
  const isSearching =
    text !== '' &&
    (text !== settled || (isReady ? search.isRefreshing : search.phase === 'loading'));

  return {
    ...(text && isReady ? search.data : nobody),
    isSearching,
    hasFailed: text !== '' && !isSearching && search.phase === 'failed',
    reload: search.reload,
  };
}
