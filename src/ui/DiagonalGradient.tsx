import { type ReactNode, useId } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { Defs, LinearGradient, Rect, Stop, Svg } from 'react-native-svg';

type Props = {
  width: number | `${number}%`;
  height: number;
  from: string;
  to: string;
  /** Drawn on top. */
  children?: ReactNode;
  style?: StyleProp<ViewStyle>;
};

/** Two colours that run into each other from the top left to the bottom right. */
export function DiagonalGradient({ width, height, from, to, children, style }: Props) {
  // In a browser these ids count for the whole page: a shared one would paint everything alike.
  const id = useId();
  return (
    <Svg aria-hidden width={width} height={height} style={style}>
      <Defs>
        <LinearGradient id={id} x1="0" y1="0" x2="1" y2="1">
          <Stop offset="0" stopColor={from} />
          <Stop offset="1" stopColor={to} />
        </LinearGradient>
      </Defs>
      <Rect width="100%" height="100%" fill={`url(#${id})`} />
      {children}
    </Svg>
  );
}
