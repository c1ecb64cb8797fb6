import type { Address, AddressOwner } from '@/services/api/types';

/** "0x1234...cdef" */
export function shortAddress(text: string | null | undefined, head = 6, tail = 4): string {
  if (!text || text.length <= head + tail + 3) return text ?? '';
  return `${text.slice(0, head)}...${text.slice(-tail)}`;
}

/** What a lookup knows of an address. */
export type RecipientInfo = { address: Address; owner?: AddressOwner };

/** The merchant that a payment to an address would pay. */
export type RecipientMerchant = { id: string; name: string };

export function resolveRecipientMerchant(lookup: RecipientInfo | null): RecipientMerchant | null {
  const owner = lookup?.owner;
  if (owner?.type === 'MERCHANT') {
    return { id: owner.merchant?.id || owner.id, name: owner.merchant?.name ?? owner.label ?? '' };
  }
  const merchant = owner?.type === 'SUB_WALLET' ? owner.subWallet?.merchant : undefined;
  return merchant?.id ? { id: merchant.id, name: merchant.name } : null;
}
