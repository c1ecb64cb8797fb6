import { type BrowserContextOptions, chromium, type Page } from '@playwright/test';

import { createSandbox } from '../sandbox/createSandbox';

const viewport = { width: 390, height: 844 };

/** Opens pages as large as a phone, against a sandbox of their own. */
export async function openApp(appDir: string) {
  const browser = await chromium.launch({ executablePath: process.env.CHROMIUM });
  const sandbox = await createSandbox({ appDir });
  return {
    sandbox,
    newPage: (options: BrowserContextOptions = { hasTouch: true }) =>
      browser.newPage({ baseURL: sandbox.url, viewport, ...options }),
    close: () => Promise.all([browser.close(), sandbox.close()]),
  };
}

/** What a phone takes longer than this computer. */
export const CPU_SLOWDOWN = 4;

/** Makes the page as slow as on a phone. Gives the function that ends it. */
export async function slowDown(page: Page) {
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: CPU_SLOWDOWN });
  return () => devtools.send('Emulation.setCPUThrottlingRate', { rate: 1 });
}
