import { useEffect, useState } from 'react';

import { usePages } from '@/loading/usePages';
import { accepted } from '@/services/api';
import { getApiErrorStatus } from '@/services/api/apiError';
import { getWalletRecommendations } from '@/services/api/consumer';
import type { RecommendationItem } from '@/services/api/types';

import { mergeRecommendationItems, recommendationKey } from './recommendations';

const CURSOR_OF_ANOTHER_REGION = 409;

/** What the server recommends, asked for when a page first wants it. */
export function useRecommendations() {
  const [isWanted, setWanted] = useState(false);
  const [regionMode, setRegionMode] = useState<string>();
  const pages = usePages<RecommendationItem>(
    async (cursor) => {
      if (!isWanted) return { items: [] };
      const page = await accepted(getWalletRecommendations(cursor));
      if (!cursor || page.regionMode) setRegionMode(page.regionMode);
      return page;
    },
    [isWanted],
    { idOf: recommendationKey, merge: mergeRecommendationItems },
  );

  const { refresh } = pages;
  const isOutdated =
    pages.phase === 'ready' && getApiErrorStatus(pages.nextPageError) === CURSOR_OF_ANOTHER_REGION;
  useEffect(() => {
    if (isOutdated) void refresh();
  }, [isOutdated, refresh]);

  return {
    pages,
    regionMode,
    /** For whoever is about to show them; tries again after a failure. */
    want() {
      setWanted(true);
      if (pages.phase === 'failed') void refresh();
    },
  };
}

export type Recommendations = ReturnType<typeof useRecommendations>;
