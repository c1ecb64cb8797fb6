import { Pressable, type PressableProps, StyleSheet, View } from 'react-native';

import { CountsAsDisabled } from './CountsAsDisabled';
import { useRest } from './useRest';

type Props = PressableProps & {
  /** What a press does, where the button stays while that changes. */
  subject?: unknown;
};

/**
 * For what can't be taken back: paying, claiming, giving away. It takes no press for half a second after it
 * has appeared, moved or changed, and counts as disabled meanwhile without looking so.
 */
export function FinalPressable({
  subject,
  disabled,
  onPress,
  onPressIn,
  children,
  ...rest
}: Props) {
  const { isResting, begin, takePress } = useRest({ subject, isInactive: disabled === true });
  return (
    <CountsAsDisabled isOn={isResting}>
      <Pressable
        {...rest}
        aria-disabled={isResting || disabled === true}
        disabled={disabled || undefined}
        onPressIn={(event) => {
          if (isResting) begin();
          onPressIn?.(event);
        }}
        onPress={(event) => {
          if (takePress()) onPress?.(event);
        }}
      >
        {(state) => (
          <>
            {typeof children === 'function' ? children(state) : children}
            {/* Android lets touches fall through what counts as disabled. */}
            {isResting && <View collapsable={false} style={StyleSheet.absoluteFill} />}
          </>
        )}
      </Pressable>
    </CountsAsDisabled>
  );
}
