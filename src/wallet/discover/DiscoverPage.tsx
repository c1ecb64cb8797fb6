/*
 * One list serves five categories, and the chosen one decides where its rows come from. Explore
 * and trending show the recommendations handed in, filtered by the query; the others show what
 * `useDiscoverSearch` finds. Loading, failure and retry are taken from the same source as the
 * rows, so that the header speaks of what is on show. Issuers also get letter rows and a letter
 * bar, tied to the list both ways: a letter scrolls the list, and scrolling marks a letter.
 */
import { type ReactNode, useMemo, useRef, useState } from 'react';
import { View } from 'react-native';

import { isValidWalletToken } from '@/tokens/isValidWalletToken';
import { useTranslation } from '@/i18n';
import { compareTexts } from '@/i18n/compareTexts';
import type { DiscoverMerchant } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import { Chip, ChipRow } from '@/ui/Chip';
import { LetterBar } from '@/ui/LetterBar';
import { groupByLetter } from '@/ui/letterIndex/groupByLetter';
import { LIST_METRICS } from '@/ui/listStyles';
import type { LongListHandle } from '@/ui/longList';
import { firstUncoveredRow } from '@/ui/longList/firstUncoveredRow';
import { useNameLetters } from '@/ui/nameLetters';
import { PageEnd } from '@/ui/PageEnd';
import { RetryLine } from '@/ui/RetryLine';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';

import { HomeList, useHomeFrame } from '../home/HomeList';
import { NothingHere } from '../home/NothingHere';
import {
  filterRecommendations,
  projectRecommendedAssets,
  projectTrendingAssets,
} from '../popular/recommendations';
import type { Recommendations } from '../popular/useRecommendations';
import { type DiscoverItem, discoverKey, DiscoverRow } from './DiscoverRow';
import { type DiscoverCategory, discoverCategories, useDiscoverSearch } from './useDiscoverSearch';

/**
 * Counts the entries left after filtering, and limits explore only.
 */
const MOST_EXPLORED = 8;
/**
 * Pushes the letter bar below the search field and the chips. Nothing measures them, so this has
 * to change along with their height.
 */
const FIELD_AND_CHIPS_HEIGHT = 112;

type Props = {
  category: DiscoverCategory;
  onChooseCategory: (category: DiscoverCategory) => void;
  recommendations: Recommendations;
  /**
   * Keeps merchants out of the issuers only; the other categories don't look at it.
   */
  hiddenIds: ReadonlySet<string>;
  searchQuery: string;
  searchField: ReactNode;
  loadFeedback: ReactNode;
};

/** One place to search everything: merchants, their Tokens, the own transactions. */
export function DiscoverPage(props: Props) {
  const { category, onChooseCategory, recommendations, hiddenIds, searchQuery } = props;
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const found = useDiscoverSearch(category, searchQuery);
  const feed = useFeed(category, recommendations, searchQuery);
  // Empty for the other categories, which alone turns off the letter bar and the following of the
  // scroll position. They pass `none` rather than a new array, so the memo isn't worked out again
  // on each render.
  const issuerRows = useIssuerDirectory(category === 'issuers' ? found.merchants : none, hiddenIds);

  // Functions, so that only the rows of the chosen category are built. The `Record` type makes a
  // new category fail to compile until it has its rows here.
  const rowsOf: Record<DiscoverCategory, () => readonly DiscoverItem[]> = {
    explore: () => feed.items.map((item) => ({ kind: 'recommendation', item })),
    trending: () => feed.items.map((item) => ({ kind: 'recommendation', item })),
    assets: () => found.tokens.map((token) => ({ kind: 'token', token })),
    issuers: () => issuerRows,
    transactions: () =>
      found.transactions.map((transaction) => ({ kind: 'transaction', transaction })),
  };
  const rows = rowsOf[category]();
  const isBusy = feed.isShown ? feed.isLoading : found.isSearching;
  const hasFailed = feed.isShown ? feed.hasFailed : found.hasFailed;
  // Serves the list's refresh as well as the retry line.
  const retry = feed.isShown ? feed.retry : found.retry;
  const title = titleOf(category);

  const frame = useHomeFrame();
  const list = useRef<LongListHandle>(null);
  // Set by a tap on the bar and by scrolling. It isn't cleared when the rows change, so it can
  // name a letter that is gone.
  const [chosenLetter, setChosenLetter] = useState<string>();
  const available = useMemo(() => new Set(issuerRows.map(({ letter }) => letter)), [issuerRows]);
  // Falls back to the first letter in the order of the rows, as a `Set` keeps the order of
  // insertion. If M was chosen and a search leaves only B and T, B is marked; once M is back among
  // the rows, it is marked again. Without rows it is undefined.
  const shownLetter =
    chosenLetter !== undefined && available.has(chosenLetter) ? chosenLetter : [...available][0];

  function scrollToLetter(letter: string) {
    setChosenLetter(letter);
    // The index counts letter rows and merchants together. It fits the list because `rows` is this
    // same array while issuers are shown.
    const index = issuerRows.findIndex((row) => row.kind === 'letter' && row.letter === letter);
    // A letter without a row leaves the list where it is.
    if (index < 0) return;
    // The offset leaves room for what covers the list's top. `followScrolling` reckons with the
    // same `frame.top`; if the two differed, a jump to one letter could end with its neighbour
    // marked.
    void list.current?.scrollToIndex({ index, animated: false, viewOffset: frame.top });
  }
  function followScrolling() {
    const rowCount = issuerRows.length;
    const index = firstUncoveredRow(list.current, { coveredTop: frame.top, rowCount });
    // Letter rows and merchants both carry a letter, so whichever row is on top can answer. With
    // no row to go by, the last letter stays.
    if (index !== undefined) setChosenLetter(issuerRows[index]?.letter);
  }

  return (
    <View style={styles.page}>
      <HomeList
        testID="wallet-issuer-directory"
        listRef={list}
        onMoved={issuerRows.length > 0 ? followScrolling : undefined}
        order={category}
        refresh={retry}
        rows={rows}
        keyOf={discoverKey}
        renderRow={(row) => <DiscoverRow row={row} />}
        header={
          <>
            {props.searchField}
            <ChipRow contentContainerStyle={styles.chips}>
              {discoverCategories.map((choice) => (
                <Chip
                  key={choice}
                  testID={`discover-category-${choice}`}
                  label={t(chipTexts[choice])}
                  isSelected={choice === category}
                  onPress={() => onChooseCategory(choice)}
                />
              ))}
            </ChipRow>
            {props.loadFeedback}
            {hasFailed && (
              <RetryLine
                testID="discover-search-retry"
                message={t('home.discoverSearchFailed')}
                onRetry={retry}
              />
            )}
            {isBusy && <Spinner color={colors.accent} style={styles.busy} />}
            {title && rows.length > 0 && (
              <View testID={`discover-${category}-results`} style={styles.title}>
                <AppText role="heading" preset="headline">
                  {t(title)}
                </AppText>
              </View>
            )}
          </>
        }
        empty={
          isBusy || hasFailed ? undefined : (
            <NothingFound category={category} isSearch={searchQuery.trim() !== ''} />
          )
        }
        footer={
          category === 'transactions' && found.pages.phase === 'ready' ? (
            <PageEnd
              pages={found.pages}
              more={t('txHistory.loadMore')}
              moreTestID="discover-transactions-more"
              failedMessage={t('home.discoverSearchFailed')}
            />
          ) : undefined
        }
      />
      {issuerRows.length > 0 && (
        <LetterBar
          available={available}
          selected={shownLetter}
          onSelect={scrollToLetter}
          testIDPrefix="home-merchants-alpha"
          top={frame.top + FIELD_AND_CHIPS_HEIGHT}
          bottom={frame.bottom}
        />
      )}
    </View>
  );
}

/**
 * One array for every empty case: a new `[]` on each render would count as a change for the memos
 * that depend on it. Being of type `never[]`, it fits lists of anything.
 */
const none: never[] = [];

const chipTexts = {
  explore: 'home.discoverExplore',
  trending: 'home.discoverTrending',
  assets: 'home.discoverAssets',
  issuers: 'home.discoverIssuers',
  transactions: 'home.discoverTransactions',
} as const;

/**
 * Tokens and issuers go without a heading. The others get theirs only when there are rows below
 * it.
 */
function titleOf(category: DiscoverCategory) {
  if (category === 'explore') return 'home.discoverExploreHint';
  if (category === 'trending') return 'home.discoverTrendingHint';
  return category === 'transactions' ? 'home.discoverMyTransactions' : undefined;
}

/** Two views of what the Popular page has loaded. */
function useFeed(
  category: DiscoverCategory,
  { pages, isLoading, hasFailed }: Recommendations,
  searchQuery: string,
) {
  // Until the pages are ready there is nothing to filter, and the feed is empty rather than
  // undefined.
  const all = pages.phase === 'ready' ? pages.items : none;
  const isShown = category === 'explore' || category === 'trending';
  // Filtering and projecting are skipped in the categories that don't show the feed, and otherwise
  // done again only when the items, the category or the query change.
  const items = useMemo(() => {
    if (!isShown) return none;
    // The cut to eight comes last, so a query looks through all that is loaded: a match in
    // twentieth place still shows up if fewer than eight come before it. Trending has no such
    // limit.
    return category === 'explore'
      ? projectRecommendedAssets(filterRecommendations(all, searchQuery)).slice(0, MOST_EXPLORED)
      : projectTrendingAssets(filterRecommendations(all, searchQuery));
  }, [all, category, isShown, searchQuery]);
  // `isLoading` and `hasFailed` are passed on even when the feed isn't shown, so `isShown` has to
  // be asked first.
  return {
    isShown,
    items,
    isLoading,
    hasFailed,
    retry: pages.refresh,
  };
}

/** Under their letters, those first whose Tokens the person holds. */
function useIssuerDirectory(
  merchants: readonly DiscoverMerchant[],
  hiddenIds: ReadonlySet<string>,
): readonly Extract<DiscoverItem, { letter: string }>[] {
  const { getFirstLetter } = useNameLetters();
  return useMemo(() => {
    // Gives a rank for sorting, not a yes or no: 0 for a merchant with at least one balance that
    // passes the check, 1 for the rest, including those without `tokenBalances`.
    const holds = ({ tokenBalances }: DiscoverMerchant) =>
      tokenBalances?.some((balance) => isValidWalletToken(balance)) ? 0 : 1;
    // `filter` makes a new array, so `sort` leaves the caller's merchants in their order. Equal
    // ranks differ by 0, and `||` then goes on to the names: with Abe and Zed held and Amy not,
    // the order is Abe, Zed, Amy.
    const sorted = merchants
      .filter(({ id }) => !hiddenIds.has(id))
      .sort((a, b) => holds(a) - holds(b) || compareTexts(a.name, b.name));
    // A group entry without an item is the heading of its letter and becomes a letter row; one
    // with an item becomes the row of that merchant.
    return groupByLetter(sorted, ({ name }) => getFirstLetter(name)).map(({ letter, item }) =>
      item ? { kind: 'issuer', letter, merchant: item } : { kind: 'letter', letter },
    );
  }, [merchants, hiddenIds, getFirstLetter]);
}

type NothingProps = { category: DiscoverCategory; isSearch: boolean };

/**
 * A search that found nothing says so in each category, so it is asked first. The caller trims the
 * query, and mere spaces don't count as a search. Without one, transactions have a text of their
 * own and the others invite the user to search.
 */
function NothingFound({ category, isSearch }: NothingProps) {
  const { t } = useTranslation();
  if (isSearch) return <NothingHere title={t('discover.noResults')} />;
  if (category === 'transactions') return <NothingHere title={t('txHistory.noRecords')} />;
  return <NothingHere title={t('home.discoverSearchTitle')} text={t('home.discoverSearchCopy')} />;
}

/**
 * The chips and the title take their side padding from the list's own metrics, so a change there
 * moves them along.
 */
const useStyles = themedStyles(({ spacing }) => ({
  page: { flex: 1 },
  chips: { paddingHorizontal: LIST_METRICS.horizontalPadding },
  busy: { padding: spacing.md },
  title: {
    paddingHorizontal: LIST_METRICS.horizontalPadding,
    paddingTop: spacing.lg,
    paddingBottom: spacing.xs,
  },
}));
