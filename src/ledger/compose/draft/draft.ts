import type { LedgerLink } from '@/services/api/ledger';
import type { LedgerPost, PostVisibility } from '@/services/api/types';

import { type LedgerEntity, postEntity } from '../../records/postEntity';
import type { ComposeImage } from '../media/compressForUpload';
import { findLinks } from './links';

export const MAX_TEXT_LENGTH = 2000;
export const MAX_IMAGES = 9;

export type DraftImage = ComposeImage & {
  /** The post has it already: `uri` is its address on the server. */
  isPosted?: boolean;
};

export type DraftVideo =
  | {
      isPosted: false;
      uri: string;
      fileName: string;
      mimeType?: string;
      durationSec?: number;
      sizeBytes?: number;
    }
  | {
      isPosted: true;
      id: string | null;
      url: string | null;
      thumbUrl: string | null;
      durationSec: number | null;
    };

export type LinkCard = {
  preview: LedgerLink;
  /** The address in the text that it was made from; null when the link was attached by itself. */
  foundAs: string | null;
};

/** A post while it is written. It lives as long as its screen. */
export type Draft = {
  text: string;
  images: DraftImage[];
  video: DraftVideo | null;
  /** What somebody is picking. The phone copies it before it hands it over: a long video takes a while. */
  picking: 'images' | 'video' | null;
  link: LinkCard | null;
  /** The field for a link of its own, which keeps its text while it is closed. */
  linkField: { isOpen: boolean; text: string };
  /** The address whose card was taken away. */
  dismissedUrl: string | null;
  entity: LedgerEntity | null;
  /** Null until somebody chooses: then it is as wide as the author's Ledger. */
  visibility: PostVisibility | null;
};

export const emptyDraft: Draft = {
  text: '',
  images: [],
  video: null,
  picking: null,
  link: null,
  linkField: { isOpen: false, text: '' },
  dismissedUrl: null,
  entity: null,
  visibility: null,
};

export function draftOfPost(post: LedgerPost): Draft {
  const { videoId, videoUrl, linkUrl, visibility } = post;
  const entity = postEntity(post);
  return {
    ...emptyDraft,
    text: post.text ?? '',
    images: (post.images ?? []).map((uri) => ({ uri, isPosted: true })),
    video:
      videoId || videoUrl
        ? {
            isPosted: true,
            id: videoId ?? null,
            url: videoUrl ?? null,
            thumbUrl: post.videoThumbUrl ?? null,
            durationSec: post.videoDurationSec ?? null,
          }
        : null,
    link:
      linkUrl && !entity
        ? {
            preview: {
              url: linkUrl,
              title: post.linkTitle ?? '',
              description: post.linkDescription ?? '',
              imageUrl: post.linkImageUrl ?? null,
            },
            foundAs: null,
          }
        : null,
    entity,
    // Where it isn't known who sees the post, a new text alone lets nobody else see it.
    visibility: visibility === 'PUBLIC' || visibility === 'FRIENDS' ? visibility : 'PRIVATE',
  };
}

export const hasContent = ({ text, images, video, link, entity }: Draft) =>
  text.trim() !== '' || images.length > 0 || Boolean(video ?? link ?? entity);

export const canAddImages = ({ images, video }: Draft) => !video && images.length < MAX_IMAGES;
export const canAddVideo = ({ images, video }: Draft) => !video && images.length === 0;

export function withText(draft: Draft, text: string): Draft {
  const links = findLinks(text);
  const foundAs = draft.link?.foundAs;
  // Also while an address is being typed: its first letters may already have got a card.
  const isOutdated = foundAs && !links.includes(foundAs);
  return {
    ...draft,
    text,
    link: isOutdated ? null : draft.link,
    dismissedUrl: links.length > 0 ? draft.dismissedUrl : null,
  };
}

/** The address in the text that deserves a card. */
export function findMissingCard({ text, link, entity, dismissedUrl }: Draft): string | null {
  if (link || entity) return null;
  const [url = null] = findLinks(text);
  return url === dismissedUrl ? null : url;
}

/** Attaches a card made from the text, unless the draft has moved on since. */
export const withFoundLink = (draft: Draft, url: string, preview: LedgerLink): Draft =>
  findMissingCard(draft) === url ? { ...draft, link: { preview, foundAs: url } } : draft;

/** Attaches a link by itself, and is done with the field for it. */
export const withTypedLink = (draft: Draft, preview: LedgerLink): Draft => ({
  ...draft,
  link: { preview, foundAs: null },
  linkField: emptyDraft.linkField,
  dismissedUrl: null,
});

export const withoutLink = (draft: Draft): Draft => ({
  ...draft,
  link: null,
  dismissedUrl: draft.link && (draft.link.foundAs ?? draft.link.preview.url),
});
