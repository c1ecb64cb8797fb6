import type { ServerEnvironment } from '@/environment';

import type { AccountScreens } from './createAccountScreens';
import { createGuardedWrites } from './createGuardedWrites';
import { createSessionRecords, type SessionStorage } from './storage';
import { createTokenRenewal } from './createTokenRenewal';
import type { SignOutEpochs } from './types';

export type SessionCore = ReturnType<typeof createSessionCore>;

/**
 * What the session is made of, without any call to the server: the API client needs this half, and
 * the other half (`createSessionStore`) needs the API client.
 */
export function createSessionCore({
  storage,
  environment,
  accountScreens,
  now = () => Date.now(), // looked up at each call, so that a replaced one counts
}: {
  storage: SessionStorage;
  environment: ServerEnvironment;
  accountScreens: AccountScreens;
  now?: () => number;
}) {
  const records = createSessionRecords(storage);
  const writes = createGuardedWrites(storage);
  const logoutHooks = new Set<() => unknown>();
  const profileListeners = new Set<() => void>();
  let epochs: SignOutEpochs = { identityEpoch: 0, activationEpoch: 0 };

  const renewals = createTokenRenewal({
    getAccessToken: records.getAccessToken,
    mayBegin: () => !writes.getSessionSnapshot().pending && !accountScreens.getSnapshot().switching,
    now,
  });

  /** Somebody else may be signed in from here on. */
  function moveIdentityEpoch() {
    epochs = { ...epochs, identityEpoch: epochs.identityEpoch + 1 };
    return epochs;
  }

  /** A switch or a refresh may bring a signed-out session back from here on. */
  function moveActivationEpoch() {
    epochs = { ...epochs, activationEpoch: epochs.activationEpoch + 1 };
  }

  function notifyProfileListeners() {
    for (const listener of [...profileListeners]) {
      try {
        listener();
      } catch (error) {
        console.error('[session.notifyProfileListeners] failed:', error);
      }
    }
  }

  environment.guardServerEnvironmentChange(() => !writes.getSessionSnapshot().pending);
  environment.subscribeServerEnvironment(() => {
    moveIdentityEpoch();
    moveActivationEpoch();
    writes.publishSessionSnapshot({ moved: 1, poisoned: false });
    notifyProfileListeners();
  });

  return {
    storage,
    environment,
    accountScreens,
    records,
    writes,
    renewals,
    replaceToken: renewals.replaceToken,
    getAccessToken: records.getAccessToken,
    getEpochs: () => epochs,
    moveIdentityEpoch,
    moveActivationEpoch,

    subscribeProfile(listener: () => void) {
      profileListeners.add(listener);
      return () => void profileListeners.delete(listener);
    },
    notifyProfileListeners,

    /**
     * Runs on every sign-in, switch, sign-out and erase, inside that write, but not when the account that
     * is signed in only gets new tokens. A hook that waits for the session to settle, for another write or
     * for a request (whose 401 is a write) may wait for ever: start such work without waiting.
     */
    registerLogoutHook(hook: () => unknown) {
      logoutHooks.add(hook);
      return () => void logoutHooks.delete(hook);
    },
    async runLogoutHooks() {
      accountScreens.reset();
      // The set itself, not a copy: a screen that mounts meanwhile must hear of the change too.
      for (const hook of logoutHooks) {
        try {
          await hook();
        } catch (error) {
          console.error('[session.runLogoutHooks] failed:', error);
        }
      }
    },

    /** Signs out by removing the token, if it is still the expected one, and nothing else. */
    clearAccessToken(expected?: string, isStillCurrent: () => boolean = () => true) {
      return writes.writeAuthSession(async () => {
        const token = await records.getAccessToken();
        if ((expected !== undefined && token !== expected) || !isStillCurrent()) return false;
        await storage.secrets.removeItem('financialSessionBinding');
        if (!isStillCurrent()) return false;
        await storage.secrets.removeItem('accessToken');
        return true;
      });
    },
  };
}
