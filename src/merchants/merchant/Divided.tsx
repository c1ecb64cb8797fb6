/*
 * Puts each child in a padded row and a line before each but the first, so three rows get two
 * lines.
 */
import { Children, Fragment, type PropsWithChildren } from 'react';
import { View } from 'react-native';

import { LIST_METRICS } from '@/ui/listStyles';
import { themedStyles } from '@/ui/theme';

/** Rows with a line between each two. */
export function Divided({ testID, children }: PropsWithChildren<{ testID: string }>) {
  const styles = useStyles();
  // An empty child such as null or false still counts in Children.map and would get a row.
  return Children.map(children, (row, index) => (
    <Fragment>
      {index > 0 && <View testID={testID} style={styles.line} />}
      <View style={styles.row}>{row}</View>
    </Fragment>
  ));
}

const useStyles = themedStyles(({ colors, hairline }) => ({
  line: { height: hairline, backgroundColor: colors.border },
  row: {
    paddingHorizontal: LIST_METRICS.horizontalPadding,
    paddingVertical: LIST_METRICS.verticalPadding,
  },
}));
