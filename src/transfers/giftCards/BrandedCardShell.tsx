/*
 * Draws a rounded card with a diagonal gradient and faint rings behind whatever children it is
 * given. The gradient needs its size in numbers, so the card measures itself in onLayout, keeps
 * the size in state and then draws the backdrop. Until then the plain start colour stands in, so
 * the words are never without a coloured ground.
 */
import { type ReactNode, useState } from 'react';
import { type LayoutChangeEvent, StyleSheet, View } from 'react-native';
import { Circle } from 'react-native-svg';

import { DiagonalGradient } from '@/ui/DiagonalGradient';
import { themedStyles } from '@/ui/theme';

const DEFAULT_COLORS = { from: '#1E3A5F', to: '#2563EB' };
const MUTED_COLORS = { from: '#4B5563', to: '#566070' }; // dark enough for white words

/**
 * The rings share one centre and fade outwards. Each radius is also the React key, so no two may
 * be equal.
 */
const RINGS = [
  { radius: 18, opacity: 0.18 },
  { radius: 32, opacity: 0.12 },
  { radius: 46, opacity: 0.08 },
];

export type CardShape = {
  /** Grey, whatever its own colours: nothing is left to do with the card. */
  muted?: boolean;
  /** Off where a strip continues the card below. */
  roundedBottom?: boolean;
};

type Props = CardShape & {
  gradientFrom?: string;
  gradientTo?: string;
  testID?: string;
  children: ReactNode;
};

/** The coloured card that gifts and transfers are written on. */
export function BrandedCardShell({
  muted = false,
  roundedBottom = true,
  gradientFrom = DEFAULT_COLORS.from,
  gradientTo = DEFAULT_COLORS.to,
  testID,
  children,
}: Props) {
  const styles = useStyles();
  const [size, setSize] = useState({ width: 0, height: 0 });
  // Muted wins over colours that the caller passes, such as those of a gift theme.
  const { from, to } = muted ? MUTED_COLORS : { from: gradientFrom, to: gradientTo };

  function follow({ nativeEvent }: LayoutChangeEvent) {
    const { width, height } = nativeEvent.layout;
    // Giving back the former object when nothing has changed lets React skip a needless render.
    setSize((former) =>
      former.width === width && former.height === height ? former : { width, height },
    );
  }

  return (
    <View
      testID={testID}
      onLayout={follow}
      style={[styles.card, roundedBottom && styles.roundedBottom, { backgroundColor: from }]}
    >
      {size.width > 0 && size.height > 0 && <Backdrop {...size} from={from} to={to} />}
      {children}
    </View>
  );
}

type BackdropProps = { width: number; height: number; from: string; to: string };

/**
 * The centre lies near the lower right corner. On a card of 300 by 120 it is at 264, 93.6, so the
 * ring of 46 reaches beyond both edges and the card cuts it off.
 */
const Backdrop = ({ width, height, ...colors }: BackdropProps) => (
  <DiagonalGradient width={width} height={height} {...colors} style={backdropStyles.behind}>
    {RINGS.map(({ radius, opacity }) => (
      <Circle
        key={radius}
        cx={width * 0.88}
        cy={height * 0.78}
        r={radius}
        fill="none"
        stroke="#FFFFFF"
        strokeOpacity={opacity}
        strokeWidth={1}
      />
    ))}
  </DiagonalGradient>
);

/**
 * Taken out of the layout, the backdrop adds no height to the card it was measured from, and
 * touches go through it.
 */
const backdropStyles = StyleSheet.create({
  behind: { position: 'absolute', top: 0, left: 0, pointerEvents: 'none' },
});

/**
 * The hidden overflow clips the backdrop to the round corners. The lower ones are a style of their
 * own, so that they can stay square.
 */
const useStyles = themedStyles(({ radius, shadow, spacing }) => ({
  card: {
    ...shadow.sm,
    minHeight: 120,
    gap: spacing.xs,
    padding: spacing.lg,
    overflow: 'hidden',
    borderTopLeftRadius: radius.xl,
    borderTopRightRadius: radius.xl,
  },
  roundedBottom: { borderBottomLeftRadius: radius.xl, borderBottomRightRadius: radius.xl },
}));
