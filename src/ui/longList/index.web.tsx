import type { LegendListProps } from '@legendapp/list/react-native';
import { useIsFocused } from 'expo-router';
import { cloneElement, type RefObject, useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';

import { lazyComponent } from '../lazyComponent';
import type { LongList as Component, LongListHandle, LongListProps } from './types';

export type { LongListHandle, LongListProps } from './types';

// Two lazy screens that import the package would bring it before the first screen.
const LegendList = lazyComponent<LegendListProps & Pick<LongListProps<unknown>, 'ref'>>(
  async () => (await import('@legendapp/list/react-native')).LegendList,
);

/**
 * A covered page has no heights, so its list is at its beginning when the page comes back. Gives what
 * follows the scrolling.
 */
function useKeptPlace(list: RefObject<LongListHandle | null>) {
  const isFocused = useIsFocused();
  const place = useRef({ offset: 0, isKept: false });
  useEffect(() => {
    if (!isFocused) return;
    const { current } = place;
    const timer = setTimeout(() => {
      if (current.isKept)
        void list.current?.scrollToOffset({ offset: current.offset, animated: false });
      current.isKept = false;
    }, MEASURING_MS);
    return () => {
      clearTimeout(timer);
      current.isKept = true;
    };
  }, [isFocused, list]);
  return (offset: number) => {
    if (!place.current.isKept) place.current.offset = offset;
  };
}

const MEASURING_MS = 50;

// In a browser the package draws its own elements: it drops `testID` and knows neither pull nor keyboard.
export const LongList: Component = ({
  testID,
  style,
  ref,
  refreshControl,
  keyboardShouldPersistTaps: _,
  onScroll,
  ...props
}) => {
  const ownRef = useRef<LongListHandle>(null);
  const list = ref ?? ownRef;
  const keepPlace = useKeptPlace(list);
  const drawn = (
    <LegendList
      ref={list}
      recycleItems
      drawDistance={1000}
      ListHeaderComponentStyle={styles.column}
      ListFooterComponentStyle={styles.column}
      {...(props as LegendListProps)}
      onScroll={(event) => {
        keepPlace(event.nativeEvent.contentOffset.y);
        onScroll?.(event);
      }}
      style={styles.whole}
    />
  );
  return (
    <View testID={testID} style={[styles.whole, style]}>
      {refreshControl ? cloneElement(refreshControl, {}, drawn) : drawn}
    </View>
  );
};

const styles = StyleSheet.create({
  whole: { flex: 1 },
  column: { display: 'flex', flexDirection: 'column' }, // its plain elements don't stretch a button
});
