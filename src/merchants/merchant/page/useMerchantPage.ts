/*
 * Builds one page object per mounted screen and ties it to the screen's life. The page gets its
 * requests as functions, each already bound to the merchant, and effects then start it, retry its
 * lists, and read it again on focus or after a claim made elsewhere.
 */
import { useEffect, useState } from 'react';

import { useReloads } from '@/loading/useReloads';
import { announceClaim, onClaimElsewhere } from '@/tokens/airdropClaims';
import { accepted } from '@/services/api/accepted';
import { claimDropboxItem } from '@/services/api/dropbox';
import {
  getConsumerMerchantDetail,
  getMerchantAirdrops,
  getMerchantFeed,
} from '@/services/api/merchants';
import { createRuns } from '@/session';

import { createMerchantPage } from './createMerchantPage';

const RETRY_MS = 10_000;

/** Loads a merchant's page when it opens, and ends all of its work when it closes. */
export function useMerchantPage(merchantId: string) {
  // The initializer runs for the first render only, so the page keeps that render's `merchantId`;
  // another merchant needs a new mount.
  const [page] = useState(() =>
    createMerchantPage(createRuns, {
      getMerchant: (owner) => accepted(getConsumerMerchantDetail(merchantId, owner)),
      getFeed: (cursor, owner) => accepted(getMerchantFeed(merchantId, cursor, owner)),
      getAirdrops: (cursor, owner) => accepted(getMerchantAirdrops(merchantId, { cursor }, owner)),
      async claimItem(inboxItemId, owner) {
        // A refused claim throws here, so only an accepted one is announced.
        await accepted(claimDropboxItem(inboxItemId, owner));
        announceClaim(inboxItemId);
      },
    }),
  );
  // What `start` returns becomes the effect's cleanup.
  useEffect(() => page.start(), [page]);
  useReloads(page.retryLists, { everyMs: RETRY_MS });
  useReloads(page.rereadMerchant, { onFocus: true }); // a Token may have been sent away meanwhile
  useEffect(
    () =>
      onClaimElsewhere(() => {
        const isOwn = page.claims.getSnapshot().sendingId !== undefined; // and followed already
        if (!isOwn) void page.reread();
      }),
    [page],
  );
  return page;
}
