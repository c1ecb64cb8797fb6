import { StyleSheet, View } from 'react-native';
import { Path, Svg } from 'react-native-svg';

import { useTheme } from './theme';

const STRIPE_GAP = 14;

/** White shines through a dark cover far more, and names are written on it. */
const STRIPE_OPACITY = { light: 0.35, dark: 0.06 };

/** The stripes on the cover of a Token without a picture. They start at the lower right corner. */
export function TokenCoverPattern({ size = 420 }: { size?: number }) {
  const { mode } = useTheme();
  let stripes = '';
  for (let x = -size; x < 2 * size; x += STRIPE_GAP) {
    stripes += `M${x} ${size + 20}L${x + size + 20} -20`;
  }
  return (
    // The view has the place: a drawing with a place of its own is lost when a browser takes its picture.
    <View aria-hidden style={styles.pattern}>
      <Svg width={size} height={size} viewBox={`0 0 ${size} ${size}`}>
        <Path d={stripes} stroke="#FFFFFF" strokeOpacity={STRIPE_OPACITY[mode]} strokeWidth={7} />
      </Svg>
    </View>
  );
}

const styles = StyleSheet.create({
  pattern: { position: 'absolute', right: 0, bottom: 0, pointerEvents: 'none' },
});
