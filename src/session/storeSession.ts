import { isSameAddress } from '@/services/api/isSameAddress';
import type { AuthContext } from '@/services/api/types';

import { settleSessionWrites } from './createGuardedWrites';
import type { SessionStorage } from './storage';
import type { NewSession } from './types';
import { personalContextOf, roleForContext } from './walletContexts';

/** Replaces the whole stored session. Only inside a guarded write: until it ends, it is half of each. */
export async function storeSession(
  { secrets, records }: SessionStorage,
  { accessToken, refreshToken, user, contexts }: NewSession,
  active: AuthContext,
) {
  // Gone first, back last: whoever finds one may renew the session, and must not find half of another
  // account beside it when the app was stopped here.
  await secrets.removeItem('refreshToken');
  await settleSessionWrites([
    secrets.setItem('accessToken', accessToken),
    records.setItem('userDid', user.walletAddress),
    records.setItem('userRole', roleForContext(active)),
    records.setItem('authUser', JSON.stringify(user)),
    records.setItem('authContexts', JSON.stringify(contexts)),
    records.setItem('activeContextId', active.contextId),
    records.removeItem('merchantIdentity'),
    secrets.removeItem('merchantCredentials'),
  ]);
  const walletAddress = personalContextOf(contexts)?.walletAddress;
  if (walletAddress && isSameAddress(walletAddress, user.walletAddress)) {
    const binding = { userId: user.id, token: accessToken, walletAddress };
    await secrets.setItem('financialSessionBinding', JSON.stringify(binding));
  } else {
    await secrets.removeItem('financialSessionBinding');
  }
  await secrets.setItem('refreshToken', refreshToken);
}
