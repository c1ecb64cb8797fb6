import { useState } from 'react';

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

const widestFirst: PostVisibility[] = ['PUBLIC', 'FRIENDS', 'PRIVATE'];
const isWider = (one: PostVisibility, other: PostVisibility) =>
  widestFirst.indexOf(one) < widestFirst.indexOf(other);

type Options = {
  isWanted: boolean;
  /** From then on nobody else may get to see the post because the settings come late. */
  isBegun: boolean;
};

/** Who sees a new post unless its author chooses: those who see the author's posts anyway. */
export function useDefaultVisibility({ isWanted, isBegun }: Options): PostVisibility {
  const [shown, setShown] = useState<PostVisibility>('FRIENDS');
  const loaded = useLoaded(
    async (owner) => (isWanted ? readDefault(owner) : 'FRIENDS'),
    [isWanted],
  );
  const usual = loaded.phase === 'ready' ? loaded.data : shown;
  const next = isBegun && isWider(usual, shown) ? shown : usual;
  if (next !== shown) setShown(next);
  return next;
}
