import type { Page } from '@playwright/test';

import { emailOf, expect, fillSignIn, tabs, test } from './fixtures';

const notNow = (page: Page) => page.getByRole('button', { name: 'Not Now' }).click();
const openMe = (page: Page) => tabs(page).getByRole('tab', { name: 'Me', exact: true }).click();
const openAccount = async (page: Page) => {
  await openMe(page);
  await page.getByTestId('profile-account-info').click();
};

test('changes to another account and signs out, from the Me tab', async ({ page, signIn }) => {
  await signIn('bob');
  await openAccount(page);
  await page.getByRole('button', { name: 'Switch Account' }).click();
  await page.getByRole('button', { name: 'Add Account' }).click();
  await fillSignIn(page, emailOf('alice'));
  await notNow(page);

  await openAccount(page);
  await page.getByRole('button', { name: 'Switch Account' }).click();
  await page.getByRole('radio', { name: /bob/i }).click();
  await page.getByRole('button', { name: 'Confirm Switch' }).click();
  await openMe(page);
  await expect(page.getByTestId('profile-details')).toContainText('@bob');

  await page.getByTestId('profile-account-info').click();
  await page.getByTestId('account-sign-out').click();
  await page.getByRole('dialog').getByRole('button', { name: 'Sign out' }).click();
  await expect(page).toHaveURL(/\/login$/);
  await page.goBack();
  await expect(page.getByTestId('profile-details')).toBeHidden();
});
