import { useLoaded } from '@/loading/useLoaded';
import { answered } from '@/services/api/answered';
import { getLedgerSettings } from '@/services/api/ledger';
import type { CardVisibility, PostVisibility } from '@/services/api/types';

const visibilities = new Map<CardVisibility, PostVisibility>([
  ['ALL', 'PUBLIC'],
  ['SELF', 'PRIVATE'],
]);

async function readDefault(): Promise<PostVisibility> {
  const { feedCard } = await answered(getLedgerSettings());
  return visibilities.get(feedCard) ?? 'FRIENDS';
}

/** Who sees a new post unless its author chooses: those who see the author's posts anyway. */
export function useDefaultVisibility(isWanted: boolean): PostVisibility {
  const loaded = useLoaded(async () => (isWanted ? readDefault() : 'FRIENDS'), [isWanted]);
  return loaded.phase === 'ready' ? loaded.data : 'FRIENDS';
}
