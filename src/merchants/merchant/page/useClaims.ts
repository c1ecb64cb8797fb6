import { useCallback, useSyncExternalStore } from 'react';

import { useTranslation } from '@/i18n';
import { systemAlert } from '@/platform/systemAlert';
import type { MerchantAirdrop } from '@/services/api/types';

import { isClaiming } from './createClaims';
import type { MerchantPage } from './createMerchantPage';

/** The claims of a page, for rows that show them and start them. */
export function useClaims({ claims }: MerchantPage) {
  const { t } = useTranslation();
  const underWay = useSyncExternalStore(claims.subscribe, claims.getSnapshot);
  const onClaim = useCallback(
    async (airdrop: MerchantAirdrop) => {
      if (!(await claims.claim(airdrop))) systemAlert(t('issuer.claimFailed'));
    },
    [claims, t],
  );
  return { isClaiming: (airdrop: MerchantAirdrop) => isClaiming(underWay, airdrop), onClaim };
}
