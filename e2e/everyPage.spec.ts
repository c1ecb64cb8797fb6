import AxeBuilder from '@axe-core/playwright';
import type { Page } from '@playwright/test';

import { everyPage, publicPages } from './everyPage';
import { expect, test } from './fixtures';

/** Opens a page and waits for what it loads. */
async function open(page: Page, path: string) {
  await page.goto(path);
  await page.waitForFunction(() => document.querySelector('#root')?.textContent);
  await page.waitForTimeout(500); // a page that slides in begins to load only then
  await expect(page.getByRole('progressbar')).toHaveCount(0);
}

/** What keeps somebody out of the page as it stands, in the light and in the dark. */
async function seriousFaults(page: Page) {
  const faults: string[] = [];
  for (const colorScheme of ['light', 'dark'] as const) {
    await page.emulateMedia({ colorScheme });
    const axe = new AxeBuilder({ page }).setLegacyMode();
    if (colorScheme === 'dark') axe.withRules('color-contrast'); // the rest is the same
    const { violations } = await axe.analyze();
    for (const { id, impact, nodes } of violations) {
      if (impact !== 'serious' && impact !== 'critical') continue;
      faults.push(...nodes.map(({ html }) => `${colorScheme}, ${id}: ${html.slice(0, 200)}`));
    }
  }
  return faults;
}

test('nobody is kept out of a page that opens without an account', async ({ page }) => {
  for (const path of publicPages) {
    await open(page, path);
    expect.soft(await seriousFaults(page), path).toEqual([]);
  }
});

const GROUPS = 4;
for (let group = 0; group < GROUPS; group += 1) {
  test(`nobody is kept out of a page, part ${group + 1} of ${GROUPS}`, async ({
    page,
    signIn,
    sandbox,
  }) => {
    test.setTimeout(240_000);
    await signIn('alice');
    const pages = everyPage(sandbox.world).filter((_, index) => index % GROUPS === group);
    for (const path of pages) {
      await open(page, path);
      expect.soft(await seriousFaults(page), path).toEqual([]);
    }
  });
}
