import { useMemo, useState } from 'react';

import { usePages } from '@/loading/usePages';
import { useReloads } from '@/loading/useReloads';
import { accepted } from '@/services/api/accepted';
import { getApiErrorStatus } from '@/services/api/apiError';
import {
  getLedgerUserFavorites,
  getLedgerUserFeed,
  getLedgerUserTraces,
} from '@/services/api/ledgerProfiles';
import type { ApiEnvelope, Cursor, LedgerUserProfile } from '@/services/api/types';

import { profileRows } from './items/profileRows';
import { type ProfileItem, profileItemKey, readProfileItem } from './items/readProfileItem';
import { isTabClosed, type ProfileTab } from './profileTabs';

const TRACES_EVERY_MS = 5000;

type Request = (userId: string, cursor?: string) => Promise<ApiEnvelope<Cursor<unknown>>>;

const requests: Record<ProfileTab, Request> = {
  feed: getLedgerUserFeed,
  trace: getLedgerUserTraces,
  favorite: (userId, cursor) => getLedgerUserFavorites(userId, { cursor }),
};

const none: readonly ProfileItem[] = [];

/** What one tab of somebody's page holds, and what became of loading it. */
export function useProfileItems(profile: LedgerUserProfile, tab: ProfileTab) {
  const { id, relation, cards } = profile;
  const isClosed = isTabClosed(profile, tab);
  const [readings, setReadings] = useState(0);

  const pages = usePages<ProfileItem>(
    async (cursor) => {
      if (isClosed) return { items: [] };
      if (!cursor) setReadings((count) => count + 1);
      const { items, nextCursor } = await accepted(requests[tab](id, cursor));
      return { items: items.flatMap((record) => readProfileItem(record) ?? []), nextCursor };
    },
    [id, tab, isClosed],
    { idOf: profileItemKey, refillsOnPull: true },
  );

  const isReady = pages.phase === 'ready';
  const refreshError = isReady ? pages.refreshError : undefined;
  const error =
    pages.phase === 'failed' ? pages.error : isReady ? (refreshError ?? pages.nextPageError) : null;
  const status = getApiErrorStatus(error);
  const isLocked = isClosed || status === 403;

  const isFollowed = tab === 'trace' && cards?.trace && !isLocked;
  useReloads(pages.reload, { onFocus: true, everyMs: isFollowed ? TRACES_EVERY_MS : undefined });

  const items = isReady && !isLocked ? pages.items : none;
  const rows = useMemo(() => profileRows(items, relation === 'self'), [items, relation]);
  return {
    pages,
    /** As loaded; `rows` are those that are shown. */
    items,
    rows,
    isLocked,
    /** The server knows neither the person nor, perhaps, the viewer any more. */
    isGone: status === 401 || status === 404,
    /** What is followed asks again by itself: only a missing page needs a press. */
    error: isLocked || (isFollowed && error === refreshError) ? null : error,
    /** How often the newest items were read. */
    readings,
  };
}

export type ProfileItems = ReturnType<typeof useProfileItems>;
