import { chromium } from '@playwright/test';

import { createSandbox } from '../sandbox/createSandbox';
import { median } from './median';
import type { Row } from './row';

const CHANGES = 20;
const CPU_SLOWDOWN = 4;

// Listeners are called in the order of their queries, so this one runs before any of the app's.
const noteChange = `
  globalThis.darkMode = matchMedia('(prefers-color-scheme: dark)');
  darkMode.onchange = () => { globalThis.changedAt = performance.now(); };
`;

// Text, not a function: the program that runs this file adds helpers to functions that a page lacks.
const watchLastRow = `
  const name = document.evaluate('//*[text()="Merchant 200"]', document).iterateNext();
  const colorBefore = getComputedStyle(name).color;
  void (globalThis.redrawn = new Promise((done) => {
    (function look() {
      requestAnimationFrame(() => {
        if (getComputedStyle(name).color === colorBefore) look();
        else setTimeout(() => done(performance.now() - changedAt)); // after the frame is painted
      });
    })();
  }));
`;

/** From the moment the system turns dark or light until 200 rows stand there in the other theme. */
export async function themeChange(appDir: string): Promise<Row> {
  const browser = await chromium.launch({ executablePath: process.env.CHROMIUM });
  const sandbox = await createSandbox({ appDir });
  const page = await browser.newPage({ colorScheme: 'light' });
  await page.addInitScript(noteChange);
  await page.goto(`${sandbox.url}/rows`);
  await page.getByText('Merchant 200').waitFor();
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: CPU_SLOWDOWN });

  const times: number[] = [];
  for (let change = 0; change < CHANGES; change += 1) {
    await page.evaluate(`{ ${watchLastRow} }`);
    await page.emulateMedia({ colorScheme: change % 2 === 0 ? 'dark' : 'light' });
    times.push(await page.evaluate('globalThis.redrawn'));
  }
  await Promise.all([browser.close(), sandbox.close()]);

  return {
    title: `Theme change of 200 rows, CPU ${CPU_SLOWDOWN} times slower`,
    value: `${Math.round(median(times))} ms`,
    note: `median; ${Math.round(Math.max(...times))} ms at worst`,
  };
}
