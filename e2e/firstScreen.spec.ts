import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';

import { expect, launchScreen, test } from './fixtures';

/**
 * An empty app of the same versions loads 281. What grows this belongs behind an `import()`, in one
 * module of its own: what two lazy screens share is loaded before the first.
 */
const MAX_KILOBYTES = 580;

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
