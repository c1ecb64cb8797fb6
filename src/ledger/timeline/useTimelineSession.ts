import { useLoaded } from '@/loading/useLoaded';
import { type AccountOwner, authStore, useAccountOwner } from '@/session';

/** For whom the timeline is shown. */
export type TimelineSession = AccountOwner & {
  userId: string;
  /** Names what this person keeps on this device. */
  storageId: string;
};

async function readTimelineSession(owner: AccountOwner): Promise<TimelineSession> {
  const user = await authStore.getAuthUser();
  if (!user) throw new Error('Nobody is signed in');
  return { ...owner, userId: user.id, storageId: user.publicId || user.id };
}

/** Loads again with each renewed token: menus and pictures do nothing for the old one. */
export function useTimelineSession() {
  const { owner, isCurrent } = useAccountOwner();
  const session = useLoaded(readTimelineSession, [owner]);
  return { session, isCurrent };
}
