/*
 * Imports SendScanScreen from transfers in a loader for this route.
 */
import { lazyScreen } from '@/ui/lazyScreen';

export default lazyScreen(
  async () => (await import('@/transfers/scan/SendScanScreen')).SendScanScreen,
);
