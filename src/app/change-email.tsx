/*
 * Imports ChangeEmailScreen in a loader, apart from this route module.
 */
import { lazyScreen } from '@/ui/lazyScreen';

export default lazyScreen(
  async () => (await import('@/profile/email/ChangeEmailScreen')).ChangeEmailScreen,
);
