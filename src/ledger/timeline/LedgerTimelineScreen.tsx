import { useState } from 'react';

import { Timeline } from './Timeline';
import { TimelineFailure } from './TimelineFailure';
import { TimelineLoading } from './TimelineLoading';
import { useTimelineSession } from './useTimelineSession';

type Props = {
  /** Moves when posts were shown elsewhere, where they may have been liked. */
  postVisits: number;
};

/** What the viewer and their friends posted, did and saved. */
export function LedgerTimelineScreen({ postVisits }: Props) {
  const { session, isCurrent } = useTimelineSession();
  const [isPostsOnly, setPostsOnly] = useState(false);

  if (session.phase === 'loading') return <TimelineLoading />;
  if (session.phase === 'failed') return <TimelineFailure onRetry={session.refresh} />;
  return (
    <Timeline
      key={`${session.data.revision} ${session.data.token}`}
      session={session.data}
      isCurrent={isCurrent}
      isPostsOnly={isPostsOnly}
      onPostsOnly={setPostsOnly}
      postVisits={postVisits}
    />
  );
}
