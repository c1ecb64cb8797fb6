import { useEffect, useState } from 'react';

import { onClaimElsewhere } from '@/assets/airdropClaims';
import { accepted } from '@/services/api/accepted';
import {
  getConsumerMerchantDetail,
  getMerchantAirdrops,
  getMerchantFeed,
} from '@/services/api/consumer';
import { dataOf } from '@/services/api/dataOf';
import { claimDropboxItem } from '@/services/api/wallet';
import { createRuns } from '@/session';

import { createMerchantPage } from './createMerchantPage';

/** Loads a merchant's page when it opens, and ends all of its work when it closes. */
export function useMerchantPage(merchantId: string) {
  const [page] = useState(() =>
    createMerchantPage(createRuns, {
      getMerchant: (owner) => dataOf(getConsumerMerchantDetail(merchantId, owner)),
      getFeed: (cursor, owner) => dataOf(getMerchantFeed(merchantId, cursor, owner)),
      getAirdrops: (cursor, owner) => dataOf(getMerchantAirdrops(merchantId, { cursor }, owner)),
      claimItem: (inboxItemId, owner) => accepted(claimDropboxItem(inboxItemId, owner)),
    }),
  );
  useEffect(() => page.start(), [page]);
  useEffect(() => onClaimElsewhere(() => void page.reread()), [page]);
  return page;
}
