import { useLoaded } from '@/loading/useLoaded';
import { useSettled } from '@/loading/useSettled';
import { groupApi } from '@/services/api/groups';
import { listOf } from '@/services/api/listOf';
import type { GroupCandidate } from '@/services/api/types';

const REST_MS = 250;

/** People who may be asked into a group. What was found last stays while somebody types. */
export function useCandidates(search: string, isWanted: boolean): GroupCandidate[] {
  const wanted = useSettled(search, REST_MS);
  const found = useLoaded(
    async () => (isWanted ? listOf(groupApi.candidates(wanted)) : []),
    [wanted, isWanted],
    { keepsFormer: true },
  );
  return found.phase === 'ready' ? found.data : [];
}
