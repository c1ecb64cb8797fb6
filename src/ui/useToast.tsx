/*
 * A message fades in over the screen, stays a moment and fades out. The hook keeps the text with a
 * running count; `showToast` sets both, and the count serves as the key, so each call mounts a
 * fresh `Toast` that plays its animation once. When that has run to its end, `onGone` empties the
 * text and nothing more is drawn.
 */
import { useCallback, useEffect, useState } from 'react';
import { Animated, Platform } from 'react-native';

import { useAppearancePreferences } from './appearance';
import { AppText } from './AppText';
import { themedStyles } from './theme';

const FADE_MS = 200;
const RISE = 12;

/**
 * The web has no native animation driver.
 */
const useNativeDriver = Platform.OS !== 'web';

/** Says for a moment that something is done. Draw `toast` over the screen. */
export function useToast(bottom = 100, { stayMs = 1800 } = {}) {
  // An empty text stands for no toast. The count outlives the text, so the same words shown twice
  // get the keys 1 and 2, and the second starts from the beginning.
  const [shown, setShown] = useState({ text: '', count: 0 });
  const showToast = useCallback(
    (text: string) => setShown(({ count }) => ({ text, count: count + 1 })),
    [],
  );
  // Has to stay the same function: the effect in `Toast` depends on it, and a new one on each
  // render would start the animation over.
  const forget = useCallback(() => setShown(({ count }) => ({ text: '', count })), []);
  const toast = shown.text ? (
    <Toast key={shown.count} text={shown.text} bottom={bottom} stayMs={stayMs} onGone={forget} />
  ) : null;
  return { toast, showToast };
}

type Props = { text: string; bottom: number; stayMs: number; onGone: () => void };

function Toast({ text, bottom, stayMs, onGone }: Props) {
  const styles = useStyles();
  const { reduceMotion } = useAppearancePreferences();
  const [visibility] = useState(() => new Animated.Value(0));

  useEffect(() => {
    const fadeTo = (toValue: number) =>
      Animated.timing(visibility, { toValue, duration: FADE_MS, useNativeDriver });
    const showing = Animated.sequence([fadeTo(1), Animated.delay(stayMs), fadeTo(0)]);
    // A stopped animation ends here as well, with `finished` false. Without the check, a toast
    // that gives way to the next would empty the text of its successor.
    showing.start(({ finished }) => {
      if (finished) onGone();
    });
    return () => showing.stop();
  }, [visibility, stayMs, onGone]);

  const translateY = visibility.interpolate({ inputRange: [0, 1], outputRange: [RISE, 0] });
  return (
    <Animated.View
      role="status"
      style={[
        styles.toast,
        { bottom, opacity: visibility },
        !reduceMotion && { transform: [{ translateY }] },
      ]}
    >
      <AppText aria-live="polite" preset="subhead" style={styles.text}>
        {text}
      </AppText>
    </Animated.View>
  );
}

const useStyles = themedStyles(({ colors, radius }) => ({
  toast: {
    position: 'absolute',
    alignSelf: 'center',
    maxWidth: '90%',
    paddingHorizontal: 18,
    paddingVertical: 10,
    borderRadius: radius.pill,
    backgroundColor: colors.text,
    pointerEvents: 'none',
  },
  text: { textAlign: 'center', color: colors.bg },
}));
