/*
 * Joins the timeline and the shared post through the route's parameters: readSharedTarget makes a
 * target of them, and closing the post overwrites them. The timeline is rendered with or without a
 * target, so it stays mounted under an open post.
 */
import { router } from 'expo-router';
import { useState } from 'react';

import { useTextParameters } from '@/platform/useTextParameters';

import { LedgerSharedPostOverlay } from '../sharedPost/LedgerSharedPostOverlay';
import { readSharedTarget } from '../sharedPost/readSharedTarget';
import { LedgerTimelineScreen } from './LedgerTimelineScreen';

/** The timeline, and over it the post that a link named. */
export function LedgerTab() {
  const parameters = useTextParameters<'/(tabs)/ledger'>();
  const [postVisits, setPostVisits] = useState(0);

  // Both steps are needed: the overlay takes its target from the route, so there is no local state
  // to close it with, and the higher count tells the timeline that a post was visited.
  function close() {
    router.setParams({ post: '', favorite: '', comments: '' });
    setPostVisits((count) => count + 1);
  }
  return (
    <>
      <LedgerTimelineScreen postVisits={postVisits} />
      <LedgerSharedPostOverlay
        target={readSharedTarget(parameters)}
        onClose={close}
        expandComments={parameters.comments === '1'}
      />
    </>
  );
}
