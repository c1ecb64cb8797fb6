/*
 * Looks up the pictures of a payer and a receiver and returns them by address, as an empty map
 * until both lookups have finished.
 */
import { useLoaded } from '@/loading/useLoaded';
import { accepted } from '@/services/api/accepted';
import { lookupAddressOwner } from '@/services/api/transactions';
import type { Address } from '@/services/api/types';

import { addressOwnerAvatarUrl } from '../public/addressOwnerAvatarUrl';

async function findPicture(wanted: Address) {
  const { address, owner } = await accepted(lookupAddressOwner(wanted));
  // Letter case is ignored, but an answer about a different address yields no picture.
  const isSame = address.toLowerCase() === wanted.toLowerCase();
  return isSame ? addressOwnerAvatarUrl(owner) : undefined;
}

/** The pictures of a payer and a receiver by their addresses, once they are there. */
export function useWalletPictures(
  payer: Address,
  receiver: Address,
): { [address: Address]: string | undefined } {
  const pictures = useLoaded(async () => {
    // The Set spares a second lookup when both addresses are equal. Each failure is caught
    // separately, as one rejection would make `Promise.all` lose the other picture.
    const found = [...new Set([payer, receiver])].map(async (address) => [
      address,
      await findPicture(address).catch(() => undefined), // the name's first letter stands in
    ]);
    return Object.fromEntries(await Promise.all(found)) as Record<Address, string | undefined>;
  }, [payer, receiver]);
  return pictures.phase === 'ready' ? pictures.data : {};
}
