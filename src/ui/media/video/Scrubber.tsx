/*
 * Draws a video's progress and reports touches on it to the playback, which keeps the drag itself;
 * here only the width is measured. During a drag the snapshot's `dragSec` takes the place of the
 * position, so the fill follows the finger.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTranslation } from '@/i18n';

import { ownTouches } from '../ownTouches';
import { clampTime, type PostVideoPlayback } from './createPostVideoPlayback';

const STEP_SEC = 10;

type Props = {
  testIDPrefix: string;
  playback: PostVideoPlayback;
  state: ReturnType<PostVideoPlayback['getSnapshot']>;
  /**
   * Puts the track at the lower edge and makes it 2 high, or 4 during a drag.
   */
  inline: boolean;
};

/** Pauses the video while a finger holds it, and plays on from where it lets go. */
export function Scrubber({ testIDPrefix, playback, state, inline }: Props) {
  const { t } = useTranslation();
  const [width, setWidth] = useState(0);
  const { durationSec, dragSec, positionSec } = state;
  // While this is false the bar takes no touches and its track is dimmed.
  const isSeekable = playback.isSeekable();
  const shown = clampTime(dragSec ?? positionSec, durationSec);

  // The grant works out the bar's left edge: a touch at 120 on the page and 20 within the bar
  // gives 100. Moves and the release then pass the page position alone. Refusing termination
  // requests keeps a list around the bar from turning the drag into scrolling. If the touch is
  // taken away all the same, `endDrag` gets no position.
  return (
    <View
      testID={`${testIDPrefix}-progress`}
      role="slider"
      aria-label={t('ledger.videoProgress')}
      aria-valuemin={0}
      aria-valuemax={Math.floor(durationSec)}
      aria-valuenow={Math.floor(shown)}
      accessibilityActions={[{ name: 'increment' }, { name: 'decrement' }]}
      onAccessibilityAction={({ nativeEvent }) =>
        playback.skip(nativeEvent.actionName === 'increment' ? STEP_SEC : -STEP_SEC)
      }
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      onStartShouldSetResponder={() => isSeekable}
      onMoveShouldSetResponder={() => isSeekable}
      onResponderTerminationRequest={() => false}
      onResponderGrant={({ nativeEvent: { pageX, locationX } }) =>
        playback.startDrag({ pageX, left: pageX - locationX, width })
      }
      onResponderMove={({ nativeEvent }) => playback.moveDrag(nativeEvent.pageX)}
      onResponderRelease={({ nativeEvent }) => playback.endDrag(nativeEvent.pageX)}
      onResponderTerminate={() => playback.endDrag()}
      style={[styles.scrubber, inline && styles.alongEdge]}
    >
      <View
        testID={`${testIDPrefix}-track`}
        pointerEvents="none"
        style={[
          styles.track,
          inline && { height: dragSec === null ? 2 : 4 },
          !isSeekable && styles.dimmed,
        ]}
      >
        <View
          style={[styles.fill, { width: `${durationSec > 0 ? (shown / durationSec) * 100 : 0}%` }]}
        />
      </View>
    </View>
  );
}

/**
 * The touch area is 44 high around a track of 3, so that a finger can hit it.
 */
const styles = StyleSheet.create({
  scrubber: { flex: 1, height: 44, justifyContent: 'center', ...ownTouches },
  alongEdge: { justifyContent: 'flex-end' },
  track: {
    height: 3,
    borderRadius: 2,
    overflow: 'hidden',
    backgroundColor: 'rgba(255,255,255,0.35)',
  },
  dimmed: { opacity: 0.4 },
  fill: { height: '100%', backgroundColor: '#fff' },
});
