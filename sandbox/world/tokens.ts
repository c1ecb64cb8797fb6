import type { Actions } from '@/services/api/types';

import type { World } from './createWorld';
import type { Holding, Merchant, Token } from './records';
import { findHolding } from './wallets';

// What may be done with a Token, and when.

const isOver = (world: World, seconds: number | undefined) =>
  seconds !== undefined && seconds * 1000 <= world.clock.now();

export const isExpired = (world: World, token: Token) => isOver(world, token.expiryTime);

export const issuerOf = (world: World, token: Token): Merchant =>
  world.merchants.get(token.merchantId)!;

/** A holding that is locked as a whole opens with its last part. */
export function unlockTimeOf(
  world: World,
  token: Token,
  holding?: Pick<Holding, 'cents' | 'locked'>,
) {
  if (token.unlockTime) return token.unlockTime;
  const locked = holding?.locked.filter(({ until }) => !world.clock.isPast(until)) ?? [];
  const lockedCents = locked.reduce((sum, { cents }) => sum + cents, 0);
  if (!holding || lockedCents === 0 || lockedCents < holding.cents) return undefined;
  return Math.max(...locked.map(({ until }) => Math.ceil(Date.parse(until) / 1000)));
}

/** Whether people may pass it on today. */
export function isTransferable(world: World, token: Token, holding?: Holding) {
  const unlockTime = unlockTimeOf(world, token, holding);
  const isUnlocked = unlockTime === undefined || isOver(world, unlockTime);
  return token.transferable && isUnlocked && !isExpired(world, token);
}

export function allowedActions(world: World, token: Token, holding?: Holding): Actions {
  const isHeld = (holding?.cents ?? 0) > 0;
  const isRedeemable =
    token.redeemable && !isExpired(world, token) && issuerOf(world, token).active;
  return {
    canRedeem: isHeld && isRedeemable,
    canTransfer: isHeld && isTransferable(world, token, holding),
    canDistribute: false,
  };
}

/** How many people hold a Token; merchants' own wallets don't count. */
export const holderCountOf = (world: World, token: Token) =>
  world.accounts.filter(({ wallet }) => (findHolding(world, wallet, token.id)?.cents ?? 0) > 0)
    .length;
