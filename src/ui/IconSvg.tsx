import { StyleSheet } from 'react-native';
import { Svg, type SvgProps } from 'react-native-svg';

/** The canvas of a small drawing that only decorates. */
export const IconSvg = (props: SvgProps) => (
  <Svg aria-hidden fill="none" {...props} style={styles.canvas} />
);

// Browsers squeeze a drawing when the text beside it is long.
const styles = StyleSheet.create({ canvas: { flexShrink: 0 } });
