import { accountTokensKey } from '@/environment/createEnvironmentStorage';
import type { AuthUser } from '@/services/api/types';

import type { Capabilities } from './createCapabilities';
import type { SavedAccounts } from './createSavedAccounts';
import type { SessionCore } from './createSessionCore';
import type { AccountOwner, AuthStore, SignOutEpochs } from './types';

/** What features above the session must undo when an account leaves; the start of the app adds them. */
export type SessionCleanup = {
  /** Stops push messages for the account of this token. */
  teardownPush?(token: string): Promise<unknown>;
  revokeChatConsent?(): Promise<unknown>;
  clearBiometricPreferences?(account: Partial<AuthUser>): Promise<unknown>;
};

export function createSignOut(
  core: SessionCore,
  { isCurrentAccountOwner }: Capabilities,
  { forgetSavedAccount }: SavedAccounts,
  cleanup: SessionCleanup,
) {
  const { records, writes } = core;
  const { secrets, records: plain } = core.storage;
  const revisionNow = () => writes.getSessionSnapshot().revision;

  /**
   * Ends the session unless something newer overtakes it. The session counts as changing for the
   * whole time, so no proof of the leaving account is issued while push messages are stopped.
   */
  async function endSession(removeStored: () => Promise<void>, owner?: AccountOwner) {
    if (owner && !(await isCurrentAccountOwner(owner))) return false;
    if (owner && !writes.isSettledAt(owner.revision)) return false;

    const epochs: SignOutEpochs = core.moveIdentityEpoch();
    const release = writes.holdSessionTransition();
    /** `steps` counts the moves of the revision that are this sign-out's own. */
    const isOvertaken = (steps: number, token: string | null) =>
      core.getEpochs().identityEpoch !== epochs.identityEpoch ||
      (owner !== undefined && (revisionNow() !== owner.revision + steps || token !== owner.token));
    try {
      const token = await records.getAccessToken();
      if (isOvertaken(1, token)) return false;
      if (token) {
        await cleanup.teardownPush?.(token).catch((error) => {
          console.warn('[session.teardownPush] failed:', error); // offline, too, one may sign out
        });
      }
      if (isOvertaken(1, token)) return false;

      const isEnded = await writes.writeAuthSession(
        async () => {
          if (isOvertaken(2, await records.getAccessToken())) return false;
          await core.runLogoutHooks();
          await removeStored();
          return true;
        },
        (ended) => ended,
      );
      return isEnded && epochs;
    } finally {
      release();
    }
  }

  /** Other saved accounts stay. Attempts everything, whatever fails. */
  async function eraseAccount() {
    const [did, user] = await Promise.all([records.getUserDid(), records.getAuthUser()]);
    const removals = await Promise.allSettled([
      secrets.removeItem('financialSessionBinding'),
      secrets.removeItem('accessToken'),
      secrets.removeItem('refreshToken'),
      secrets.removeItem('rememberedLogin'),
      secrets.removeItem('merchantCredentials'),
      plain.removeItem('userDid'),
      plain.removeItem('userRole'),
      plain.removeItem('merchantIdentity'),
      plain.removeItem('authUser'),
      plain.removeItem('authContexts'),
      plain.removeItem('activeContextId'),
      plain.removeItem('rememberLoginEnabled'),
      user && forgetSavedAccount(user.publicId),
      cleanup.revokeChatConsent?.(),
      cleanup.clearBiometricPreferences?.(user ?? { walletAddress: did ?? undefined }),
    ]);
    if (removals.some(({ status }) => status === 'rejected')) {
      throw new Error('Account purge incomplete');
    }
  }

  return {
    /**
     * Keeps what a biometric unlock or a remembered login needs. Without its saved tokens nobody gets
     * back in from another account.
     */
    logout: (owner?: AccountOwner) =>
      endSession(async () => {
        const user = await records.getAuthUser();
        if (user) await secrets.removeItem(accountTokensKey(user.publicId));
        await secrets.removeItem('financialSessionBinding');
        await secrets.removeItem('accessToken');
      }, owner),

    purge: (owner?: AccountOwner) => endSession(eraseAccount, owner),
  } satisfies Partial<AuthStore>;
}
