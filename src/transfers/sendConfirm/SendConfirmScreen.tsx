import { useIsFocused } from 'expo-router';
import { useState } from 'react';

import { useTextParameters } from '@/platform/useTextParameters';

import { MerchantPaymentForm } from './MerchantPaymentForm';

/** Where a merchant's code leads: pays the merchant with its own cards. */
export function SendConfirmScreen() {
  const {
    walletAddress = '',
    tokenAddress = '',
    amount = '',
  } = useTextParameters<'/send-confirm'>();
  const code = { walletAddress, tokenAddress, amount };
  // Whoever comes back begins anew: what stood there may have been paid meanwhile.
  return <MerchantPaymentForm key={JSON.stringify([useVisitNumber(), code])} code={code} />;
}

/** Counts how often the page came to the front. */
function useVisitNumber() {
  const isFocused = useIsFocused();
  const [visit, setVisit] = useState({ isFocused, number: 1 });
  if (visit.isFocused === isFocused) return visit.number;
  const number = isFocused ? visit.number + 1 : visit.number;
  setVisit({ isFocused, number });
  return number;
}
