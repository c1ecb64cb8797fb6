/*
 * Tells whether an address owner is a given friend, by user id and wallet, ignoring case.
 */
import type { AddressOwner } from '@/services/api/types';

/**
 * Empty or absent text matches nothing, so two missing ids don't count as equal.
 */
const isSameText = (a: string | undefined | null, b: string | undefined | null) =>
  Boolean(a) && a?.toLowerCase() === b?.toLowerCase();

type Friend = { userId?: string; walletAddress?: string | null };

/** Whether a wallet still belongs to this friend. */
export const isWalletOf = (owner: AddressOwner | undefined, friend: Friend): boolean =>
  owner?.type === 'USER' &&
  isSameText(owner.user?.id ?? owner.id, friend.userId) &&
  isSameText(owner.walletAddress, friend.walletAddress);
