import { isWalletAddress } from '@tavrin/shared-domain';

import { useLoaded } from '@/loading/useLoaded';
import { accepted } from '@/services/api/accepted';
import { lookupAddressOwner } from '@/services/api/transactions';

import type { RecipientInfo } from './recipientRules';

export type AddressLookup =
  /** "none": there is no address yet to look up. */
  { phase: 'none' | 'looking' | 'failed'; info: null } | { phase: 'found'; info: RecipientInfo };

async function findOwner(address: string): Promise<RecipientInfo> {
  if (!isWalletAddress(address)) return { address }; // half-typed
  const found = await accepted(lookupAddressOwner(address));
  return { address, owner: found?.owner }; // nobody known owns it: that is an answer, too
}

/** Whom the recipient's address belongs to. What it gives always speaks of the present text. */
export function useAddressLookup(recipient: string) {
  const answer = useLoaded(() => findOwner(recipient), [recipient]);

  const phaseOf = (): AddressLookup => {
    if (!isWalletAddress(recipient)) return { phase: 'none', info: null };
    if (answer.phase === 'loading') return { phase: 'looking', info: null };
    return answer.phase === 'failed'
      ? { phase: 'failed', info: null }
      : { phase: 'found', info: answer.data };
  };
  return { lookup: phaseOf(), lookAgain: answer.refresh };
}
