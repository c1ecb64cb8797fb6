/*
 * Stands in for the phone's player and foreground in tests. Playing, pausing, finishing, reporting
 * and showing run the listeners before they return, so a test can check the outcome on its next
 * line without waiting.
 */
import type { VideoEvents, VideoPlayer, VideoStatus } from '@/platform/videoPlayer';

/** A player for tests: it plays when told to, and reports as the phone's does. */
export function createFakeVideoPlayer({ duration = 60 } = {}) {
  const listeners = new Map<string, Set<(event: unknown) => void>>();
  function emit<Event extends keyof VideoEvents>(event: Event, payload?: unknown) {
    listeners.get(event)?.forEach((listener) => listener(payload));
  }
  const setPlaying = (isPlaying: boolean) => {
    // Stops the event from repeating: a listener that pauses during `playingChange` causes one
    // nested event, and pausing again causes none.
    if (player.playing === isPlaying) return;
    player.playing = isPlaying;
    emit('playingChange', { isPlaying });
  };
  const player = {
    status: 'readyToPlay' as VideoStatus,
    playing: false as boolean,
    duration,
    currentTime: 0,
    muted: false,
    loop: false,
    playbackRate: 1,
    staysActiveInBackground: true,
    timeUpdateEventInterval: 0,
    videoTrack: null,
    play: () => setPlaying(true),
    pause: () => setPlaying(false),
    // Resolves without touching status, position or length.
    replaceAsync: async (_url: string) => {},
    addListener<Event extends keyof VideoEvents>(event: Event, listener: VideoEvents[Event]) {
      const added = listener as (payload: unknown) => void;
      listeners.set(event, (listeners.get(event) ?? new Set()).add(added));
      return { remove: () => void listeners.get(event)?.delete(added) };
    },
  } satisfies VideoPlayer;
  // Ends like a video played through: the position reaches the length, playing stops, and only
  // then `playToEnd` is sent.
  const finish = () => {
    player.currentTime = duration;
    setPlaying(false);
    emit('playToEnd');
  };
  const report = (status: VideoStatus) => {
    // Set before the event, so a listener that reads the player sees the same status.
    player.status = status;
    emit('statusChange', { status });
  };
  return { player, finish, report };
}

export function createFakeForeground() {
  const listeners = new Set<(isForeground: boolean) => void>();
  let isShown = true;
  return {
    foreground: {
      getSnapshot: () => isShown,
      subscribe(listener: (isForeground: boolean) => void) {
        listeners.add(listener);
        return () => void listeners.delete(listener);
      },
    },
    show(next: boolean) {
      // Listeners that ask `getSnapshot` must already see the new value.
      isShown = next;
      listeners.forEach((listener) => listener(next));
    },
  };
}
