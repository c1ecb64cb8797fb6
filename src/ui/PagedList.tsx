import type { ReactElement, Ref } from 'react';
import { FlatList, type FlatListProps, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { asShown } from '@/loading/asShown';
import type { LoadedPages } from '@/loading/usePages';

import { AppText } from './AppText';
import { LoadingPage } from './LoadingPage';
import { PageEnd, type PageEndProps } from './PageEnd';
import { PressToRetry } from './PressToRetry';
import { Pull } from './Pull';
import { RetryLine } from './RetryLine';
import { RetryPage } from './RetryPage';
import { useTheme } from './theme';
import { useReadOn } from './useReadOn';

type Props<Item> = Omit<
  FlatListProps<Item>,
  | 'data'
  | 'renderItem'
  | 'keyExtractor'
  | 'refreshControl'
  | 'onEndReached'
  | 'onLayout'
  | 'onContentSizeChange'
  | 'ListEmptyComponent'
  | 'ListFooterComponent'
> &
  Pick<PageEndProps, 'end' | 'growing' | 'failedMessage' | 'retryInvitation' | 'retryTestID'> & {
    ref?: Ref<FlatList<Item>>;
    /** Other `items` than the loaded ones can stand in them: without some, or several as one. */
    pages: LoadedPages<Item>;
    /** Gives a row in `memo`, so that only rows with new content are drawn again. */
    renderItem: (item: Item) => ReactElement | null;
    /** Stands where a list without items would be. */
    empty: string | ReactElement;
    /** Replace `failedMessage` where something is there already. */
    refreshFailedMessage?: string;
    nextPageFailedMessage?: string;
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
  refreshFailedMessage = failedMessage,
  nextPageFailedMessage,
  retryInvitation: invitation,
  retryTestID,
  contentContainerStyle,
  ...list
}: Props<Item>) {
  const { bottom } = useSafeAreaInsets();
  const shown = asShown(pages);
  const isReady = shown.phase === 'ready';
  const items = isReady ? shown.items : [];
  const readOn = useReadOn(pages, items.length);

  return (
    <>
      {isReady && shown.refreshError !== undefined && (
        <RetryLine
          testID={retryTestID}
          error={shown.refreshError}
          message={refreshFailedMessage}
          invitation={invitation}
          onRetry={pages.refresh}
        />
      )}
      <FlatList
        tabIndex={0} // keyboards scroll it, also where no row takes the focus
        onEndReachedThreshold={1}
        keyboardShouldPersistTaps="handled"
        // New items on top push nothing away that somebody reads.
        maintainVisibleContentPosition={{ minIndexForVisible: 0, autoscrollToTopThreshold: 80 }}
        {...readOn}
        {...list}
        data={items}
        renderItem={({ item }) => renderItem(item)}
        keyExtractor={pages.idOf}
        contentContainerStyle={[
          // A list asks for more when its content has grown: stretched, a short one never would.
          items.length === 0 && styles.stretched,
          { paddingBottom: bottom },
          contentContainerStyle,
        ]}
        refreshControl={<Pull of={pages} />}
        onEndReached={pages.loadNextPage}
        ListEmptyComponent={
          <View style={styles.stretched}>
            {shown.phase === 'loading' && <LoadingPage />}
            {shown.phase === 'failed' &&
              (invitation ? (
                <PressToRetry testID={retryTestID} message={invitation} onRetry={pages.refresh} />
              ) : (
                <RetryPage
                  buttonTestID={retryTestID}
                  error={shown.error}
                  message={failedMessage}
                  onRetry={pages.refresh}
                />
              ))}
            {isReady &&
              shown.nextPage === 'none' &&
              (typeof empty === 'string' ? <EmptyText text={empty} /> : empty)}
          </View>
        }
        ListFooterComponent={
          isReady ? (
            <PageEnd
              pages={pages}
              end={end}
              growing={growing}
              failedMessage={nextPageFailedMessage}
              retryInvitation={invitation}
              retryTestID={retryTestID}
            />
          ) : null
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

const styles = StyleSheet.create({
  stretched: { flexGrow: 1 },
  empty: { flexGrow: 1, justifyContent: 'center', padding: 32 },
  text: { textAlign: 'center' },
});
