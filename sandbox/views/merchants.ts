/*
 * Turns merchant, airdrop and dropbox records into the response shapes of the API, as seen from
 * one wallet or account. The merchant views gather balances through tokenBalance, while
 * addressOwner resolves a wallet to a person, a merchant or a sub-wallet. merchantAirdrop is more
 * than a read: through itemOfAirdrop it may store a new dropbox row before it reports the status.
 * Amounts differ by view, since merchantAirdrop formats them with display and dropboxItem passes
 * raw cents as text.
 */
import type {
  AddressOwner,
  ConsumerMerchant,
  DiscoverMerchant,
  DropboxItem,
  MerchantAirdrop,
} from '@/services/api/types';

import { display } from '../world/amounts';
import { itemOfAirdrop } from '../world/claims';
import type { World } from '../world/createWorld';
import type { Account, Airdrop, DropboxRow, Merchant } from '../world/records';
import { issuerOf } from '../world/tokens';
import { ownerOfWallet } from '../world/wallets';
import { tokenBalance } from './tokens';
import { without } from './without';

/**
 * Tokens of the merchant that the wallet does not hold are included too, with a zero balance from
 * tokenBalance.
 */
const balancesOf = (world: World, merchant: Merchant, wallet: string) =>
  world.tokens
    .filter(({ merchantId }) => merchantId === merchant.id)
    .map((token) => tokenBalance(world, token, wallet));

/**
 * Spreads the record, so a field added to Merchant reaches the response unless it is named in
 * without. The wallet is taken out there and comes back as walletAddress.
 */
export const consumerMerchant = (
  world: World,
  merchant: Merchant,
  wallet: string,
): ConsumerMerchant => ({
  ...without(merchant, 'wallet', 'tier', 'countryCode', 'active'),
  walletAddress: merchant.wallet,
  tokenBalances: balancesOf(world, merchant, wallet),
});

export const discoverMerchant = (
  world: World,
  merchant: Merchant,
  wallet: string,
): DiscoverMerchant => ({
  id: merchant.id,
  name: merchant.name,
  logoUrl: merchant.logoUrl,
  address: merchant.address,
  businessType: merchant.businessType,
  tier: merchant.tier,
  tokenBalances: balancesOf(world, merchant, wallet),
});

export const merchantFace = ({ id, name, logoUrl }: Merchant) => ({ id, name, logoUrl });

export function addressOwner(world: World, wallet: string): AddressOwner | undefined {
  const owner = ownerOfWallet(world, wallet);
  if (!owner) return undefined;
  if (owner.kind === 'user') {
    const { id, wallet: walletAddress, nickname, avatarUrl } = owner.account;
    return { type: 'USER', id, walletAddress, label: nickname, user: { id, avatarUrl } };
  }
  const { merchant, subWallet } = owner;
  if (!subWallet) {
    return {
      type: 'MERCHANT',
      id: merchant.id,
      walletAddress: merchant.wallet,
      label: merchant.name,
      merchant: merchantFace(merchant),
    };
  }
  // Several staff may share one sub-wallet. An account that is not found still yields an entry,
  // with an empty avatar.
  const staff = world.staff.filter(({ subWalletId }) => subWalletId === subWallet.id);
  return {
    type: 'SUB_WALLET',
    id: subWallet.id,
    walletAddress: subWallet.wallet,
    label: subWallet.label,
    subWallet: {
      label: subWallet.label,
      merchant: merchantFace(merchant),
      staff: staff.map(({ accountId }) => ({
        user: { avatarUrl: world.accounts.get(accountId)?.avatarUrl ?? '' },
      })),
    },
  };
}

export function merchantAirdrop(world: World, airdrop: Airdrop, account: Account): MerchantAirdrop {
  const token = world.tokens.get(airdrop.tokenAddress)!;
  // Stores an item if the account has none and the airdrop is neither past nor claimed by it.
  // Otherwise a missing item stays undefined, and both inbox fields are left out below.
  const item = itemOfAirdrop(world, airdrop, account);
  const claimedCount = airdrop.claimedBy.length + airdrop.claimedByOthers;
  const isClaimed = airdrop.claimedBy.includes(account.id);
  const isOver = world.clock.isPast(airdrop.expiresAt) || item?.claimStatus === 'EXPIRED';
  // A claim outranks expiry, so somebody who claimed in time still reads CLAIMED afterwards. With
  // a quota of 10 and 12 claims, remainingCount is 0 rather than -2.
  return {
    id: airdrop.id,
    merchantId: airdrop.merchantId,
    tokenAddress: airdrop.tokenAddress,
    tokenName: token.name,
    title: airdrop.title,
    myStatus: isClaimed ? 'CLAIMED' : isOver ? 'EXPIRED' : 'CLAIMABLE',
    claimPending: item?.claimStatus === 'PROCESSING',
    ...(item && { inboxItemId: item.id, inboxClaimStatus: item.claimStatus }),
    claimedCount,
    remainingCount: Math.max(0, airdrop.quota - claimedCount),
    amountPerRecipient: display(airdrop.cents, token.type),
    tokenExpiryTime: token.expiryTime,
    tokenImageUrl: token.imageUrl,
    expiresAt: airdrop.expiresAt,
    createdAt: airdrop.createdAt,
  };
}

export function dropboxItem(world: World, row: DropboxRow): DropboxItem {
  const token = world.tokens.get(row.tokenAddress)!;
  const merchant = issuerOf(world, token);
  // An amount of 1250 cents goes out as "1250" here, where merchantAirdrop would say "12.50".
  return {
    id: row.id,
    type: row.type,
    body: row.body,
    claimStatus: row.claimStatus,
    errorMessage: row.errorMessage,
    claimedAt: row.claimedAt,
    amount: String(row.cents),
    tokenSymbol: token.symbol,
    tokenAddress: token.id,
    tokenExpiryTime: token.expiryTime,
    expiresAt: row.expiresAt,
    createdAt: row.createdAt,
    merchantId: merchant.id,
    merchantName: merchant.name,
    merchantLocation: merchant.address,
    merchantLogoUrl: merchant.logoUrl,
  };
}
