/*
 * Draws how far a video has played and lets a finger or a screen reader pick another position.
 * While a finger holds the bar, `preview` has its share of the width and is drawn in place of the
 * current time. Lifting the finger turns that share into seconds for `onSeek`; a touch taken away
 * by the system or another view seeks nothing.
 */
import { useState } from 'react';
import { type GestureResponderEvent, StyleSheet, View } from 'react-native';

import { useTranslation } from '@/i18n';

import { ownTouches } from '../ownTouches';

/**
 * The knob is shifted left by half of this, so its middle marks the position; at either end 6
 * points stick out.
 */
const KNOB = 12;
const STEP_SEC = 10; // for screen readers

type Props = {
  testID: string;
  /** Seconds, as are all times here. */
  duration: number;
  currentTime: number;
  onSeek: (position: number) => void;
  /** Says when a finger takes hold of the bar and when it lets go. */
  onHold?: (isHeld: boolean) => void;
};

/**
 * A finger can slide past both ends of the bar while it holds it.
 */
const clampShare = (share: number) => Math.min(1, Math.max(0, share));

/** The video moves when the finger lifts; until then only the knob follows it. */
export function ProgressBar({ testID, duration, currentTime, onSeek, onHold }: Props) {
  const { t } = useTranslation();
  const [width, setWidth] = useState(0);
  const [preview, setPreview] = useState<number | null>(null);

  // On a bar 300 wide a touch at 75 gives 0.25, which is second 15 of 60. Callers check the width
  // first, as it is 0 before the layout.
  const shareAt = (event: GestureResponderEvent) => clampShare(event.nativeEvent.locationX / width);
  const follow = (event: GestureResponderEvent) => {
    if (width > 0) setPreview(shareAt(event));
  };
  // Serves release and termination alike, so that no hold is left standing.
  const letGo = () => {
    setPreview(null);
    onHold?.(false);
  };
  // A preview of 0 is the left end and must count, hence `??`. Without a known duration the bar is
  // empty.
  const shown = preview ?? (duration > 0 ? clampShare(currentTime / duration) : 0);

  return (
    <View
      testID={testID}
      role="slider"
      aria-label={t('ledger.videoProgress')}
      aria-valuemin={0}
      aria-valuemax={Math.floor(duration)}
      aria-valuenow={Math.floor(currentTime)}
      accessibilityActions={[{ name: 'increment' }, { name: 'decrement' }]}
      onAccessibilityAction={({ nativeEvent }) => {
        const step = nativeEvent.actionName === 'increment' ? STEP_SEC : -STEP_SEC;
        // From second 55 of 60 a step forward ends at 60, and from 4 a step back ends at 0.
        onSeek(Math.min(duration, Math.max(0, currentTime + step)));
      }}
      hitSlop={{ top: 12, bottom: 12 }}
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      onStartShouldSetResponder={() => true}
      onMoveShouldSetResponder={() => true}
      onResponderGrant={(event) => {
        follow(event);
        onHold?.(true);
      }}
      onResponderMove={follow}
      onResponderRelease={(event) => {
        if (width > 0 && duration > 0) onSeek(shareAt(event) * duration);
        letGo();
      }}
      onResponderTerminate={letGo}
      style={styles.bar}
    >
      {/* Touches count from the bar's edge only while no part of it takes them. */}
      <View pointerEvents="none" style={styles.track}>
        <View style={[styles.fill, { width: `${shown * 100}%` }]} />
      </View>
      {width > 0 && (
        <View pointerEvents="none" style={[styles.knob, { left: shown * width - KNOB / 2 }]} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { width: '100%', height: 24, justifyContent: 'center', ...ownTouches },
  track: { height: 3, borderRadius: 1.5, backgroundColor: 'rgba(255,255,255,0.3)' },
  fill: { height: 3, borderRadius: 1.5, backgroundColor: '#fff' },
  knob: {
    position: 'absolute',
    width: KNOB,
    height: KNOB,
    borderRadius: KNOB / 2,
    backgroundColor: '#fff',
  },
});
