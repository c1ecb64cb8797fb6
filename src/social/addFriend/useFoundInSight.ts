import { useRef } from 'react';
import type { FlatList, LayoutChangeEvent } from 'react-native';

/**
 * What a search finds stands below the user's own card, where the keyboard covers it. So the list goes
 * there when somebody types, and stays where they put it afterwards.
 */
export function useFoundInSight(isSearching: boolean) {
  const list = useRef<FlatList>(null);
  const heightAbove = useRef(0);
  const isAwaited = useRef(false);

  return {
    list,
    measureAbove({ nativeEvent }: LayoutChangeEvent) {
      heightAbove.current = nativeEvent.layout.height;
    },
    follow(typed: string) {
      isAwaited.current = typed.trim() !== '';
    },
    /** For each change of the list's height: the answer may need more room than the wait for it. */
    showFound() {
      if (!isAwaited.current) return;
      isAwaited.current = isSearching;
      list.current?.scrollToOffset({ offset: heightAbove.current, animated: false });
    },
  };
}
