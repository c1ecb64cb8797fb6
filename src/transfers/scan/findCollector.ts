import type { AuthContext } from '@/services/api/types';

const canCollect = ({ type, capabilities }: AuthContext) =>
  type !== 'PERSONAL' && capabilities?.canRedeem !== false;

/** The wallet that collects from a customer: the one that the app acts for, if it may. */
export const findCollector = (active: AuthContext | null, contexts: AuthContext[]) =>
  [...(active ? [active] : []), ...contexts].find(canCollect);
