import { createContext, type PropsWithChildren, useContext, useMemo, useState } from 'react';

import * as requests from '@/services/api/ledgerReactions';
import type { LedgerTargetKind } from '@/services/api/ledgerReactions';

import { createInteractions, type Interactions } from './createInteractions';

type Target = { id: string; kind: LedgerTargetKind; isOpen: boolean };

/** Keeps the likes and comments of a screen while their rows come and go with the scrolling. */
function createMemory() {
  const kept = new Map<string, Interactions>();
  return (target: Target) => {
    const key = `${target.kind}:${target.id}:${target.isOpen}`;
    const interactions = kept.get(key) ?? createInteractions(target, requests);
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

export function useInteractionsMemory() {
  const memory = useContext(MemoryContext);
  if (!memory) throw new Error('LedgerPostInteractions needs an InteractionsProvider');
  return memory;
}

type Props = PropsWithChildren<{
  /** Another number says that the posts were loaded anew: their likes and comments follow. */
  edition?: number;
}>;

/** Stands once around a screen that shows `LedgerPostInteractions`. */
export function InteractionsProvider({ edition = 0, children }: Props) {
  const [interactionsOf] = useState(createMemory);
  const memory = useMemo(() => ({ interactionsOf, edition }), [interactionsOf, edition]);
  return <MemoryContext value={memory}>{children}</MemoryContext>;
}
