/*
 * Lets a finger choose a colour from an area of saturation and brightness and a bar of hues, and
 * tells the caller the result as hex. Touches become fractions of the measured width or of a fixed
 * height; these go through pick into the HSV state, from which thumbs, gradients and preview are
 * drawn at once. The same pick hands the hex to useReport, which holds it back until the finger
 * pauses, lifts or loses the touch. Since the state lives here and initialColor is read only at
 * mounting, the caller may feed reported colours back without disturbing a drag.
 */
import { useEffect, useRef, useState } from 'react';
import { type GestureResponderEvent, StyleSheet, View } from 'react-native';
import { Defs, LinearGradient, Rect, Stop, Svg } from 'react-native-svg';

import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { ownTouches } from '@/ui/media/ownTouches';
import { useTheme } from '@/ui/theme';

import { hexToHsv, hsvToHex } from './hsv';

/**
 * Serves the drawing, the style of the area and the division of touch positions alike; if these
 * differed, the thumb would not sit under the finger.
 */
const AREA_HEIGHT = 200;
const BAR_HEIGHT = 28;
const THUMB_RADIUS = 12;
/** Drawn with until the real width is known. */
const ASSUMED_WIDTH = 300;
/**
 * Every move starts this wait again, so a finger moving without a pause of 100 ms causes no report
 * until it lifts.
 */
const REST_MS = 100;

type Props = { initialColor: string; onChange: (hex: string) => void };

/**
 * Keeps a drag that runs past an edge at that edge: -0.2 gives 0 and 1.3 gives 1, or 360 is the
 * limit for a hue.
 */
const within = (value: number, max = 1) => Math.min(max, Math.max(0, value));

/** Whoever hears of a colour draws the whole app in it, which would hold up a finger on its way. */
function useReport(onChange: (hex: string) => void) {
  // Refs, not state: a waiting colour needs no render, and functions made in different renders
  // must share the same colour and timer.
  const waiting = useRef<string>(undefined);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  // A timer that outlived the picker would still call onChange; a colour that is waiting at that
  // moment is dropped.
  useEffect(() => () => clearTimeout(timer.current), []);

  // Runs from the timer as well as when the touch ends. Whichever comes first empties the waiting
  // colour, so the other finds nothing and the same pick isn't reported twice.
  function now() {
    clearTimeout(timer.current);
    if (waiting.current) onChange(waiting.current);
    waiting.current = undefined;
  }
  return {
    now,
    // Only the latest colour is kept; the ones passed on the way are overwritten unheard.
    soon(hex: string) {
      clearTimeout(timer.current);
      waiting.current = hex;
      timer.current = setTimeout(now, REST_MS);
    },
  };
}

/** Reports each colour on which a finger rests or leaves, as "#rrggbb". */
export function ColorPicker({ initialColor, onChange }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  // Held as HSV because hex can't carry everything: any grey converts back to hue 0, so a drag
  // through grey or black would throw the hue bar to red.
  const [[hue, saturation, value], setColor] = useState(() => hexToHsv(initialColor));
  const [width, setWidth] = useState(0);
  const color = hsvToHex(hue, saturation, value);
  // The colour at full saturation and value, which is the top right corner of the area and the
  // fill of the hue thumb.
  const pureHue = hsvToHex(hue, 1, 1);
  const report = useReport(onChange);

  // Moves the thumbs immediately but lets the report wait.
  function pick(...next: [hue: number, saturation: number, value: number]) {
    setColor(next);
    report.soon(hsvToHex(...next));
  }
  // Builds the responder props for either surface. Both divide y by the height of the area, which
  // does no harm in the bar because its callback takes only x. At a width of 300, a touch at x 150
  // and y 50 in the area gives saturation 0.5 and, as the value grows upwards, 1 - 0.25 = 0.75.
  const touches = (follow: (x: number, y: number) => void) => {
    const onTouch = ({ nativeEvent }: GestureResponderEvent) => {
      // Before the layout is known the width is 0, and dividing by it would put NaN or Infinity
      // into the state.
      if (width > 0) follow(nativeEvent.locationX / width, nativeEvent.locationY / AREA_HEIGHT);
    };
    return {
      tabIndex: -1 as const, // a browser breaks off a drag that takes the focus from the sheet around it
      onStartShouldSetResponder: () => true,
      onMoveShouldSetResponder: () => true,
      onResponderTerminationRequest: () => false,
      onResponderGrant(event: GestureResponderEvent) {
        onTouch(event);
        return true; // else Android's list around it would scroll
      },
      onResponderMove: onTouch,
      onResponderRelease: report.now,
      onResponderTerminate: report.now,
    };
  };

  return (
    <View
      accessible
      aria-label={`${t('profile.customAccentTitle')} ${color.toUpperCase()}`}
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      style={styles.picker}
    >
      <View
        testID="color-picker-area"
        {...touches((x, y) => pick(hue, within(x), within(1 - y)))}
        style={styles.area}
      >
        <View style={styles.drawing}>
          <Svg width={width || ASSUMED_WIDTH} height={AREA_HEIGHT}>
            <Defs>
              <LinearGradient id="saturation">
                <Stop offset="0" stopColor="#FFFFFF" />
                <Stop offset="1" stopColor={pureHue} />
              </LinearGradient>
              <LinearGradient id="value" x1="0" y1="0" x2="0" y2="1">
                <Stop offset="0" stopColor="#000000" stopOpacity="0" />
                <Stop offset="1" stopColor="#000000" />
              </LinearGradient>
            </Defs>
            <Rect width="100%" height="100%" rx={10} fill="url(#saturation)" />
            <Rect width="100%" height="100%" rx={10} fill="url(#value)" />
          </Svg>
        </View>
        {width > 0 && <Thumb x={saturation * width} y={(1 - value) * AREA_HEIGHT} color={color} />}
      </View>
      <View
        testID="color-picker-hue"
        {...touches((x) => pick(within(x * 360, 360), saturation, value))}
        style={styles.bar}
      >
        <View style={styles.drawing}>
          <Svg width={width || ASSUMED_WIDTH} height={BAR_HEIGHT}>
            <Defs>
              <LinearGradient id="hues">
                {HUES.map((stop, index) => (
                  <Stop key={index} offset={index / (HUES.length - 1)} stopColor={stop} />
                ))}
              </LinearGradient>
            </Defs>
            <Rect width="100%" height="100%" rx={BAR_HEIGHT / 2} fill="url(#hues)" />
          </Svg>
        </View>
        {width > 0 && <Thumb x={(hue / 360) * width} y={BAR_HEIGHT / 2} color={pureHue} />}
      </View>
      <View style={styles.preview}>
        <View style={[styles.swatch, { backgroundColor: color }]} />
        <AppText testID="color-picker-hex" preset="caption" style={{ color: colors.textMuted }}>
          {color.toUpperCase()}
        </AppText>
      </View>
    </View>
  );
}

/**
 * Seven stops lie 60 degrees apart, so green at index 2 falls on 2/6 of the bar, which is 120
 * degrees. Red stands at both ends because the hue circle closes there.
 */
const HUES = ['#FF0000', '#FFFF00', '#00FF00', '#00FFFF', '#0000FF', '#FF00FF', '#FF0000'];

/**
 * Takes the position of its centre and shifts by the radius, so at x 0 half of it lies outside the
 * surface.
 */
const Thumb = ({ x, y, color }: { x: number; y: number; color: string }) => (
  <View
    style={[
      styles.thumb,
      { left: x - THUMB_RADIUS, top: y - THUMB_RADIUS, backgroundColor: color },
    ]}
  />
);

const styles = StyleSheet.create({
  picker: { gap: 16, marginHorizontal: THUMB_RADIUS }, // the thumbs reach over the edges
  area: { height: AREA_HEIGHT, ...ownTouches },
  bar: { height: BAR_HEIGHT, ...ownTouches },
  drawing: { pointerEvents: 'none' }, // touches count from the edge of whatever takes them
  thumb: {
    position: 'absolute',
    width: 2 * THUMB_RADIUS,
    height: 2 * THUMB_RADIUS,
    borderRadius: THUMB_RADIUS,
    borderWidth: 2.5,
    borderColor: '#FFFFFF',
    boxShadow: '0 1px 4px rgba(0, 0, 0, 0.4)',
    pointerEvents: 'none',
  },
  preview: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  swatch: { width: 28, height: 28, borderRadius: 14 },
});
