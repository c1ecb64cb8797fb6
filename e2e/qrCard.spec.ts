import { APP_WITH_TEST_PAGES, expect, test } from './fixtures';

test.use({ appDir: APP_WITH_TEST_PAGES });

test('a card saved as a picture is read again from the album', async ({
  page,
  signIn,
}, testInfo) => {
  await signIn('alice');
  await page.goto('/qr-card');
  const download = page.waitForEvent('download');
  await page.getByRole('button', { name: 'Save' }).click();
  const picture = testInfo.outputPath((await download).suggestedFilename());
  await (await download).saveAs(picture);

  const picker = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Read' }).click();
  await (await picker).setFiles(picture);
  await expect(page.getByRole('status')).toHaveText('a code with a logo on it');
});
