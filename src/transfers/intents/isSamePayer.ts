import { isSameAddress } from '@/services/api/isSameAddress';

import type { Payer } from './openIntentBook';

/** Whether both are of one person and wallet, whatever has become of the token meanwhile. */
export const isSamePayer = (a: Payer, b: Payer | null | undefined): boolean =>
  a.userId === b?.userId && isSameAddress(a.walletAddress, b.walletAddress);
