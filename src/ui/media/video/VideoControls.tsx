/*
 * Draws the row of controls under a full screen video: play or pause, the time with its bar, the
 * speed and the rotation. It keeps no state of its own. What it shows comes from the snapshot in
 * `state`, and each press calls a method of `playback`.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { Path } from 'react-native-svg';

import { useTranslation } from '@/i18n';

import { AppText } from '../../AppText';
import { IconSvg } from '../../IconSvg';
import { touchTargetFrame } from '../../touchTarget';
import { formatDuration } from '../formatDuration';
import type { FullscreenPlayback } from './createFullscreenPlayback';
import { ProgressBar } from './ProgressBar';

/**
 * Two bars 4 wide and 16 high, from 6 to 18 across, so they sit around the middle of the 24 by 24
 * view box.
 */
const PAUSE_BARS = 'M6 4h4v16H6z M14 4h4v16h-4z';
/**
 * Runs down the left side from 3 to 21 and points right, to 21 across at half height.
 */
const PLAY_TRIANGLE = 'M6 3v18l15-9z';

type Props = {
  testIDPrefix: string;
  playback: FullscreenPlayback;
  /**
   * Handed in by the parent, so that the controls and the rest of the screen are drawn from one
   * and the same snapshot.
   */
  state: ReturnType<FullscreenPlayback['getSnapshot']>;
};

export function VideoControls({ testIDPrefix: prefix, playback, state }: Props) {
  const { t } = useTranslation();
  const { isPlaying, currentTimeSec, durationSec, speed, isLandscape } = state;
  // The play button's label and icon name what a press will do, while the speed button shows the
  // speed that holds now. `holdBar` tells the playback about the finger, so that the controls
  // don't hide under it. The methods are passed on detached, so they mustn't rely on `this`.
  return (
    <View testID={`${prefix}-controls`} style={styles.bar}>
      <Pressable
        testID={`${prefix}-playpause`}
        role="button"
        aria-label={t(isPlaying ? 'media.pause' : 'media.play')}
        onPress={playback.togglePlay}
        style={styles.button}
      >
        <IconSvg width={22} height={22} viewBox="0 0 24 24">
          <Path d={isPlaying ? PAUSE_BARS : PLAY_TRIANGLE} fill="#fff" />
        </IconSvg>
      </Pressable>
      <View style={styles.progress}>
        <AppText style={styles.time}>
          {formatDuration(currentTimeSec)} / {formatDuration(durationSec)}
        </AppText>
        <ProgressBar
          testID={`${prefix}-progress`}
          duration={durationSec}
          currentTime={currentTimeSec}
          onSeek={playback.seek}
          onHold={playback.holdBar}
        />
      </View>
      <Pressable
        testID={`${prefix}-speed`}
        role="button"
        aria-label={t('media.speed', { speed })}
        onPress={playback.cycleSpeed}
        style={styles.button}
      >
        <AppText style={styles.speed}>{speed}×</AppText>
      </Pressable>
      <Pressable
        testID={`${prefix}-orientation`}
        role="button"
        aria-label={t('media.rotate')}
        onPress={playback.toggleOrientation}
        style={[styles.button, styles.divided]}
      >
        <AppText style={styles.rotate}>{isLandscape ? '⤡' : '⤢'}</AppText>
      </Pressable>
    </View>
  );
}

/**
 * `tabular-nums` gives all digits one width, which keeps the time from jittering as it counts.
 * `minWidth: 0` lets the progress part shrink between the buttons.
 */
const styles = StyleSheet.create({
  bar: {
    width: '100%',
    maxWidth: 560,
    flexDirection: 'row',
    alignItems: 'center',
    borderRadius: 28,
    paddingHorizontal: 6,
    paddingVertical: 4,
    backgroundColor: 'rgba(35,35,35,0.95)',
  },
  button: { ...touchTargetFrame(), alignItems: 'center', justifyContent: 'center' },
  divided: { borderLeftWidth: StyleSheet.hairlineWidth, borderLeftColor: '#555' },
  progress: { flex: 1, minWidth: 0, height: 44, paddingHorizontal: 6, justifyContent: 'center' },
  time: { color: '#B8B8B8', fontSize: 11, fontVariant: ['tabular-nums'] },
  speed: { color: '#fff', fontSize: 12, fontWeight: '600' },
  rotate: { color: '#fff', fontSize: 18 },
});
