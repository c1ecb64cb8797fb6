/*
 * Combines three loads into the counts for the header. The list of groups depends on the answer
 * about capabilities, while friend requests load on their own. Whatever is still loading or has
 * failed counts as 0.
 */
import { useLoaded } from '@/loading/useLoaded';
import { accepted } from '@/services/api/accepted';
import { getChatFriendRequests } from '@/services/api/friends';
import { groupApi } from '@/services/api/groups';

/** How many people and groups wait for an answer, and whether there are groups at all. */
export function useNewcomers() {
  const requests = useLoaded(() => accepted(getChatFriendRequests('incoming')), [], {
    onFocus: true,
  });
  const offer = useLoaded(() => accepted(groupApi.capabilities()), [], { onFocus: true });
  const hasGroups = offer.phase === 'ready' && offer.data.enabled;
  // Until groups are known to be enabled this gives an empty list without asking the server. As
  // hasGroups is a dependency, the real list is loaded once it turns true.
  const groups = useLoaded(async () => (hasGroups ? accepted(groupApi.list()) : []), [hasGroups], {
    onFocus: true,
  });
  const invitations =
    groups.phase === 'ready'
      ? groups.data.filter(
          ({ membership, status, syncing }) =>
            membership === 'INVITED' && status === 'ACTIVE' && !syncing,
        )
      : [];
  return {
    hasGroups,
    friendRequests: requests.phase === 'ready' ? requests.data.length : 0,
    groupInvitations: invitations.length,
    reload: () => Promise.all([requests.reload(), offer.reload(), groups.reload()]),
  };
}
