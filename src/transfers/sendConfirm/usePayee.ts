import { useMemo } from 'react';

import { useAddressLookup } from '../form/useAddressLookup';
import { resolveMerchantFromOwner } from './resolveMerchantFromOwner';

/** The merchant behind the address that was scanned or typed. */
export function usePayee(recipient: string) {
  const { lookup, lookAgain } = useAddressLookup(recipient);
  const { phase, info } = lookup;
  const merchant = useMemo(() => resolveMerchantFromOwner(info?.owner), [info]);
  return {
    /** "user": the address belongs to no merchant. */
    phase: phase === 'found' ? (merchant ? 'merchant' : 'user') : phase,
    merchant,
    lookAgain,
  } as const;
}

export type Payee = ReturnType<typeof usePayee>;
