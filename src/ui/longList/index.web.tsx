import type { LegendListProps } from '@legendapp/list/react-native';
import { cloneElement } from 'react';
import { StyleSheet, View } from 'react-native';

import { lazyScreen } from '../lazyScreen';
import type { LongList as Component, LongListProps } from './types';

export type { LongListHandle, LongListProps } from './types';

// Two lazy screens that import the package would bring it before the first screen.
const LegendList = lazyScreen<LegendListProps & Pick<LongListProps<unknown>, 'ref'>>(
  async () => (await import('@legendapp/list/react-native')).LegendList,
);

// In a browser the package draws its own elements: it drops `testID` and knows neither pull nor keyboard.
export const LongList: Component = ({
  testID,
  style,
  refreshControl,
  keyboardShouldPersistTaps: _,
  ...props
}) => {
  const list = (
    <LegendList
      recycleItems
      drawDistance={1000}
      ListHeaderComponentStyle={styles.column}
      ListFooterComponentStyle={styles.column}
      {...(props as LegendListProps)}
      style={styles.whole}
    />
  );
  return (
    <View testID={testID} style={[styles.whole, style]}>
      {refreshControl ? cloneElement(refreshControl, {}, list) : list}
    </View>
  );
};

const styles = StyleSheet.create({
  whole: { flex: 1 },
  column: { display: 'flex', flexDirection: 'column' }, // its plain elements don't stretch a button
});
