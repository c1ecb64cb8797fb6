import type { LedgerLink, LedgerPostChanges, LedgerPostDraft } from '@/services/api/ledger';
import type { PostVisibility } from '@/services/api/types';

import type { Draft } from '../draft/draft';

export type UploadedVideo = { url: string; thumbUrl: string; durationSec?: number };

export type PostContent = {
  draft: Draft;
  visibility: PostVisibility;
  /** The addresses of all pictures on the server. */
  images: string[];
  /** A new video, if one was picked. */
  video: UploadedVideo | null;
  link: LedgerLink | null;
};

/** What new and edited posts have in common. */
const basics = ({ draft, visibility, images }: PostContent) => ({
  text: draft.text.trim(),
  images,
  visibility,
});

const entityOf = ({ draft: { entity } }: PostContent) =>
  entity && ({ kind: entity.kind, id: entity.id } as NonNullable<LedgerPostDraft['entity']>);

/** A new post leaves out what it doesn't have. */
export const newPostBody = (content: PostContent): LedgerPostDraft => ({
  ...basics(content),
  videoUrl: content.video?.url,
  videoThumbUrl: content.video?.thumbUrl,
  videoDurationSec: content.video?.durationSec || undefined,
  link: content.link ?? undefined,
  entity: entityOf(content) ?? undefined,
});

/** An edit names everything: what is null is taken away. */
export function changesBody(content: PostContent, expectedVersion: number): LedgerPostChanges {
  const { draft, video } = content;
  const kept = draft.video?.isPosted ? draft.video : null;
  return {
    ...basics(content),
    expectedVersion,
    videoId: kept?.id ?? null,
    videoProof: null,
    videoUrl: video?.url ?? kept?.url ?? null,
    videoThumbUrl: video?.thumbUrl ?? kept?.thumbUrl ?? null,
    videoDurationSec: (video?.durationSec || kept?.durationSec) ?? null,
    link: content.link,
    entity: entityOf(content),
  };
}
