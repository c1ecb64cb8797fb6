import {
  createContext,
  type ReactElement,
  type RefObject,
  useContext,
  useLayoutEffect,
  useRef,
} from 'react';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTranslation } from '@/i18n';
import { PullToRefresh } from '@/platform/refresh';
import { LongList, type LongListHandle } from '@/ui/longList';
import { useTheme } from '@/ui/theme';

import type { MovingHeader } from './useMovingHeader';

type HomeFrame = MovingHeader['listFrame'] & {
  isRefreshing: boolean;
  /** Reads the wallet anew, and what its page shows beside that. */
  onRefresh: (refreshPage?: () => Promise<unknown>) => void;
};

const Frame = createContext<HomeFrame | null>(null);

/** Stands around the pages of the wallet home, for their lists. */
export const HomeFrameProvider = Frame.Provider;

export function useHomeFrame(): HomeFrame {
  const frame = useContext(Frame);
  if (!frame) throw new Error('This list belongs into the wallet home.');
  return frame;
}

type Props<Row> = {
  rows: readonly Row[];
  /** Another order of the rows shows its beginning. */
  order?: string;
  keyOf: (row: Row) => string;
  renderRow: (row: Row) => ReactElement;
  header: ReactElement;
  empty?: ReactElement;
  footer?: ReactElement;
  /** A pull reads this anew, beside the wallet itself. */
  refresh?: () => Promise<unknown>;
  onEndReached?: () => void;
  /** For a page that jumps in its list, and follows where it is. */
  listRef?: RefObject<LongListHandle | null>;
  onMoved?: () => void;
  testID: string;
};

/** The list of one page. It runs under the header of the wallet home and moves it. */
export function HomeList<Row extends { kind: string }>({
  rows,
  order,
  keyOf,
  renderRow,
  header,
  empty,
  footer,
  refresh,
  onEndReached,
  listRef,
  onMoved,
  testID,
}: Props<Row>) {
  const frame = useHomeFrame();
  const { t } = useTranslation();
  const { colors } = useTheme();
  const { left, right } = useSafeAreaInsets();

  const ownRef = useRef<LongListHandle>(null);
  const list = listRef ?? ownRef;
  const { start } = frame;
  useLayoutEffect(() => {
    void list.current?.scrollToOffset({ offset: 0, animated: false });
    start();
  }, [list, order, start]);

  return (
    <LongList
      ref={list}
      testID={testID}
      data={rows}
      keyExtractor={keyOf}
      getItemType={({ kind }) => kind}
      estimatedItemSize={280}
      renderItem={({ item }) => renderRow(item)}
      ListHeaderComponent={header}
      ListEmptyComponent={empty}
      ListFooterComponent={footer}
      onEndReached={onEndReached}
      onEndReachedThreshold={0.4}
      keyboardShouldPersistTaps="handled"
      refreshControl={
        <PullToRefresh
          isRefreshing={frame.isRefreshing}
          onRefresh={() => frame.onRefresh(refresh)}
          label={t('qr.refresh')}
          color={colors.text}
          offset={frame.top}
        />
      }
      contentContainerStyle={{
        paddingTop: frame.top + 8,
        paddingBottom: frame.bottom + 24,
        paddingLeft: left,
        paddingRight: right,
      }}
      {...frame.scrollHandlers}
      onScroll={(event) => {
        frame.scrollHandlers.onScroll(event);
        onMoved?.();
      }}
    />
  );
}
