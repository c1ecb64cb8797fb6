/*
 * Combines a token, its issuer and what a wallet holds of it into the asset shapes of the API.
 * assetToken is the common core: effectiveAsset starts from a holding, while tokenBalance and
 * assetDetail start from a token and look up a holding that may not exist. A missing holding reads
 * as a zero balance rather than an error. Amounts go through display, so their form depends on the
 * type of the token, and the token's id serves as its contract address.
 */
import type {
  AssetToken,
  ConsumerAssetDetail,
  ConsumerCard,
  ContentImage,
  DiscoverToken,
  EffectiveAsset,
  InventoryToken,
  Source,
  TokenBalance,
} from '@/services/api/types';

import { display, movesInWholeUnits } from '../world/amounts';
import type { World } from '../world/createWorld';
import type { Holding, Token } from '../world/records';
import { allowedActions, holderCountOf, isExpired, issuerOf, unlockTimeOf } from '../world/tokens';
import { findHolding } from '../world/wallets';
import { without } from './without';

const PERSONAL: Source = { type: 'PERSONAL', contextId: 'personal' };
/**
 * One shared object for wallets without a holding, so it must not be changed. tokenBalance splits
 * off its cents and passes the rest to interestOf.
 */
const EMPTY = { cents: 0, interestCents: 0, locked: [] };

/**
 * Zero and undefined both count as no price, so 0 gives undefined and not "0.00".
 */
const price = (cents: number | undefined, token: Token) =>
  cents ? display(cents, token.type) : undefined;

/**
 * At most nine pictures go out, in stored order; of 12, the last three are dropped.
 */
const pictures = ({ contentImages }: Token): ContentImage[] => contentImages.slice(0, 9);

/**
 * The holding is optional and matters just for unlockTime. decimals follows the same rule as
 * display: 0 for a COUPON, 2 for types that do not move in whole units.
 */
export const assetToken = (world: World, token: Token, holding?: Holding): AssetToken => ({
  contractAddress: token.id,
  name: token.name,
  symbol: token.symbol,
  tokenType: token.type,
  description: token.description,
  showDescription: token.showDescription,
  imageUrl: token.imageUrl,
  contentImages: pictures(token),
  decimals: movesInWholeUnits(token.type) ? 0 : 2,
  totalSupply: display(token.totalSupplyCents, token.type),
  transferable: token.transferable,
  expiryTime: token.expiryTime,
  isExpired: isExpired(world, token),
  unlockTime: unlockTimeOf(world, token, holding),
  usagePrice: price(token.usagePriceCents, token),
  faceValue: price(token.faceValueCents, token),
  interestEnabled: token.interestEnabled,
  annualRateBps: token.annualRateBps,
  createdAt: token.createdAt,
});

/**
 * Interest of 0 is left undefined instead of being shown as an amount.
 */
const interestOf = (token: Token, { interestCents }: Pick<Holding, 'interestCents'>) =>
  interestCents > 0 ? display(interestCents, token.type) : undefined;

export function effectiveAsset(world: World, holding: Holding): EffectiveAsset {
  const token = world.tokens.get(holding.tokenAddress)!;
  const { id, name, businessType, logoUrl, wallet } = issuerOf(world, token);
  return {
    merchant: { id, name, businessType, logoUrl, walletAddress: wallet },
    token: assetToken(world, token, holding),
    balance: display(holding.cents, token.type),
    lastSyncedAt: holding.lastSyncedAt,
    lastActivityAt: holding.lastActivityAt,
    source: PERSONAL,
    allowedActions: allowedActions(world, token, holding),
    cumulativeInterest: interestOf(token, holding),
  };
}

export function tokenBalance(world: World, token: Token, wallet: string): TokenBalance {
  const holding = findHolding(world, wallet, token.id);
  const { cents, ...held } = holding ?? EMPTY;
  // When nothing is held, the last spread leaves out the sync and activity times, the source and
  // the actions, yet the balance is still given as zero.
  return {
    token: assetToken(world, token, holding),
    balance: display(cents, token.type),
    holderCount: holderCountOf(world, token),
    cumulativeInterest: interestOf(token, held),
    ...(holding && {
      lastSyncedAt: holding.lastSyncedAt,
      lastActivityAt: holding.lastActivityAt,
      source: PERSONAL,
      allowedActions: allowedActions(world, token, holding),
    }),
  };
}

export function assetDetail(world: World, token: Token, wallet: string): ConsumerAssetDetail {
  const holding = findHolding(world, wallet, token.id);
  const { id, name, logoUrl } = issuerOf(world, token);
  // Unlike tokenBalance, this asks for the allowed actions and names a source even when there is
  // no holding.
  return {
    ...without(assetToken(world, token, holding), 'decimals', 'totalSupply', 'createdAt'),
    balance: display(holding?.cents ?? 0, token.type),
    allowedActions: allowedActions(world, token, holding),
    merchant: { id, name, logoUrl },
    source: PERSONAL,
  };
}

export function consumerCard(world: World, token: Token, wallet: string): ConsumerCard {
  const holding = findHolding(world, wallet, token.id);
  const merchant = issuerOf(world, token);
  // With no holding there is no sync time, so the creation time of the token takes its place.
  return {
    contractAddress: token.id,
    name: token.name,
    symbol: token.symbol,
    tokenType: token.type,
    description: token.description,
    imageUrl: token.imageUrl,
    totalSupply: display(token.totalSupplyCents, token.type),
    isExpired: isExpired(world, token),
    expiryTime: token.expiryTime,
    lastSyncedAt: holding?.lastSyncedAt ?? token.createdAt,
    balance: display(holding?.cents ?? 0, token.type),
    merchant: {
      id: merchant.id,
      name: merchant.name,
      logoUrl: merchant.logoUrl,
      walletAddress: merchant.wallet,
    },
  };
}

export const discoverToken = (world: World, token: Token): DiscoverToken => ({
  contractAddress: token.id,
  name: token.name,
  symbol: token.symbol,
  tokenType: token.type,
  imageUrl: token.imageUrl,
  merchantName: issuerOf(world, token).name,
});

export function inventoryToken(world: World, token: Token, wallet: string): InventoryToken {
  const { id, name } = issuerOf(world, token);
  // Here id is the token's recordId, while the contract address carries the id that world.tokens
  // is looked up by.
  return {
    id: token.recordId,
    contractAddress: token.id,
    name: token.name,
    symbol: token.symbol,
    tokenType: token.type,
    walletBalance: display(findHolding(world, wallet, token.id)?.cents ?? 0, token.type),
    isExpired: isExpired(world, token),
    merchant: { id, name },
    description: token.description,
    showDescription: token.showDescription,
    discountPeriods: token.discountPeriods,
  };
}
