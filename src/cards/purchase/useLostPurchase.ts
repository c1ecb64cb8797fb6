import { useState } from 'react';

import { usePolling } from '@/loading/usePolling';

import type { PurchaseOutcome } from './purchaseOutcome';
import { findLostPurchase, type LostPurchase } from './sendPurchase';

/** Follows a purchase that got no answer, by what the wallet's history says of it. */
export function useLostPurchase(tokenAddress: string, onEnd: (outcome: PurchaseOutcome) => void) {
  const [lost, setLost] = useState<LostPurchase>();
  const { answer } = usePolling(
    () => (lost ? findLostPurchase(tokenAddress, lost) : null),
    [lost, tokenAddress],
    {
      isOver: (found) => found !== null && found.status !== 'pending',
      onEnd(found) {
        if (!lost || !found) return;
        setLost(undefined);
        onEnd(
          found.status === 'confirmed'
            ? { kind: 'bought', purchase: lost.purchase }
            : { kind: 'refused', message: found.failureMessage },
        );
      },
    },
  );
  // Null: the server has no such purchase, so somebody may try again.
  return { isInDoubt: lost !== undefined && answer !== null, follow: setLost };
}
