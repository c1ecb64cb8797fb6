/*
 * Connects touches to the animated position and zoom of a row of pictures. The PanResponder passes
 * touches to the gestures, and these answer through `view`, which sets or animates the values. The
 * hook keeps one strip for as long as it is mounted, and copies the newest props into `latest` for
 * the callbacks made with it.
 */
import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import {
  Animated,
  type GestureResponderEvent,
  PanResponder,
  Platform,
  useWindowDimensions,
} from 'react-native';

import { useAppearancePreferences } from '../../appearance';
import { createPagerGestures, type PagerView, type Zoom } from './createPagerGestures';

const ZOOM_MS = 160;
/**
 * React Native's native driver doesn't exist on the web.
 */
const useNativeDriver = Platform.OS !== 'web';

/** The moving parts of the viewer: no touch redraws it until the page changes. */
function createStrip(startX: number) {
  const offset = new Animated.Value(startX);
  const zoom = {
    scale: new Animated.Value(1),
    x: new Animated.Value(0),
    y: new Animated.Value(0),
  };
  const latest = { reduceMotion: true, showPage: (_: number) => {}, close: () => {} };

  const movePicture = (next: Zoom) => {
    zoom.scale.setValue(next.scale); // also stops an animation
    zoom.x.setValue(next.x);
    zoom.y.setValue(next.y);
  };
  const view: PagerView = {
    moveStrip: (x) => offset.setValue(x),
    slideStrip(x) {
      if (latest.reduceMotion) offset.setValue(x);
      else Animated.spring(offset, { toValue: x, bounciness: 4, useNativeDriver }).start();
    },
    movePicture,
    animatePicture(next) {
      if (latest.reduceMotion) {
        movePicture(next);
        return;
      }
      const animate = (value: Animated.Value, toValue: number) =>
        Animated.timing(value, { toValue, duration: ZOOM_MS, useNativeDriver });
      Animated.parallel([
        animate(zoom.scale, next.scale),
        animate(zoom.x, next.x),
        animate(zoom.y, next.y),
      ]).start();
    },
    showPage: (index) => latest.showPage(index),
    close: () => latest.close(),
  };

  const gestures = createPagerGestures(view);
  const touchesOf = ({ nativeEvent }: GestureResponderEvent) =>
    nativeEvent.touches.map(({ pageX, pageY }) => ({ x: pageX, y: pageY }));
  const { panHandlers } = PanResponder.create({
    onStartShouldSetPanResponder: () => true,
    // Asked when something inside took the touch first: a second finger, or a move while zoomed,
    // claims it for the viewer.
    onMoveShouldSetPanResponder: ({ nativeEvent }) =>
      nativeEvent.touches.length >= 2 || gestures.isZoomed(),
    onPanResponderTerminationRequest: () => false,
    onPanResponderGrant: (event) => gestures.touchDown(touchesOf(event)),
    onPanResponderStart: (event) => gestures.fingerAdded(touchesOf(event)),
    onPanResponderMove: (event, { dx, dy }) => gestures.move(touchesOf(event), dx, dy),
    onPanResponderEnd: (event, { dx, dy }) => gestures.fingerLifted(touchesOf(event), dx, dy),
    // The end above comes for each finger that lifts, this only after the last one.
    onPanResponderRelease: (_, { dx }) => gestures.release(dx),
    onPanResponderTerminate: gestures.cancel,
  });

  return {
    gestures,
    latest,
    panHandlers,
    stripStyle: { transform: [{ translateX: offset }] },
    pictureStyle: {
      transform: [{ translateX: zoom.x }, { translateY: zoom.y }, { scale: zoom.scale }],
    },
  };
}

type Options = {
  count: number;
  startIndex: number;
  /** Changes when the viewer begins anew, with other pictures or on another page. */
  showing: string;
  onPage: (index: number) => void;
  onClose: () => void;
};

export function usePictureStrip({ count, startIndex, showing, onPage, onClose }: Options) {
  const { width, height } = useWindowDimensions();
  const { reduceMotion } = useAppearancePreferences();
  // Runs once: index 2 in a window 390 wide starts at -780. Later sizes and pages arrive through
  // `resize` and `reset`.
  const [strip] = useState(() => createStrip(-startIndex * width));
  const { gestures, latest } = strip;

  // Without a dependency list it runs after each drawing, so a gesture calls the newest callbacks.
  useLayoutEffect(() => {
    Object.assign(latest, { reduceMotion, showPage: onPage, close: onClose });
  });
  const pages = useRef({ count, startIndex });
  useLayoutEffect(() => {
    pages.current = { count, startIndex };
  });
  useLayoutEffect(() => gestures.resize(width, height), [gestures, width, height]);
  // Must stay below the effects above, which run first and bring the new count, page and size. A
  // new count alone resets nothing; only `showing` does.
  useLayoutEffect(() => gestures.reset(pages.current), [gestures, showing]);
  // `stop` is returned, not called: it is the clean-up.
  useEffect(() => gestures.stop, [gestures]);

  return { ...strip, width };
}
