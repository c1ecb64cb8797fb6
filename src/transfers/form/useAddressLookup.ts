import { isWalletAddress } from '@tavrin/shared-domain';

import { useLoaded } from '@/loading/useLoaded';
import { useSettled } from '@/loading/useSettled';
import { accepted } from '@/services/api/accepted';
import { lookupAddressOwner } from '@/services/api/consumer';

import type { RecipientInfo } from './recipientRules';

export type AddressLookup =
  /** "none": there is no address yet to look up. */
  { phase: 'none' | 'looking' | 'failed'; info: null } | { phase: 'found'; info: RecipientInfo };

const TYPING_PAUSE_MS = 400;

async function findOwner(address: string): Promise<RecipientInfo> {
  if (!isWalletAddress(address)) return { address };
  const found = await accepted(lookupAddressOwner(address));
  return { address, owner: found?.owner }; // nobody known owns it: that is an answer, too
}

/** Whom the recipient's address belongs to. What it gives always speaks of the present text. */
export function useAddressLookup(recipient: string) {
  const address = useSettled(recipient, TYPING_PAUSE_MS);
  const answer = useLoaded(() => findOwner(address), [address]);

  const phaseOf = (): AddressLookup => {
    if (!isWalletAddress(recipient)) return { phase: 'none', info: null };
    if (address !== recipient || answer.phase === 'loading')
      return { phase: 'looking', info: null };
    return answer.phase === 'failed'
      ? { phase: 'failed', info: null }
      : { phase: 'found', info: answer.data };
  };
  return { lookup: phaseOf(), lookAgain: answer.refresh };
}
