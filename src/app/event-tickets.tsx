/*
 * Imports EventTicketsScreen in a loader, apart from this route module.
 */
import { lazyScreen } from '@/ui/lazyScreen';

export default lazyScreen(
  async () => (await import('@/cards/tickets/EventTicketsScreen')).EventTicketsScreen,
);
