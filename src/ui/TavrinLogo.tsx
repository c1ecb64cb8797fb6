/*
 * Draws the logo as two vector paths in the theme's text colour, on a field of 64 by 64 that
 * scales to the given size. With `width` alone the box is square, since `height` defaults to it.
 */
import { View } from 'react-native';
import { Path, Svg } from 'react-native-svg';

import { useTheme } from './theme';

/** Two cards, one behind the other, cut by the letter t. */
export function TavrinLogo({ width = 128, height = width }: { width?: number; height?: number }) {
  const { colors } = useTheme();
  // The letter is a second outline inside the front card's path; `evenodd` leaves it unpainted, so
  // whatever lies behind the logo shows through.
  return (
    <View role="img" aria-label="tavrin" style={{ width, height, maxWidth: '100%' }}>
      <Svg width="100%" height="100%" viewBox="0 0 64 64" fill={colors.text}>
        <Path d="M20 8h32a8 8 0 0 1 8 8v20a8 8 0 0 1-4 6.9V24a14 14 0 0 0-14-14H14.4A8 8 0 0 1 20 8Z" />
        <Path
          fillRule="evenodd"
          d="M12 16h30a9 9 0 0 1 9 9v22a9 9 0 0 1-9 9H12a9 9 0 0 1-9-9V25a9 9 0 0 1 9-9Zm11 7v6h-5v5h5v9c0 5 3 7.5 7.500 7.500 2 0 3.700-.4 5-1v-5c-1 .4-2 .6-3 .6-2.300 0-3.500-1-3.500-3.300V34h6.500v-5H29v-6h-6Z"
        />
      </Svg>
    </View>
  );
}
