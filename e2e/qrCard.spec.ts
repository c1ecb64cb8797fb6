/*
 * Saves a card as a picture and reads the code back from that same file, so drawing and reading
 * are tested against each other.
 */
import { APP_WITH_TEST_PAGES, expect, test } from './fixtures';

test.use({ appDir: APP_WITH_TEST_PAGES });

test('a card saved as a picture is read again from the album', async ({
  page,
  signIn,
}, testInfo) => {
  await signIn('alice');
  // The part that draws the code arrives after somebody has pressed.
  await page.route('**/js/web/*.js', async (route) => {
    const response = await route.fetch();
    // Finds the drawing script by a word in its text, not by its file name, and delays it alone by
    // 1.5 seconds.
    const isDrawing = (await response.text()).includes('logoBorderRadius');
    if (isDrawing) await new Promise((resolve) => setTimeout(resolve, 1500));
    await route.fulfill({ response });
  });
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
