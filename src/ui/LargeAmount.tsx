import { useState } from 'react';

import { AppText } from './AppText';
import { themedStyles } from './theme';
import { useFitFontSize } from './useFitFontSize';

type Props = { amount: string; fontSize: number };

/** An amount on a line of its own. A long one gets smaller, as a part of it would be another amount. */
export function LargeAmount({ amount, fontSize }: Props) {
  const styles = useStyles();
  const fitFontSize = useFitFontSize();
  const [width, setWidth] = useState(Infinity);
  return (
    <AppText
      numberOfLines={1}
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      style={[
        styles.amount,
        { fontSize: fitFontSize(amount, width, fontSize), lineHeight: 1.2 * fontSize },
      ]}
    >
      {amount}
    </AppText>
  );
}

const useStyles = themedStyles(() => ({
  amount: {
    alignSelf: 'stretch',
    fontWeight: '800',
    fontVariant: ['tabular-nums'],
    textAlign: 'center',
  },
}));
