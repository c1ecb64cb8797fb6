import { lazyScreen } from '@/ui/lazyScreen';

// Newcomers see the launch screen first, and don't wait for the tabs.
export default lazyScreen(async () => {
  // The first tab is on its way meanwhile; if it gets lost, it is asked for again once it shows.
  import('@/wallet/UnifiedWalletScreen').catch(() => {});
  return (await import('@/start/TabsLayout')).TabsLayout;
});
