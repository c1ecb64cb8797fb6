/*
 * Imports UserProfileScreen in a loader, apart from this route module.
 */
import { lazyScreen } from '@/ui/lazyScreen';

export default lazyScreen(
  async () => (await import('@/social/profile/UserProfileScreen')).UserProfileScreen,
);
