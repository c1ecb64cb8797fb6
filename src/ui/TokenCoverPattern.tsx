import { StyleSheet } from 'react-native';
import { Path, Svg } from 'react-native-svg';

const STRIPE_GAP = 14;

/** The stripes on the cover of a Token without a picture. They start at the lower right corner. */
export function TokenCoverPattern({ size = 420 }: { size?: number }) {
  let stripes = '';
  for (let x = -size; x < 2 * size; x += STRIPE_GAP) {
    stripes += `M${x} ${size + 20}L${x + size + 20} -20`;
  }
  return (
    <Svg
      aria-hidden
      width={size}
      height={size}
      viewBox={`0 0 ${size} ${size}`}
      style={styles.pattern}
    >
      <Path d={stripes} stroke="#FFFFFF" strokeOpacity={0.35} strokeWidth={7} />
    </Svg>
  );
}

const styles = StyleSheet.create({
  pattern: { position: 'absolute', right: 0, bottom: 0, pointerEvents: 'none' },
});
