/*
 * Imports ConsumerPptV2HubScreen from the mockups as the ppt-v2 index.
 */
import { lazyScreen } from '@/ui/lazyScreen';

export default lazyScreen(
  async () => (await import('@/mockups/ConsumerPptV2HubScreen')).ConsumerPptV2HubScreen,
);
