/*
 * Passes the package's player through under the app's own narrower type, and shows it in a view
 * without controls. The hook returns the native object itself, so setters and listeners act on it
 * directly.
 */
import {
  type VideoPlayer as NativePlayer,
  useVideoPlayer as useNativePlayer,
  VideoView,
} from 'expo-video';
import { StyleSheet, View } from 'react-native';

import type { UseVideoPlayer, VideoPlayer, VideoSurface as Surface } from './types';

export type { VideoEvents, VideoPlayer, VideoStatus } from './types';

export const useVideoPlayer: UseVideoPlayer = (url) => useNativePlayer(url) as VideoPlayer;

/**
 * The outer view keeps touches from the video through `pointerEvents`, and hides it from Android's
 * screen reader through `importantForAccessibility`.
 */
export const VideoSurface: Surface = ({ player, contentFit, testID, onFirstFrameRender }) => (
  <View
    testID={testID}
    pointerEvents="none"
    importantForAccessibility="no-hide-descendants"
    style={StyleSheet.absoluteFill}
  >
    <VideoView
      player={player as NativePlayer} // every player comes from the hook above
      contentFit={contentFit}
      nativeControls={false}
      fullscreenOptions={{ enable: false }}
      onFirstFrameRender={onFirstFrameRender}
      style={StyleSheet.absoluteFill}
    />
  </View>
);
