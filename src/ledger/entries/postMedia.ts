import type { LedgerPost } from '@/services/api/types';
import type { PreviewMediaSource } from '@/ui/media';

/** The pictures and the video of a post, as they can be opened from the entry with this key. */
export const postMedia = (
  key: string,
  { id, version, images, video }: LedgerPost,
): PreviewMediaSource => ({
  key,
  version: JSON.stringify([id, version, images, video]),
  images: images ?? [],
  video,
});
