/*
 * Runs one fullscreen session on a video player and mirrors the player in a store that views can
 * read. Changes to that store go through `update`, which also decides when the controls hide. Of
 * the actions, only `holdBar` works before `start`, since the others check `isRunning`. Toggling
 * play, retrying and turning the screen also need the app in the foreground, while closing,
 * seeking and changing the speed need only a current request.
 */
import type { Foreground } from '@/platform/foreground';
import type { VideoPlayer } from '@/platform/videoPlayer';
import { createStore } from '@/store/createStore';

import { validDuration } from '../formatDuration';
import type { TurnScreen } from './createOrientationQueue';

const CONTROLS_HIDE_AFTER_MS = 3000;
const END_TOLERANCE_SEC = 0.1;
const SPEEDS = [1, 1.5, 2];

type Dependencies = {
  player: VideoPlayer;
  playlistUrl: string;
  /** The length to show until the player knows better. */
  durationSec?: number | null;
  /** Whether the video still belongs to where the app stands. Nothing acts once it doesn't. */
  isCurrentRequest: () => boolean;
  closeRequest: () => void;
  turnScreen: TurnScreen;
  foreground: Foreground;
};

/** What the fullscreen player does with one opened video, from `start` until the function it gives. */
export function createFullscreenPlayback({
  player,
  playlistUrl,
  durationSec,
  isCurrentRequest,
  closeRequest,
  turnScreen,
  foreground,
}: Dependencies) {
  const state = createStore({
    isPlaying: false,
    currentTimeSec: 0,
    durationSec: validDuration(durationSec),
    status: player.status,
    pictureSize: player.videoTrack?.size ?? null,
    areControlsVisible: true,
    isSeeking: false,
    isLandscape: false,
    hasRotationFailed: false,
    speed: 1,
  });
  type State = ReturnType<typeof state.getSnapshot>;

  let isRunning = false;
  let hasEnded = false;
  // Whether a turn back to the default is owed. It is set before the landscape turn finishes, so
  // ending the video halfway still asks for the way back.
  let holdsLandscape = false;
  let rotation = 0; // the latest wish to turn the screen
  let hideTimer: ReturnType<typeof setTimeout> | undefined;

  const isCurrent = () => isRunning && isCurrentRequest();
  const isActive = () => isCurrent() && foreground.getSnapshot();

  const hidesByItself = (now: State) => now.isPlaying && now.areControlsVisible && !now.isSeeking;

  // Skips the store when no value differs. The hide timer is touched only when `hidesByItself`
  // flips, so the position arriving every quarter of a second doesn't keep putting off the three
  // seconds.
  function update(changes: Partial<State>) {
    const before = state.getSnapshot();
    const after = { ...before, ...changes };
    if ((Object.keys(changes) as (keyof State)[]).every((key) => before[key] === after[key]))
      return;
    state.set(after);
    if (hidesByItself(before) === hidesByItself(after)) return;
    clearTimeout(hideTimer);
    if (!hidesByItself(after)) return;
    hideTimer = setTimeout(() => {
      if (isCurrent()) update({ areControlsVisible: false });
    }, CONTROLS_HIDE_AFTER_MS);
  }

  const readPlayer = () =>
    update({
      currentTimeSec: player.currentTime,
      durationSec: validDuration(player.duration) || validDuration(durationSec),
      pictureSize: player.videoTrack?.size ?? null,
    });

  function releaseLandscape() {
    // Outdates a landscape turn that still waits in the queue: its `isWanted` then gives false,
    // and a late failure changes nothing here.
    rotation += 1;
    if (!holdsLandscape) return;
    holdsLandscape = false;
    turnScreen('default').catch(() => {
      // Nobody is left to tell, and the next video asks again.
    });
  }

  function seekTo(seconds: number) {
    hasEnded = false;
    player.currentTime = seconds;
    update({ currentTimeSec: seconds });
  }

  return {
    getSnapshot: state.getSnapshot,
    subscribe: state.subscribe,

    start() {
      isRunning = true;
      player.staysActiveInBackground = false;
      player.timeUpdateEventInterval = 0.25;

      // Asks at the moment of the event, so one that arrives after the app moved on is dropped
      // even though the listener is still attached.
      const whileCurrent =
        <Args extends unknown[]>(act: (...args: Args) => void) =>
        (...args: Args) => {
          if (isCurrent()) act(...args);
        };
      const subscriptions = [
        player.addListener(
          'playingChange',
          whileCurrent(({ isPlaying }) => update({ isPlaying })),
        ),
        player.addListener('timeUpdate', whileCurrent(readPlayer)),
        player.addListener(
          'statusChange',
          whileCurrent(({ status }) => {
            update({ status });
            readPlayer();
          }),
        ),
        player.addListener(
          'playToEnd',
          whileCurrent(() => {
            hasEnded = true;
          }),
        ),
      ];
      const stopWatching = foreground.subscribe(
        whileCurrent((isForeground: boolean) => {
          if (isForeground) return; // coming back, people press play themselves
          player.pause();
          releaseLandscape();
          update({ isLandscape: false });
        }),
      );

      // Listeners hear only later changes, so what the player already does is copied once.
      update({ isPlaying: player.playing, status: player.status });
      readPlayer();
      if (isActive()) player.play();
      else player.pause();

      return () => {
        // Goes first, so a retry or a turn still awaited finds `isCurrent` false and leaves the
        // player and the store alone.
        isRunning = false;
        clearTimeout(hideTimer);
        stopWatching();
        subscriptions.forEach((subscription) => subscription.remove());
        releaseLandscape();
        player.pause();
      };
    },

    close() {
      if (isCurrent()) closeRequest();
    },

    async retry() {
      if (!isActive()) return;
      update({ status: 'loading' });
      try {
        await player.replaceAsync(playlistUrl);
        // The session may have ended or the app may have left the foreground during the await, so
        // the check is repeated.
        if (isActive()) player.play();
      } catch {
        if (isCurrent()) update({ status: 'error' });
      }
    },

    togglePlay() {
      if (!isActive()) return;
      update({ areControlsVisible: true });
      if (player.playing) {
        player.pause();
        return;
      }
      const end = validDuration(player.duration) || validDuration(durationSec);
      // With a length of 60, a position of 59.95 passes 59.9 and playback restarts at 0. Without a
      // length above 0, only `hasEnded` can tell.
      const isAtEnd = end > 0 && player.currentTime >= end - END_TOLERANCE_SEC;
      if (hasEnded || isAtEnd) seekTo(0);
      player.play();
    },

    cycleSpeed() {
      if (!isCurrent()) return;
      // Goes 1, 1.5, 2 and back: after 2 the index is 3, past the list, and `??` gives 1.
      const speed = SPEEDS[SPEEDS.indexOf(state.getSnapshot().speed) + 1] ?? 1;
      player.playbackRate = speed;
      update({ speed, areControlsVisible: true });
    },

    async toggleOrientation() {
      if (!isActive()) return;
      const isLandscape = !state.getSnapshot().isLandscape;
      rotation += 1;
      const mine = rotation;
      // Asked when the queue gets to this turn. Two quick taps make `rotation` 1 and then 2, so a
      // landscape turn that hasn't begun is skipped and the turn back runs.
      const isWanted = () => mine === rotation && isActive();
      holdsLandscape = isLandscape;
      update({ isLandscape, areControlsVisible: true, hasRotationFailed: false });
      try {
        // The way back is never skipped: the app would stay on its side after the video closed.
        await (isLandscape ? turnScreen('landscape', isWanted) : turnScreen('default'));
      } catch {
        if (mine !== rotation || !isCurrent()) return;
        holdsLandscape = !isLandscape; // a screen that didn't turn back is asked again at the end
        // Both kinds of failure end as not landscape, so the next tap asks for landscape.
        update({ isLandscape: false, hasRotationFailed: true });
      }
    },

    toggleControls() {
      if (isCurrent()) update({ areControlsVisible: !state.getSnapshot().areControlsVisible });
    },

    seek(seconds: number) {
      if (isCurrent()) seekTo(seconds);
    },

    /** The controls stay as long as a finger holds the bar. */
    holdBar: (isSeeking: boolean) => update({ isSeeking }),
  };
}

export type FullscreenPlayback = ReturnType<typeof createFullscreenPlayback>;
