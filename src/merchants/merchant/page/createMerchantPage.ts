import { answerOf } from '@/loading/answerOf';
import { createLoader } from '@/loading/createLoader';
import { keepToAccount } from '@/loading/keepToAccount';
import { reuseEqual } from '@/loading/reuseEqual';
import type {
  ConsumerMerchant,
  Cursor,
  MerchantAirdrop,
  MerchantFeedEntry,
} from '@/services/api/types';
import type { AccountOwner, Runs } from '@/session';

import { feedEntryKey } from '../feed/feedGroups';
import { createClaims } from './createClaims';
import { createFollowedList } from './createFollowedList';
import { listTokens } from './listTokens';

type Server = {
  getMerchant: (owner: AccountOwner) => Promise<ConsumerMerchant>;
  getFeed: (cursor: string | undefined, owner: AccountOwner) => Promise<Cursor<MerchantFeedEntry>>;
  getAirdrops: (
    cursor: string | undefined,
    owner: AccountOwner,
  ) => Promise<Cursor<MerchantAirdrop>>;
  claimItem: (inboxItemId: string, owner: AccountOwner) => Promise<unknown>;
};

export type MerchantPage = ReturnType<typeof createMerchantPage>;

/** What a merchant's page holds: the merchant with their Tokens, their feed, their airdrops, the claims. */
export function createMerchantPage(createRuns: () => Runs, server: Server) {
  const runs = {
    merchant: createRuns(),
    rereads: createRuns(),
    feed: createRuns(),
    airdrops: createRuns(),
    claims: createRuns(),
  };

  async function readMerchant(owner: AccountOwner) {
    const record = await server.getMerchant(owner);
    return { ...record, tokens: listTokens(record.tokenBalances) };
  }
  const merchant = createLoader(runs.merchant, readMerchant);

  /** Brings the merchant up to date without a sign of it: a failure replaces nothing. */
  async function rereadMerchant() {
    const answer = await answerOf(runs.rereads, readMerchant);
    if (answer && 'data' in answer) merchant.update((shown) => reuseEqual(shown, answer.data));
  }
  const feed = createFollowedList(runs.feed, {
    load: server.getFeed,
    idOf: feedEntryKey,
    beginReading() {
      const tell = claims.beginReading();
      return (entries) => tell(entries.flatMap(({ airdrop }) => airdrop ?? []));
    },
  });
  const airdrops = createFollowedList(runs.airdrops, {
    load: server.getAirdrops,
    idOf: ({ id }) => id,
    keepsShown: true,
    beginReading: () => claims.beginReading(),
  });
  const rereadLists = () => Promise.all([feed.reread(), airdrops.reread()]);
  const claims = createClaims({
    runs: runs.claims,
    claimItem: server.claimItem,
    reread: rereadLists,
    onSettled: () => void rereadMerchant(),
  });

  const reloadLists = () => Promise.all([feed.reload(), airdrops.reload()]);
  async function reload() {
    await Promise.all([merchant.reload(), reloadLists()]);
  }

  return {
    merchant,
    feed,
    airdrops,
    claims,

    /** Gives the function that ends everything under way. */
    start() {
      const stopLoading = keepToAccount(runs.merchant, {
        reload,
        forget() {}, // every account has a page of its own
        hasFailed: () => merchant.getSnapshot().phase === 'failed',
      });
      return () => {
        stopLoading();
        claims.stop();
        Object.values(runs).forEach(({ cancel }) => cancel());
      };
    },

    rereadMerchant,

    /** Brings what is shown up to date, without a sign of it. */
    async reread() {
      await rereadLists();
      await rereadMerchant(); // holds by now what the lists call claimed
    },

    /** Loads everything anew. What is known of the merchant stays until then. */
    reload,

    /** The network may be back. */
    async retryLists() {
      await Promise.all([feed.retry(), airdrops.retry()]);
    },

    /** The same for a pull, or a press after a failure: it shows that somebody waits. */
    refresh: () => Promise.all([merchant.refresh(), reloadLists()]),
  };
}
