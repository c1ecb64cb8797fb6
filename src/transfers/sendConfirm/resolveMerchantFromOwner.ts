import type { AddressOwner } from '@/services/api/types';

/** The merchant that gets a payment, and which of its wallets. */
export type PaidMerchant = {
  merchantId: string;
  merchantName: string;
  logoUrl: string;
  /** Only the wallets of its staff have names. */
  walletLabel: string;
  walletType: 'MASTER' | 'STAFF';
};

/** Null for wallets that belong to no merchant: they can't be paid with a merchant's cards. */
export function resolveMerchantFromOwner(owner?: AddressOwner | null): PaidMerchant | null {
  const isStaff = owner?.type === 'SUB_WALLET';
  const merchant = isStaff ? owner.subWallet?.merchant : owner?.merchant;
  if (!owner || !merchant || owner.type === 'USER') return null;
  return {
    merchantId: merchant.id,
    merchantName: merchant.name,
    logoUrl: merchant.logoUrl,
    walletLabel: (isStaff && (owner.subWallet?.label || owner.label)) || '',
    walletType: isStaff ? 'STAFF' : 'MASTER',
  };
}
