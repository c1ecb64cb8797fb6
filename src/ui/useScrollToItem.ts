import { useEffect, useEffectEvent, useRef } from 'react';
import type { FlatList } from 'react-native';

/** The rows must have their place before the list can scroll to one. */
const SETTLE_MS = 100;

/** Keeps an item in sight while the list changes, until the user scrolls away from it. Gives props of the list. */
export function useScrollToItem<Item extends { id: string }>(
  items: readonly Item[],
  itemId: string | undefined,
) {
  const ref = useRef<FlatList<Item>>(null);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const state = useRef<'awaited' | 'shown' | 'left'>('awaited');

  function scrollSoon(index: number) {
    clearTimeout(timer.current);
    timer.current = setTimeout(() => {
      state.current = 'shown';
      ref.current?.scrollToIndex({ index });
    }, SETTLE_MS);
  }
  const follow = useEffectEvent(() => {
    const index = items.findIndex(({ id }) => id === itemId);
    if (index >= 0 && state.current !== 'left') scrollSoon(index);
  });
  useEffect(() => {
    follow();
    return () => clearTimeout(timer.current);
  }, [items, itemId]);

  return {
    ref,
    onScrollBeginDrag() {
      clearTimeout(timer.current);
      if (state.current === 'shown') state.current = 'left';
    },
    /** The row isn't drawn yet: it is once the list has come near it. */
    onScrollToIndexFailed(row: { index: number; averageItemLength: number }) {
      ref.current?.scrollToOffset({ offset: row.averageItemLength * row.index });
      scrollSoon(row.index);
    },
  };
}
