import type { ServerEnvironmentSnapshot } from '@/environment';
import type { AccountOwner, SessionSnapshot } from '@/session';
import { createStore } from '@/store/createStore';

import type {
  FullscreenVideoRequest,
  FullscreenVideoStore,
  VideoToOpen,
} from '../video/createFullscreenVideoStore';
import type { DrawnSources, PreviewEntry } from './drawSources';

/** What a tap was bound to, and what it opened stays bound to. */
type Ticket = {
  readonly entry: PreviewEntry | undefined;
  readonly scope: DrawnSources['scope'];
  readonly generation: number;
};

export type PicturePreview = Ticket & { readonly images: string[]; readonly index: number };

type Dependencies = Pick<FullscreenVideoStore, 'openFullscreenVideo' | 'closeFullscreenVideo'> & {
  getSessionSnapshot: () => SessionSnapshot;
  isCurrentAccountOwner: (owner: AccountOwner) => Promise<boolean>;
  isCurrentServerEnvironment: (environment: ServerEnvironmentSnapshot) => boolean;
};

/**
 * Opens the media of a list for the account, server, route and version they belong to, and closes
 * them as soon as one of these moves on or the screen loses its focus.
 */
export function createMediaPreview({
  getSessionSnapshot,
  isCurrentAccountOwner,
  isCurrentServerEnvironment,
  openFullscreenVideo,
  closeFullscreenVideo,
}: Dependencies) {
  type State = { generation: number; preview: PicturePreview | null };
  const state = createStore<State>({ generation: 0, preview: null });
  let isFocused = false;
  let drawn: DrawnSources | null = null;
  let video: (Ticket & { receipt: FullscreenVideoRequest }) | null = null;

  function isLive({ entry, scope, generation }: Ticket, shown = drawn) {
    if (!entry || !shown?.owner || !shown.environment || !isFocused) return false;
    const session = getSessionSnapshot();
    return (
      !session.pending &&
      !session.poisoned &&
      session.revision === shown.owner.revision &&
      generation === state.getSnapshot().generation &&
      scope === shown.scope &&
      entry === shown.entries.get(entry.source.key) &&
      isCurrentServerEnvironment(shown.environment)
    );
  }

  function closeVideo() {
    if (video) closeFullscreenVideo(video.receipt);
    video = null;
  }

  function invalidate() {
    closeVideo();
    state.set({ generation: state.getSnapshot().generation + 1, preview: null });
  }

  /** Whether the tap still counts, before and after a look at the stored session. */
  async function isAllowed(ticket: Ticket) {
    const owner = drawn?.owner;
    if (!owner || !isLive(ticket)) return false;
    const isCurrent = await isCurrentAccountOwner(owner).catch(() => false);
    return isCurrent && isLive(ticket);
  }

  return {
    getSnapshot: state.getSnapshot,
    subscribe: state.subscribe,
    invalidate,

    focus() {
      isFocused = true;
      // What was bound before the screen was left must not act now.
      state.set({ ...state.getSnapshot(), generation: state.getSnapshot().generation + 1 });
    },
    blur() {
      isFocused = false;
      invalidate();
    },

    /** To be called after each drawing: closes what no longer belongs to it. */
    follow(next: DrawnSources) {
      drawn = next;
      const { preview, generation } = state.getSnapshot();
      if (preview && !isLive(preview)) state.set({ generation, preview: null });
      if (video && !isLive(video)) closeVideo();
    },

    /** The open pictures, if they belong to what is being drawn. */
    previewIn(shown: DrawnSources) {
      const { preview } = state.getSnapshot();
      return preview && isLive(preview, shown) ? preview : null;
    },

    close(preview: PicturePreview | null) {
      if (preview && preview === state.getSnapshot().preview) invalidate();
    },

    async openImage(ticket: Ticket, index: number) {
      if (!(await isAllowed(ticket))) return;
      const images = [...(ticket.entry?.source.images ?? [])];
      if (!Number.isInteger(index) || index < 0 || index >= images.length) return;
      const { generation } = state.getSnapshot();
      state.set({ generation, preview: { ...ticket, images, index } });
    },

    async openVideo(ticket: Ticket, request: VideoToOpen) {
      const wanted = { ...request };
      if (!(await isAllowed(ticket))) return;
      const source = ticket.entry?.source.video;
      const isOffered =
        source?.status === 'READY' &&
        Boolean(source.playlistUrl?.trim()) &&
        source.playlistUrl === wanted.playlistUrl &&
        source.thumbnailUrl === wanted.thumbnailUrl &&
        source.durationSec === wanted.durationSec;
      if (!isOffered) return;
      const receipt = openFullscreenVideo(wanted);
      if (!receipt) return;
      // Opening told the store's listeners, who may have moved things on.
      if (isLive(ticket)) video = { ...ticket, receipt };
      else closeFullscreenVideo(receipt);
    },
  };
}
