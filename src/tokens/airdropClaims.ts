import type { MerchantAirdrop } from '@/services/api/types';
import { createSignal } from '@/store/createSignal';

/** How often a page asks what has become of a claim. */
export const CLAIM_POLL_MS = 2500;

const { notify, subscribe } = createSignal();
const takenIds = new Set<string>();

/** Tells the pages below that the server has taken a claim: they may still offer the same airdrop. */
export function announceClaim(inboxItemId: string) {
  takenIds.add(inboxItemId);
  notify();
}

/** Tells them that a claim has ended, well or not. */
export const announceEndOfClaim = notify;

export const onClaimElsewhere = subscribe;

/** Whether the server has taken a claim of this item; its lists call it "processing" for a while. */
export const isClaimTaken = (inboxItemId: string) => takenIds.has(inboxItemId);

export type ClaimState = 'expired' | 'claimed' | 'pending' | 'claimable' | 'unavailable';

/**
 * What an airdrop has for the user. `isClaiming`: they have pressed "Claim", and the server hasn't said
 * yet what came of it.
 */
export function claimStateOf(
  { myStatus, claimPending, inboxItemId }: MerchantAirdrop,
  isClaiming: boolean,
): ClaimState {
  if (myStatus === 'EXPIRED') return 'expired';
  if (myStatus === 'CLAIMED') return 'claimed';
  if (claimPending || isClaiming) return 'pending';
  return myStatus === 'CLAIMABLE' && inboxItemId ? 'claimable' : 'unavailable';
}

/** Nothing more will come of the last claim. After a failed one the user can claim again. */
export const hasClaimEnded = ({ myStatus, inboxClaimStatus }: MerchantAirdrop) =>
  myStatus === 'CLAIMED' || myStatus === 'EXPIRED' || inboxClaimStatus === 'FAILED';
