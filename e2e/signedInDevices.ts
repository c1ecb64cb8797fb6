/*
 * Signs people in once and hands the result to other tests as plain data, which saves them the way
 * through the sign-in screens. Reading opens the sealed secrets inside the page, and writing seals
 * them again in another browser under a key of its own. Both sides must agree with the app on the
 * names of the database and its stores, on the cipher and on the name as additional data.
 */
import type { Browser, Page } from '@playwright/test';

import { createSandbox } from '../sandbox/createSandbox';

/** What the app keeps in a browser. */
type Device = { plain: Record<string, string>; secrets: [name: string, secret: string][] };

const readDevice = (page: Page): Promise<Device> =>
  page.evaluate(async () => {
    const answerOf = <T>(request: IDBRequest<T>) =>
      new Promise<T>((resolve, reject) => {
        request.onsuccess = () => resolve(request.result);
        request.onerror = () => reject(request.error);
      });
    const database = await answerOf(indexedDB.open('tavrin-secrets'));
    // Needs a page whose app has made both stores already, otherwise this throws.
    const stores = database.transaction(['keys', 'secrets']);
    // The three requests start together because a transaction closes once it has nothing left to
    // do. Keys and values come back in the same order, so an index joins them.
    const [key, names, sealed] = await Promise.all([
      answerOf<CryptoKey>(stores.objectStore('keys').get('sealing')),
      answerOf(stores.objectStore('secrets').getAllKeys()),
      answerOf(stores.objectStore('secrets').getAll()),
    ]);
    const secrets = names.map(async (name, index): Promise<[string, string]> => {
      const { iv, data } = sealed[index];
      // The name is part of the seal: a secret stored under another name can't be opened.
      const additionalData = new TextEncoder().encode(String(name));
      const plain = await crypto.subtle.decrypt({ name: 'AES-GCM', iv, additionalData }, key, data);
      return [String(name), new TextDecoder().decode(plain)];
    });
    return { plain: { ...localStorage }, secrets: await Promise.all(secrets) };
  });

/** Makes a browser that knows nothing yet the same device. Its page must not show the app. */
export const writeDevice = (page: Page, device: Device) =>
  page.evaluate(async ({ plain, secrets }) => {
    Object.assign(localStorage, plain);
    const opening = indexedDB.open('tavrin-secrets', 1);
    let isNew = false;
    // Runs only when the database doesn't exist yet or is older than version 1, which is how a
    // used browser is told from a new one.
    opening.onupgradeneeded = () => {
      isNew = true;
      for (const store of ['keys', 'secrets']) opening.result.createObjectStore(store);
    };
    await new Promise((resolve) => (opening.onsuccess = resolve));
    if (!isNew) throw new Error('This browser knows somebody already');
    const key = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, [
      'encrypt',
      'decrypt',
    ]);
    // All sealing comes before the transaction, which would close by itself while the encryption
    // is awaited.
    const sealed = await Promise.all(
      secrets.map(async ([name, secret]) => {
        // AES-GCM must never see the same iv twice under one key, so each secret gets its own.
        const iv = crypto.getRandomValues(new Uint8Array(12));
        const additionalData = new TextEncoder().encode(name);
        const text = new TextEncoder().encode(secret);
        const data = await crypto.subtle.encrypt(
          { name: 'AES-GCM', iv, additionalData },
          key,
          text,
        );
        return { name, value: { iv, data } };
      }),
    );
    const stores = opening.result.transaction(['keys', 'secrets'], 'readwrite');
    stores.objectStore('keys').put(key, 'sealing');
    for (const { name, value } of sealed) stores.objectStore('secrets').put(value, name);
    await new Promise((resolve) => (stores.oncomplete = resolve));
    // An open connection could block the app if it wants to upgrade the database.
    opening.result.close();
  }, device);

/**
 * Holds promises and not results, so callers that come while a device is being made share it.
 */
const devices = new Map<string, Promise<Device>>();

/** The browser of people who have signed in one after the other, made once for all tests of a process. */
export function deviceOf(
  handles: readonly string[],
  {
    browser,
    appDir,
    signIn,
  }: {
    browser: Browser;
    appDir: string;
    signIn: (page: Page, handle: string) => Promise<void>;
  },
) {
  const make = async () => {
    const sandbox = await createSandbox({ port: 0, appDir });
    const context = await browser.newContext({ baseURL: sandbox.url });
    try {
      const page = await context.newPage();
      for (const handle of handles) await signIn(page, handle);
      // The await keeps the browser open until everything is read; without it the clean-up would
      // run first.
      return await readDevice(page);
    } finally {
      await context.close();
      await sandbox.close();
    }
  };
  // Order counts: bob,alice is another device than alice,bob.
  const key = handles.join();
  const device = devices.get(key) ?? make();
  devices.set(key, device);
  return device;
}
