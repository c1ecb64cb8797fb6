/*
 * Fades a short text in near the bottom edge, holds it and fades it out, all driven by one
 * animated value from 0 to 1. It plays once per mount and stays mounted, unseen, until the parent
 * removes it.
 */
import { useEffect, useState } from 'react';
import { Animated, Platform, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';

const FADE_MS = 200;
/**
 * With both fades the whole run takes 200 + 1800 + 200 = 2200 ms.
 */
const STAY_MS = 1800;
const RISE = 12;

/** Confirms something for two seconds. Give each one a `key` of its own. */
export function SentToast({ text }: { text: string }) {
  const styles = useStyles();
  const { bottom } = useSafeAreaInsets();
  // Made in the state's initializer, so renders share one value and don't restart the fade.
  const [presence] = useState(() => new Animated.Value(0));

  useEffect(() => {
    const fadeTo = (toValue: number) =>
      Animated.timing(presence, {
        toValue,
        duration: FADE_MS,
        useNativeDriver: Platform.OS !== 'web',
      });
    const play = Animated.sequence([fadeTo(1), Animated.delay(STAY_MS), fadeTo(0)]);
    play.start();
    // Stops the sequence when the toast is unmounted halfway.
    return play.stop;
  }, [presence]);

  // Rises as it appears: 12 below its place at 0, 6 at 0.5, in place at 1. It sinks again on the
  // way out.
  const translateY = presence.interpolate({ inputRange: [0, 1], outputRange: [RISE, 0] });
  return (
    <View style={[styles.place, { bottom: 24 + Math.max(bottom, 16) }]}>
      <Animated.View style={[styles.toast, { opacity: presence, transform: [{ translateY }] }]}>
        <AppText role="status" aria-live="polite" preset="subhead" style={styles.text}>
          {text}
        </AppText>
      </Animated.View>
    </View>
  );
}

const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  place: { position: 'absolute', left: 0, right: 0, alignItems: 'center', pointerEvents: 'none' },
  toast: {
    paddingVertical: spacing.md,
    paddingHorizontal: spacing.xl,
    borderRadius: radius.pill,
    backgroundColor: colors.text,
  },
  text: { fontWeight: '600', color: colors.bg },
}));
