import type * as signIn from '@/services/api/signIn';

import { createAccountSwitch } from './createAccountSwitch';
import { createCapabilities } from './createCapabilities';
import { createSavedAccounts } from './createSavedAccounts';
import type { SessionCore } from './createSessionCore';
import { createSessionRefresh } from './createSessionRefresh';
import { createSignIn } from './createSignIn';
import { createSignOut, type SessionCleanup } from './createSignOut';
import { getSessionIdentity } from './getSessionIdentity';
import type { AuthStore } from './types';

export type SessionServer = Pick<
  typeof signIn,
  'whoami' | 'getAuthContexts' | 'refreshAccessToken' | 'unifiedLogin'
>;

/** Everything the app may ask of the session, over the half that works without the server. */
export function createSessionStore(core: SessionCore, server: SessionServer) {
  const { records, writes } = core;
  const cleanup: SessionCleanup = {};
  const capabilities = createCapabilities(core, server);
  const signIn = createSignIn(core, capabilities);
  const savedAccounts = createSavedAccounts(core);

  const authStore: AuthStore = {
    waitForSessionSettled: writes.waitForSessionSettled,
    ...capabilities,

    getAccessToken: records.getAccessToken,
    isLoggedIn: records.isLoggedIn,
    getAuthUser: records.getAuthUser,
    getUserDid: records.getUserDid,
    getAuthContexts: records.getAuthContexts,
    getActiveContextId: records.getActiveContextId,
    getActiveContext: records.getActiveContext,
    getUserRole: records.getUserRole,
    getSessionIdentity: () => getSessionIdentity(records),
    subscribeProfile: core.subscribeProfile,
    clearAccessToken: core.clearAccessToken,

    ...signIn,
    ...savedAccounts,
    ...createAccountSwitch(core, server),
    ...createSignOut(core, capabilities, savedAccounts, cleanup),
    ...createSessionRefresh(core, signIn, savedAccounts, server),
  };

  return {
    authStore,
    /** Hands over what a sign-out or an erase must undo above the session. */
    registerSessionCleanup: (added: SessionCleanup) => void Object.assign(cleanup, added),
  };
}
