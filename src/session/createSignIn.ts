import { isSameAddress } from '@/services/api/isSameAddress';
import { accountTokensKey } from '@/environment/createEnvironmentStorage';
import type { AuthContext } from '@/services/api/types';

import { completeSession } from './completeSession';
import type { Capabilities } from './createCapabilities';
import { settleSessionWrites } from './createGuardedWrites';
import type { SessionCore } from './createSessionCore';
import { storeSession } from './storeSession';
import type { AccountOwner, AuthStore, NewSession, SignInOwner } from './types';
import { defaultContextOf, personalContextOf, roleForContext } from './walletContexts';

export type SignIn = ReturnType<typeof createSignIn>;

/** Signing in, and the wallets of whoever is signed in. */
export function createSignIn(core: SessionCore, { isCurrentAccountOwner }: Capabilities) {
  const { accountScreens, records, writes } = core;
  const { secrets, records: plain } = core.storage;
  const revisionNow = () => writes.getSessionSnapshot().revision;

  /** Inside a write: nothing but this write moved the session since the owner was taken. */
  async function isOwnersWrite({ revision, token }: SignInOwner) {
    const stored = await records.getAccessToken();
    return revisionNow() === revision + 1 && stored === (token ?? null);
  }

  /** Puts the account first among the saved ones, with its tokens. */
  async function rememberAccount({ accessToken, refreshToken, user }: NewSession) {
    const others = (await records.getSavedAccounts()).filter(
      ({ publicId }) => publicId !== user.publicId,
    );
    await settleSessionWrites([
      secrets.setItem(
        accountTokensKey(user.publicId),
        JSON.stringify({ accessToken, refreshToken }),
      ),
      plain.setItem('savedAccounts', JSON.stringify([user, ...others])),
    ]);
  }

  /** A renewal signs in whoever is signed in already: their wallet and what their screens hold stay. */
  async function loginWithContexts(
    answer: NewSession,
    owner?: SignInOwner,
    { isRenewal = false } = {},
  ) {
    const session = completeSession(answer);
    if (!session) throw new Error('Incomplete sign-in answer');
    const first = defaultContextOf(session.contexts, answer.defaultContextId);
    if (!first) throw new Error('Default auth context not found');
    core.moveIdentityEpoch();
    let showScreens = () => {};
    try {
      return await writes.writeAuthSession(
        async () => {
          if (owner && !(await isOwnersWrite(owner))) return false;
          const keepsScreens = isRenewal && !writes.getSessionSnapshot().poisoned;
          // From here on the stored token may already be the new account's: requests that the screens
          // of the old one began must not bring its answers home. The new ones come once all is stored.
          if (!keepsScreens) showScreens = accountScreens.beginSwitch();
          const chosenId = keepsScreens && (await records.getActiveContextId());
          const chosen = session.contexts.find(({ contextId }) => contextId === chosenId);
          await storeSession(core.storage, session, chosen ?? first);
          await rememberAccount(session);
          if (keepsScreens) core.notifyProfileListeners();
          else await core.runLogoutHooks();
          return !owner || revisionNow() === owner.revision + 1;
        },
        (isSignedIn) => isSignedIn,
      );
    } finally {
      showScreens();
    }
  }

  /** Takes over the server's list of wallets. */
  async function syncAuthContexts(contexts: AuthContext[], owner: AccountOwner) {
    if (!(await isCurrentAccountOwner(owner))) return false;
    const user = await records.getAuthUser();
    const personal = personalContextOf(contexts);
    const isUnique = new Set(contexts.map(({ contextId }) => contextId)).size === contexts.length;
    if (!personal || !isUnique || !isSameAddress(personal.walletAddress, user?.walletAddress)) {
      throw new Error('Invalid wallet contexts');
    }
    const known = await plain.getItem('authContexts');
    if (!(await isCurrentAccountOwner(owner))) return false;
    if (known === JSON.stringify(contexts)) return true;

    return writes.writeAuthSession(async () => {
      if (!(await isOwnersWrite(owner))) return false;
      const activeId = await records.getActiveContextId();
      const active = contexts.find(({ contextId }) => contextId === activeId) ?? personal;
      await settleSessionWrites([
        plain.setItem('authContexts', JSON.stringify(contexts)),
        plain.setItem('activeContextId', active.contextId),
        plain.setItem('userRole', roleForContext(active)),
      ]);
      return true;
    });
  }

  /** Chooses the wallet to act for. */
  async function setActiveContextId(chosenId: string, owner: AccountOwner) {
    const isOwner = await isCurrentAccountOwner(owner);
    const outcome =
      isOwner &&
      (await writes.writeAuthSession(async () => {
        const contexts = await records.getAuthContexts();
        if (!(await isOwnersWrite(owner))) return false;
        const chosen = contexts.find(({ contextId }) => contextId === chosenId);
        if (!chosen) return 'unknown';
        await settleSessionWrites([
          plain.setItem('activeContextId', chosenId),
          plain.setItem('userRole', roleForContext(chosen)),
        ]);
        return 'chosen';
      }));
    if (!outcome) throw new Error('SESSION_CHANGED');
    if (outcome === 'unknown') throw new Error('Unknown auth context');
  }

  return { loginWithContexts, syncAuthContexts, setActiveContextId } satisfies Partial<AuthStore>;
}
