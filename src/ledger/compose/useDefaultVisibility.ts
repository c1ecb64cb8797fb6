import { useLoaded } from '@/loading/useLoaded';
import { getLedgerSettings } from '@/services/api';
import type { CardVisibility, PostVisibility } from '@/services/api/types';

import { answered } from '../records/succeeded';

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
