/*
 * Puts the personal wallet's home together: the bar, the moving header with its tabs, and one of
 * three pages. The page, the search and the chosen categories live in one choice that the screen
 * changes in parts. Tabs and swipes both end in showPage, which also starts the loading that the
 * next page needs. Lists inside the pages get their frame, with the pull to refresh, through
 * HomeFrameProvider; a pull there comes back to onRefresh here, together with whatever the page
 * itself wants read.
 */
import { type ReactNode, useCallback, useMemo, useState } from 'react';
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { useBackKey } from '@/platform/useBackKey';
import { LIST_METRICS } from '@/ui/listStyles';
import { sidewaysTouches } from '@/ui/media/ownTouches';
import { retryPictures } from '@/ui/pictureRetries';
import { SearchField } from '@/ui/SearchField';
import { themedStyles } from '@/ui/theme';

import { DiscoverPage } from '../discover/DiscoverPage';
import type { DiscoverCategory } from '../discover/useDiscoverSearch';
import { MyAssetsPage } from '../myAssets/MyAssetsPage';
import { useAssetPreferences } from '../myAssets/useAssetPreferences';
import { useHomeAssets } from '../myAssets/useHomeAssets';
import { PopularPage } from '../popular/PopularPage';
import { useRecommendations } from '../popular/useRecommendations';
import { WalletLoading } from './WalletLoading';
import { HomeFrameProvider } from './HomeList';
import { HomeNavBar } from './HomeNavBar';
import { type HomePage, pageBeside } from './homePages';
import { LoadFeedback } from './LoadFeedback';
import { MovingHeader } from './MovingHeader';
import { PageTabs } from './PageTabs';
import { useHomeChoice } from './useHomeChoice';
import { useMovingHeader } from './useMovingHeader';
import { usePageSwipe } from './usePageSwipe';

/** Just below the page tabs lie chips, which scroll sideways themselves. */
const SWIPE_FREE_HEIGHT = 100;
/**
 * Shortest time that the spinner of a pull stays, however fast the reading is.
 */
const MIN_REFRESH_MS = 600;

/** These two show what is recommended. */
const isFeed = (category: DiscoverCategory) => category === 'explore' || category === 'trending';

/** The personal wallet. */
export function HomeScreen({ walletSelector }: { walletSelector?: ReactNode }) {
  const styles = useStyles();
  const { t } = useTranslation();
  const assets = useHomeAssets();
  const recommendations = useRecommendations();
  const preferences = useAssetPreferences();
  const [choice, change] = useHomeChoice();
  const { page, searchOpen, searchQuery, discoverCategory } = choice;

  // The text is cleared as well. If it stayed, showPage would take it as a reason to open the
  // field again.
  const closeSearch = () => change({ searchOpen: false, searchQuery: '' });
  // The handler is passed only while the search is open; otherwise the hook gets false.
  useBackKey(searchOpen && closeSearch);

  function showPage(next: HomePage) {
    // Discover has its field without being asked. Whoever goes on with a text finds it there as well.
    change({ page: next, searchOpen: searchOpen || searchQuery !== '' });
    // Recommendations are asked for when a page that shows them is about to appear: the "hot"
    // page, or "merchants" while one of its two feed categories is chosen.
    if (next === 'hot' || (next === 'merchants' && isFeed(discoverCategory)))
      recommendations.want();
    // Held assets are read again at each change of page; the page doesn't wait for them.
    void assets.reload();
  }
  function chooseDiscoverCategory(category: DiscoverCategory) {
    change({ discoverCategory: category });
    // Checks the argument, because discoverCategory still holds the old value during this call.
    if (isFeed(category)) recommendations.want();
  }
  const turnPage = (step: 1 | -1) => {
    const next = pageBeside(page, step);
    // When the step leads to no other page, nothing is changed and nothing reloaded.
    if (next !== page) showPage(next);
  };

  const { listFrame, isMeasured, header } = useMovingHeader();
  // Where the area below the bar begins, measured by onLayout further down. It is 0 until the
  // first layout.
  const [top, setTop] = useState(0);
  const swipe = usePageSwipe({
    claimsAfter: 35,
    // With the area at 90 and a list frame top of 110, a swipe has to start below 300; anything
    // higher is left to the tabs and chips.
    startsAt: (y) => y > top + listFrame.top + SWIPE_FREE_HEIGHT,
    onTurn: turnPage,
  });

  const [isRefreshing, setRefreshing] = useState(false);
  const { refresh } = assets;
  const onRefresh = useCallback(
    async (refreshPage?: () => Promise<unknown>) => {
      setRefreshing(true);
      retryPictures();
      const pause = new Promise((resolve) => setTimeout(resolve, MIN_REFRESH_MS));
      // The spinner waits for the slowest of the three. A page without a refresh of its own
      // contributes undefined, which counts as done at once.
      await Promise.all([refresh(), refreshPage?.(), pause]);
      setRefreshing(false);
    },
    [refresh],
  );
  // This is a context value: a new object would render each list that reads it again, so it is
  // rebuilt only when one of its parts changes.
  const frame = useMemo(
    () => ({ ...listFrame, isRefreshing, onRefresh }),
    [listFrame, isRefreshing, onRefresh],
  );

  // One field for whichever page is shown. It takes the focus only when the search was opened and
  // is still empty, so neither Discover's standing field nor a text carried over from another page
  // brings up the keyboard.
  const searchField = (searchOpen || page === 'merchants') && (
    <View style={styles.search}>
      <SearchField
        autoFocus={searchOpen && searchQuery === ''} // somebody has just asked for it
        testID="home-search-input"
        value={searchQuery}
        onChangeText={(text) => change({ searchQuery: text })}
        placeholder={t('home.searchPlaceholder')}
      />
    </View>
  );
  // The retry reads the assets directly, without the spinner or the minimum time of a pull.
  const loadFeedback = assets.hasFailed && <LoadFeedback onRetry={refresh} />;

  // During the first load the screen is already mounted beneath the loading view, hidden from
  // screen readers, so its layout can be measured meanwhile. Only the chosen page is mounted.
  // Choosing an asset category also switches off the filter for received gifts.
  return (
    <View style={styles.screen}>
      <View testID="consumer-wallet-screen" aria-hidden={assets.isLoading} style={styles.screen}>
        <HomeNavBar
          walletSelector={walletSelector}
          searchOpen={searchOpen}
          onToggleSearch={() => (searchOpen ? closeSearch() : change({ searchOpen: true }))}
        />
        <View
          onLayout={({ nativeEvent }) => setTop(nativeEvent.layout.y)}
          style={[styles.pages, sidewaysTouches]}
          {...swipe}
        >
          <MovingHeader {...header}>
            <PageTabs page={page} onChange={showPage} onTurn={turnPage} />
          </MovingHeader>
          <View style={[styles.pages, !isMeasured && styles.unmeasured]}>
            <HomeFrameProvider value={frame}>
              {page === 'assets' && (
                <MyAssetsPage
                  {...choice}
                  held={assets.held}
                  favorites={assets.favorites}
                  areFavoritesLoading={assets.areFavoritesLoading}
                  preferences={preferences}
                  onChooseCategory={(assetCategory) =>
                    change({ assetCategory, receivedGiftsOnly: false })
                  }
                  searchField={searchField}
                  loadFeedback={loadFeedback}
                />
              )}
              {page === 'hot' && (
                <PopularPage
                  recommendations={recommendations}
                  held={assets.held}
                  searchQuery={searchQuery}
                  searchField={searchField}
                />
              )}
              {page === 'merchants' && (
                <DiscoverPage
                  category={discoverCategory}
                  onChooseCategory={chooseDiscoverCategory}
                  recommendations={recommendations}
                  hiddenIds={preferences.hiddenIds}
                  searchQuery={searchQuery}
                  searchField={searchField}
                  loadFeedback={loadFeedback}
                />
              )}
            </HomeFrameProvider>
          </View>
        </View>
      </View>
      {assets.isLoading && <WalletLoading />}
    </View>
  );
}

/**
 * Until the header is measured, the pages are transparent rather than left out: they still get
 * laid out, but nobody sees the lists jump to their final padding or touches them before.
 */
const useStyles = themedStyles(({ colors }) => ({
  screen: { flex: 1, backgroundColor: colors.bg },
  pages: { flex: 1, overflow: 'hidden' },
  unmeasured: { opacity: 0, pointerEvents: 'none' },
  search: { paddingHorizontal: LIST_METRICS.horizontalPadding },
}));
