/*
 * Serves merchants, their airdrops and their news to consumers, and the searchable lists of
 * merchants and tokens. Lists for browsing are numbered pages, while feeds and airdrops, which
 * grow at the newest end, go through newestFirst and cursorOf. The consumer merchant views are
 * made for the wallet of actingFor; feeds, airdrops and discovery use the caller's own account.
 */
import type { MerchantFeedEntry } from '@/services/api/types';

import { refuse } from '../http/refuse';
import { consumerMerchant, discoverMerchant, merchantAirdrop } from '../views/merchants';
import { assetToken, discoverToken } from '../views/tokens';
import type { World } from '../world/createWorld';
import type { Account, Merchant, Token } from '../world/records';
import { issuerOf } from '../world/tokens';
import { forAccounts } from './call';
import { cursorOf, matches, newestFirst, pageOf } from './lists';

/**
 * Doesn't look at `active`: a merchant that has been left out of the lists can still be opened by
 * id.
 */
export const findMerchant = (world: World, id: string) =>
  world.merchants.get(id) ?? refuse(404, 'Merchant not found');

/**
 * Compares plain strings, so capital letters sort before small ones.
 */
const byName = (a: { name: string }, b: { name: string }) => (a.name < b.name ? -1 : 1);

const activeMerchants = (world: World) =>
  world.merchants.filter(({ active }) => active).sort(byName);

const airdropsOf = (world: World, merchantId: string) =>
  newestFirst(world.airdrops.filter((airdrop) => airdrop.merchantId === merchantId));

/**
 * The id and date stand outside the entry because newestFirst and cursorOf need them. The id
 * serves the cursor and isn't sent as part of the entry.
 */
type DatedEntry = { id: string; createdAt: string; entry: Omit<MerchantFeedEntry, 'createdAt'> };

/** What a merchant has brought out or given to this person, the latest first. */
function feedOf(world: World, merchant: Merchant, account: Account) {
  const entries: DatedEntry[] = [];
  // Takes the date from the first argument and the token fields from the second, since an airdrop
  // or a gift has its own date but is shown under its token.
  const add = (
    { id, createdAt }: { id: string; createdAt: string },
    token: Token,
    entry: Pick<MerchantFeedEntry, 'kind' | 'airdrop' | 'distribution' | 'token'>,
  ) => {
    const { logicalTokenId, id: assetAddress } = token;
    entries.push({ id, createdAt, entry: { logicalTokenId, assetAddress, ...entry } });
  };

  const tokens = world.tokens.filter(({ merchantId }) => merchantId === merchant.id);
  // A token is both the dated record and the token of its own entry, hence the same argument
  // twice.
  for (const token of tokens) add(token, token, { kind: 'TOKEN', token: assetToken(world, token) });
  for (const airdrop of airdropsOf(world, merchant.id)) {
    add(airdrop, world.tokens.get(airdrop.tokenAddress)!, {
      kind: 'AIRDROP',
      airdrop: merchantAirdrop(world, airdrop, account),
    });
  }
  for (const operation of world.operations.all()) {
    const token = tokens.find(({ id }) => id === operation.tokenAddress);
    const isGift = operation.type === 'TOKEN_DISTRIBUTION' && operation.status === 'SUCCEEDED';
    // Keeps successful distributions of this merchant's tokens that went to the caller's own
    // wallet; other people's gifts must not appear in the feed.
    if (!token || !isGift || operation.toWallet !== account.wallet) continue;
    const distribution = { id: operation.id, tokenAddress: token.id, tokenName: token.name };
    add(operation, token, { kind: 'DISTRIBUTION', distribution });
  }
  // The entries were gathered kind by kind, so they must be sorted together before a cursor can
  // cut them.
  return newestFirst(entries);
}

/**
 * In the first route the default of '50' stands before the query's values, so a client's own
 * pageSize replaces it; pageOf still caps the result at 100.
 */
export const merchants = forAccounts({
  'GET /consumer/merchants': ({ world, actingFor, query }) =>
    pageOf(activeMerchants(world), { pageSize: '50', ...query }, (merchant) =>
      consumerMerchant(world, merchant, actingFor.wallet),
    ),

  'GET /consumer/merchants/:merchantId': ({ world, actingFor }, merchantId) =>
    consumerMerchant(world, findMerchant(world, merchantId), actingFor.wallet),

  'GET /consumer/merchants/:merchantId/feed': ({ world, account, query }, merchantId) =>
    cursorOf(
      feedOf(world, findMerchant(world, merchantId), account),
      query,
      ({ createdAt, entry }) => ({ createdAt, ...entry }),
    ),

  'GET /consumer/merchants/:merchantId/airdrops': ({ world, account, query }, merchantId) => {
    // The wanted address is lower-cased but the stored one isn't, so airdrops must hold their
    // token addresses in lower case.
    const wanted = query.tokenAddress?.toLowerCase();
    // An unknown merchant is refused with 404 here and doesn't look like one without airdrops.
    const airdrops = airdropsOf(world, findMerchant(world, merchantId).id).filter(
      ({ tokenAddress }) => !wanted || tokenAddress === wanted,
    );
    return cursorOf(airdrops, query, (airdrop) => merchantAirdrop(world, airdrop, account));
  },

  'GET /consumer/merchants/:merchantId/airdrops/:airdropId': (call, merchantId, airdropId) => {
    const airdrop = call.world.airdrops.get(airdropId);
    // The airdrop must belong to the merchant in the path; a valid id under another merchant
    // counts as not found.
    return airdrop?.merchantId === merchantId
      ? merchantAirdrop(call.world, airdrop, call.account)
      : refuse(404, 'Airdrop not found');
  },

  'GET /discover/merchants': ({ world, account, query }) => {
    // A merchant is also found through its tokens: searching for a token's symbol brings up
    // whoever issued it.
    const found = activeMerchants(world).filter(({ id, name, address }) => {
      const tokens = world.tokens.filter(({ merchantId }) => merchantId === id);
      const tokenTexts = tokens.flatMap((token) => [token.name, token.symbol]);
      return matches(query.search, name, address, ...tokenTexts);
    });
    return pageOf(found, query, (merchant) => discoverMerchant(world, merchant, account.wallet));
  },

  'GET /discover/tokens': ({ world, query }) => {
    // Tokens follow their issuer: once a merchant is inactive, its tokens leave the search too.
    // The order is that of the store, as nothing sorts them here.
    const found = world.tokens.filter((token) => {
      const merchant = issuerOf(world, token);
      const texts = [token.name, token.symbol, merchant.name, merchant.address];
      return merchant.active && matches(query.search, ...texts);
    });
    return pageOf(found, query, (token) => discoverToken(world, token));
  },
});
