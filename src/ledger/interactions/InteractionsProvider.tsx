import { createContext, type PropsWithChildren, useContext, useMemo } from 'react';

import { getServerEnvironmentSnapshot, isCurrentServerEnvironment } from '@/environment';
import * as requests from '@/services/api/ledgerReactions';
import type { LedgerTargetKind } from '@/services/api/ledgerReactions';
import { useAccountOwner } from '@/session';

import { createInteractions, type Interactions, type Viewer } from './createInteractions';

type Target = { id: string; kind: LedgerTargetKind; isOpen: boolean };

/** Keeps the likes and comments of a screen while their rows come and go with the scrolling. */
function createMemory(viewer: Viewer) {
  const kept = new Map<string, Interactions>();
  return (target: Target) => {
    const key = `${target.kind}:${target.id}:${target.isOpen}`;
    const interactions = kept.get(key) ?? createInteractions(target, viewer, requests);
    kept.set(key, interactions);
    return interactions;
  };
}

type Memory = {
  interactionsOf: ReturnType<typeof createMemory>;
  /** Moves when all of them are to be read again. */
  edition: number;
};

const MemoryContext = createContext<Memory | null>(null);

/** Null while nobody is known to be signed in. */
export const useInteractionsMemory = () => useContext(MemoryContext);

type Props = PropsWithChildren<{
  /** Another number says that the posts were loaded anew: their likes and comments follow. */
  edition?: number;
}>;

/** Stands once around a screen that shows `LedgerPostInteractions`. */
export function InteractionsProvider({ edition = 0, children }: Props) {
  const { owner, isCurrent } = useAccountOwner();
  const interactionsOf = useMemo(
    () =>
      owner &&
      createMemory({
        owner,
        isCurrent,
        getEnvironment: getServerEnvironmentSnapshot,
        isCurrentEnvironment: isCurrentServerEnvironment,
      }),
    [owner, isCurrent],
  );
  const memory = useMemo(
    () => interactionsOf && { interactionsOf, edition },
    [interactionsOf, edition],
  );
  return <MemoryContext value={memory}>{children}</MemoryContext>;
}
