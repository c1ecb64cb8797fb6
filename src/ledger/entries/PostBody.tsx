import type { LedgerPost } from '@/services/api/types';
import { useAppViewport } from '@/ui/AppWindow';
import type { useSourceMediaPreview } from '@/ui/media';
import { useTheme } from '@/ui/theme';

import { PostContent, type PostTestIDs } from '../posts/PostContent';
import { CARD_PADDING } from './EntryCard';

/** Binds the taps on pictures and videos to an entry. */
export type BindMedia = ReturnType<typeof useSourceMediaPreview>['bind'];

type Props = {
  post: LedgerPost;
  media: ReturnType<BindMedia>;
  testIDs: PostTestIDs;
  /** What a box around the post takes on either side. */
  inset?: number;
};

/** A post in an `EntryCard`, as wide as that leaves it. */
export function PostBody({ post, media, testIDs, inset = 0 }: Props) {
  const { colors } = useTheme();
  const viewport = useAppViewport();
  return (
    <PostContent
      post={post}
      testIDs={testIDs}
      width={Math.max(1, viewport.width - 2 * (CARD_PADDING + inset))}
      linkBackground={colors.surface}
      onOpenImage={media.openImage}
      onOpenVideo={media.openVideo}
    />
  );
}
