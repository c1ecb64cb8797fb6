import { createStore } from '@/store/createStore';

import type { PostVideo } from '../PostVideoPlayer';
import type {
  FullscreenVideoRequest,
  FullscreenVideoStore,
  VideoToOpen,
} from '../video/createFullscreenVideoStore';

/** One entry of a list whose pictures or video can be opened. */
export type PreviewMediaSource = {
  /** Unique within the list. */
  key: string;
  /** Must change with the media: it alone tells whether an entry is still the same. */
  version: string;
  images: readonly string[];
  video?: PostVideo | null;
};

export type PreviewInput = {
  /** Names the route and the view on it. */
  routeKey: string;
  sources: readonly PreviewMediaSource[];
};

type PicturePreview = { readonly images: string[]; readonly index: number };

/**
 * Opens the media of a list, and closes them as soon as their entry changes or goes. A tap finds what
 * it opens by the key of its entry, so that no row is drawn again when others change.
 */
export function createMediaPreview({
  openFullscreenVideo,
  closeFullscreenVideo,
}: Pick<FullscreenVideoStore, 'openFullscreenVideo' | 'closeFullscreenVideo'>) {
  const pictures = createStore<PicturePreview | null>(null);
  let drawn: PreviewInput = { routeKey: '', sources: [] };
  let opened: PreviewMediaSource | null = null;
  let video: FullscreenVideoRequest | null = null;

  const find = (key?: string) => drawn.sources.find((source) => source.key === key);

  function close() {
    if (video) closeFullscreenVideo(video);
    video = null;
    opened = null;
    pictures.set(null);
  }

  return {
    getSnapshot: pictures.getSnapshot,
    subscribe: pictures.subscribe,
    close,

    /** To be called after each drawing: closes what no longer belongs to it. */
    follow(next: PreviewInput) {
      const isSameView = next.routeKey === drawn.routeKey;
      drawn = next;
      if (opened && !(isSameView && find(opened.key)?.version === opened.version)) close();
    },

    bind: (key: string) => ({
      openImage(index: number) {
        const source = find(key);
        if (!source || !(index in source.images)) return;
        opened = source;
        pictures.set({ images: [...source.images], index });
      },

      openVideo(wanted: VideoToOpen) {
        const source = find(key);
        const offered = source?.video;
        const isOffered =
          offered?.status === 'READY' &&
          Boolean(offered.playlistUrl?.trim()) &&
          offered.playlistUrl === wanted.playlistUrl;
        if (!source || !isOffered) return;
        opened = source;
        video = openFullscreenVideo(wanted);
      },
    }),
  };
}
