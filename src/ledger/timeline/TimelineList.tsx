/*
 * Shows the loaded timeline pages as a scrolling list. Paging state comes in as `pages` and the
 * look of a row as `renderEntry`; added here are the texts for empty and failed states, the
 * separators and the room for the dock.
 */
import type { ReactElement } from 'react';
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import type { LoadedPages } from '@/loading/usePages';
import type { LedgerTimelineEntry } from '@/services/api/types';
import { useDockScroll } from '@/ui/dock/useDockScroll';
import { PagedList } from '@/ui/PagedList';
import { themedStyles } from '@/ui/theme';

import { CARD_PADDING } from '../entries/EntryCard';

type Props = {
  pages: LoadedPages<LedgerTimelineEntry>;
  renderEntry: (entry: LedgerTimelineEntry) => ReactElement;
};

export function TimelineList({ pages, renderEntry }: Props) {
  const { t } = useTranslation();
  // `bottomInset` is taken out so that it isn't spread onto the list; it goes into the insets
  // below instead. An inset of 34 gives the content a bottom padding of 124.
  const { bottomInset, ...dockScroll } = useDockScroll();
  return (
    <PagedList
      {...dockScroll}
      testID="ledger-timeline-list"
      pages={pages}
      renderItem={renderEntry}
      ItemSeparatorComponent={Separator}
      empty={t('ledger.timelineEmpty')}
      failedMessage={t('ledger.timelineLoadFailed')}
      refreshFailedMessage={t('ledger.timelineRefreshFailed')}
      nextPageFailedMessage={t('ledger.timelineMoreFailed')}
      retryTestID="ledger-timeline-retry"
      windowSize={9} // rows ask for their likes as they come
      onEndReachedThreshold={0.4}
      scrollIndicatorInsets={{ bottom: bottomInset }}
      contentContainerStyle={{ paddingBottom: bottomInset + 90 }}
    />
  );
}

/**
 * Kept at module level: a component created during render would be a new type each time, and React
 * would remount every separator.
 */
const Separator = () => <View style={useStyles().separator} />;

const useStyles = themedStyles(({ colors, hairline }) => ({
  separator: {
    height: hairline,
    marginHorizontal: CARD_PADDING,
    backgroundColor: colors.border,
  },
}));
