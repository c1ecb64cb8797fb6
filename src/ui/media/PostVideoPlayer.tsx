/*
 * Chooses what stands in a post for its video: a placeholder while it can't be played, a player in
 * the tile if the owner brings one, or else a thumbnail to tap. The checks run in that order, so a
 * video that isn't ready never reaches a player. A tap on the thumbnail goes to the owner's
 * handler if there is one, otherwise to the app's shared fullscreen store.
 */
import { lazy, Suspense } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { useTranslation } from '@/i18n';
import type { VideoPlayer } from '@/platform/videoPlayer';

import { AppText } from '../AppText';
import { Image } from '../Image';
import { Spinner } from '../Spinner';
import { formatDuration } from './formatDuration';
import { MEDIA_MAX_WIDTH } from './frames';
import type { VideoToOpen } from './video/createFullscreenVideoStore';
import { openFullscreenVideo } from './video/fullscreenVideoStore';

/**
 * Loaded when a tile first plays in place; thumbnails and placeholders do without it.
 */
const PostVideoFullscreen = lazy(() => import('./PostVideoFullscreen'));

export type PostVideo = {
  /**
   * Only "READY" can be played and only "PROCESSING" shows a spinner. Any other value, null
   * included, reads as failed.
   */
  status?: string | null;
  playlistUrl?: string | null;
  thumbnailUrl?: string | null;
  durationSec?: number | null;
};

/** For an owner that plays the video in place, with a player of its own. */
type InlinePlayback = {
  /** A new key starts the view afresh. */
  key: string;
  player: VideoPlayer;
  onRetry: () => void;
  /**
   * Asked by the playback each time through the newest render, so it needn't be a stable function.
   */
  canPlay: () => boolean;
  loadError: boolean;
};

type Props = {
  video: PostVideo;
  testIDPrefix: string;
  placeholderColor: string;
  /**
   * Takes the tap before onPlay does, and also turns inline playback off: with both given, the
   * thumbnail is drawn.
   */
  onOpen?: (video: VideoToOpen) => void;
  /**
   * Gets no request, so the owner has to know which video is meant. With inline playback it is
   * called for leaving to the whole screen and for closing.
   */
  onPlay?: () => void;
  inlinePlayback?: InlinePlayback;
  immersive?: boolean;
};

/** Stands for the video of a post; a tap plays it. */
export function PostVideoPlayer({
  video,
  testIDPrefix,
  placeholderColor,
  onOpen,
  onPlay,
  inlinePlayback,
  immersive = false,
}: Props) {
  const { t } = useTranslation();
  const { status, playlistUrl, thumbnailUrl, durationSec } = video;

  // A ready video still needs an address: one of spaces only is trimmed to nothing and ends here
  // as failed.
  if (status !== 'READY' || !playlistUrl?.trim()) {
    const isProcessing = status === 'PROCESSING';
    return (
      <View
        testID={`${testIDPrefix}-placeholder`}
        style={[styles.placeholder, { backgroundColor: placeholderColor }]}
      >
        {isProcessing && <Spinner aria-hidden />}
        <AppText style={styles.placeholderText}>
          {t(isProcessing ? 'ledger.videoProcessing' : 'ledger.videoFailed')}
        </AppText>
      </View>
    );
  }

  if (inlinePlayback && !onOpen) {
    // The key is taken out because React wants it given by itself and not spread with the other
    // props.
    const { key, ...playback } = inlinePlayback;
    return (
      <Suspense fallback={null}>
        <PostVideoFullscreen
          key={key}
          {...playback}
          inline
          immersive={immersive}
          thumbnailUrl={thumbnailUrl}
          durationSec={durationSec}
          testIDPrefix={`${testIDPrefix}-inline`}
          onFullscreen={onPlay}
          onClose={onPlay}
        />
      </Suspense>
    );
  }

  // Exactly one of the three ways is taken, the owner's handlers first.
  const open = () => {
    const request = { testIDPrefix, playlistUrl, thumbnailUrl, durationSec };
    if (onOpen) onOpen(request);
    else if (onPlay) onPlay();
    else openFullscreenVideo(request);
  };
  // A duration of 0 or null draws no label, so an unknown length doesn't appear as a time.
  return (
    <Pressable
      testID={`${testIDPrefix}-thumb`}
      role="button"
      aria-label={t('media.play')}
      onPress={open}
      style={({ pressed }) => [styles.tile, pressed && styles.pressed]}
    >
      <View style={[styles.frame, { backgroundColor: placeholderColor }]}>
        {thumbnailUrl ? (
          <Image
            source={{ uri: thumbnailUrl }}
            contentFit="cover"
            style={StyleSheet.absoluteFill}
          />
        ) : null}
        <View testID={`${testIDPrefix}-play-badge`} style={styles.badge}>
          <AppText style={styles.badgeMark}>▶</AppText>
        </View>
        {durationSec ? (
          <AppText style={styles.duration}>{formatDuration(durationSec)}</AppText>
        ) : null}
      </View>
    </Pressable>
  );
}

/**
 * The frame has the same height of 200 as the flat inline player, so a row keeps its height when
 * one takes the other's place.
 */
const styles = StyleSheet.create({
  placeholder: {
    width: '100%',
    maxWidth: MEDIA_MAX_WIDTH,
    height: 180,
    borderRadius: 8,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
  },
  placeholderText: { color: '#888' },
  tile: { width: '100%', maxWidth: MEDIA_MAX_WIDTH },
  pressed: { opacity: 0.9 },
  frame: {
    height: 200,
    borderRadius: 8,
    overflow: 'hidden',
    alignItems: 'center',
    justifyContent: 'center',
  },
  badge: {
    width: 48,
    height: 48,
    borderRadius: 24,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0,0,0,0.5)',
  },
  badgeMark: { color: '#fff', fontSize: 20 },
  duration: {
    position: 'absolute',
    right: 8,
    bottom: 8,
    paddingHorizontal: 6,
    paddingVertical: 2,
    borderRadius: 4,
    overflow: 'hidden',
    color: '#fff',
    fontSize: 12,
    backgroundColor: 'rgba(0,0,0,0.6)',
  },
});
