import type { Page } from '@playwright/test';

import { expect, test } from './fixtures';

const firstPost = (page: Page) => page.getByTestId(/^tl-post-[0-9a-f-]{36}$/).first();
const idOf = async (page: Page) =>
  (await firstPost(page).getAttribute('data-testid'))!.slice('tl-post-'.length);

test('a post that changed elsewhere is not deleted', async ({ page, signIn, bend }) => {
  await signIn('alice');
  await page.goto('/ledger');
  const id = await idOf(page);
  await bend('PUT', `state/posts/${id}`, { version: 7 });
  await page.getByTestId(`tl-more-${id}`).click();
  await page.getByRole('button', { name: 'Delete post' }).click();
  await page.getByRole('button', { name: 'Delete', exact: true }).last().click();
  await expect(page.getByText('This post changed elsewhere.')).toBeVisible();
  await expect(page.getByTestId(`tl-post-${id}`)).toHaveCount(1);
});

test('a shared post opens from its address, and closes to the timeline', async ({
  page,
  signIn,
}) => {
  await signIn('alice');
  await page.goto('/ledger');
  const id = await idOf(page);
  await page.goto(`/ledger?post=${id.toUpperCase()}&comments=1`);
  await expect(page.getByTestId('shared-post-card')).toContainText('Worth getting up for.');
  await expect(page.getByText('Bob Tanaka: Beautiful!')).toBeVisible();
  await page.getByTestId('shared-post-close').click();
  await expect(page.getByTestId('shared-post-overlay')).toHaveCount(0);
  await expect(firstPost(page)).toBeVisible();
});
