/*
 * Hands lazyScreen a loader for UnifiedWalletScreen, the tabs' index route.
 */
import { lazyScreen } from '@/ui/lazyScreen';

export default lazyScreen(
  async () => (await import('@/wallet/UnifiedWalletScreen')).UnifiedWalletScreen,
);
