import type { Page } from '@playwright/test';

import { signInAs } from '../e2e/fixtures';
import { openApp } from './phone';
import type { Row } from './row';

/** What somebody presses on each tab, to open a page that they leave again. */
const OPENERS: Record<string, string[]> = {
  Wallet: ['consumer-v1-merchant-card', 'home-dropbox-icon'],
  Messages: ['chatx-conversation-!', 'chatx-nav-contacts'],
  Me: [
    'profile-my-card',
    'profile-account-info',
    'profile-payment-security',
    'profile-chat-settings-row',
    'profile-memberships',
  ],
};
const ROUNDS = 10;

/** Text, not a function: the program that runs this file adds helpers to functions that a page lacks. */
const countTimers = `
  globalThis.intervals = new Set();
  const { setInterval: start, clearInterval: stop } = globalThis;
  globalThis.setInterval = (...given) => { const id = start(...given); intervals.add(id); return id; };
  globalThis.clearInterval = (id) => { intervals.delete(id); stop(id); };
`;

/** Opens each page and leaves it, and tells how often the page has changed. */
async function goAround(page: Page) {
  let changes = 0;
  for (const [tab, openers] of Object.entries(OPENERS)) {
    await page.getByRole('tab', { name: new RegExp(`\\b${tab}$`) }).click();
    changes += 1;
    for (const opener of openers) {
      const { href } = new URL(page.url());
      await page.locator(`[data-testid^="${opener}"]`).first().click();
      await page.waitForURL((address) => address.href !== href);
      await page.waitForTimeout(400); // it slides in, and loads
      await page.goBack();
      await page.waitForURL(href);
      changes += 2;
    }
  }
  return changes;
}

/** What stays behind when people go from page to page. */
export async function pageChanges(appDir: string): Promise<Row> {
  const { newPage, close } = await openApp(appDir);
  const page = await newPage({});
  await page.addInitScript(countTimers);
  await signInAs(page, 'alice');
  await page.getByTestId('consumer-v1-merchant-card').first().waitFor();
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Performance.enable');

  async function measure() {
    await page.waitForTimeout(3000);
    await devtools.send('HeapProfiler.collectGarbage');
    const { metrics } = await devtools.send('Performance.getMetrics');
    const value = (name: string) => metrics.find((metric) => metric.name === name)?.value ?? NaN;
    return {
      heap: value('JSHeapUsedSize') / 1e6,
      nodes: value('Nodes'),
      listeners: value('JSEventListeners'),
      intervals: await page.evaluate<number>('intervals.size'),
    };
  }

  await goAround(page); // loads the pages' scripts, and what they keep on purpose
  const before = await measure();
  let changes = 0;
  for (let round = 0; round < ROUNDS; round += 1) changes += await goAround(page);
  const after = await measure();
  await close();

  const more = (name: keyof typeof before) => Math.round(after[name] - before[name]);
  return {
    title: `Left behind by ${changes} page changes`,
    value: `${(after.heap - before.heap).toFixed(1)} MB`,
    note: `of ${Math.round(before.heap)} MB; ${more('intervals')} timers, ${more('listeners')} listeners, ${more('nodes')} nodes more (goal: none)`,
  };
}
