import { useTextParameters } from '@/platform/useTextParameters';

import { useVisitNumber } from '../form/useVisitNumber';
import { MerchantPaymentForm } from './MerchantPaymentForm';

/** Where a merchant's code leads: pays the merchant with its own cards. */
export function SendConfirmScreen() {
  const {
    walletAddress = '',
    tokenAddress = '',
    amount = '',
  } = useTextParameters<'/send-confirm'>();
  const code = { walletAddress, tokenAddress, amount };
  return <MerchantPaymentForm key={JSON.stringify([useVisitNumber(), code])} code={code} />;
}
