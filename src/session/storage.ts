import type { AuthContext, AuthUser } from '@/services/api/types';

import type { MerchantIdentity, RememberedLogin } from './types';
import { roleForContext } from './walletContexts';

type KeyValueStore<Key extends string> = {
  getItem(key: Key): Promise<string | null>;
  setItem(key: Key, value: string): Promise<void>;
  removeItem(key: Key): Promise<void>;
};

/** Everything the session keeps on the device, for the current server environment. */
export type SessionStorage = {
  secrets: KeyValueStore<
    | 'accessToken'
    | 'refreshToken'
    | 'authSessionPending'
    | 'financialSessionBinding'
    | 'rememberedLogin'
    | 'merchantCredentials'
    | `acctTokens.${string}`
  >;
  records: KeyValueStore<
    | 'authUser'
    | 'savedAccounts'
    | 'userDid'
    | 'userRole'
    | 'authContexts'
    | 'activeContextId'
    | 'rememberLoginEnabled'
    | 'merchantIdentity'
  >;
};

/** Ties an access token to the user and the personal wallet it may move money for. */
export type FinancialSessionBinding = { userId: string; token: string; walletAddress: string };

export type AccountTokens = { accessToken: string; refreshToken: string };

export type SessionRecords = ReturnType<typeof createSessionRecords>;

function parsed<T>(text: string | null): T | null {
  try {
    return text === null ? null : JSON.parse(text);
  } catch {
    return null; // an unreadable record counts as none
  }
}

function parsedList<T>(text: string | null): T[] {
  const list = parsed<unknown>(text);
  return Array.isArray(list) ? list : [];
}

/** Reads what is stored, without a look at running changes: capture a proof around these. */
export function createSessionRecords({ secrets, records }: SessionStorage) {
  const getAuthContexts = async () =>
    parsedList<AuthContext>(await records.getItem('authContexts'));

  async function getActiveContext() {
    const [contexts, activeId] = await Promise.all([
      getAuthContexts(),
      records.getItem('activeContextId'),
    ]);
    return contexts.find(({ contextId }) => contextId === activeId) ?? null;
  }

  return {
    getAccessToken: () => secrets.getItem('accessToken'),
    isLoggedIn: async () => Boolean(await secrets.getItem('accessToken')),
    getAuthUser: async () => parsed<AuthUser>(await records.getItem('authUser')),
    getUserDid: () => records.getItem('userDid'),
    getAuthContexts,
    getActiveContextId: () => records.getItem('activeContextId'),
    getActiveContext,
    async getUserRole() {
      const context = await getActiveContext();
      return context ? roleForContext(context) : (await records.getItem('userRole')) || null;
    },
    getStoredRole: () => records.getItem('userRole'),
    getSavedAccounts: async () => parsedList<AuthUser>(await records.getItem('savedAccounts')),

    hasWriteMarker: async () => (await secrets.getItem('authSessionPending')) !== null,
    getBinding: async () =>
      parsed<FinancialSessionBinding>(await secrets.getItem('financialSessionBinding')),
    getAccountTokens: async (key: `acctTokens.${string}`) =>
      parsed<AccountTokens>(await secrets.getItem(key)),
    getMerchantIdentity: async () =>
      parsed<MerchantIdentity>(await records.getItem('merchantIdentity')),
    async getRememberedLogin(): Promise<RememberedLogin | null> {
      const text = await secrets.getItem('rememberedLogin').catch(() => null); // only a convenience
      const login = parsed<Partial<RememberedLogin>>(text);
      const { email, password } = login ?? {};
      if (typeof email !== 'string' || typeof password !== 'string') return null;
      return { email, password };
    },
  };
}
