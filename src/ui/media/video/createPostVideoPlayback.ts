import type { Foreground } from '@/platform/foreground';
import type { VideoPlayer, VideoStatus } from '@/platform/videoPlayer';
import { createStore } from '@/store/createStore';

import { validDuration } from '../formatDuration';

/** A position limited to the length of the video. */
export const clampTime = (seconds: number, max: number) =>
  Number.isFinite(seconds) ? Math.min(max, Math.max(0, seconds)) : 0;

type Options = {
  foreground: Foreground;
  durationSec?: number | null;
  hasFailed: boolean;
  /** The owner's word on every action but a retry. */
  canPlay: () => boolean;
};

/**
 * Plays a video on a player that belongs to somebody else. What the person wants (`wantsPlay`) is
 * kept apart from what the player does (`isPlaying`), so a player that starts by itself is stopped.
 */
export function createPostVideoPlayback({ foreground, durationSec, hasFailed, canPlay }: Options) {
  const state = createStore({
    wantsPlay: true,
    isPlaying: false,
    /** Stays until the owner mounts the view afresh. */
    isDisabled: hasFailed,
    isClosed: false,
    hasEnded: false,
    status: 'idle' as VideoStatus,
    positionSec: 0,
    durationSec: validDuration(durationSec),
    /** Where a finger holds the scrubber. */
    dragSec: null as number | null,
    isMuted: false,
  });
  type State = ReturnType<typeof state.getSnapshot>;
  const get = state.getSnapshot;
  const update = (changes: Partial<State>) => state.set({ ...get(), ...changes });

  let player: VideoPlayer | null = null;
  let isClosing = false;
  let drag: { left: number; width: number; resumes: boolean } | null = null;

  const isUsable = () =>
    canPlay() && !get().isDisabled && !isClosing && foreground.getSnapshot() && player !== null;

  function pause() {
    if (drag) drag.resumes = false;
    player?.pause();
    update({ wantsPlay: false, isPlaying: false });
  }

  function playIfReady() {
    if (isUsable() && get().wantsPlay && !drag && get().status === 'readyToPlay') player?.play();
  }

  function seekTo(seconds: number) {
    if (player) player.currentTime = seconds;
    update({ positionSec: seconds, hasEnded: false });
  }

  function restartIfEnded() {
    const end = validDuration(player?.duration) || get().durationSec;
    if (get().hasEnded || (end > 0 && (player?.currentTime ?? 0) >= end)) seekTo(0);
  }

  function learnDuration(seconds: number | undefined) {
    if (validDuration(seconds)) update({ durationSec: validDuration(seconds) });
  }

  function fail() {
    update({ isDisabled: true });
    pause();
  }

  function followStatus(status: VideoStatus) {
    update({ status });
    learnDuration(player?.duration);
    if (status === 'error') fail();
    else if (status === 'readyToPlay') playIfReady();
  }

  const timeAt = (pageX: number) => {
    const { durationSec: length } = get();
    return drag ? clampTime(((pageX - drag.left) / drag.width) * length, length) : 0;
  };

  return {
    getSnapshot: get,
    subscribe: state.subscribe,
    pause,
    fail,

    /** Takes over a player; the function that it gives leaves the player as it was, but paused. */
    attach(attached: VideoPlayer) {
      player = attached;
      const earlierInterval = attached.timeUpdateEventInterval;
      attached.loop = false;
      attached.timeUpdateEventInterval = 0.25;

      const subscriptions = [
        attached.addListener('sourceLoad', ({ duration }) => learnDuration(duration)),
        attached.addListener('statusChange', ({ status }) => followStatus(status)),
        attached.addListener('timeUpdate', ({ currentTime }) => {
          update({ positionSec: currentTime });
          learnDuration(attached.duration);
        }),
        attached.addListener('playToEnd', () => {
          pause();
          update({ hasEnded: true, positionSec: attached.currentTime });
        }),
        attached.addListener('playingChange', ({ isPlaying }) => {
          const isWanted = isUsable() && get().wantsPlay && !drag;
          if (isPlaying && !isWanted) attached.pause();
          update({ isPlaying: isPlaying && isWanted });
        }),
      ];
      const stopWatching = foreground.subscribe((isForeground) => {
        if (!isForeground) pause(); // coming back, people press play themselves
      });

      update({
        isPlaying: attached.playing,
        positionSec: attached.currentTime,
        isMuted: attached.muted,
      });
      if (get().isDisabled || !foreground.getSnapshot()) pause();
      else if (get().wantsPlay && attached.status !== 'error') restartIfEnded();
      followStatus(attached.status);

      return () => {
        player = null;
        const steps = [
          ...subscriptions.map((subscription) => () => subscription.remove()),
          stopWatching,
          () => attached.pause(),
          () => {
            attached.timeUpdateEventInterval = earlierInterval;
          },
        ];
        for (const step of steps) {
          try {
            step();
          } catch {
            // The owner may have freed the player already; the other steps still matter.
          }
        }
      };
    },

    toggle() {
      if (!isUsable() || drag) return;
      if (get().wantsPlay) {
        pause();
        return;
      }
      restartIfEnded();
      update({ wantsPlay: true });
      playIfReady();
    },

    toggleMuted() {
      if (!player || !canPlay() || isClosing || !foreground.getSnapshot()) return;
      player.muted = !player.muted;
      update({ isMuted: player.muted });
    },

    /** Ends playback for good; the view is about to go. */
    close() {
      isClosing = true;
      pause();
      update({ isClosed: true });
    },

    /** Hands over to another presentation. False when the owner forbids it. */
    leaveForFullscreen() {
      if (!canPlay()) return false;
      isClosing = true;
      pause();
      return true;
    },

    isSeekable: () => get().durationSec > 0 && !get().isDisabled,

    startDrag({ pageX, left, width }: { pageX: number; left: number; width: number }) {
      if (!isUsable() || get().durationSec <= 0 || width <= 0 || !player) return;
      drag = { left, width, resumes: player.playing };
      player.pause(); // the wish to play stays
      update({ dragSec: timeAt(pageX) });
    },

    moveDrag(pageX: number) {
      if (drag) update({ dragSec: timeAt(pageX) });
    },

    /** Without a position the system took the finger away: nothing is sought. */
    endDrag(pageX?: number) {
      if (!drag) return;
      const { resumes } = drag;
      if (pageX !== undefined && canPlay() && !get().isDisabled && !isClosing) {
        seekTo(timeAt(pageX));
      }
      drag = null;
      update({
        dragSec: null,
        wantsPlay: resumes && foreground.getSnapshot() && !get().isDisabled && !isClosing,
      });
      playIfReady();
    },

    /** For screen readers, which can't drag. */
    skip(seconds: number) {
      const { durationSec: length } = get();
      if (!isUsable() || drag || length <= 0 || !player) return;
      seekTo(clampTime(player.currentTime + seconds, length));
    },
  };
}

export type PostVideoPlayback = ReturnType<typeof createPostVideoPlayback>;
