import { expect, type Page, test as base } from '@playwright/test';
import { existsSync, writeFileSync } from 'node:fs';
import { resolve } from 'node:path';

import { createSandbox, type Sandbox } from '../sandbox/createSandbox';
import type { Rule } from '../sandbox/http/rules';
import { publicOrigin } from '../sandbox/world/publicOrigin';
import type { Operation } from '../sandbox/world/records';
import { deviceOf, writeDevice } from './signedInDevices';

const APP = resolve(__dirname, '../dist-web');

/** The app with the pages of e2e/pages, for `test.use`. */
export const APP_WITH_TEST_PAGES = resolve(__dirname, '../dist-pages/app');

/** A picture to pick. */
export const LAKE = resolve(__dirname, '../sandbox/pictures/lake.jpg');

export const PASSWORD = 'Passw0rd';
export const emailOf = (handle: string) => `${handle}@example.test`;

/** The payment PIN of the demo accounts that have one. */
export const PIN = '123456';

type Held = {
  /** Waits until the server has such a request. */
  arrived: () => Promise<void>;
  letGo: () => Promise<void>;
};

/** What the pages of a test have thrown. */
type Faults = {
  uncaught: string[];
  /** In rows or whole pages that could not be drawn. */
  drawing: string[];
  areDrawingFaultsExpected: boolean;
};

type Fixtures = {
  /** Folder of the built app. */
  appDir: string;
  faults: Faults;
  /**
   * The errors of rows and pages that could not be drawn. They fail each test but those that ask for them:
   * such a test looks itself at what they are.
   */
  drawingFaults: readonly string[];
  /** A world of its own for each test, served on a port of its own. */
  sandbox: Sandbox;
  /** Calls one of the sandbox's switches: `bend('POST', 'rules', { … })`. */
  bend: <T>(method: string, path: string, body?: unknown) => Promise<T>;
  /** Keeps the next answer to such a request back: `const assets = await hold({ path: '/consumer/assets' })`. */
  hold: (match: Rule['match'], more?: Omit<Rule, 'match'>) => Promise<Held>;
  /** Fails all such requests, until the function that it gives is called. */
  refuse: (match: Rule['match'], answer?: Rule['answer']) => Promise<() => Promise<void>>;
  /** All that has moved between wallets since the test began. */
  newOperations: () => Operation[];
  /** From now on no payment, claim or purchase settles before the test settles it. */
  stopSettling: () => Promise<void>;
  /** Takes all servers away, also from requests under way, until the function it gives is called. */
  cutNetwork: () => Promise<() => Promise<void>>;
  /** Slows what the page sends from now on, so that uploads show their progress. */
  slowUploads: (bytesPerSecond: number) => Promise<void>;
  /**
   * Opens a page of somebody who is signed in while the server is slow to renew the session: the page
   * works with the old token, until the function it gives is called and a new one arrives.
   */
  openBeforeRenewal: (path: string) => Promise<() => Promise<void>>;
  /** Signs a demo account in as a person would, and ends on the tabs. */
  signIn: (handle: string) => Promise<void>;
  /**
   * Gives the page a browser in which these people have signed in before, the last one for good. It saves
   * a start of the app: the test itself opens the first page.
   */
  startAs: (...handles: string[]) => Promise<void>;
  /** Changes to another account of the device, over whatever the first one has open. */
  switchAccount: (from: string, to: string) => Promise<void>;
  /** Signs somebody else in, on a device of their own. */
  openFor: (handle: string) => Promise<Page>;
};

export const test = base.extend<Fixtures>({
  appDir: [APP, { option: true }],
  sandbox: async ({ appDir }, use, testInfo) => {
    if (!existsSync(appDir)) throw new Error(`${appDir} is missing; "npm test" builds it.`);
    const sandbox = await createSandbox({ port: 0, appDir });
    await use(sandbox);
    if (testInfo.status !== testInfo.expectedStatus) {
      const file = testInfo.outputPath('requests.json');
      writeFileSync(file, JSON.stringify(sandbox.log(), null, 2));
      await testInfo.attach('requests', { path: file, contentType: 'application/json' });
    }
    await sandbox.close();
  },
  baseURL: async ({ sandbox }, use) => use(sandbox.url),
  faults: async ({}, use) => {
    const faults: Faults = { uncaught: [], drawing: [], areDrawingFaultsExpected: false };
    await use(faults);
    expect(faults.uncaught).toEqual([]);
    if (!faults.areDrawingFaultsExpected) expect(faults.drawing).toEqual([]);
  },
  drawingFaults: async ({ faults }, use) => {
    faults.areDrawingFaultsExpected = true;
    await use(faults.drawing);
  },
  page: async ({ page, sandbox, faults }, use) => {
    hearFaults(page, faults);
    page.on('request', (request) => {
      const { protocol, origin } = new URL(request.url());
      const isOurs = origin === sandbox.url || origin === publicOrigin;
      if (protocol.startsWith('http') && !isOurs) faults.uncaught.push(`asked ${request.url()}`);
    });
    await use(page);
  },
  bend: async ({ sandbox }, use) =>
    use(async (method, path, body) => {
      const response = await fetch(`${sandbox.url}/__sandbox/${path}`, {
        method,
        headers: { 'Content-Type': 'application/json' },
        body: body === undefined ? undefined : JSON.stringify(body),
      });
      if (!response.ok) throw new Error(`${method} ${path}: ${await response.text()}`);
      return response.json();
    }),
  hold: async ({ bend }, use) =>
    use(async (match, more) => {
      const { id } = await bend<{ id: string }>('POST', 'rules', { match, ...more, hold: true });
      const isUsed = async () => {
        const rules = await bend<{ id: string; seen: number }[]>('GET', 'rules');
        return rules.some((rule) => rule.id === id && rule.seen > 0);
      };
      return {
        arrived: () => expect.poll(isUsed).toBe(true),
        letGo: () => bend('DELETE', `rules/${id}`),
      };
    }),
  refuse: async ({ bend }, use) =>
    use(async (match, answer = { status: 500 }) => {
      const { id } = await bend<{ id: string }>('POST', 'rules', { match, times: 0, answer });
      return () => bend('DELETE', `rules/${id}`);
    }),
  newOperations: async ({ sandbox }, use) => {
    const before = new Set(sandbox.world.operations.all().map(({ id }) => id));
    await use(() => sandbox.world.operations.filter(({ id }) => !before.has(id)));
  },
  stopSettling: async ({ bend }, use) =>
    use(() => bend('PUT', 'state/settings/settings', { settleMs: null })),
  cutNetwork: async ({ bend }, use) =>
    use(async () => {
      await bend('PUT', 'network', { away: true });
      return () => bend('PUT', 'network', { away: false });
    }),
  slowUploads: async ({ page }, use) =>
    use(async (bytesPerSecond) => {
      const devTools = await page.context().newCDPSession(page);
      await devTools.send('Network.emulateNetworkConditions', {
        offline: false,
        latency: 0,
        downloadThroughput: -1,
        uploadThroughput: bytesPerSecond,
      });
    }),
  openBeforeRenewal: async ({ page, hold }, use) =>
    use(async (path) => {
      const held = await hold({ method: 'POST', path: '/auth/*' });
      await page.goto(path);
      await held.arrived();
      // The start waits four seconds for the renewal before it goes on.
      await expect(page.getByRole('progressbar').first()).toBeVisible();
      await expect(page.getByRole('progressbar')).toHaveCount(0, { timeout: 10_000 });
      return held.letGo;
    }),
  signIn: async ({ page }, use) => use((handle) => signInAs(page, handle)),
  startAs: async ({ page }, use) => use((...handles) => startPageAs(page, ...handles)),
  switchAccount: async ({ page, bend }, use) =>
    use(async (from, to) => {
      const data = { deepLink: '/switch-account' };
      await bend('POST', 'push', { account: from, data, tapped: true });
      await page.getByRole('radio', { name: new RegExp(to, 'i') }).click();
      await page.getByRole('button', { name: 'Confirm Switch' }).click();
      await expect(tabs(page)).toBeVisible();
    }),
  openFor: async ({ browser, baseURL, faults }, use) => {
    const devices: { close(): Promise<void> }[] = [];
    await use(async (handle) => {
      // As sharp as a phone's screen, so that codes can be read from it.
      const device = await browser.newContext({ baseURL, hasTouch: true, deviceScaleFactor: 2 });
      devices.push(device);
      const page = await device.newPage();
      hearFaults(page, faults);
      await signInAs(page, handle);
      return page;
    });
    await Promise.all(devices.map((device) => device.close()));
  },
});

function hearFaults(page: Page, faults: Faults) {
  page.on('pageerror', (error) => faults.uncaught.push(error.stack ?? error.message));
  page.on('console', (line) => {
    if (line.text().startsWith('[ui.ErrorWall]')) faults.drawing.push(line.text());
  });
}

export const tabs = (page: Page) => page.getByTestId('consumer-tab-shell');
export const launchScreen = (page: Page) => page.getByTestId('consumer-init-screen');

/** The same as the fixture `signIn`, in any window. */
export async function signInAs(page: Page, handle: string, { isRemembered = false } = {}) {
  await page.goto('/login');
  if (isRemembered) await page.getByRole('checkbox', { name: 'Remember me' }).press('Space');
  await signInWith(page, emailOf(handle));
  await expect(tabs(page)).toBeVisible();
}

/** The same as the fixture `startAs`, in any window. */
export async function startPageAs(page: Page, ...handles: string[]) {
  const browser = page.context().browser()!;
  const device = await deviceOf(handles, { browser, appDir: APP, signIn: signInAs });
  await page.goto('/__sandbox/rules'); // of the app's origin, without the app
  await writeDevice(page, device);
}

/** Fills in the form that the page shows, and declines the faster sign-in that is offered then. */
export async function signInWith(page: Page, email: string, password?: string) {
  await fillSignIn(page, email, password);
  await page.getByRole('button', { name: 'Not Now' }).click();
}

export async function fillSignIn(page: Page, email: string, password = PASSWORD) {
  await page.getByTestId('consumer-login-email').fill(email);
  await page.getByTestId('consumer-login-password').fill(password);
  await page.getByRole('button', { name: 'Log in' }).click();
}

/** Where somebody proves a payment, on whatever page. */
export const pinField = (page: Page) =>
  page.getByTestId(/^(merchant-)?payment(-request)?-pin-hidden/);
export const enterPin = (page: Page, pin = PIN) => pinField(page).fill(pin);

/** Tells the page that the person looks at another app, or at this one again. */
export const setVisible = (page: Page, isVisible: boolean) =>
  page.evaluate(
    (state) => {
      Object.defineProperty(document, 'visibilityState', { value: state, configurable: true });
      document.dispatchEvent(new Event('visibilitychange'));
    },
    isVisible ? 'visible' : 'hidden',
  );

/** As after an unlock that stored no binding to the wallet: the session has to be proven anew. */
export const forgetWalletBinding = (page: Page) =>
  page.evaluate(async () => {
    const opening = indexedDB.open('tavrin-secrets');
    await new Promise((resolve) => (opening.onsuccess = resolve));
    const secrets = opening.result.transaction('secrets', 'readwrite').objectStore('secrets');
    const names = secrets.getAllKeys();
    await new Promise((resolve) => (names.onsuccess = resolve));
    const binding = names.result.find((name) => String(name).endsWith('financialSessionBinding'));
    if (!binding) throw new Error('No binding to remove');
    secrets.delete(binding);
    opening.result.close();
  });

/** Reads an alert of the system and closes it. */
export async function dismissAlert(page: Page, words: string) {
  await expect(page.getByRole('alertdialog')).toContainText(words);
  await page.getByRole('button', { name: 'OK', exact: true }).click();
}

/** From the form that opens behind "Create account" to an account with a mailed code. */
export async function register(page: Page, email: string) {
  const next = page.getByRole('button', { name: 'Continue', exact: true });
  await page.getByRole('textbox', { name: 'Enter your email' }).fill(email);
  await page.getByRole('textbox', { name: 'Create a password' }).fill(PASSWORD);
  await page.getByRole('textbox', { name: 'Confirm your password' }).fill(PASSWORD);
  await next.click();
  await page.getByRole('textbox', { name: 'Verification Code' }).fill('123456');
  await next.click();
}

export { expect };
