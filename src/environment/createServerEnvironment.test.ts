/*
 * Runs the environment on a small in-memory store, so each case decides what the build names and
 * what an earlier start stored. `setUp` also hands back the map behind that store, which lets a
 * test read what was written. The stored choice has no effect until `initServerEnv` has been
 * awaited, so the cases look at the state after that call and, where it matters, before it.
 */
import { createServerEnvironment } from './createServerEnvironment';

const hosts = { productionApiHost: 'api.example', stagingApiHost: 'staging.example' };

function setUp(settings: { apiBaseUrl?: string; buildEnv?: string }, stored?: string) {
  // Without a stored choice the map stays empty and `getItem` answers null, which is no
  // environment name, so the default holds.
  const items = new Map(stored ? [['server_env', stored]] : []);
  const environment = createServerEnvironment({
    settings: { ...hosts, ...settings },
    secureStore: {
      getItem: async (key) => items.get(key) ?? null,
      setItem: async (key, value) => void items.set(key, value),
      removeItem: async (key) => void items.delete(key),
    },
  });
  return { environment, items };
}

test.each([
  ['nothing named', {}, 'staging', 'staging'],
  ['nothing named or stored', {}, undefined, 'production'],
  ['nothing named, nonsense stored', {}, 'moon', 'production'],
  ['an unsafe address', { apiBaseUrl: 'http://api.example' }, 'staging', 'staging'],
  ['an unknown server', { apiBaseUrl: 'https://api.example.evil' }, 'staging', 'staging'],
  ['the production server', { apiBaseUrl: 'HTTPS://API.Example:8443/x' }, 'staging', 'production'],
  [
    'a server and another name',
    { apiBaseUrl: 'https://api.example', buildEnv: 'staging' },
    undefined,
    'production',
  ],
  [
    'the staging server',
    { apiBaseUrl: 'https://staging.example/api', buildEnv: 'production' },
    undefined,
    'staging',
  ],
  ['production by name', { buildEnv: 'production' }, 'staging', 'production'],
])('a build with %s', async (_, settings, stored, expected) => {
  const { environment } = setUp(settings, stored);
  await environment.initServerEnv();
  expect(environment.getCurrentServerEnv()).toBe(expected);
});

test('following a stored choice changes the server once, for everybody who captured it', async () => {
  const { environment } = setUp({}, 'staging');
  const before = environment.getServerEnvironmentSnapshot();
  const listener = jest.fn();
  environment.subscribeServerEnvironment(listener);

  await environment.initServerEnv();
  // Selecting staging again returns before the snapshot is set, hence one call of the listener and
  // revision 1 instead of 2.
  await environment.initServerEnv();

  expect(listener).toHaveBeenCalledTimes(1);
  expect(environment.isCurrentServerEnvironment(before)).toBe(false);
  expect(environment.getServerEnvironmentSnapshot()).toEqual({
    baseUrl: 'https://staging.example/api/v1',
    revision: 1,
  });
});

test('the server stays while the session is being written', async () => {
  const { environment } = setUp({}, 'staging');
  const release = environment.guardServerEnvironmentChange(() => false);
  await expect(environment.initServerEnv()).rejects.toThrow(
    'Cannot change environment during a session write',
  );
  // Guards are asked before anything is assigned, so a refused change leaves the old name in
  // place.
  expect(environment.getCurrentServerEnv()).toBe('production');
  release();
  await environment.initServerEnv();
  expect(environment.getCurrentServerEnv()).toBe('staging');
});

test('a build that names its server tells later builds of it', async () => {
  const { environment, items } = setUp({ buildEnv: 'production' }, 'staging');
  await environment.initServerEnv();
  // The name from the build has replaced the stored staging.
  expect(items.get('server_env')).toBe('production');
});
