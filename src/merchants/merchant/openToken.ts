import { openRoute } from '@/platform/navigation';
import type { Address } from '@/services/api/types';

export const goToCard = (address: Address) => openRoute('/card-detail', { address });

/** Opens a Token together with the merchant's airdrop of it. */
export const goToAirdropTask = (merchantId: string, address: Address, airdropTaskId: string) =>
  openRoute('/card-detail', { address, merchantId, airdropTaskId });
