import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';

import { expect, launchScreen, test } from './fixtures';

/** With some room. A package that a first screen needn't wait for belongs behind an `import()`. */
const MAX_KILOBYTES = 470;

test('little is loaded before the first screen', async ({ page, appDir }) => {
  const scripts = new Set<string>();
  page.on('request', (request) => {
    const { pathname } = new URL(request.url());
    if (pathname.startsWith('/_expo/') && pathname.endsWith('.js')) scripts.add(pathname);
  });
  await page.goto('/');
  await expect(launchScreen(page)).toBeVisible();

  const sizes = [...scripts].map((path) => gzipSync(readFileSync(join(appDir, path))).length);
  expect(sizes.length).toBeGreaterThan(0);
  const kilobytes = sizes.reduce((sum, size) => sum + size, 0) / 1024;
  expect(kilobytes).toBeLessThan(MAX_KILOBYTES);
});
