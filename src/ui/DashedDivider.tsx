/*
 * Draws a faint dashed line across its container, which screen readers and touches pass over.
 */
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Line, Svg } from 'react-native-svg';

type Props = { color: string; style?: StyleProp<ViewStyle>; testID?: string };

export default function DashedDivider({ color, style, testID }: Props) {
  // The stroke is 1 wide and centred on its line, so a y of 0.5 makes it fill the strip from 0 to
  // 1.
  return (
    <View aria-hidden testID={testID} style={[styles.strip, style]}>
      <Svg width="100%" height={1}>
        <Line x1="0" y1="0.5" x2="100%" y2="0.5" stroke={color} strokeDasharray="4 4" />
      </Svg>
    </View>
  );
}

const styles = StyleSheet.create({
  strip: { alignSelf: 'stretch', height: 1, opacity: 0.6, pointerEvents: 'none' },
});
