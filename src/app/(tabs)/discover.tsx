/*
 * Imports DiscoverScreen only when lazyScreen calls the loader.
 */
import { lazyScreen } from '@/ui/lazyScreen';

export default lazyScreen(
  async () => (await import('@/wallet/discover/DiscoverScreen')).DiscoverScreen,
);
