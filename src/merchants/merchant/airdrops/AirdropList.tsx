/*
 * Draws the merchant's airdrops as a growing list of rows that can be opened or claimed. The items
 * come from the page's airdrops store, and useClaims passes them through withNews before a row is
 * drawn. The claim state is asked of that same result, so both agree within a row.
 */
import { useCallback, useSyncExternalStore } from 'react';

import { useTranslation } from '@/i18n';
import type { MerchantAirdrop } from '@/services/api/types';
import { MovingRows } from '@/ui/rest/MovingRows';

import { GrowingList } from '../GrowingList';
import { goToAirdropTask } from '../openToken';
import type { MerchantPage } from '../page/createMerchantPage';
import type { MerchantTokens } from '../page/listTokens';
import { useClaims } from '../page/useClaims';
import { AirdropRow } from './AirdropRow';

type Props = { page: MerchantPage; merchantId: string; tokens: MerchantTokens };

export function AirdropList({ page, merchantId, tokens }: Props) {
  const { t } = useTranslation();
  const list = useSyncExternalStore(page.airdrops.subscribe, page.airdrops.getSnapshot);
  const { withNews, isClaiming, onClaim } = useClaims(page);
  // The rows are memoised, so a new function here on every render would by itself make them all
  // draw again.
  const open = useCallback(
    ({ id, tokenAddress }: MerchantAirdrop) => goToAirdropTask(merchantId, tokenAddress, id),
    [merchantId],
  );
  // The Token is looked up in lower case, as byAddress is keyed that way. An airdrop without an
  // address finds none.
  return (
    <MovingRows ids={list.items.map(({ id }) => id)}>
      <GrowingList
        state={list}
        onMore={page.airdrops.loadMore}
        empty={t('issuer.airdropEmpty')}
        testIDPrefix="issuer-airdrop"
      >
        {list.items.map(withNews).map((airdrop) => (
          <AirdropRow
            key={airdrop.id}
            airdrop={airdrop}
            token={tokens.byAddress.get(airdrop.tokenAddress?.toLowerCase())?.token}
            isClaiming={isClaiming(airdrop)}
            onClaim={onClaim}
            onOpen={open}
          />
        ))}
      </GrowingList>
    </MovingRows>
  );
}
