/*
 * Draws a column of letters and turns touches on it into `onSelect` calls. A tap on a letter with
 * entries is handled by that letter's own `Pressable`. Other touches, and a finger that moves
 * further than `TAP_SLOP`, go to the strip around the letters, whose handlers from `useDrag` feed
 * page positions to one `LetterDrag`. The letters write their measured boxes into `frames` while
 * they are laid out, and the drag's lookup reads them from there, so both sides must use the same
 * index for a letter.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import {
  type GestureResponderEvent,
  Pressable,
  type StyleProp,
  StyleSheet,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';

import { AppText } from './AppText';
import { useAppViewport } from './AppWindow';
import { currentState } from './selectedState';
import { minTouchTarget } from './touchTarget';
import { createLetterDrag, type LetterDrag } from './letterIndex/createLetterDrag';
import { type LetterFrame, letterAtOffset, nearestAvailableLetter } from './letterIndex/findLetter';
import { measureRail } from './letterIndex/measureRail';

export { letterAtOffset, nearestAvailableLetter } from './letterIndex/findLetter';

export type AlphaIndexBarProps = {
  letters: readonly string[];
  /** The letters that have entries. */
  available: ReadonlySet<string>;
  /**
   * Compared with each letter by `===`; null or undefined marks none.
   */
  selected?: string | null;
  /**
   * Called by taps and by drags alike, with a letter out of `letters`.
   */
  onSelect: (letter: string) => void;
  testIDPrefix: string;
  railTestID?: string;
  /** Its `top`, `bottom` and `left` bound the area in which the letters are centred. */
  railStyle?: StyleProp<ViewStyle>;
  /**
   * Applied in the order letter, active, selected; the height and font size from `fitLetter` come
   * last and override all three.
   */
  letterStyle?: StyleProp<TextStyle>;
  activeLetterStyle?: StyleProp<TextStyle>;
  selectedLetterStyle?: StyleProp<TextStyle>;
  maxFontSizeMultiplier?: number;
};

/** How far a finger moves on a letter before it drags instead of tapping, in points. */
const TAP_SLOP = 4;

/** The letters along the right edge of a list, chosen by a tap or by running a finger over them. */
export default function AlphaIndexBar(props: AlphaIndexBarProps) {
  const { letters, available, selected, onSelect, testIDPrefix } = props;
  // Splits the style in two: these four place the outer area, the rest styles the rail inside it.
  // Destructuring defaults also replace a value that is present but undefined. With `{ top: 60,
  // right: 4 }` the area gets top 60 and bottom 0 and keeps its own right of 0, while the 4 goes
  // to the rail.
  const {
    position = 'absolute',
    top = 0,
    bottom = 0,
    left,
    ...railStyle
  } = StyleSheet.flatten(props.railStyle) ?? {};
  const { railRef, frames, dragHandlers } = useDrag(props);
  // Stays 0 until the first layout, which `fitLetter` takes as not measured yet.
  const [areaHeight, setAreaHeight] = useState(0);
  // The factor by which the letters' text really grows: a font scale of 2 with a limit of 1.2
  // gives 1.2, and without a limit the scale counts in full.
  const growth = Math.min(useAppViewport().fontScale, props.maxFontSizeMultiplier ?? Infinity);
  const fitting = fitLetter(props.letterStyle, areaHeight / letters.length, growth);

  return (
    <View
      onLayout={({ nativeEvent }) => setAreaHeight(nativeEvent.layout.height)}
      style={[styles.area, { position, top, bottom, left }]}
    >
      <View testID={`${testIDPrefix}-strip`} style={styles.strip} {...dragHandlers}>
        <View ref={railRef} testID={props.railTestID} style={railStyle}>
          {letters.map((letter, index) => {
            const isAvailable = available.has(letter);
            return (
              <Pressable
                key={letter}
                testID={`${testIDPrefix}-${letter}`}
                role="button"
                aria-label={letter}
                {...currentState(letter === selected)}
                disabled={!isAvailable}
                onPress={() => onSelect(letter)}
                onLayout={({ nativeEvent }) => {
                  // The box is relative to the rail. It goes into a ref because only the drag
                  // reads it, so a layout causes no further render.
                  frames.current[index] = nativeEvent.layout;
                }}
                style={({ pressed }) => [
                  pressed && styles.pressed,
                  // The strip takes the touch and finds the nearest letter that has entries.
                  !isAvailable && styles.letsTouchesThrough,
                ]}
              >
                <AppText
                  maxFontSizeMultiplier={props.maxFontSizeMultiplier}
                  style={[
                    props.letterStyle,
                    isAvailable && props.activeLetterStyle,
                    letter === selected && props.selectedLetterStyle,
                    fitting,
                  ]}
                >
                  {letter}
                </AppText>
              </Pressable>
            );
          })}
        </View>
      </View>
    </View>
  );
}

/** Makes the letters lower where all of them wouldn't fit. Their boxes don't grow with the phone's texts. */
function fitLetter(letterStyle: StyleProp<TextStyle>, room: number, growth: number): TextStyle {
  const { height, fontSize = 11 } = StyleSheet.flatten(letterStyle) ?? {};
  // Without a height in points there is nothing to shrink, and the empty style leaves the letters
  // as the caller styled them.
  if (typeof height !== 'number') return {};
  const fitting = room === 0 ? height : Math.min(height, room);
  // Line height and font size are divided by the growth because the phone multiplies them again.
  // With height 20, font size 11, room 12 and growth 1.5 the box is 12, the line height 8 and the
  // font size 6.4, which show as 12 and 9.6.
  return {
    height: fitting,
    lineHeight: fitting / growth,
    fontSize: Math.min(fontSize, (0.8 * fitting) / growth),
  };
}

/**
 * Keeps the drag in refs, so a moving finger renders nothing here unless `onSelect` changes the
 * owner's state.
 */
function useDrag({ letters, available, onSelect }: AlphaIndexBarProps) {
  const railRef = useRef<View>(null);
  const frames = useRef<LetterFrame[]>([]);
  const touchedAt = useRef(0);
  const drag = useRef<LetterDrag>(null);

  // An effect event sees the props of the latest render. The drag is created only once and would
  // otherwise keep looking in the first `letters` and `available`.
  const letterAt = useEffectEvent((offset: number, railHeight: number) => {
    const letter = letterAtOffset(letters, offset, railHeight, frames.current);
    return nearestAvailableLetter(letters, letter, available);
  });
  const select = useEffectEvent((letter: string) => onSelect(letter));

  // Runs once after mounting; the cleanup ends a drag that is still going on when the bar goes
  // away.
  useEffect(() => {
    const created = createLetterDrag({
      measureRail: (done) => measureRail(railRef.current, done),
      letterAt: (offset, railHeight) => letterAt(offset, railHeight),
      onSelect: (letter) => select(letter),
    });
    drag.current = created;
    return created.end;
  }, []);

  const endDrag = () => drag.current?.end();
  const dragHandlers = {
    // The capture phase asks the strip before the letters, so the start is noted even when a
    // letter then takes the touch. `onMoveShouldSetResponder` needs it.
    onStartShouldSetResponderCapture({ nativeEvent }: GestureResponderEvent) {
      touchedAt.current = nativeEvent.pageY;
      return false; // a letter that can be tapped comes first
    },
    // Asked only after the letters below the finger have declined, as those without entries do.
    onStartShouldSetResponder: () => true,
    // Takes the touch over from a pressed letter: 4 points of movement still leave a tap, 5 make
    // it a drag.
    onMoveShouldSetResponder: ({ nativeEvent }: GestureResponderEvent) =>
      Math.abs(nativeEvent.pageY - touchedAt.current) > TAP_SLOP,
    onResponderGrant({ nativeEvent }: GestureResponderEvent) {
      drag.current?.start(nativeEvent.pageY);
      return true; // keeps the phone's own scrolling out of it
    },
    onResponderMove: ({ nativeEvent }: GestureResponderEvent) =>
      drag.current?.move(nativeEvent.pageY),
    // Once the strip has the touch, it doesn't hand it to another view that asks for it, such as a
    // list around it.
    onResponderTerminationRequest: () => false,
    onResponderRelease: endDrag,
    onResponderTerminate: endDrag,
  };
  return { railRef, frames, dragHandlers };
}

const styles = StyleSheet.create({
  area: {
    right: 0,
    alignItems: 'flex-end',
    justifyContent: 'center',
    pointerEvents: 'box-none',
  },
  // A mouse would mark texts while it drags.
  strip: { alignItems: 'flex-end', minWidth: minTouchTarget(), userSelect: 'none' },
  pressed: { opacity: 0.6 },
  letsTouchesThrough: { pointerEvents: 'none' },
});
