import type { AuthContext } from '@/services/api/types';

const isPersonalContext = ({ contextId, type }: AuthContext) =>
  contextId === 'personal' && type === 'PERSONAL';

export const personalContextOf = (contexts: AuthContext[]) => contexts.find(isPersonalContext);

export const isMerchantContext = ({ type }: AuthContext) =>
  type === 'MERCHANT_MASTER' || type === 'MERCHANT_STAFF';

export const roleForContext = (context: AuthContext) =>
  isMerchantContext(context) ? 'merchant' : 'consumer';

/** The wallet that a new session acts for: the personal one, else the one the server names. */
export const defaultContextOf = (contexts: AuthContext[], defaultContextId?: string) =>
  contexts.find(({ contextId }) => contextId === 'personal') ??
  contexts.find(({ contextId }) => contextId === defaultContextId);
