import { useMemo } from 'react';

import { useLoaded } from '@/loading/useLoaded';

import { friendRemarks } from '.';

/** What the viewer calls their friends, by user id. It comes before the name that a friend chose. */
export function useFriendRemarks(): ReadonlyMap<string, string> {
  const answer = useLoaded(friendRemarks, [], { onFocus: true });
  const remarks = answer.phase === 'ready' ? answer.data : undefined;
  return useMemo(() => new Map(remarks), [remarks]);
}
