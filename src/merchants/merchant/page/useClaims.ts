/*
 * Gives rows what they need to show and start claims. The snapshot of `claims` is the state the
 * rows share: a change in it renders the user of this hook again, and both `withNews` and
 * `isClaiming` read from it.
 */
import { useCallback, useSyncExternalStore } from 'react';

import { alertClaimProblem } from '@/tokens/alertClaimProblem';
import { useTranslation } from '@/i18n';
import type { MerchantAirdrop } from '@/services/api/types';

import { withNews } from './createClaims';
import type { MerchantPage } from './createMerchantPage';

/** The claims of a page, for rows that show them and start them. */
export function useClaims({ claims }: MerchantPage) {
  const { t } = useTranslation();
  const state = useSyncExternalStore(claims.subscribe, claims.getSnapshot);
  const onClaim = useCallback(
    async (airdrop: MerchantAirdrop) => {
      // `claim` hands a problem back as its result, and nothing is shown when there is none.
      const problem = await claims.claim(airdrop);
      if (problem) alertClaimProblem(t, problem, 'issuer.claimFailed');
    },
    [claims, t],
  );
  return {
    withNews: (airdrop: MerchantAirdrop) => withNews(state, airdrop),
    // `sendingId` holds one id, so rows with other ids read as idle meanwhile.
    isClaiming: ({ id }: MerchantAirdrop) => id === state.sendingId,
    onClaim,
  };
}
