/*
 * Draws one video across the viewport, with its controls, a spinner, a retry button, a note about
 * a failed rotation and a way to close it. The component decides nothing about playing: it makes
 * one playback object, starts it in a layout effect while `isOpen`, and draws from its snapshots.
 * Presses go back to that object's methods, whose changes arrive as the next snapshot.
 */
import { useLayoutEffect, useState, useSyncExternalStore } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTranslation } from '@/i18n';
import { foreground } from '@/platform/foreground';
import { lockScreen } from '@/platform/screenOrientation';
import { useVideoPlayer, VideoSurface } from '@/platform/videoPlayer';

import { AppText } from '../../AppText';
import { Spinner } from '../../Spinner';
import { createFullscreenPlayback } from './createFullscreenPlayback';
import type { FullscreenVideoRequest } from './createFullscreenVideoStore';
import { createOrientationQueue } from './createOrientationQueue';
import { isCurrentFullscreenVideoRequest } from './fullscreenVideoStore';
import { placeControls } from './placeControls';
import { VideoControls } from './VideoControls';

/**
 * Made outside the component, so that one video's turn back and the next one's turn go through the
 * same queue instead of racing each other.
 */
const turnScreen = createOrientationQueue(lockScreen); // one screen, one queue

type Props = {
  request: FullscreenVideoRequest;
  /** It stops as soon as it isn't, though it may still be in sight. */
  isOpen: boolean;
  /**
   * Reaches the playback as `closeRequest`; the close button goes through `playback.close` and
   * doesn't call this directly.
   */
  onClose: () => void;
};

/** Plays one opened video; the next one gets a new instance. */
export default function FullscreenVideo({ request, isOpen, onClose }: Props) {
  const { t } = useTranslation();
  const insets = useSafeAreaInsets();
  const player = useVideoPlayer(request.playlistUrl);
  // The initialiser runs once, so the playback keeps the request and the `onClose` of the first
  // drawing. Another request given to the same instance wouldn't reach it.
  const [playback] = useState(() =>
    createFullscreenPlayback({
      player,
      playlistUrl: request.playlistUrl,
      durationSec: request.durationSec,
      // Asked anew at each call, so that a press on a video that is still in sight but no longer
      // the current one can be ignored.
      isCurrentRequest: () => isCurrentFullscreenVideoRequest(request),
      closeRequest: onClose,
      turnScreen,
      foreground,
    }),
  );
  // The phone frees the player in an effect's clean-up; this one's comes before it.
  useLayoutEffect(() => (isOpen ? playback.start() : undefined), [playback, isOpen]);
  const state = useSyncExternalStore(playback.subscribe, playback.getSnapshot);
  // Zero until the first layout. A turn of the screen brings another layout, and the controls are
  // placed again for the new proportions.
  const [viewport, setViewport] = useState({ width: 0, height: 0 });

  const prefix = request.testIDPrefix || 'fullscreen-video';
  // `idle` counts as loading too, so that the spinner is there before the player has begun.
  const isLoading = state.status === 'loading' || state.status === 'idle';
  // Later children lie above earlier ones. The surface that shows and hides the controls covers
  // the video, and all other buttons must come after it to be reached. The spinner and the
  // rotation note let touches through, and `box-none` does so for the space around the retry
  // button and the controls, so a press beside them still meets the surface. The close button is
  // last and doesn't depend on `areControlsVisible`.
  return (
    <View
      testID={`${prefix}-viewport`}
      style={styles.viewport}
      onLayout={({ nativeEvent }) => setViewport(nativeEvent.layout)}
    >
      <VideoSurface testID={`${prefix}-video`} player={player} contentFit="contain" />
      <Pressable
        testID={`${prefix}-surface`}
        role="button"
        aria-label={t(state.areControlsVisible ? 'media.hideControls' : 'media.showControls')}
        onPress={playback.toggleControls}
        style={StyleSheet.absoluteFill}
      />
      {isLoading && (
        <View pointerEvents="none" style={styles.loading}>
          <Spinner testID={`${prefix}-loading`} color="#fff" />
        </View>
      )}
      {state.status === 'error' && (
        <View pointerEvents="box-none" style={styles.failure}>
          <Pressable
            testID={`${prefix}-retry`}
            role="button"
            onPress={playback.retry}
            style={styles.retry}
          >
            <AppText style={styles.text}>
              {t('media.videoLoadFailed')} · {t('common.retry')}
            </AppText>
          </Pressable>
        </View>
      )}
      {state.hasRotationFailed && (
        <View pointerEvents="none" style={[styles.rotationError, { top: insets.top + 54 }]}>
          <AppText testID={`${prefix}-rotation-error`} role="alert" style={styles.text}>
            {t('media.rotationFailed')}
          </AppText>
        </View>
      )}
      {state.areControlsVisible && (
        <View
          testID={`${prefix}-controls-position`}
          pointerEvents="box-none"
          style={[
            styles.controls,
            {
              left: insets.left + 16,
              right: insets.right + 16,
              bottom: placeControls({
                viewport,
                pictureSize: state.pictureSize,
                bottomInset: insets.bottom,
              }),
            },
          ]}
        >
          <VideoControls testIDPrefix={prefix} playback={playback} state={state} />
        </View>
      )}
      <Pressable
        testID={`${prefix}-close`}
        role="button"
        aria-label={t('media.close')}
        hitSlop={12}
        onPress={playback.close}
        style={[styles.close, { top: insets.top + 8, right: insets.right + 16 }]}
      >
        <AppText style={styles.closeMark}>✕</AppText>
      </Pressable>
    </View>
  );
}

/**
 * The close button starts 8 below the top inset and is 36 high, so it ends at 44; the rotation
 * note starts at 54 and stays clear of it.
 */
const styles = StyleSheet.create({
  viewport: { flex: 1, backgroundColor: '#000' },
  text: { color: '#fff' },
  loading: { position: 'absolute', top: '48%', left: 0, right: 0, alignItems: 'center' },
  failure: { position: 'absolute', top: '45%', left: 0, right: 0, alignItems: 'center' },
  retry: { padding: 14, borderRadius: 8, backgroundColor: 'rgba(0,0,0,0.7)' },
  rotationError: { position: 'absolute', left: 0, right: 0, alignItems: 'center' },
  controls: { position: 'absolute', alignItems: 'center' },
  close: {
    position: 'absolute',
    width: 36,
    height: 36,
    borderRadius: 18,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0,0,0,0.5)',
  },
  closeMark: { color: '#fff', fontSize: 16 },
});
