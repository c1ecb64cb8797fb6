import type { Address } from '@/services/api/types';

/** Addresses come in any letter case; a missing one equals nothing. */
export const isSameAddress = (one: Address | undefined, other: Address | undefined) =>
  Boolean(one) && one?.toLowerCase() === other?.toLowerCase();
