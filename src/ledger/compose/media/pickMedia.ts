/*
 * Lets the user pick pictures or a video and adds them to the composer's draft. Picking takes a
 * while, so the result goes through `change`, which works on the draft of that moment and does
 * nothing unless the composer is idle. Whether there is room is therefore asked again inside it.
 */
import { LEDGER_VIDEO_MAX_DURATION_SEC, LEDGER_VIDEO_MAX_SIZE_MB } from '@tavrin/shared-domain';

import { t, type TextKey } from '@/i18n';
import { imagePicker, type PickedVideo } from '@/platform/imagePicker';

import type { Composer } from '../createComposer';
import { canAddImages, canAddVideo, MAX_IMAGES } from '../draft/draft';

/** What keeps a video out of a post. One that tells neither length nor size is let in. */
export function findVideoFault({ durationMs = 0, sizeBytes = 0 }: PickedVideo): TextKey | null {
  if (durationMs > LEDGER_VIDEO_MAX_DURATION_SEC * 1000) return 'ledger.composeVideoTooLong';
  if (sizeBytes > LEDGER_VIDEO_MAX_SIZE_MB * 1024 * 1024) return 'ledger.composeVideoTooLarge';
  return null;
}

export async function pickImages({ drafts, change }: Composer) {
  // With 7 pictures in the draft, 2 more can be picked; the `slice` below keeps to 9 even if
  // others have been added meanwhile.
  const limit = MAX_IMAGES - drafts.getSnapshot().images.length;
  const picked = await imagePicker.pickPictures({ quality: 0.5, limit });
  const images = picked.map(({ uri, width, height, mimeType }) => ({
    uri,
    width,
    height,
    mimeType,
  }));
  change((draft) =>
    canAddImages(draft)
      ? { ...draft, images: [...draft.images, ...images].slice(0, MAX_IMAGES) }
      : draft,
  );
}

export async function pickVideo({ change, showToast }: Composer) {
  const picked = await imagePicker.pickVideo();
  if (!picked) return;
  const fault = findVideoFault(picked);
  if (fault) return showToast(t(fault));
  const { uri, fileName = 'video.mp4', mimeType, durationMs, sizeBytes } = picked;
  // An unknown length stays undefined instead of becoming NaN; 1500 ms become 2 seconds.
  const durationSec = durationMs && Math.round(durationMs / 1000);
  const video = { isPosted: false, uri, fileName, mimeType, durationSec, sizeBytes } as const;
  change((draft) => (canAddVideo(draft) ? { ...draft, video } : draft));
}
