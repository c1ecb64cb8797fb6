/*
 * Shows one wallet's transactions in a list that loads page by page. Pages come from the server
 * through usePages; direction and search are then applied on the device to the rows loaded so far,
 * so a filter can leave the list empty while later pages still hold matches. The loaded,
 * unfiltered rows also decide how often to reload and feed the search for the transaction the list
 * was opened for. Rows that scroll into view are reported so that their notices get marked read.
 * Which row is open is kept here, not in the rows.
 */
import {
  type ReactElement,
  useCallback,
  useEffect,
  useEffectEvent,
  useMemo,
  useState,
} from 'react';
import { FlatList, View, type ViewToken } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTranslation } from '@/i18n';
import { asShown } from '@/loading/asShown';
import { numberedPages } from '@/loading/numberedPages';
import { usePages } from '@/loading/usePages';
import { useReloads } from '@/loading/useReloads';
import { accepted } from '@/services/api/accepted';
import { getUserTransactions } from '@/services/api/transactions';
import type { AuthContext, WalletTransaction } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import { MaterialIcons } from '@/ui/iconGlyphs';
import { LoadingPage } from '@/ui/LoadingPage';
import { PageEnd } from '@/ui/PageEnd';
import { Pull } from '@/ui/Pull';
import { RetryLine } from '@/ui/RetryLine';
import { themedStyles, useTheme } from '@/ui/theme';
import { useScrollToItem } from '@/ui/useScrollToItem';

import { type DirectionFilter, filterTransactions } from './transactionRules';
import { TransactionRow } from './TransactionRow';
import { useSoughtTransaction } from './useSoughtTransaction';
import { useTransactionNotices } from './useTransactionNotices';

/**
 * Serves both as the size of a requested page and as the border below which a pending row counts
 * as being on the first page.
 */
const PAGE_SIZE = 20;
const MIN_PULL_MS = 600;
/** While money is on its way, people wait for it here. */
const MOVING_EVERY_MS = 10_000;

/**
 * Gives usePages and the FlatList the same identity for a row.
 */
const idOf = ({ id }: WalletTransaction) => id;
/**
 * One shared array keeps its identity between renders, so the filtering below isn't done again
 * while there is nothing to show. A fresh [] would defeat the useMemo.
 */
const nothing: WalletTransaction[] = [];
/**
 * A row counts as seen once half of it is visible. The object stays outside the component because
 * FlatList doesn't accept another viewability config after it has mounted.
 */
const halfInView = { itemVisiblePercentThreshold: 50 };

type Props = {
  wallet?: AuthContext;
  filter: { direction: DirectionFilter; search: string };
  /** Of the transaction that the list was opened for. */
  soughtHash?: string;
  header: ReactElement;
};

/** The transactions of one wallet. */
export function TransactionList({ wallet, filter, soughtHash, header }: Props) {
  const { t } = useTranslation();
  const { bottom } = useSafeAreaInsets();
  const [openId, setOpenId] = useState<string>();
  // For any wallet but a personal one, or none yet, no notices are read and no row is marked new.
  const { readVisible, isNew } = useTransactionNotices(wallet?.type === 'PERSONAL');
  const contextId = wallet?.contextId;
  // Without a wallet the loader answers with an empty page and sends no request. contextId is the
  // one outside value it reads, hence the one dependency.
  const transactions = usePages<WalletTransaction>(
    async (cursor) => {
      if (contextId === undefined) return { items: [] };
      const load = numberedPages(PAGE_SIZE, (page) =>
        accepted(getUserTransactions({ page, pageSize: PAGE_SIZE }, { contextId })),
      );
      return load(cursor);
    },
    [contextId],
    { idOf },
  );
  const pull = usePull(transactions);
  // Set only while the transaction is marked. It drives both the scrolling and the highlight, and
  // both end when it becomes undefined.
  const sought = useSoughtTransaction(transactions, soughtHash);
  // At most one row is open: with "a" open, pressing "b" gives "b", and pressing "b" again gives
  // undefined. The updater form needs no dependency, so the callback stays the same and memoised
  // rows aren't drawn again for it.
  const togglePress = useCallback(
    (id: string) => setOpenId((open) => (open === id ? undefined : id)),
    [],
  );
  const [visible, setVisible] = useState<readonly WalletTransaction[]>([]);
  // A list keeps the first function that it gets.
  const [onViewableItemsChanged] = useState(
    () =>
      ({ viewableItems }: { viewableItems: ViewToken<WalletTransaction>[] }) =>
        setVisible(viewableItems.map(({ item }) => item)),
  );
  // readVisible is a new function at each render. As an effect event it is called in its latest
  // form without being a dependency; otherwise the effect would run after each render instead of
  // when the visible rows change.
  const readNotices = useEffectEvent(readVisible);
  useEffect(() => {
    void readNotices(visible);
  }, [visible]);

  const items = transactions.phase === 'ready' ? transactions.items : nothing;
  // Position of the pending row furthest down, or -1, taken before filtering so that a search
  // can't stop the reloads. With 3, the start is reloaded every 10 seconds; with 25, beyond the
  // first page, the whole list is; with -1 there is no interval.
  const lastMoving = items.findLastIndex(({ status }) => status === 'pending');
  // One that is on its way for so long that it has left the first page is found further down only.
  useReloads(
    lastMoving < PAGE_SIZE ? transactions.reloadStart : transactions.reload,
    lastMoving >= 0 ? { everyMs: MOVING_EVERY_MS } : {},
  );
  // Taken apart so that the memo compares two strings, not a filter object that may be new at each
  // render.
  const { direction, search } = filter;
  const shown = useMemo(
    () => filterTransactions(items, { direction, search }),
    [items, direction, search],
  );
  const scrolling = useScrollToItem(shown, sought?.id);

  // The early return for loading has to stay below the hooks, since React needs the same hooks in
  // the same order at each render.
  const loaded = asShown(transactions);
  if (loaded.phase === 'loading') return <LoadingPage />;
  const hasFailed = loaded.phase === 'failed';
  const retryLine = (onRetry: () => void) => (
    <RetryLine message={t('walletNotices.loadError')} onRetry={onRetry} />
  );

  // A failed first load puts the retry line where the rows would be; a failed refresh puts it
  // above the header and leaves the rows. The footer also appears with no matching rows as long as
  // further pages may exist, else nobody could load on to a match. renderItem is new at each
  // render, which is how a changed open or highlighted row reaches a FlatList whose data stayed
  // the same.
  return (
    <FlatList
      {...scrolling}
      testID="transaction-list"
      data={shown}
      keyExtractor={idOf}
      keyboardShouldPersistTaps="handled"
      renderItem={({ item }) => (
        <TransactionRow
          transaction={item}
          isNew={isNew(item)}
          isOpen={item.id === openId}
          isHighlighted={item.id === sought?.id}
          onPress={togglePress}
        />
      )}
      viewabilityConfig={halfInView}
      onViewableItemsChanged={onViewableItemsChanged}
      refreshControl={<Pull of={pull} />}
      contentContainerStyle={{ paddingBottom: bottom }}
      ListHeaderComponent={
        <>
          {!hasFailed && loaded.refreshError !== undefined && retryLine(transactions.refresh)}
          {header}
        </>
      }
      ListEmptyComponent={
        hasFailed ? (
          retryLine(transactions.refresh)
        ) : (
          <NothingListed isFiltered={loaded.items.length > 0} />
        )
      }
      ListFooterComponent={
        // What is looked for may stand on a page that isn't loaded yet.
        !hasFailed && (shown.length > 0 || loaded.nextPage !== 'none') ? (
          <PageEnd
            pages={transactions}
            more={t('txHistory.loadMore')}
            end={t('txHistory.noMoreRecords')}
            failedMessage={t('walletNotices.loadError')}
          />
        ) : null
      }
    />
  );
}

/** No transactions at all, or none that go with the filter and the search. */
function NothingListed({ isFiltered }: { isFiltered: boolean }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  return (
    <View style={styles.empty}>
      <MaterialIcons aria-hidden name="receipt-long" size={48} color={colors.textTertiary} />
      <AppText preset="headline" style={styles.centred}>
        {t(isFiltered ? 'discover.noResults' : 'txHistory.noRecords')}
      </AppText>
      {!isFiltered && (
        <AppText preset="subhead" style={[styles.centred, styles.hint]}>
          {t('txHistory.noRecordsHint')}
        </AppText>
      )}
    </View>
  );
}

/** A pull whose spinner stays long enough to be seen. */
function usePull({ refresh }: { refresh: () => Promise<void> }) {
  const [isRefreshing, setRefreshing] = useState(false);
  return {
    isRefreshing,
    // The refresh called inside is the one passed to the hook, not this method, so it doesn't call
    // itself.
    async refresh() {
      setRefreshing(true);
      // The timer runs beside the reading, not after it: a refresh of 200 ms shows the spinner for
      // 600 ms, one of 1500 ms for 1500 ms.
      const seen = new Promise((resolve) => setTimeout(resolve, MIN_PULL_MS));
      await Promise.all([refresh(), seen]);
      setRefreshing(false);
    },
  };
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  empty: { alignItems: 'center', gap: spacing.sm, padding: spacing._4xl },
  centred: { textAlign: 'center' },
  hint: { color: colors.textMuted },
}));
