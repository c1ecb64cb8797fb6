/*
 * Lists Tokens for an account page by page, nearest merchants first. The account's region decides
 * the order, so it is written into the cursor along with the next position, and a cursor from
 * another region is refused. Each Token on the page becomes an airdrop item or a plain token item.
 */
import type { RecommendationItem } from '@/services/api/types';

import { refuse } from '../http/refuse';
import type { World } from '../world/createWorld';
import type { Account, Merchant, Token } from '../world/records';
import { holderCountOf, isExpired, issuerOf } from '../world/tokens';
import { forAccounts } from './call';

const PAGE_SIZE = 4;
const HOT_FROM_HOLDERS = 2;

/** How far away a merchant is: 0 the same city, 1 the same province, 2 the same country, 3 beyond. */
function rankOf(account: Account, { city, province, countryCode }: Merchant): 0 | 1 | 2 | 3 {
  // The country is compared first, so a province or city of the same name abroad does not count as
  // near.
  if (countryCode !== account.regionCountryCode) return 3;
  if (province !== account.regionProvince) return 2;
  return city === account.regionCity ? 0 : 1;
}

const regionOf = ({ regionCountryCode, regionProvince, regionCity }: Account) =>
  [regionCountryCode, regionProvince, regionCity].join(', ');

function recommend(world: World, account: Account, token: Token): RecommendationItem {
  const merchant = issuerOf(world, token);
  const { id, name, logoUrl, address } = merchant;
  const participantCount = holderCountOf(world, token);
  const airdrop = world.airdrops.find(
    ({ tokenAddress, expiresAt }) => tokenAddress === token.id && !world.clock.isPast(expiresAt),
  );
  const common = {
    ...(account.regionCountryCode && { rank: rankOf(account, merchant) }),
    tags: [
      ...(participantCount >= HOT_FROM_HOLDERS ? (['HOT'] as const) : []),
      ...(merchant.tier === 'NEW' ? (['NEW_MERCHANT'] as const) : []),
    ],
    merchant: { id, name, logoUrl, address },
  };
  const face = {
    tokenType: token.type,
    description: token.description,
    imageUrl: token.imageUrl,
    contentImages: token.contentImages.slice(0, 9),
    expiryTime: token.expiryTime,
  };
  // A Token with an airdrop still running is shown as that airdrop, with its claims counted in
  // place of holders.
  if (airdrop) {
    const claimedCount = airdrop.claimedBy.length + airdrop.claimedByOthers;
    const named = { id: airdrop.id, tokenAddress: token.id, tokenName: token.name };
    return { ...common, kind: 'airdrop', airdrop: { ...named, ...face, claimedCount } };
  }
  const named = { contractAddress: token.id, name: token.name };
  return { ...common, kind: 'token', token: { ...named, ...face, participantCount } };
}

export const recommendations = forAccounts({
  'GET /consumer/wallet/recommendations': ({ world, account, query }) => {
    const region = regionOf(account);
    const cursor = query.cursor && Buffer.from(query.cursor, 'base64url').toString();
    // A decoded cursor looks like "CA, Ontario, Toronto after 4". Without one the list starts at 0
    // and the region check passes.
    const [forRegion, start = '0'] = cursor ? cursor.split(' after ') : [region];
    if (forRegion !== region) refuse(409, 'RECOMMENDATION_CURSOR_REGION_CHANGED');

    // Without a country every Token ranks 0, and the stable sort keeps the order of the store.
    const rank = (token: Token) =>
      account.regionCountryCode ? rankOf(account, issuerOf(world, token)) : 0;
    const tokens = world.tokens
      .filter((token) => issuerOf(world, token).active && !isExpired(world, token))
      .sort((a, b) => rank(a) - rank(b));
    const end = Number(start) + PAGE_SIZE;
    const nextCursor = Buffer.from(`${region} after ${end}`).toString('base64url');
    // With nine Tokens the pages start at 0, 4 and 8. The third would end at 12, which is past the
    // list, so it carries no nextCursor and the app knows to stop.
    return {
      items: tokens.slice(Number(start), end).map((token) => recommend(world, account, token)),
      ...(end < tokens.length && { nextCursor }),
      regionMode: account.regionCountryCode ? 'REGIONAL' : 'GLOBAL',
    };
  },
});
