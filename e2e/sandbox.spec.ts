/*
 * Tries out the test tools themselves: holding answers, cutting the network, renewing a session
 * and slowing uploads. Pages mainly serve as a place to send requests from, through ask, whose
 * status or 0 tells whether an answer came. The query marks the tests' own requests, so a hold
 * does not catch the app's.
 */
import type { Page } from '@playwright/test';

import type { Sandbox } from '../sandbox/createSandbox';
import { publicOrigin } from '../sandbox/world/publicOrigin';
import { expect, tabs, test } from './fixtures';

// The app asks for the same, but without a question behind it.
const businessTypes = '/discover/business-types';
/**
 * Must agree with the query string in path below, or the holds would match nothing.
 */
const query = { asks: 'test' };
const path = `${businessTypes}?asks=test`;

/** Asks as the app does; the status of the answer, or 0 without one in five seconds. */
const ask = (page: Page, path: string) =>
  page.evaluate(
    (address) =>
      fetch(address, { signal: AbortSignal.timeout(5000) }).then(
        ({ status }) => status,
        () => 0,
      ),
    `${publicOrigin}/api/v1${path}`,
  );

test('a held answer keeps nobody else waiting', async ({ page, hold }) => {
  await page.goto('/login');
  await expect(page.getByTestId('consumer-login-email')).toBeVisible();
  const held = await hold({ path: businessTypes, query });
  // Not awaited yet, because no answer comes before letGo; the second request is the same, so the
  // hold must be spent on the first.
  const first = ask(page, path);
  await held.arrived();
  expect(await ask(page, path)).toBe(200);
  await held.letGo();
  expect(await first).toBe(200);
});

test('more requests than a browser sends at once can be given up', async ({ page, hold }) => {
  await page.goto('/login');
  await expect(page.getByTestId('consumer-login-email')).toBeVisible();
  await hold({ path: businessTypes, query }, { times: 0 });
  const givenUp = (address: string) => fetch(address, { signal: AbortSignal.timeout(100) });
  // Browsers commonly keep to six connections for one HTTP/1.1 host, so eight would leave none
  // free if those given up still held theirs.
  for (let count = 0; count < 8; count += 1) {
    await expect(page.evaluate(givenUp, `${publicOrigin}/api/v1${path}`)).rejects.toThrow();
  }
  // Lacks the query, so the hold does not apply and an answer must come.
  expect(await ask(page, businessTypes)).toBe(200);
});

test('without a network nothing is answered, and afterwards all is as before', async ({
  page,
  signIn,
  hold,
  cutNetwork,
}) => {
  await signIn('alice');
  const held = await hold({ path: businessTypes, query });
  const underWay = ask(page, path);
  await held.arrived();
  const restore = await cutNetwork();
  // 0 for both: the request already held and one begun without a network.
  expect([await underWay, await ask(page, path)]).toEqual([0, 0]);
  await restore();
  expect(await ask(page, path)).toBe(200);
  await expect(tabs(page)).toBeVisible();
});

/** What the log shows of the access token that came last. */
const lastToken = (sandbox: Sandbox) =>
  sandbox.log().findLast(({ path }) => path === '/push/badge')?.headers.authorization;

test('a session is renewed while its page is open', async ({
  page,
  sandbox,
  startAs,
  openBeforeRenewal,
}) => {
  await startAs('alice');
  const renew = await openBeforeRenewal('/profile');
  await expect(page.getByRole('heading', { name: 'Profile' })).toBeVisible();
  // Without a first token, before would be undefined and any token at all would pass as a renewed
  // one.
  await expect.poll(() => lastToken(sandbox)).toBeDefined();
  const before = lastToken(sandbox);
  await renew();
  await expect.poll(() => lastToken(sandbox), { timeout: 20_000 }).not.toBe(before);
});

test('an upload tells its progress, and the log its fields', async ({
  page,
  sandbox,
  bend,
  slowUploads,
}) => {
  await page.goto('/login');
  await expect(page.getByTestId('consumer-login-email')).toBeVisible();
  const { accessToken } = await bend<{ accessToken: string }>('POST', 'session', {
    account: 'bob',
  });
  await slowUploads(200_000);
  // XMLHttpRequest is used because fetch reports no progress for uploads.
  const shares = await page.evaluate(
    ({ url, token }) =>
      new Promise<number[]>((resolve) => {
        const form = new FormData();
        form.append('mode', 'post');
        form.append('image', new Blob([new Uint8Array(400_000)], { type: 'image/png' }), 'a.png');
        const request = new XMLHttpRequest();
        const seen: number[] = [];
        request.upload.onprogress = ({ loaded, total }) => seen.push(loaded / total);
        request.onload = () => resolve(seen);
        request.open('POST', url);
        request.setRequestHeader('Authorization', `Bearer ${token}`);
        request.send(form);
      }),
    { url: `${publicOrigin}/api/v1/upload/image`, token: accessToken },
  );
  // At least two reports have to come before the last byte; an upload that jumps straight to 1
  // fails.
  expect(shares.filter((share) => share < 1).length).toBeGreaterThan(1);
  const upload = sandbox.log().find((entry) => entry.path === '/upload/image');
  expect(upload?.body).toMatchObject({ mode: 'post', image: { name: 'a.png', size: 400_000 } });
});
