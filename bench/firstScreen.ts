/*
 * Compares the app's first screen in a slowed-down browser with that of an empty app, and adds up
 * the code that each has to load for it. Both are served by sandboxes of their own and opened in
 * turns, each time in a new browser context, so nothing is cached from the visit before. The page
 * itself notes when its first text was painted, and the names of the scripts it loaded lead to the
 * files whose sizes are reported.
 */
import { chromium, type Browser } from '@playwright/test';
import { readdirSync, readFileSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';

import { createSandbox, type Sandbox } from '../sandbox/createSandbox';
import { median } from './median';
import { CPU_SLOWDOWN, slowDown } from './phone';
import type { Row } from './row';

const PAIRS = 15;

const kilobytes = (bytes: number) => `${Math.round(bytes / 1024)} KB`;

// The browser reports texts when they are painted, in their own font. The first of either app is one.
const watchForText = `new PerformanceObserver((list) => {
  globalThis.firstTextAt ??= list.getEntries()[0].startTime;
}).observe({ type: 'largest-contentful-paint', buffered: true })`;

/** Milliseconds from the start of the navigation to the first text that can be read on the page. */
async function timeToFirstText(browser: Browser, { url }: Sandbox) {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 } });
  const page = await context.newPage();
  await slowDown(page);
  // The slowdown and the observer have to be in place before the navigation, so that they cover
  // the page from its very start.
  await page.addInitScript(watchForText);
  await page.goto(url);
  const handle = await page.waitForFunction('globalThis.firstTextAt');
  const names: string[] = await page.evaluate(
    'performance.getEntriesByType("resource").map((entry) => new URL(entry.name).pathname)',
  );
  const scripts = names.filter((path) => path.endsWith('.js') && path.includes('/_expo/'));
  const milliseconds = (await handle.jsonValue()) as number;
  await context.close();
  // The set drops a script that the browser lists twice, which would otherwise be weighed twice.
  return { milliseconds, scripts: [...new Set(scripts)] };
}

/**
 * Each script is compressed by itself, as it would be sent, and the results are added.
 */
const gzipSize = (folder: string, scripts: string[]) =>
  scripts.reduce((sum, path) => sum + gzipSync(readFileSync(join(folder, path))).length, 0);

function bytecodeSize(folder: string): number {
  return readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((file) => file.endsWith('.hbc'))
    .reduce((sum, file) => sum + statSync(join(folder, file)).size, 0);
}

/** The app against an empty one of the same versions, measured in turns on the same machine. */
export async function firstScreen(folders: {
  app: string;
  empty: string;
  android: string;
}): Promise<Row[]> {
  const browser = await chromium.launch({ executablePath: process.env.CHROMIUM });
  const app = await createSandbox({ appDir: folders.app });
  const empty = await createSandbox({ appDir: folders.empty });
  const times = { app: [] as number[], empty: [] as number[] };
  const ratios: number[] = [];
  let scripts = { app: [] as string[], empty: [] as string[] };
  await timeToFirstText(browser, app); // the first page of a browser is always slow
  for (let pair = 0; pair < PAIRS; pair += 1) {
    const ours = await timeToFirstText(browser, app);
    const theirs = await timeToFirstText(browser, empty);
    times.app.push(ours.milliseconds);
    times.empty.push(theirs.milliseconds);
    // The two pages of a pair run right after each other, so a busy moment of the machine tends to
    // slow both: 900 to 600 ms and 1800 to 1200 ms both give 1.5. The row shows the median of
    // these ratios, which can differ from the ratio of the two medians.
    ratios.push(ours.milliseconds / theirs.milliseconds);
    // The names of the last pair are the ones that count for the sizes.
    scripts = { app: ours.scripts, empty: theirs.scripts };
  }
  await Promise.all([browser.close(), app.close(), empty.close()]);

  const sizes = {
    app: gzipSize(folders.app, scripts.app),
    empty: gzipSize(folders.empty, scripts.empty),
  };
  return [
    {
      title: 'Scripts before the first screen, gzipped',
      value: kilobytes(sizes.app),
      note: `${kilobytes(sizes.app - sizes.empty)} more than an empty app (goal: 300 KB at most)`,
    },
    {
      title: `First text, CPU ${CPU_SLOWDOWN} times slower`,
      value: `${Math.round(median(times.app))} ms`,
      note: `${median(ratios).toFixed(2)} times an empty app's ${Math.round(median(times.empty))} ms (goal: 1.3 at most)`,
    },
    { title: 'Android bytecode', value: kilobytes(bytecodeSize(folders.android)) },
  ];
}
