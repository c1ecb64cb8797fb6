import type { AddressOwner } from '@/services/api/types';

/** The picture of a wallet: of its person, of the first of its staff who has one, or the shop's logo. */
export function addressOwnerAvatarUrl(owner?: AddressOwner | null): string | undefined {
  if (owner?.type === 'USER') return owner.user?.avatarUrl || undefined;
  if (owner?.type !== 'SUB_WALLET') return owner?.merchant?.logoUrl || undefined;
  const staff = [owner.subWallet?.staff].flat(); // somebody alone may come without a list
  const pictures = staff.map((person) => person?.user?.avatarUrl);
  return pictures.find(Boolean) || owner.subWallet?.merchant?.logoUrl || undefined;
}
