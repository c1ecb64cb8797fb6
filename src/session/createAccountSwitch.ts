import { answered } from '@/services/api/answered';
import { accountTokensKey } from '@/environment/createEnvironmentStorage';
import { hasServerStumbled, isOutcomeUnknown } from '@/services/api/apiError';
import { isSameAddress } from '@/services/api/isSameAddress';
import type { getAuthContexts, refreshAccessToken } from '@/services/api/signIn';
import type { ApiEnvelope } from '@/services/api/types';

import type { SessionCore } from './createSessionCore';
import type { AccountTokens } from './storage';
import { storeSession } from './storeSession';
import type { AccountSwitchResult, AuthStore } from './types';
import { defaultContextOf, personalContextOf } from './walletContexts';

type Server = {
  getAuthContexts: typeof getAuthContexts;
  refreshAccessToken: typeof refreshAccessToken;
};

/** Makes a saved account the current one without its password. */
export function createAccountSwitch(core: SessionCore, server: Server) {
  const { accountScreens, records, writes } = core;
  const { secrets } = core.storage;

  async function switchTo(publicId: string): Promise<AccountSwitchResult> {
    const environment = core.environment.getServerEnvironmentSnapshot();
    if (writes.getSessionSnapshot().pending) return 'reauth-required';
    const revision = writes.getSessionSnapshot().revision + 1;
    writes.publishSessionSnapshot({ moved: 1 });
    core.moveActivationEpoch();
    const step = writes.stepsAt(revision);

    let failure: unknown;
    /** The data of an accepted answer; null when the server is out of reach or refuses. */
    const ask = <T>(answer: Promise<ApiEnvelope<T>>) =>
      step(
        answered(answer).catch((error: unknown) => {
          failure = error;
          return null;
        }),
      );

    /** The wallets behind saved tokens. Renews an access token that the server no longer takes. */
    async function reach({ accessToken, refreshToken }: AccountTokens) {
      const wallets = await ask(server.getAuthContexts({ token: accessToken, environment }));
      if (wallets) return { ...wallets, accessToken, refreshToken };
      const renewed = await ask(server.refreshAccessToken(refreshToken, { environment }));
      if (!renewed?.accessToken) return null;
      const renewedWallets = await ask(
        server.getAuthContexts({ token: renewed.accessToken, environment }),
      );
      return (
        renewedWallets && { ...renewedWallets, accessToken: renewed.accessToken, refreshToken }
      );
    }

    const tokensKey = accountTokensKey(publicId);
    const [savedTokens, accounts, previousToken] = await step(
      Promise.all([
        records.getAccountTokens(tokensKey),
        records.getSavedAccounts(),
        records.getAccessToken(),
      ]),
    );
    const user = accounts.find((account) => account.publicId === publicId);
    const reached = user?.walletAddress && savedTokens?.accessToken && (await reach(savedTokens));
    if (!reached) {
      if (!failure || !isOutcomeUnknown(failure)) return 'reauth-required';
      return hasServerStumbled(failure) ? 'server-stumbled' : 'server-away';
    }

    const { accessToken, refreshToken, contexts } = reached;
    const active = defaultContextOf(contexts, reached.defaultContextId) ?? contexts[0];
    const personal = personalContextOf(contexts);
    const isOtherAccount = personal && !isSameAddress(personal.walletAddress, user.walletAddress);
    if (!active || isOtherAccount) return 'reauth-required';

    core.moveIdentityEpoch();
    return writes.writeAuthSession<AccountSwitchResult>(
      async () => {
        const isUntouched = () => writes.getSessionSnapshot().revision === revision + 1;
        const storedToken = await records.getAccessToken();
        if (!isUntouched() || storedToken !== previousToken) return 'reauth-required';
        try {
          await secrets.setItem(tokensKey, JSON.stringify({ accessToken, refreshToken }));
          const session = { accessToken, refreshToken, user, contexts };
          await storeSession(core.storage, session, active);
        } catch (error) {
          // The failed write signs out; should even that fail, the old token is the lesser evil.
          await (previousToken === null
            ? secrets.removeItem('accessToken')
            : secrets.setItem('accessToken', previousToken));
          throw error;
        }
        const result = isUntouched() ? 'ok' : 'reauth-required';
        // The account has changed: whatever came between, everybody must drop the old one's data.
        await core.runLogoutHooks();
        return result;
      },
      (result) => result === 'ok',
    );
  }

  return {
    /** Moves the session revision before its first wait, unless a change is pending. */
    async switchToAccount(publicId: string): Promise<AccountSwitchResult> {
      const endSwitch = accountScreens.beginSwitch();
      try {
        return await switchTo(publicId);
      } catch {
        return 'reauth-required'; // overtaken or unreadable: signing in again cures both
      } finally {
        endSwitch();
      }
    },
  } satisfies Partial<AuthStore>;
}
