import { lazyScreen } from '@/ui/lazyScreen';

// Newcomers see the launch screen first, and don't wait for the tabs.
export default lazyScreen(async () => (await import('@/start/TabsLayout')).TabsLayout);
