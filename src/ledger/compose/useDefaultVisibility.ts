import { useLoaded } from '@/loading/useLoaded';
import { answered } from '@/services/api/answered';
import { getLedgerSettings } from '@/services/api/ledger';
import type { CardVisibility, PostVisibility } from '@/services/api/types';
import type { AccountOwner } from '@/session';

const visibilities = new Map<CardVisibility, PostVisibility>([
  ['ALL', 'PUBLIC'],
  ['SELF', 'PRIVATE'],
]);

async function readDefault(owner: AccountOwner): Promise<PostVisibility> {
  // With the owner's token: a refusal must not sign out whoever is writing.
  const { feedCard } = await answered(getLedgerSettings(owner));
  return visibilities.get(feedCard) ?? 'FRIENDS';
}

/** Who sees a new post unless its author chooses: those who see the author's posts anyway. */
export function useDefaultVisibility(isWanted: boolean): PostVisibility {
  const loaded = useLoaded(
    async (owner) => (isWanted ? readDefault(owner) : 'FRIENDS'),
    [isWanted],
  );
  return loaded.phase === 'ready' ? loaded.data : 'FRIENDS';
}
