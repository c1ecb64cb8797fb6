import { createStore } from '@/store/createStore';

export type FullscreenVideoRequest = {
  /** Begins every testID of the player while it shows this video. */
  readonly testIDPrefix: string;
  readonly playlistUrl: string;
  readonly thumbnailUrl?: string | null;
  readonly durationSec?: number | null;
  /** Tells one opening from the next, also of the same video. */
  readonly sessionId: number;
};

export type VideoToOpen = Omit<FullscreenVideoRequest, 'sessionId'>;

/** Names the place where the app stands now; null where no video may open. */
type VideoScope = () => string | null;

/** The one slot for the video that covers the app. What is opened belongs to the place it was opened in. */
export function createFullscreenVideoStore() {
  const slot = createStore<FullscreenVideoRequest | null>(null);
  let scope: VideoScope | null = null;
  let openedIn: string | null = null;
  let opened = 0;

  function closeFullscreenVideo(receipt?: FullscreenVideoRequest) {
    if (receipt && receipt !== slot.getSnapshot()) return;
    openedIn = null;
    slot.set(null);
  }

  return {
    getFullscreenVideoRequest: slot.getSnapshot,
    subscribe: slot.subscribe,

    /** The player's part: until it registers, nothing opens. Gives back what ends it. */
    registerFullscreenVideoScope(registered: VideoScope) {
      scope = registered;
      return () => {
        if (scope !== registered) return;
        scope = null;
        closeFullscreenVideo();
      };
    },

    /** The receipt closes this video and no later one. Null: it could not open. */
    openFullscreenVideo(video: VideoToOpen): FullscreenVideoRequest | null {
      const place = scope?.() ?? null;
      if (place === null) return null;
      openedIn = place;
      opened += 1;
      const request = { ...video, sessionId: opened };
      slot.set(request);
      return request;
    },

    /** Without a receipt, whatever is open. */
    closeFullscreenVideo,

    isCurrentFullscreenVideoRequest: (request: FullscreenVideoRequest) =>
      request === slot.getSnapshot() && openedIn !== null && scope?.() === openedIn,
  };
}

export type FullscreenVideoStore = ReturnType<typeof createFullscreenVideoStore>;
