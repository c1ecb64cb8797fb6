/*
 * Loads the airdrop of a Token, sends the user's claim and follows it until it has ended. `find`
 * serves all three: the first load, the polling, and the second look that `claimAirdrop` takes
 * after a failure. `isClaimOpen` links them: an accepted claim, or one found pending, sets it,
 * polling runs on it, and the end of polling clears it.
 */
import { useIsFocused } from 'expo-router';
import { useCallback, useState } from 'react';

import { hasFailedToLoad } from '@/loading/hasFailedToLoad';
import {
  announceClaim,
  announceEndOfClaim,
  CLAIM_POLL_MS,
  hasClaimEnded,
} from '@/tokens/airdropClaims';
import { alertClaimProblem } from '@/tokens/alertClaimProblem';
import { useTranslation } from '@/i18n';
import { useAction } from '@/loading/useAction';
import { useLoaded } from '@/loading/useLoaded';
import { usePolling } from '@/loading/usePolling';
import { useVisit } from '@/loading/useVisit';
import type { ConsumerAssetDetail } from '@/services/api/types';

import { claimAirdrop } from './claimAirdrop';
import { findAirdrop, type WantedAirdrop } from './findAirdrop';

export type Airdrop = ReturnType<typeof useAirdrop>;

/** The issuer's airdrop of a Token, and the user's claim to it until the server has settled it. */
export function useAirdrop(
  { contractAddress: tokenAddress, merchant: { id: issuerId } }: ConsumerAssetDetail,
  wanted: WantedAirdrop,
  /** Told once for each claim, however it ended. */
  onClaimEnded: () => void,
) {
  const { t } = useTranslation();
  const isFocused = useIsFocused();
  const beginVisit = useVisit();
  const claiming = useAction();
  const [isClaimOpen, setClaimOpen] = useState(false);

  // React compares `wanted` by identity. The caller must keep the same object between renders, or
  // `find` changes each time and takes the load and the polling with it.
  const find = useCallback(
    () => findAirdrop({ tokenAddress, issuerId }, wanted),
    [tokenAddress, issuerId, wanted],
  );
  const read = useLoaded(async () => ({ airdrop: await find() }), [find]);
  const hasFailed = hasFailedToLoad(read);
  const known = read.phase === 'ready' && !hasFailed ? read.data.airdrop : null;

  // Claimed in the dropbox or on another phone, and still on its way.
  if (!isClaimOpen && known?.claimPending && !hasClaimEnded(known)) setClaimOpen(true);

  // Gives null, and sends no request, while no claim is open or another page is in front.
  const followed = usePolling(
    () => (isClaimOpen && isFocused ? find() : null),
    [isClaimOpen, isFocused, find],
    {
      everyMs: CLAIM_POLL_MS,
      // An airdrop that has disappeared ends the claim too; there is nothing left to wait for.
      isOver: (airdrop) => airdrop === null || hasClaimEnded(airdrop),
      onEnd(airdrop) {
        // Stores the final answer as the loaded one. If `known` still said pending, the check
        // above would reopen the claim just closed.
        read.update(() => ({ airdrop }));
        setClaimOpen(false);
        onClaimEnded();
        announceEndOfClaim();
      },
    },
  );
  const airdrop = followed.answer ?? known;

  function claim() {
    const itemId = airdrop?.inboxItemId;
    if (!itemId) return;
    // Begun at the press, so a late failure raises no alert once the user has left.
    const isLooking = beginVisit();
    void claiming.run(
      () => claimAirdrop(itemId, find),
      (outcome) => {
        if (outcome === 'accepted') {
          announceClaim(itemId);
          return setClaimOpen(true);
        }
        if (isLooking()) alertClaimProblem(t, outcome, 'issuer.claimFailed');
      },
    );
  }

  return {
    airdrop,
    isLoading: read.phase === 'loading',
    hasFailed: hasFailed || followed.error !== undefined,
    isClaiming: claiming.isBusy || isClaimOpen,
    claim,
    refresh: read.refresh,
  };
}
