import type { ReactElement, Ref } from 'react';
import { FlatList, type FlatListProps, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import type { LoadedPages } from '@/loading/usePages';

import { AppText } from './AppText';
import { LoadingPage } from './LoadingPage';
import { PressToRetry } from './PressToRetry';
import { Pull } from './Pull';
import { RetryLine } from './RetryLine';
import { RetryPage } from './RetryPage';
import { Spinner } from './Spinner';
import { useTheme } from './theme';

type Props<Item> = Omit<
  FlatListProps<Item>,
  | 'data'
  | 'renderItem'
  | 'keyExtractor'
  | 'refreshControl'
  | 'onEndReached'
  | 'ListEmptyComponent'
  | 'ListFooterComponent'
> & {
  ref?: Ref<FlatList<Item>>;
  pages: LoadedPages<Item>;
  /** Gives a row in `memo`, so that only rows with new content are drawn again. */
  renderItem: (item: Item) => ReactElement | null;
  /** Stands where a list without items would be. */
  empty: string | ReactElement;
  /** Stands below the last item of all. */
  end?: string | ReactElement;
  /** Stands below the items while more of them come, in place of a spinner. */
  growing?: ReactElement;
  /** Replace the words of the errors. */
  failedMessage?: string;
  nextPageFailedMessage?: string;
  /** Stands for every failure, in words that ask for the tap themselves. */
  retryInvitation?: string;
};

/**
 * A list whose pages follow each other, with everything that can happen to them. It grows while
 * somebody scrolls, takes a pull, and draws only the rows in sight. Other props go to the `FlatList`.
 */
export function PagedList<Item>({
  pages,
  renderItem,
  empty,
  end,
  growing,
  failedMessage,
  nextPageFailedMessage,
  retryInvitation: invitation,
  contentContainerStyle,
  ...list
}: Props<Item>) {
  const { colors } = useTheme();
  const { bottom } = useSafeAreaInsets();
  const isReady = pages.phase === 'ready';

  return (
    <>
      {isReady && pages.refreshError !== undefined && (
        <RetryLine
          error={pages.refreshError}
          message={failedMessage}
          invitation={invitation}
          onRetry={pages.refresh}
        />
      )}
      <FlatList
        onEndReachedThreshold={1}
        keyboardShouldPersistTaps="handled"
        // New items on top push nothing away that somebody reads.
        maintainVisibleContentPosition={{ minIndexForVisible: 0, autoscrollToTopThreshold: 80 }}
        {...list}
        data={isReady ? pages.items : []}
        renderItem={({ item }) => renderItem(item)}
        keyExtractor={pages.idOf}
        contentContainerStyle={[styles.content, { paddingBottom: bottom }, contentContainerStyle]}
        refreshControl={<Pull of={pages} />}
        onEndReached={pages.loadNextPage}
        ListEmptyComponent={
          <View style={styles.content}>
            {pages.phase === 'loading' && <LoadingPage />}
            {pages.phase === 'failed' &&
              (invitation ? (
                <PressToRetry message={invitation} onRetry={pages.refresh} />
              ) : (
                <RetryPage error={pages.error} message={failedMessage} onRetry={pages.refresh} />
              ))}
            {isReady &&
              pages.nextPage === 'none' &&
              (typeof empty === 'string' ? <EmptyText text={empty} /> : empty)}
          </View>
        }
        ListFooterComponent={
          <>
            {isReady &&
              pages.nextPage === 'loading' &&
              (growing ?? <Spinner color={colors.accent} style={styles.nextPage} />)}
            {isReady && pages.nextPage === 'failed' && (
              <RetryLine
                error={pages.nextPageError}
                message={nextPageFailedMessage}
                invitation={invitation}
                onRetry={pages.retryNextPage}
              />
            )}
            {isReady &&
              pages.nextPage === 'none' &&
              pages.items.length > 0 &&
              (typeof end === 'string' ? <EndText text={end} /> : end)}
          </>
        }
      />
    </>
  );
}

function EmptyText({ text }: { text: string }) {
  const { colors } = useTheme();
  return (
    <View style={styles.empty}>
      <AppText preset="callout" style={[styles.text, { color: colors.textMuted }]}>
        {text}
      </AppText>
    </View>
  );
}

function EndText({ text }: { text: string }) {
  const { colors } = useTheme();
  return (
    <AppText preset="footnote" style={[styles.end, { color: colors.textTertiary }]}>
      {text}
    </AppText>
  );
}

const styles = StyleSheet.create({
  content: { flexGrow: 1 },
  nextPage: { minHeight: 48 },
  end: { textAlign: 'center', padding: 16 },
  empty: { flexGrow: 1, justifyContent: 'center', padding: 32 },
  text: { textAlign: 'center' },
});
