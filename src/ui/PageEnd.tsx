import type { ReactElement } from 'react';
import { StyleSheet } from 'react-native';

import type { Pages } from '@/loading/createPagedLoader';
import type { LoadedPages } from '@/loading/usePages';

import { AppText } from './AppText';
import { TextButton } from './Button';
import { RetryLine } from './RetryLine';
import { Spinner } from './Spinner';
import { useTheme } from './theme';

export type PageEndProps = {
  pages: Pages<unknown> & Pick<LoadedPages<unknown>, 'refresh' | 'loadNextPage' | 'retryNextPage'>;
  /** Names the button for further items, where no scrolling asks for them. */
  more?: string;
  moreTestID?: string;
  /** Stands below the last item of all. */
  end?: string | ReactElement;
  /** Stands here while items come, in place of a spinner. */
  growing?: ReactElement;
  /** Also says that the newest items couldn't be had, where nothing above the items does. */
  tellsRefresh?: boolean;
  /** Replaces the words of the errors. */
  failedMessage?: string;
  /** Stands for every failure, in words that ask for the tap themselves. */
  retryInvitation?: string;
  retryTestID?: string;
};

/** What comes below the items of a list that grows: more of them, why there are none, or the end. */
export function PageEnd({ pages, more, end, growing, tellsRefresh, ...words }: PageEndProps) {
  const { colors } = useTheme();
  const retry = (error: unknown, onRetry: () => unknown) => (
    <RetryLine
      testID={words.retryTestID}
      error={error}
      message={words.failedMessage}
      invitation={words.retryInvitation}
      onRetry={() => void onRetry()}
    />
  );

  if (pages.phase === 'failed') return retry(pages.error, pages.refresh);
  const isGrowing = pages.phase === 'loading' || pages.nextPage === 'loading';
  if (isGrowing || (tellsRefresh && pages.isRefreshing)) {
    return growing ?? <Spinner color={colors.accent} style={styles.growing} />;
  }
  if (pages.nextPage === 'failed') return retry(pages.nextPageError, pages.retryNextPage);
  if (tellsRefresh && pages.refreshError !== undefined) {
    return retry(pages.refreshError, pages.refresh);
  }
  if (pages.nextPage === 'there') {
    return more ? (
      <TextButton testID={words.moreTestID} label={more} onPress={pages.loadNextPage} />
    ) : null;
  }
  if (pages.items.length === 0 || end === undefined) return null;
  return typeof end === 'string' ? (
    <AppText preset="footnote" style={[styles.end, { color: colors.textTertiary }]}>
      {end}
    </AppText>
  ) : (
    end
  );
}

const styles = StyleSheet.create({
  growing: { minHeight: 48 },
  end: { textAlign: 'center', padding: 16 },
});
