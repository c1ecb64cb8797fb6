/*
 * Draws a video with its controls, either inside a tile or in a modal of its own. The owner's
 * player is attached to a playback object made once per mount; presses go to that object, and its
 * snapshots come back as the state everything here is drawn from. Only the first frame and the
 * late spinner are tracked apart from it. Closing runs the same way: the playback becomes closed,
 * the surface goes, and then the owner is told.
 */
import { useEffect, useLayoutEffect, useState, useSyncExternalStore } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTranslation } from '@/i18n';
import { foreground } from '@/platform/foreground';
import { type VideoPlayer, VideoSurface } from '@/platform/videoPlayer';

import AdaptiveModal from '../AdaptiveModal';
import { AppText } from '../AppText';
import { MaterialIcons } from '../iconGlyphs';
import { Image } from '../Image';
import { Spinner } from '../Spinner';
import { minTouchTarget } from '../touchTarget';
import { formatDuration } from './formatDuration';
import { createPostVideoPlayback } from './video/createPostVideoPlayback';
import { Scrubber } from './video/Scrubber';

/**
 * In a tile, a wait of 300 ms shows no spinner at all, and one of 800 ms shows it for the last
 * 300.
 */
const INLINE_SPINNER_AFTER_MS = 500;

type Props = {
  player: VideoPlayer;
  /**
   * Covers the video until its first frame and again after a failure. Without one the cover is
   * plain dark grey.
   */
  thumbnailUrl?: string | null;
  /**
   * Handed to the playback on mount only; a later value doesn't reach it from here.
   */
  durationSec?: number | null;
  /** Called once the view has closed itself. */
  onClose?: () => void;
  /**
   * Without it the retry button only pauses the playback.
   */
  onRetry?: () => void;
  /**
   * Counts at mount and also when it turns true later. Turning false again doesn't undo the
   * failure, hence the new key.
   */
  loadError?: boolean;
  testIDPrefix?: string;
  /** Plays inside a tile in place of the whole screen. */
  inline?: boolean;
  /**
   * Matters only together with `inline`: the tile then has the shape 4:3 in place of a fixed
   * height of 200.
   */
  immersive?: boolean;
  onFullscreen?: () => void;
  /**
   * May be a new function on each render; the playback reaches the newest one through `latest`.
   */
  canPlay?: () => boolean;
};

const always = () => true;

/** A playback view around a player that its owner made. After a failure, mount it with a new key. */
export default function PostVideoFullscreen({
  player,
  thumbnailUrl,
  durationSec,
  onClose,
  onRetry,
  loadError = false,
  testIDPrefix: prefix = 'post-video-fullscreen',
  inline = false,
  immersive = false,
  onFullscreen,
  canPlay = always,
}: Props) {
  const { t } = useTranslation();
  const screenInsets = useSafeAreaInsets();
  // A tile doesn't touch the edges of the screen, so it takes no insets. On the whole screen, a
  // top inset of 47 puts the back button at 59.
  const insets = inline ? { top: 0, right: 0, bottom: 0, left: 0 } : screenInsets;

  // One object for the whole life of the view. The playback below is made once and would otherwise
  // keep the canPlay of the first render.
  const [latest] = useState({ canPlay });
  const [playback] = useState(() =>
    createPostVideoPlayback({
      foreground,
      durationSec,
      hasFailed: loadError || player.status === 'error',
      // Looks the function up at the time of the call; passing `latest.canPlay` itself would
      // freeze the first one.
      canPlay: () => latest.canPlay(),
    }),
  );
  // Both functions are passed without their object, so they must work without `this`. The snapshot
  // has to stay the same object until something changes, or React would render again and again.
  const state = useSyncExternalStore(playback.subscribe, playback.getSnapshot);
  const { isDisabled, isClosed, isPlaying, wantsPlay, isMuted } = state;
  // Nothing sets this back while the view is mounted, so a later stall shows the spinner over the
  // video and not the cover.
  const [hasFirstFrame, setHasFirstFrame] = useState(false);

  // Without a list of dependencies it runs after every commit. It stands before the attaching
  // effect, so canPlay is already up to date when a player is attached.
  useLayoutEffect(() => {
    Object.assign(latest, { canPlay });
  });
  // What attach returns is handed to React as the cleanup, for a change of player and for
  // unmounting.
  useLayoutEffect(() => playback.attach(player), [playback, player]);
  useEffect(() => {
    if (loadError) playback.fail();
  }, [playback, loadError]);
  // Runs after the commit in which the video surface was taken away, so the owner hears of the
  // closing only then.
  useEffect(() => {
    if (isClosed) onClose?.();
    // Only closing counts, not a new function.
    // eslint-disable-next-line react-hooks/exhaustive-deps
  }, [isClosed]);

  const isLoading = state.status === 'loading' || state.status === 'idle';
  // Ready isn't enough: until a first frame is drawn the viewer still waits. A failed or ended
  // video waits for nothing.
  const isWaiting = !isDisabled && !state.hasEnded && (!hasFirstFrame || isLoading);
  // While a wanted video still loads, the spinner stands alone. If the viewer paused during
  // loading, badge and spinner both show; after the end isWaiting is false, so the badge shows
  // even if wantsPlay still holds.
  const isPausedShown = !inline && !isPlaying && !isDisabled && (!wantsPlay || !isWaiting);
  // Shared by video and thumbnail, so the picture keeps its fit when the cover goes.
  const fit = inline ? 'cover' : 'contain';

  // Later siblings lie on top. The pressable surface fills the view, so the buttons have to come
  // after it to get their own taps, and the badge and spinner let touches through to it.
  const view = (
    <View
      style={inline ? [styles.inline, immersive ? styles.immersive : styles.flat] : styles.screen}
    >
      {!isClosed && (
        <VideoSurface
          testID={`${prefix}-view`}
          player={player}
          contentFit={fit}
          onFirstFrameRender={() => setHasFirstFrame(true)}
        />
      )}
      {(!hasFirstFrame || isDisabled) && (
        <View testID={`${prefix}-cover`} pointerEvents="none" style={styles.cover}>
          {thumbnailUrl ? (
            <Image
              testID={`${prefix}-thumbnail`}
              source={{ uri: thumbnailUrl }}
              contentFit={fit}
              style={StyleSheet.absoluteFill}
            />
          ) : null}
        </View>
      )}
      <Pressable
        testID={`${prefix}-surface`}
        role="button"
        aria-label={t(wantsPlay ? 'ledger.videoPause' : 'ledger.videoPlay')}
        disabled={isDisabled}
        onPress={playback.toggle}
        style={StyleSheet.absoluteFill}
      />
      {isPausedShown && (
        <View pointerEvents="none" style={styles.centre}>
          <View testID={`${prefix}-paused`} style={styles.pausedBadge}>
            <View style={styles.triangle} />
          </View>
        </View>
      )}
      {isWaiting && (
        <View pointerEvents="none" style={[styles.spinner, { bottom: insets.bottom + 72 }]}>
          <LateSpinner afterMs={inline ? INLINE_SPINNER_AFTER_MS : 0} />
        </View>
      )}
      {isDisabled && (
        <View pointerEvents="box-none" style={styles.centre}>
          <View style={styles.failure}>
            <AppText role="alert" style={styles.text}>
              {t('ledger.videoPlaybackFailed')}
            </AppText>
            <Pressable
              role="button"
              onPress={() => {
                // Pausing comes first, as onRetry may make the owner replace this view under a new
                // key.
                playback.pause();
                onRetry?.();
              }}
              style={styles.button}
            >
              <AppText style={styles.text}>{t('common.retry')}</AppText>
            </Pressable>
          </View>
        </View>
      )}
      {!inline && (
        <Pressable
          role="button"
          onPress={playback.close}
          style={[styles.button, styles.back, { top: insets.top + 12, left: insets.left + 16 }]}
        >
          <AppText style={styles.text}>{t('common.back')}</AppText>
        </Pressable>
      )}
      {inline && (
        <Pressable
          role="button"
          aria-label={t('ledger.videoFullscreen')}
          onPress={() => {
            // The owner is asked for the whole screen only if the playback agrees to leave.
            if (playback.leaveForFullscreen()) onFullscreen?.();
          }}
          style={[styles.round, styles.inlineRound, { left: 8 }]}
        >
          <MaterialIcons
            testID={`${prefix}-fullscreen-icon`}
            name="fullscreen"
            size={24}
            color="#fff"
          />
        </Pressable>
      )}
      <Pressable
        role="button"
        aria-label={t(isMuted ? 'ledger.videoUnmute' : 'ledger.videoMute')}
        onPress={playback.toggleMuted}
        style={[
          styles.round,
          { right: insets.right + 8 },
          inline ? styles.inlineRound : [styles.screenRound, { top: insets.top + 8 }],
        ]}
      >
        <MaterialIcons
          testID={`${prefix}-mute-icon`}
          name={isMuted ? 'volume-off' : 'volume-up'}
          size={24}
          color="#fff"
        />
      </Pressable>
      <View
        pointerEvents="box-none"
        style={[
          styles.controls,
          !inline && {
            bottom: insets.bottom + 12,
            left: insets.left + 24,
            right: insets.right + 24,
          },
        ]}
      >
        {!inline && (
          <AppText style={styles.time}>
            {formatDuration(state.dragSec ?? state.positionSec)}
          </AppText>
        )}
        <Scrubber testIDPrefix={prefix} playback={playback} state={state} inline={inline} />
        {!inline && (
          <AppText style={[styles.time, styles.total]}>{formatDuration(state.durationSec)}</AppText>
        )}
      </View>
    </View>
  );

  // Stands below all hooks, which have to run in the same order in both forms.
  if (inline) return view;
  return (
    <AdaptiveModal
      visible
      statusBarTranslucent={false}
      navigationBarTranslucent={false}
      animationType="fade"
      presentationStyle="fullScreen"
      onRequestClose={playback.close}
      aria-label={t('ledger.videoFullscreen')}
    >
      {view}
    </AdaptiveModal>
  );
}

/** Short waits inside a list would only flicker. */
function LateSpinner({ afterMs }: { afterMs: number }) {
  const { t } = useTranslation();
  // Mounted only during a wait, so each wait counts from zero. With 0 ms the spinner is there in
  // the first render, and the timer then changes nothing.
  const [isDue, setIsDue] = useState(afterMs === 0);
  useEffect(() => {
    const timer = setTimeout(() => setIsDue(true), afterMs);
    // A wait that ends early takes its timer with it.
    return () => clearTimeout(timer);
  }, [afterMs]);
  return isDue ? <Spinner color="#fff" aria-label={t('ledger.videoLoading')} /> : null;
}

/**
 * The triangle is a box without a size of its own: its white left border, 19 wide, narrows between
 * two clear borders of 12, which makes it 24 high.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: '#000' },
  inline: { overflow: 'hidden', backgroundColor: '#000' },
  flat: { height: 200, borderRadius: 8 },
  immersive: { aspectRatio: 4 / 3, borderRadius: 16 },
  cover: { ...StyleSheet.absoluteFill, backgroundColor: '#222' },
  centre: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  pausedBadge: {
    width: 64,
    height: 64,
    borderRadius: 32,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0,0,0,0.55)',
  },
  triangle: {
    marginLeft: 5,
    borderTopWidth: 12,
    borderBottomWidth: 12,
    borderLeftWidth: 19,
    borderTopColor: 'transparent',
    borderBottomColor: 'transparent',
    borderLeftColor: '#fff',
  },
  spinner: { position: 'absolute', left: 0, right: 0, alignItems: 'center' },
  failure: { padding: 24, gap: 16, borderRadius: 12, backgroundColor: 'rgba(0,0,0,0.8)' },
  text: { color: '#fff', fontSize: 16, textAlign: 'center' },
  button: {
    minHeight: minTouchTarget(),
    minWidth: 64,
    paddingHorizontal: 16,
    paddingVertical: 12,
    borderRadius: 22,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0,0,0,0.65)',
  },
  back: { position: 'absolute' },
  round: {
    position: 'absolute',
    width: 48,
    height: 48,
    borderRadius: 24,
    alignItems: 'center',
    justifyContent: 'center',
  },
  inlineRound: { bottom: 44, backgroundColor: 'rgba(0,0,0,0.22)' },
  screenRound: { backgroundColor: 'rgba(0,0,0,0.65)' },
  controls: {
    position: 'absolute',
    bottom: 0,
    left: 0,
    right: 0,
    flexDirection: 'row',
    alignItems: 'center',
  },
  time: { width: 40, color: '#fff', fontSize: 12 },
  total: { textAlign: 'right' },
});
