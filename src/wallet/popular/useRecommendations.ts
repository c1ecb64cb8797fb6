/*
 * Loads recommendations in pages, but sends no request until want is called; up to then the loader
 * answers with an empty page. The region mode of the answers is kept beside the pages, because the
 * headings depend on it. When a next page fails because the region changed, an effect refreshes
 * the list.
 */
import { useEffect, useState } from 'react';

import { hasFailedToLoad } from '@/loading/hasFailedToLoad';
import { usePages } from '@/loading/usePages';
import { accepted } from '@/services/api/accepted';
import { getApiErrorStatus } from '@/services/api/apiError';
import { getWalletRecommendations } from '@/services/api/recommendations';
import type { RecommendationItem } from '@/services/api/types';

import { mergeRecommendationItems, recommendationKey } from './recommendations';

/** The person's region has changed, and with it the order of the list. */
const isOfAnotherRegion = (error: unknown) =>
  getApiErrorStatus(error) === 409 ||
  (error instanceof Error && error.message === 'RECOMMENDATION_CURSOR_REGION_CHANGED');

/** What the server recommends, asked for when a page first wants it. */
export function useRecommendations() {
  const [isWanted, setWanted] = useState(false);
  const [regionMode, setRegionMode] = useState<string>();
  const pages = usePages<RecommendationItem>(
    async (cursor) => {
      if (!isWanted) return { items: [] };
      const page = await accepted(getWalletRecommendations(cursor));
      // A first page replaces the mode even when it names none, so nothing is left from an earlier
      // load. A later page without a mode leaves the known one alone.
      if (!cursor || page.regionMode) setRegionMode(page.regionMode);
      return page;
    },
    [isWanted],
    { idOf: recommendationKey, merge: mergeRecommendationItems },
  );

  const { refresh } = pages;
  // Reduced to a boolean so that the effect runs when the state changes, not on each render with
  // the same error.
  const isOutdated = pages.phase === 'ready' && isOfAnotherRegion(pages.nextPageError);
  useEffect(() => {
    if (isOutdated) void refresh();
  }, [isOutdated, refresh]);

  const isReady = pages.phase === 'ready';
  const isLoading =
    pages.phase === 'loading' || (isReady && (pages.isRefreshing || pages.nextPage === 'loading'));
  // Covers the first load and any next page. Below it is held back while something loads, so
  // isLoading and hasFailed are not true together.
  const hasFailure = hasFailedToLoad(pages) || (isReady && pages.nextPage === 'failed');
  return {
    pages,
    regionMode,
    isLoading,
    hasFailed: hasFailure && !isLoading,
    /** For whoever is about to show them; tries again after a failure. */
    want() {
      setWanted(true);
      if (pages.phase === 'failed') void refresh();
    },
  };
}

export type Recommendations = ReturnType<typeof useRecommendations>;
