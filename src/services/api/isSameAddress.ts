/** Addresses come in any letter case; a missing one equals nothing. */
export const isSameAddress = (one?: string | null, other?: string | null) =>
  Boolean(one) && one?.toLowerCase() === other?.toLowerCase();
