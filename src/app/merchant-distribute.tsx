/*
 * Loads MerchantDistributeRoute, which the MerchantDistributeScreen module exports, on demand.
 */
import { lazyScreen } from '@/ui/lazyScreen';

export default lazyScreen(
  async () =>
    (await import('@/merchants/distribution/MerchantDistributeScreen')).MerchantDistributeRoute,
);
