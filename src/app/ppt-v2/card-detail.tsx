/*
 * Imports ConsumerPptV2CardDetailScreen from the mockups in a loader.
 */
import { lazyScreen } from '@/ui/lazyScreen';

export default lazyScreen(
  async () =>
    (await import('@/mockups/ConsumerPptV2CardDetailScreen')).ConsumerPptV2CardDetailScreen,
);
