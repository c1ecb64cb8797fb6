/*
 * Answers whose wallet an address is and what it holds of a Token. Owners are searched among
 * accounts first, then sub-wallets, then merchants. Holdings are kept in world.holdings under a
 * key made of wallet and Token address, which reading and creating share.
 */
import type { World } from './createWorld';
import type { Account, Holding, Merchant, SubWallet } from './records';

/** Every wallet belongs to one account, merchant or sub-wallet, or to nobody this world knows. */
type WalletOwner =
  | { kind: 'user'; account: Account }
  | { kind: 'merchant'; merchant: Merchant; subWallet?: SubWallet };

export function ownerOfWallet(world: World, wallet: string): WalletOwner | undefined {
  const address = wallet.toLowerCase();
  const account = world.accounts.find((one) => one.wallet === address);
  if (account) return { kind: 'user', account };
  const subWallet = world.subWallets.find((one) => one.wallet === address);
  // A sub-wallet leads to its merchant through merchantId; if that merchant is missing, the wallet
  // counts as having no owner.
  const merchant = subWallet
    ? world.merchants.get(subWallet.merchantId)
    : world.merchants.find((one) => one.wallet === address);
  return merchant && { kind: 'merchant', merchant, ...(subWallet && { subWallet }) };
}

/** How a wallet is named in lists of payments. */
export function faceOfWallet(world: World, wallet: string) {
  const owner = ownerOfWallet(world, wallet);
  if (!owner) return { name: '', pictureUrl: '' };
  return owner.kind === 'user'
    ? { name: owner.account.nickname, pictureUrl: owner.account.avatarUrl }
    : { name: owner.merchant.name, pictureUrl: owner.merchant.logoUrl };
}

const holdingId = (wallet: string, tokenAddress: string) => `${wallet}:${tokenAddress}`;

export const findHolding = (world: World, wallet: string, tokenAddress: string) =>
  world.holdings.get(holdingId(wallet, tokenAddress));

/** The wallet's holding of a Token, an empty one if it never had any. */
export function holdingOf(world: World, wallet: string, tokenAddress: string): Holding {
  const present = findHolding(world, wallet, tokenAddress);
  if (present) return present;
  const now = world.clock.isoNow();
  // Asking for a missing holding also stores it, with zero cents. Use findHolding to look without
  // writing.
  return world.holdings.put({
    id: holdingId(wallet, tokenAddress),
    wallet,
    tokenAddress,
    cents: 0,
    locked: [],
    interestCents: 0,
    lastSyncedAt: now,
    lastActivityAt: now,
  });
}

const lockedCents = (world: World, holding: Holding) =>
  holding.locked
    .filter(({ until }) => !world.clock.isPast(until))
    .reduce((sum, { cents }) => sum + cents, 0);

/**
 * Locks whose time has passed no longer count. With 500 cents, 300 still locked and 100 whose lock
 * is over, 200 can be spent; locks above the balance give 0.
 */
export const spendableCents = (world: World, holding: Holding) =>
  Math.max(0, holding.cents - lockedCents(world, holding));
