/*
 * Tests createApiClient against a faked fetch and session, but with the real server environment
 * and account screens, so that switching either behaves as in the app. setUp builds a fresh client
 * for each case and returns the parts a test needs to steer or inspect. The cases follow a request
 * through its life: headers and body, failures and their words, what a 401 does to the stored
 * token, changes of account or server on the way, and the time limit.
 */
import { createServerEnvironment } from '@/environment/createServerEnvironment';
import { createAccountScreens } from '@/session/createAccountScreens';
import type { Renewal } from '@/session/createTokenRenewal';

import { createApiClient, type ApiRequestOptions } from './createApiClient';

type Answer = { status?: number; body?: unknown };

/**
 * An Error makes fetch itself reject, like a lost network. Otherwise the answer defaults to status
 * 200 with { code: 0 }. The session refuses every renewal unless a test says otherwise.
 */
function setUp(answer: Answer | Error = {}) {
  // The secure store reads this variable at each call, so changeServer can alter it and have the
  // environment load again.
  let chosen = 'production';
  const environment = createServerEnvironment({
    settings: { productionApiHost: 'api.example', stagingApiHost: 'staging.example' },
    secureStore: {
      getItem: async () => chosen,
      setItem: async () => {},
      removeItem: async () => {},
    },
  });
  const accountScreens = createAccountScreens();
  const session = {
    getAccessToken: jest.fn(async () => 'stored'),
    clearAccessToken: jest.fn(async () => true),
    replaceToken: jest.fn(async (): Promise<Renewal> => ({ kind: 'refused' })),
  };
  // Runs once the request is out but before its answer arrives. It is an object so that a test can
  // still swap run after setUp.
  const beforeAnswer = { run: () => {} };
  const fetch = jest.fn(async (_url: string, _request: RequestInit) => {
    beforeAnswer.run();
    if (answer instanceof Error) throw answer;
    const { status = 200, body = { code: 0 } } = answer;
    // Text goes through untouched, which allows bodies that aren't valid JSON.
    const text = typeof body === 'string' ? body : JSON.stringify(body);
    return { ok: status < 300, status, text: async () => text };
  });
  const { apiRequest } = createApiClient({
    fetch: fetch as unknown as typeof globalThis.fetch,
    environment,
    accountScreens,
    session,
    // Returns the key itself, so expectations name translation keys instead of words.
    t: (key: string) => key,
  });
  return {
    apiRequest,
    accountScreens,
    session,
    fetch,
    beforeAnswer,
    changeServer() {
      chosen = 'staging';
      return environment.initServerEnv();
    },
  };
}

const AUTHORIZED = { 'Content-Type': 'application/json', Authorization: 'Bearer stored' };

// Public paths are matched exactly after the query is cut off: "/auth/refresh?a=b" becomes
// "/auth/refresh" and goes without a token, while "/auth/refresh/" isn't in the set and gets the
// stored one.
test.each<[string, string, ApiRequestOptions, Record<string, string>]>([
  ['the stored token', '/x', {}, AUTHORIZED],
  ['no token on a public path', '/auth/refresh?a=b', {}, { 'Content-Type': 'application/json' }],
  ['the stored token on a path that only looks public', '/auth/refresh/', {}, AUTHORIZED],
  ['no token when asked anonymously', '/x', { token: '' }, { 'Content-Type': 'application/json' }],
  ['the stored token for null', '/x', { token: null }, AUTHORIZED],
  ['a token of its own', '/x', { token: 'own' }, { ...AUTHORIZED, Authorization: 'Bearer own' }],
  ['no personal context', '/x', { contextId: 'personal' }, AUTHORIZED],
  [
    'a merchant context and an authorization',
    '/x',
    { contextId: 'merchant:7', paymentAuthorization: 'signed' },
    { ...AUTHORIZED, 'X-Payment-Authorization': 'signed', 'X-Tavrin-Context-Id': 'merchant:7' },
  ],
  [
    'no context without a token',
    '/x',
    { contextId: 'merchant:7', token: '' },
    { 'Content-Type': 'application/json' },
  ],
])('a request carries %s', async (_, path, options, headers) => {
  const { apiRequest, fetch } = setUp();
  await apiRequest(path, options);
  expect(fetch.mock.lastCall?.[0]).toBe(`https://api.example/api/v1${path}`);
  expect(fetch.mock.lastCall?.[1].headers).toEqual(headers);
});

// The status is 200, so the call resolves although code is 1; only the HTTP status decides on
// rejection.
test('fields without a value stay out of the body, null stays in', async () => {
  const { apiRequest, fetch } = setUp({ body: { code: 1, message: 'no' } });
  const answer = await apiRequest('/x', { method: 'DELETE', body: { a: undefined, b: null } });
  expect(fetch.mock.lastCall?.[1]).toMatchObject({ method: 'DELETE', body: '{"b":null}' });
  expect(answer).toEqual({ code: 1, message: 'no' }); // for the caller to judge
});

// The server's message comes first, then "Session expired" for a refused token, then the bare
// status. A 200 whose JSON breaks off counts as a network error.
test.each<[string, Answer | Error, string, { message: string; code?: string; status?: number }]>([
  [
    'the words of the server',
    { status: 409, body: { message: 'Taken', errorCode: 'TAKEN' } },
    '/x',
    { message: 'Taken', code: 'TAKEN', status: 409 },
  ],
  [
    'a page of a gateway',
    { status: 502, body: '<html>' },
    '/x',
    { message: 'API error: 502', status: 502 },
  ],
  ['half an answer', { body: '{"code":0,"da' }, '/x', { message: 'common.networkError' }],
  ['a wrong password', { status: 401, body: {} }, '/auth/login', { message: 'API error: 401' }],
  ['a dead token', { status: 401, body: {} }, '/x', { message: 'Session expired', status: 401 }],
  [
    'a browser without network',
    new TypeError('Failed to fetch'),
    '/x',
    { message: 'common.networkError' },
  ],
])('a failure tells %s', async (_, answer, path, expected) => {
  const { apiRequest } = setUp(answer);
  const error = await apiRequest(path).catch((reason) => reason);
  expect(error).toMatchObject(expected);
  // The code and status have to be readable without being enumerable, so listing an error's keys
  // shows nothing.
  expect(Object.keys(error)).toEqual([]);
});

// The stored token is cleared only for a request bound to the account screens. Passing the very
// same text as token, or null, leaves it alone, and a public path doesn't even try a renewal.
test.each<[string, ApiRequestOptions, string, number]>([
  ['the stored token', {}, '/x', 1],
  ['a token of its own', { token: 'stored' }, '/x', 0],
  ['null', { token: null }, '/x', 0],
  ['a public path', {}, '/auth/login/unified', 0],
])('a 401 for %s', async (_, options, path, clears) => {
  const { apiRequest, session } = setUp({ status: 401 });
  await expect(apiRequest(path, options)).rejects.toThrow();
  expect(session.clearAccessToken).toHaveBeenCalledTimes(clears);
});

test.each([
  ['a list', [null, { id: 1 }, null], [{ id: 1 }]],
  ['a page', { items: [{ id: 1 }, null] }, { items: [{ id: 1 }, null] }],
])('%s keeps empty places only where it is counted', async (_, data, expected) => {
  const { apiRequest } = setUp({ body: { code: 0, data } });
  expect(await apiRequest('/x')).toEqual({ code: 0, data: expected });
});

test('a changed account explains every failure, but only to its own screens', async () => {
  const { apiRequest, accountScreens, beforeAnswer, session } = setUp({ status: 401 });
  // The account changes while the 401 is under way. The check after fetch throws before the status
  // is looked at, so the new account's token isn't cleared.
  beforeAnswer.run = accountScreens.reset;
  await expect(apiRequest('/x')).rejects.toMatchObject({
    message: 'profile.switchAccountReauthRequired',
    code: 'SESSION_CHANGED',
  });
  expect(session.clearAccessToken).not.toHaveBeenCalled();
  await expect(apiRequest('/x', { token: 'own' })).rejects.toThrow('Session expired');
});

test('nothing is sent while an account is being switched', async () => {
  const { apiRequest, accountScreens, fetch } = setUp();
  accountScreens.beginSwitch();
  await expect(apiRequest('/x')).rejects.toMatchObject({ code: 'SESSION_CHANGED' });
  expect(fetch).not.toHaveBeenCalled();
});

test('nothing is sent to another server than the request began with', async () => {
  const { apiRequest, changeServer, session, fetch } = setUp();
  // The server snapshot is taken before the token is read. Switching during that read makes the
  // check before sending fail.
  session.getAccessToken.mockImplementation(async () => {
    await changeServer();
    return 'stored';
  });
  await expect(apiRequest('/x')).rejects.toMatchObject({ code: 'ENVIRONMENT_CHANGED' });
  expect(fetch).not.toHaveBeenCalled();
});

// A limit of 0 falls back to the default like a missing one.
test.each([
  [undefined, 15_000],
  [0, 15_000],
  [120_000, 120_000],
])('with a limit of %s it waits %s ms, also for a slow body', async (timeout, expectedMs) => {
  jest.useFakeTimers();
  const { apiRequest, fetch } = setUp();
  // The headers arrive at once, but the body ends only by the abort. This proves that the timer
  // keeps running until the text is read.
  fetch.mockImplementation(async (_, { signal }) => ({
    ok: true,
    status: 200,
    text: () =>
      new Promise((_resolve, reject) =>
        signal?.addEventListener('abort', () => reject(new Error('Aborted'))),
      ),
  }));
  const outcome = jest.fn();
  // Not awaited, since the clock has to be moved by hand first; catch is attached at once so that
  // the rejection is handled.
  apiRequest('/x', { timeout }).catch(outcome);
  // For 15,000 ms, nothing may happen up to 14,999; the last millisecond brings the abort.
  await jest.advanceTimersByTimeAsync(expectedMs - 1);
  expect(outcome).not.toHaveBeenCalled();
  await jest.advanceTimersByTimeAsync(1);
  expect(outcome).toHaveBeenCalledWith(new Error('common.requestTimeout'));
  jest.useRealTimers();
});
