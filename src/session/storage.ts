/*
 * Puts typed reads over two key-value stores, one for tokens and logins, one for the account's
 * other data. JSON texts go through `parsed`, and most then through a reader of `storedShapes`, so
 * damage shows up as null or as a shorter list. Nothing is cached: two calls in a row can see both
 * sides of a running change.
 */
import { readContext, readLogin, readMerchantIdentity, readUser } from './storedShapes';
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

/**
 * The type is only claimed, not checked. Callers that need a sound shape pass the result to a
 * reader; the binding and the account tokens are returned as parsed.
 */
function parsed<T>(text: string | null): T | null {
  try {
    return text === null ? null : JSON.parse(text);
  } catch {
    return null; // an unreadable record counts as none
  }
}

/**
 * Drops damaged entries one by one, so a bad wallet among three leaves the other two. Text that is
 * no list gives an empty one.
 */
function parsedList<T>(text: string | null, read: (stored: unknown) => T | null): T[] {
  const list = parsed<unknown>(text);
  return (Array.isArray(list) ? list : []).map(read).filter((one) => one !== null);
}

/** Reads what is stored, without a look at running changes: capture a proof around these. */
export function createSessionRecords({ secrets, records }: SessionStorage) {
  const getAuthContexts = async () =>
    parsedList(await records.getItem('authContexts'), readContext);

  // Null when no id is stored, or when the id names a wallet that is not in the list or was
  // dropped as damaged.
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
    getAuthUser: async () => readUser(parsed(await records.getItem('authUser'))),
    getUserDid: () => records.getItem('userDid'),
    getAuthContexts,
    getActiveContextId: () => records.getItem('activeContextId'),
    getActiveContext,
    // The active wallet decides; the stored role counts only when there is none. An empty stored
    // role becomes null.
    async getUserRole() {
      const context = await getActiveContext();
      return context ? roleForContext(context) : (await records.getItem('userRole')) || null;
    },
    getStoredRole: () => records.getItem('userRole'),
    getSavedAccounts: async () => parsedList(await records.getItem('savedAccounts'), readUser),

    // Compares with null, so even an empty marker counts as a write that hasn't ended.
    hasWriteMarker: async () => (await secrets.getItem('authSessionPending')) !== null,
    getBinding: async () =>
      parsed<FinancialSessionBinding>(await secrets.getItem('financialSessionBinding')),
    getAccountTokens: async (key: `acctTokens.${string}`) =>
      parsed<AccountTokens>(await secrets.getItem(key)),
    getMerchantIdentity: async () =>
      readMerchantIdentity(parsed(await records.getItem('merchantIdentity'))),
    /** Of merchants' staff, from older versions of the app. */
    getStaffLogin: async () => readLogin(parsed(await secrets.getItem('merchantCredentials'))),
    async getRememberedLogin() {
      const text = await secrets.getItem('rememberedLogin').catch(() => null); // only a convenience
      return readLogin(parsed(text));
    },
  };
}
