import { Animated, StyleSheet } from 'react-native';

import { useAppearancePreferences } from './appearance';
import { Image } from './Image';

export const COVER_HEIGHT = 140;

const FARTHEST_PULL = 560;

type Props = {
  uri: string;
  /** How far the page around it is scrolled down; below 0 it is pulled. */
  scrollY: Animated.Value;
  coverHeight?: number;
  testID?: string;
};

/** Fills its container, and grows upwards to fill the gap when the page is pulled down. */
export function StretchyCoverImage({ uri, scrollY, coverHeight = COVER_HEIGHT, testID }: Props) {
  const { reduceMotion } = useAppearancePreferences();
  const whilePulled = (farthest: number, rest: number) =>
    scrollY.interpolate({
      inputRange: [-FARTHEST_PULL, 0],
      outputRange: [farthest, rest],
      extrapolate: 'clamp',
    });
  // The picture grows around its middle; moved up by half of that, its lower edge stays in place.
  const transform = [
    { translateY: whilePulled(-FARTHEST_PULL / 2, 0) },
    { scale: whilePulled((FARTHEST_PULL + coverHeight) / coverHeight, 1) },
  ];
  return (
    <Animated.View
      testID={testID}
      style={[StyleSheet.absoluteFill, !reduceMotion && { transform }]}
    >
      <Image source={uri} contentFit="cover" style={StyleSheet.absoluteFill} />
    </Animated.View>
  );
}
