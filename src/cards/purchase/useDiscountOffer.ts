/*
 * Loads a Token and derives its discount periods for the purchase form. The loader refetches when
 * the address changes, while an effect reloads on a change of language.
 */
import { useEffect, useMemo, useRef } from 'react';

import { useTranslation } from '@/i18n';
import { useLoaded } from '@/loading/useLoaded';
import { accepted } from '@/services/api/accepted';
import { getIssuedToken } from '@/services/api/tokens';

import { readDiscountPeriods } from './discountRules';

async function loadToken(tokenAddress: string) {
  try {
    return await accepted(getIssuedToken(tokenAddress));
  } catch (error) {
    console.error('Failed to load token detail:', error);
    throw error;
  }
}

/** The Token and its discounts, read again when the language changes: the server may word them anew. */
export function useDiscountOffer(tokenAddress: string) {
  const loaded = useLoaded(() => loadToken(tokenAddress), [tokenAddress]);
  const { language } = useTranslation().i18n;
  const { reload } = loaded;
  // Starts as the current language, so the effect's first run asks for nothing and leaves the
  // first read to useLoaded.
  const readIn = useRef(language);
  useEffect(() => {
    if (readIn.current === language) return;
    // Noted before the reload, so another run of the effect in the same language stops at the
    // check above.
    readIn.current = language;
    void reload();
  }, [language, reload]);

  const token = loaded.phase === 'ready' ? loaded.data : undefined;
  const sent = token?.discountPeriods;
  // Keeps the same array while the sent periods are the same; useDiscountPurchase compares it by
  // identity and would drop the chosen period on a new one.
  const periods = useMemo(() => readDiscountPeriods(sent), [sent]);
  return {
    isLoading: loaded.phase === 'loading',
    token,
    periods,
    hasReloadFailed: loaded.phase === 'ready' && loaded.refreshError !== undefined,
  };
}
