/*
 * Turns a draft into a post: it settles the link, uploads a new video and then the new pictures,
 * and hands the resulting addresses to sendPost. The steps run one after another, and an error in
 * one ends the whole run before anything is posted. The abort signal is checked between steps
 * until onSending; after that it is no longer looked at here. The author is asked for a token
 * before each upload, since a long run can outlive one.
 */
import { LEDGER_VIDEO_UPLOAD_MAX_MB } from '@tavrin/shared-domain';

import { t } from '@/i18n';
import { wordsOf } from '@/i18n/apiErrors';
import { temporaryFiles } from '@/platform/temporaryFiles';
import { accepted } from '@/services/api/accepted';
import { isOutcomeUnknown } from '@/services/api/apiError';
import type { UploadedFile } from '@/services/api/createUploads';
import type { LedgerLink } from '@/services/api/ledger';
import type { ApiEnvelope, PostVisibility } from '@/services/api/types';
import { uploadImage, uploadVideo } from '@/services/api/uploads';

import {
  type Draft,
  type DraftImage,
  type DraftVideo,
  findMissingCard,
  type LinkCard,
} from '../draft/draft';
import { readTypedLink } from '../draft/links';
import { compressForUpload } from '../media/compressForUpload';
import { prepareVideo } from '../media/videoPreparation';
import type { Author } from './createAuthor';
import type { PostContent, UploadedVideo } from './postBody';

export type Publishing = {
  visibility: PostVisibility;
  author: Author;
  sendPost: (content: PostContent) => Promise<void>;
  /**
   * Goes to the uploads too, so that it can end a running one and not just the next step.
   */
  signal: AbortSignal;
  previewLink: (url: string) => Promise<LedgerLink>;
  /** Tells of a card that was still missing. */
  onLink: (link: LinkCard) => void;
  /** Only videos take long enough to show it. */
  onProgress: (percent: number) => void;
  /** From here on nothing can be called back. */
  onSending: () => void;
};

/** Uploads what a draft holds, one thing after another, and then makes the post. */
export async function publishDraft(draft: Draft, publishing: Publishing) {
  const { visibility, signal } = publishing;
  const link = await findLink(draft, publishing);
  // Stays null for a video that is already posted; changesBody takes that one from the draft.
  const video =
    draft.video && !draft.video.isPosted ? await sendVideo(draft.video, publishing) : null;
  const images: string[] = [];
  // One at a time, which keeps the author's order. Posted pictures already have their address and
  // are not uploaded again.
  for (const image of draft.images) {
    images.push(image.isPosted ? image.uri : await sendImage(image, publishing));
  }
  // The last chance to stop. It has to come before onSending, which tells the caller that
  // cancelling is over.
  checkWanted(signal);
  publishing.onSending();
  await publishing.sendPost({ draft, visibility, images, video, link });
}

function checkWanted(signal: AbortSignal) {
  if (signal.aborted) throw new Error('upload aborted');
}

/** The card to send. A link that was typed a moment ago gets it only now. */
async function findLink(draft: Draft, { signal, previewLink, onLink }: Publishing) {
  // A draft with a card or an entity is not searched for links; an entity without a card sends no
  // link.
  if (draft.link || draft.entity) return draft.link?.preview ?? null;
  const { isOpen, text } = draft.linkField;
  const typed = isOpen ? readTypedLink(text) : null;
  // A link typed into the open field goes before one found in the text. Text left in a closed
  // field doesn't count.
  const url = typed ?? findMissingCard(draft);
  if (!url) return null;
  const preview = await previewLink(url).catch((error: Error) => {
    if (!typed) return null; // the text says where it leads
    if (isOutcomeUnknown(error)) throw error; // and says nothing about the link
    const reasons = [t('ledger.composeLinkInvalid'), wordsOf(error)];
    // Dropping empty parts avoids a dangling colon when there are no words for the error.
    throw new Error(reasons.filter(Boolean).join(': '));
  });
  checkWanted(signal);
  // A foundAs of null marks a typed link; otherwise it holds the address found in the text.
  if (preview) onLink({ preview, foundAs: typed ? null : url });
  return preview;
}

/**
 * Uploads a compressed copy and deletes that copy afterwards, whether the upload worked or not.
 */
async function sendImage(image: DraftImage, { author, signal }: Publishing) {
  checkWanted(signal);
  const { uri, mimeType } = await compressForUpload(image);
  const fileName = mimeType === 'image/png' ? 'post.png' : 'post.jpg';
  try {
    // Compressing takes time, so the signal is checked again. It happens inside the try, so an
    // aborted run deletes its copy as well.
    checkWanted(signal);
    const { token } = await author();
    return await uploaded(uploadImage({ uri, fileName, mimeType, mode: 'post', token, signal }));
  } finally {
    temporaryFiles.deleteFile(uri);
  }
}

/**
 * Prepares the video, uploads its still picture first and the video last, and returns both
 * addresses with the duration.
 */
async function sendVideo(
  video: Extract<DraftVideo, { isPosted: false }>,
  { author, signal, onProgress }: Publishing,
): Promise<UploadedVideo> {
  onProgress(0);
  const { videoUri, thumbUri, compressed } = await prepareVideo(video.uri, onProgress);
  const maxBytes = LEDGER_VIDEO_UPLOAD_MAX_MB * 1024 * 1024;
  // The size is that of the picked file, so it counts only if that file goes out uncompressed. An
  // unknown size is taken as 0 and passes.
  if (!compressed && (video.sizeBytes ?? 0) > maxBytes) {
    throw new Error(t('ledger.composeVideoUploadTooLarge', { limit: LEDGER_VIDEO_UPLOAD_MAX_MB }));
  }
  checkWanted(signal);
  const still = { uri: thumbUri, fileName: 'video-thumb.jpg', mode: 'post' as const, signal };
  const thumbUrl = await uploaded(uploadImage({ ...still, token: (await author()).token }));
  checkWanted(signal);
  onProgress(60);
  const { token } = await author();
  const url = await uploaded(
    uploadVideo({
      uri: videoUri,
      fileName: video.fileName,
      mimeType: compressed ? undefined : video.mimeType,
      token,
      signal,
      // The video upload fills the last 40 percent: when it is half done, 60 + 50 * 0.4 shows 80.
      onProgress: (percent) => onProgress(Math.round(60 + percent * 0.4)),
    }),
  );
  return { url, thumbUrl, durationSec: video.durationSec };
}

/**
 * Gives the address of an uploaded file. An accepted answer without one counts as a failure, so no
 * post is sent with an empty address.
 */
async function uploaded(answer: Promise<ApiEnvelope<UploadedFile>>) {
  const file = await accepted(answer);
  if (!file?.url) throw new Error(''); // nothing to say that people would understand
  return file.url;
}
