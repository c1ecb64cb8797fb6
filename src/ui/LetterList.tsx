import {
  type ComponentProps,
  type ReactElement,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
  useSyncExternalStore,
} from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { createStore, type Store } from '@/store/createStore';

import { AppText } from './AppText';
import { LetterBar } from './LetterBar';
import { groupByLetter, type LetterRow } from './letterIndex/groupByLetter';
import { LongList, type LongListHandle, type LongListProps } from './longList';
import { firstUncoveredRow } from './longList/firstUncoveredRow';
import { useNameLetters } from './nameLetters';
import { Pull, type Refreshable } from './Pull';
import { RetryLine } from './RetryLine';
import { themedStyles } from './theme';

type Props<Item> = Omit<
  LongListProps<LetterRow<Item>>,
  'data' | 'renderItem' | 'keyExtractor' | 'getItemType' | 'onScroll' | 'refreshControl' | 'ref'
> & {
  /** All of them, in the order that they keep under their letters. */
  items: readonly Item[];
  idOf: (item: Item) => string;
  nameOf: (item: Item) => string;
  /** Gives a row in `memo`. Its view serves other items later, and its `useState` with it. */
  renderItem: (item: Item) => ReactElement;
  /** What the items were searched for: another search shows its first finds. */
  search?: string;
  /** What `useLoaded` gave, so that a pull loads it anew. */
  pull?: Refreshable;
  /** The test ids of the letters begin with the one, those of the headings with the other. */
  barTestID: string;
  headingTestID?: string;
};

/**
 * Everybody at once, filed by first letter, with the letters along the right edge to jump to. Takes
 * thousands of rows; other props go to the list.
 */
export function LetterList<Item>({
  items,
  idOf,
  nameOf,
  renderItem,
  search,
  pull,
  barTestID,
  headingTestID,
  contentContainerStyle,
  ...list
}: Props<Item>) {
  const styles = useStyles();
  const { bottom } = useSafeAreaInsets();
  const { getFirstLetter } = useNameLetters();
  const handle = useRef<LongListHandle>(null);
  // Beside the list, which isn't drawn again for each letter that goes by.
  const [chosen] = useState(() => createStore<string | undefined>(undefined));

  const { rows, available } = useMemo(() => {
    const grouped = groupByLetter(items, (item) => getFirstLetter(nameOf(item)));
    return { rows: grouped, available: new Set(grouped.map(({ letter }) => letter)) };
  }, [items, nameOf, getFirstLetter]);

  useLayoutEffect(() => {
    void handle.current?.scrollToOffset({ offset: 0, animated: false });
    chosen.set(undefined);
  }, [search, chosen]);

  function jumpTo(letter: string) {
    chosen.set(letter);
    const index = rows.findIndex((row) => row.letter === letter);
    void handle.current?.scrollToIndex({ index, animated: false });
  }

  function followScrolling() {
    const index = firstUncoveredRow(handle.current, { coveredTop: 0, rowCount: rows.length });
    if (index !== undefined) chosen.set(rows[index]?.letter);
  }

  return (
    <View style={styles.frame}>
      {pull?.refreshError !== undefined && (
        <RetryLine error={pull.refreshError} onRetry={pull.refresh} />
      )}
      <LongList
        estimatedItemSize={80}
        keyboardShouldPersistTaps="handled"
        {...list}
        ref={handle}
        data={rows}
        keyExtractor={(row) => (row.item === undefined ? `letter ${row.letter}` : idOf(row.item))}
        getItemType={(row) => (row.item === undefined ? 'letter' : 'item')}
        renderItem={({ item: row }) =>
          row.item === undefined ? (
            <AppText
              role="heading"
              preset="footnote"
              testID={headingTestID && `${headingTestID}-${row.letter}`}
              style={styles.heading}
            >
              {row.letter}
            </AppText>
          ) : (
            renderItem(row.item)
          )
        }
        onScroll={followScrolling}
        contentContainerStyle={StyleSheet.flatten([
          styles.rows,
          { paddingBottom: bottom },
          contentContainerStyle,
        ])}
        refreshControl={pull && <Pull of={pull} />}
      />
      {rows.length > 0 && (
        <FollowingLetterBar
          available={available}
          first={rows[0]?.letter}
          chosen={chosen}
          onSelect={jumpTo}
          testIDPrefix={barTestID}
          top={0}
        />
      )}
    </View>
  );
}

type FollowingProps = Omit<ComponentProps<typeof LetterBar>, 'selected'> & {
  first?: string;
  chosen: Store<string | undefined>;
};

function FollowingLetterBar({ first, chosen, ...bar }: FollowingProps) {
  const letter = useSyncExternalStore(chosen.subscribe, chosen.getSnapshot);
  const isThere = letter !== undefined && bar.available.has(letter);
  return <LetterBar {...bar} selected={isThere ? letter : first} />;
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  frame: { flex: 1 },
  rows: { paddingRight: 28 }, // ends before the letters
  heading: {
    paddingHorizontal: spacing.xl,
    paddingVertical: spacing.sm,
    fontWeight: '600',
    color: colors.textMuted,
  },
}));
