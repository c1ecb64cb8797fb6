/*
 * Answers what the signed-in account holds, as a list or token by token, and stamps the time of a
 * balance sync. Endpoints that name a token share findToken, which turns an unknown address into a
 * 404.
 */
import { refuse } from '../http/refuse';
import { assetDetail, consumerCard, effectiveAsset } from '../views/tokens';
import type { World } from '../world/createWorld';
import { holdingOf } from '../world/wallets';
import { forAccounts } from './call';
import { text } from './fields';

/**
 * Lower-casing lets `0xAB` and `0xab` find the same token.
 */
export const findToken = (world: World, address: string) =>
  world.tokens.get(address.toLowerCase()) ?? refuse(404, 'Token not found');

/**
 * The card is read for the wallet named in the request header; the other endpoints use the
 * account's own.
 */
export const assets = forAccounts({
  'GET /consumer/assets': ({ world, account, query }) =>
    world.holdings
      .filter(({ wallet, cents }) => wallet === account.wallet && cents > 0)
      .map((holding) => effectiveAsset(world, holding))
      .filter(({ merchant }) => !query.merchantId || merchant.id === query.merchantId),

  'GET /consumer/assets/:tokenAddress': ({ world, account }, tokenAddress) =>
    assetDetail(world, findToken(world, tokenAddress), account.wallet),

  'GET /consumer/cards/:tokenAddress': ({ world, actingFor }, tokenAddress) =>
    consumerCard(world, findToken(world, tokenAddress), actingFor.wallet),

  'POST /consumer/balances/sync': ({ world, account, body }) => {
    const token = findToken(world, text(body, 'tokenAddress'));
    // Only the sync time is written; the holding's cents stay as they are.
    holdingOf(world, account.wallet, token.id).lastSyncedAt = world.clock.isoNow();
  },
});
