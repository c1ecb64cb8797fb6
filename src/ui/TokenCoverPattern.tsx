import { StyleSheet, View } from 'react-native';
import { Path, Svg } from 'react-native-svg';

import { APP_CONTENT_MAX_WIDTH as SIZE } from './AppWindow';
import { useTheme } from './theme';

const STRIPE_GAP = 14;

/** White shines through a dark cover far more, and names are written on it. */
const STRIPE_OPACITY = { light: 0.35, dark: 0.06 };

const stripes = Array.from({ length: (2 * SIZE) / STRIPE_GAP }, (_, index) => {
  const x = index * STRIPE_GAP - SIZE;
  return `M${x} ${SIZE + 20}L${x + SIZE + 20} -20`;
}).join('');

/** The stripes on the cover of a Token without a picture. They start at the lower right corner. */
export function TokenCoverPattern() {
  const { mode } = useTheme();
  return (
    // The view has the place: a drawing with a place of its own is lost when a browser takes its picture.
    <View aria-hidden style={styles.pattern}>
      <Svg width={SIZE} height={SIZE} viewBox={`0 0 ${SIZE} ${SIZE}`}>
        <Path d={stripes} stroke="#FFFFFF" strokeOpacity={STRIPE_OPACITY[mode]} strokeWidth={7} />
      </Svg>
    </View>
  );
}

const styles = StyleSheet.create({
  pattern: { position: 'absolute', right: 0, bottom: 0, pointerEvents: 'none' },
});
