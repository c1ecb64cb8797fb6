import { useLoaded } from '@/loading/useLoaded';
import { useSettled } from '@/loading/useSettled';
import { groupApi } from '@/services/api/groups';
import { listOf } from '@/services/api/listOf';
import type { GroupCandidate } from '@/services/api/types';

const REST_MS = 250;

type Remarks = ReadonlyMap<string, string>;

/** The server doesn't look at the names that the viewer has given to people. */
async function findCandidates(search: string, remarks: Remarks): Promise<GroupCandidate[]> {
  const found = await listOf(groupApi.candidates(search));
  const query = search.trim().toLowerCase();
  const known = new Set(found.map(({ id }) => id));
  const isMissing = (id: string) =>
    !known.has(id) && remarks.get(id)?.toLowerCase().includes(query);
  if (!query || ![...remarks.keys()].some(isMissing)) return found;
  const everybody = await listOf(groupApi.candidates(''));
  return [...found, ...everybody.filter(({ id }) => isMissing(id))];
}

/** People who may be asked into a group. What was found last stays while somebody types. */
export function useCandidates(
  search: string,
  { isWanted, remarks }: { isWanted: boolean; remarks: Remarks },
): GroupCandidate[] {
  const wanted = useSettled(search, REST_MS);
  const people = useLoaded(
    async () => (isWanted ? findCandidates(wanted, remarks) : []),
    [wanted, isWanted, remarks],
    { keepsFormer: true },
  );
  return people.phase === 'ready' ? people.data : [];
}
