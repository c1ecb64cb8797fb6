import { Pressable, type PressableProps, type StyleProp, type ViewStyle } from 'react-native';

import { FinalPressable } from '@/ui/rest/FinalPressable';

const LONG_PRESS_MS = 400; // as everywhere in a chat room
const PRESSED_OPACITY = 0.85;

export type BubblePressProps = Omit<PressableProps, 'style'> & {
  style?: StyleProp<ViewStyle>;
  /** It claims, declines or takes back. */
  isFinal?: boolean;
};

/**
 * Whatever can be pressed in a bubble. It swallows presses that the message below would get, so it is
 * given the `onLongPress` that opens the message's menu.
 */
export function BubblePress({ style, isFinal = false, ...rest }: BubblePressProps) {
  const Press = isFinal ? FinalPressable : Pressable;
  return (
    <Press
      role="button"
      delayLongPress={LONG_PRESS_MS}
      {...rest}
      style={({ pressed }) => [style, pressed && { opacity: PRESSED_OPACITY }]}
    />
  );
}
