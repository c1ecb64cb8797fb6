/*
 * Works out which wallets an account may act for and describes them for the API. An account has a
 * personal context and one for each of its staff rows that leads to an existing merchant and
 * wallet. findContext picks one by id, and authContextsOf lists them through merchantView; both
 * draw on merchantContextsOf, so they agree on what exists.
 */
import type { AuthContext } from '@/services/api/types';

import type { World } from './createWorld';
import type { Account, Merchant, Staff, SubWallet } from './records';

/** The wallet that a request acts for. */
export type ActingFor = {
  contextId: string;
  wallet: string;
  /** Only for a merchant's wallet. */
  staff?: Staff;
  merchant?: Merchant;
  subWallet?: SubWallet;
};

/**
 * Built from the staff row, not the merchant, so two staff rows at one merchant give two separate
 * contexts.
 */
const contextIdOf = (staff: Staff) => `merchant:${staff.id}`;

const personalContext = (account: Account): ActingFor => ({
  contextId: 'personal',
  wallet: account.wallet,
});

/** Masters act for the merchant's own wallet, everybody else for a sub-wallet. */
function staffContext(world: World, staff: Staff): ActingFor | undefined {
  const merchant = world.merchants.get(staff.merchantId);
  const subWallet = staff.subWalletId ? world.subWallets.get(staff.subWalletId) : undefined;
  // A MASTER gets the merchant's wallet even if the row names a sub-wallet. Another role without a
  // sub-wallet ends up with no context.
  const wallet = staff.role === 'MASTER' ? merchant?.wallet : subWallet?.wallet;
  return merchant && wallet
    ? { contextId: contextIdOf(staff), wallet, staff, merchant, subWallet }
    : undefined;
}

export function merchantContextsOf(world: World, account: Account): ActingFor[] {
  return world.staff
    .filter(({ accountId }) => accountId === account.id)
    .flatMap((staff) => staffContext(world, staff) ?? []);
}

export function findContext(world: World, account: Account, contextId: string | undefined) {
  if (!contextId || contextId === 'personal') return personalContext(account);
  // Searches the account's own contexts, so an id made from another person's staff row gives
  // undefined.
  return merchantContextsOf(world, account).find((context) => context.contextId === contextId);
}

function merchantView({ contextId, wallet, staff, merchant, subWallet }: ActingFor): AuthContext[] {
  // An empty list makes flatMap skip a context that has no merchant side.
  if (!staff || !merchant) return [];
  return [
    {
      contextId,
      type: staff.role === 'MASTER' ? 'MERCHANT_MASTER' : 'MERCHANT_STAFF',
      walletAddress: wallet,
      label: merchant.name,
      merchantId: merchant.id,
      staffId: staff.id,
      staffRole: staff.role,
      ...(subWallet && { subWalletId: subWallet.id }),
      merchantName: merchant.name,
      walletLabel: subWallet?.label ?? 'Main wallet',
      ...(merchant.logoUrl && { avatarUrl: merchant.logoUrl }),
      capabilities: staff.capabilities,
    },
  ];
}

/** The wallets of an account, the personal one first and always in the same order. */
export const authContextsOf = (world: World, account: Account): AuthContext[] => [
  {
    contextId: 'personal',
    type: 'PERSONAL',
    walletAddress: account.wallet,
    label: account.nickname,
    ...(account.avatarUrl && { avatarUrl: account.avatarUrl }),
  },
  ...merchantContextsOf(world, account).flatMap(merchantView),
];
