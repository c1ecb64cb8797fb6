/*
 * Runs the reconciliation against two in-memory stores and then looks at what is left in them.
 * Each test starts from another past of the phone: a fresh installation, an update without marks,
 * a changed server, a purge that fails. The installed mark and the origin stamp in the stores
 * decide which of these the code believes it is in.
 */
import { createEnvironmentStorage } from './createEnvironmentStorage';
import { createServerEnvironment } from './createServerEnvironment';

function setUp({
  buildEnv = 'production',
  secrets = {},
  records = {},
}: {
  buildEnv?: string;
  secrets?: Record<string, string>;
  records?: Record<string, string>;
}) {
  const secretItems = new Map(Object.entries(secrets));
  const recordItems = new Map(Object.entries(records));
  // Both stores share this shape over a Map, and setUp hands out the maps, so tests can see the
  // full keys past the environment's prefix.
  const storeOf = (items: Map<string, string>) => ({
    getItem: async (key: string) => items.get(key) ?? null,
    setItem: async (key: string, value: string) => void items.set(key, value),
    removeItem: async (key: string) => void items.delete(key),
    getAllKeys: async () => [...items.keys()],
    removeItems: async (keys: readonly string[]) => keys.forEach((key) => items.delete(key)),
  });
  const secureStore = storeOf(secretItems);
  const plainStore = storeOf(recordItems);
  const environment = createServerEnvironment({
    settings: { productionApiHost: 'api.example', stagingApiHost: 'staging.example', buildEnv },
    secureStore,
  });
  const storage = createEnvironmentStorage({ secureStore, plainStore, environment });
  return { ...storage, secretItems, recordItems, secureStore, plainStore };
}

/**
 * A draft's name carries its server's base address, by which adoptDrafts tells whose it is,
 * whatever environment the key names.
 */
const draft = (server: string) => `merchant-distribution:https://${server}/api/v1:user:personal`;

// A draft alone does not make it an update, so the session secrets go in both environments. Tokens
// of saved accounts are not among them and stay. The missing stamp causes no purge, as this is
// production.
test('a fresh installation forgets the secrets that the phone kept from an earlier one', async () => {
  const { reconcileEnvironmentStorageOrigin, secretItems, recordItems } = setUp({
    secrets: {
      'auth.production.accessToken': 'old',
      'auth.staging.rememberedLogin': 'old',
      'auth.production.acctTokens.ada': 'kept',
    },
    records: { [`auth.production.${draft('api.example')}`]: 'draft' },
  });
  await reconcileEnvironmentStorageOrigin();
  expect(Object.fromEntries(secretItems)).toEqual({
    'auth.production.acctTokens.ada': 'kept',
    'auth.production.serverOrigin': 'api.example',
  });
  expect(recordItems.get('app_installed_v1')).toBe('1');
  expect(recordItems.get(`auth.production.${draft('api.example')}`)).toBe('draft');
});

// The authUser record is no draft, so it proves an earlier version and the secrets stay;
// production without a stamp is then only stamped, not purged.
test('an update from a version without marks keeps the production session', async () => {
  const { reconcileEnvironmentStorageOrigin, secretItems } = setUp({
    secrets: { 'auth.production.accessToken': 'token' },
    records: { 'auth.production.authUser': '{}' },
  });
  await reconcileEnvironmentStorageOrigin();
  expect(secretItems.get('auth.production.accessToken')).toBe('token');
  expect(secretItems.get('auth.production.serverOrigin')).toBe('api.example');
});

// The stamp old.example differs from staging.example, so staging is purged. The account "a/b"
// leads to the key acctTokens.a_b, "ada" comes from authUser, and the entries null and 7 name
// nobody. The draft for staging.example moves over from the production name before the purge,
// which spares drafts.
test('data of another server goes, drafts and payment records stay', async () => {
  const { reconcileEnvironmentStorageOrigin, secretItems, recordItems } = setUp({
    buildEnv: 'staging',
    secrets: {
      'auth.staging.serverOrigin': 'old.example',
      'auth.staging.accessToken': 'token',
      'auth.staging.acctTokens.a_b': 'tokens of a saved account',
      'auth.staging.acctTokens.ada': 'tokens of the current one',
      'auth.production.accessToken': 'token',
    },
    records: {
      app_installed_v1: '1',
      'auth.staging.savedAccounts': '[{"publicId":"a/b"},null,7]',
      'auth.staging.authUser': '{"publicId":"ada"}',
      'auth.staging.hiddenPosts': '[]',
      [`auth.staging.${draft('old.example')}`]: 'old draft',
      [`auth.production.${draft('staging.example')}`]: 'draft',
      'wallet-transfer-intents:v1:x': 'money',
      'auth.production.authUser': '{}',
    },
  });
  await reconcileEnvironmentStorageOrigin();
  expect(Object.fromEntries(secretItems)).toEqual({
    'auth.staging.serverOrigin': 'staging.example',
    'auth.production.accessToken': 'token',
  });
  expect(Object.fromEntries(recordItems)).toEqual({
    app_installed_v1: '1',
    [`auth.staging.${draft('old.example')}`]: 'old draft',
    [`auth.staging.${draft('staging.example')}`]: 'draft',
    'wallet-transfer-intents:v1:x': 'money',
    'auth.production.authUser': '{}',
  });
});

test('a purge cut short is repeated, and accesses wait for it', async () => {
  const storage = setUp({
    buildEnv: 'staging',
    records: { app_installed_v1: '1', 'auth.staging.userRole': 'merchant' },
  });
  const { plainStore, reconcileEnvironmentStorageOrigin, environmentAsyncStorage } = storage;
  // Only the first call fails; later ones reach the real in-memory method, and the spy counts them
  // all.
  const removeItems = jest
    .spyOn(plainStore, 'removeItems')
    .mockRejectedValueOnce(new Error('full'));

  await expect(reconcileEnvironmentStorageOrigin()).rejects.toThrow('full');
  // A failed run does not block reads: withKey swallows its error, and the record is still there
  // because the removal was refused.
  expect(await environmentAsyncStorage.getItem('userRole')).toBe('merchant');

  // Both calls share one run, as the origin is the same, hence two removals in all: the failed one
  // and this. The read below starts before the run ends and must wait to find null.
  const runs = [reconcileEnvironmentStorageOrigin(), reconcileEnvironmentStorageOrigin()];
  expect(await environmentAsyncStorage.getItem('userRole')).toBeNull();
  await Promise.all(runs);
  expect(removeItems).toHaveBeenCalledTimes(2);
});
