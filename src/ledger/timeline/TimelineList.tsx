import type { ReactElement } from 'react';
import { FlatList, View } from 'react-native';

import { useTranslation } from '@/i18n';
import type { LedgerTimelineEntry } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import { useDockScroll } from '@/ui/dock/useDockScroll';
import { Pull } from '@/ui/Pull';
import { RetryLine } from '@/ui/RetryLine';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';

import { entryKey } from '../records/entryKey';
import { CARD_PADDING } from '../entries/EntryCard';
import { TimelineFailure } from './TimelineFailure';
import type { useTimeline } from './useTimeline';

type Props = {
  timeline: ReturnType<typeof useTimeline>;
  renderEntry: (entry: LedgerTimelineEntry) => ReactElement;
};

export function TimelineList({ timeline, renderEntry }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const { bottomInset, ...dockScroll } = useDockScroll();
  const { pages, entries, hasFailed } = timeline;
  const isReady = pages.phase === 'ready';
  const hasRefreshFailed = isReady && pages.refreshError !== undefined;
  const hasNextPageFailed = isReady && pages.nextPage === 'failed';

  return (
    <FlatList
      {...dockScroll}
      testID="ledger-timeline-list"
      data={entries}
      keyExtractor={entryKey}
      renderItem={({ item }) => renderEntry(item)}
      ItemSeparatorComponent={Separator}
      keyboardShouldPersistTaps="handled"
      windowSize={9} // rows ask for their likes as they come
      // New entries on top push nothing away that somebody reads.
      maintainVisibleContentPosition={{ minIndexForVisible: 0, autoscrollToTopThreshold: 60 }}
      refreshControl={<Pull of={pages} />}
      onEndReachedThreshold={0.4}
      onEndReached={pages.loadNextPage}
      scrollIndicatorInsets={{ bottom: bottomInset }}
      contentContainerStyle={[styles.content, { paddingBottom: bottomInset + 90 }]}
      ListHeaderComponent={
        <>
          {hasRefreshFailed && entries.length > 0 && (
            <RetryLine
              testID="ledger-timeline-retry"
              message={t('ledger.timelineRefreshFailed')}
              onRetry={pages.refresh}
            />
          )}
        </>
      }
      ListEmptyComponent={
        hasFailed || hasRefreshFailed || hasNextPageFailed ? (
          <TimelineFailure onRetry={pages.refresh} />
        ) : (
          <View testID="ledger-timeline-empty" style={styles.empty}>
            <AppText preset="callout" style={styles.emptyText}>
              {t('ledger.timelineEmpty')}
            </AppText>
          </View>
        )
      }
      ListFooterComponent={
        <>
          {isReady && pages.nextPage === 'loading' && (
            <Spinner
              testID="ledger-feed-loading-more"
              color={colors.accent}
              style={styles.nextPage}
            />
          )}
          {hasNextPageFailed && entries.length > 0 && (
            <RetryLine message={t('ledger.timelineMoreFailed')} onRetry={pages.retryNextPage} />
          )}
        </>
      }
    />
  );
}

const Separator = () => <View style={useStyles().separator} />;

const useStyles = themedStyles(({ colors, hairline, spacing }) => ({
  content: { flexGrow: 1 },
  separator: {
    height: hairline,
    marginHorizontal: CARD_PADDING,
    backgroundColor: colors.border,
  },
  nextPage: { minHeight: 48 },
  empty: { flex: 1, justifyContent: 'center', padding: spacing._4xl },
  emptyText: { textAlign: 'center', color: colors.textMuted },
}));
