/*
 * These tests open a post's pictures, page and zoom them by touch, save one and print them all,
 * and check that a video ends when the account changes. Touches are sent through the Chrome
 * DevTools protocol, so they need a Chromium browser. Files are read as `latin1`, which turns each
 * byte into one character, so that regular expressions can be matched against binary content.
 */
import type { Page } from '@playwright/test';
import { readFileSync } from 'node:fs';

import { picturesHtml } from '../src/platform/picturesPdf/picturesHtml';
import { APP_WITH_TEST_PAGES, expect, test } from './fixtures';

test.use({ appDir: APP_WITH_TEST_PAGES });

type Point = { x: number; y: number };

/** Moves fingers over the screen; each of them goes along its own line. */
async function moveFingers(page: Page, ...lines: { from: Point; to: Point }[]) {
  await expect(page.getByTestId('window-rest')).toHaveCount(0); // a window that has just opened takes no touch
  const devTools = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', touchPoints: Point[]) =>
    devTools.send('Input.dispatchTouchEvent', { type, touchPoints });
  // A share of 0 gives where each finger starts and 1 where it ends. A line from x = 300 to x =
  // 100 passes through 250, 200 and 150.
  const at = (share: number) =>
    lines.map(({ from, to }) => ({
      x: from.x + (to.x - from.x) * share,
      y: from.y + (to.y - from.y) * share,
    }));
  // All fingers go down in one event and move together in four steps. The empty list at the end
  // lifts them, as the protocol requires for `touchEnd`.
  await touch('touchStart', at(0));
  for (const share of [0.25, 0.5, 0.75, 1]) await touch('touchMove', at(share));
  await touch('touchEnd', []);
}

async function download(page: Page, button: string) {
  // The wait has to start along with the click; if it started afterwards, a quick download could
  // be missed.
  const [file] = await Promise.all([
    page.waitForEvent('download'),
    page.getByRole('button', { name: button, exact: true }).click(),
  ]);
  return readFileSync(await file.path(), 'latin1');
}

test('pictures of a post are paged, pinched, saved, and printed to a PDF', async ({
  page,
  startAs,
  sandbox,
}) => {
  const [post] = sandbox.world.posts.filter(({ images }) => images.length === 9);
  // The present time makes this the newest post, so that it is on the page without scrolling.
  sandbox.world.posts.put({ ...post!, createdAt: new Date().toISOString() });
  await startAs('alice');
  await page.goto('/ledger');
  await page.getByTestId(`tl-post-image-${post!.id}-0`).click();
  const counter = page.getByTestId('zoomable-image-counter');
  await expect(counter).toHaveText('1/9');

  await moveFingers(page, { from: { x: 300, y: 400 }, to: { x: 100, y: 400 } });
  await expect(counter).toHaveText('2/9');

  // These ids count from 0, so `photo-1` is the picture that the counter calls 2/9.
  const picture = page.getByTestId('zoomable-image-photo-1');
  const width = async () => Math.round((await picture.boundingBox())!.width);
  // The fingers start 100 pixels apart, at 145 and 245, and end 200 apart, at 95 and 295, around
  // the same middle of 195. The picture therefore doubles from 390 to 780 pixels.
  await moveFingers(
    page,
    { from: { x: 145, y: 400 }, to: { x: 95, y: 400 } },
    { from: { x: 245, y: 400 }, to: { x: 295, y: 400 } },
  );
  await expect.poll(width).toBe(2 * 390);

  expect(await download(page, 'Save')).toMatch(/^\xff\xd8\xff/); // how every JPEG begins
  await expect(page.getByText('Saved to Photos')).toBeVisible();
  const pdf = await download(page, 'Print');
  expect(pdf).toMatch(/^%PDF-/);
  // The space after `Page` keeps the `/Type /Pages` node of the page tree out of the count.
  expect(pdf.match(/\/Type \/Page /g)).toHaveLength(9);
});

test('the phone’s PDF has a page for each picture, too', async ({ page }) => {
  // A blank canvas is enough for a valid JPEG. What follows the comma in the data URL is its
  // base64 content.
  const jpeg = await page.evaluate(() => document.createElement('canvas').toDataURL('image/jpeg'));
  const picture = { base64: jpeg.split(',')[1]!, width: 1800, height: 1350 };
  // Browsers print with the same engine as the phone does.
  await page.setContent(picturesHtml(Array(9).fill(picture), { width: 612, height: 792 }));
  const pdf = await page.pdf({ preferCSSPageSize: true });
  // Here the entry ends its line, so `$` with the `m` flag is what leaves out `/Type /Pages`.
  expect(pdf.toString('latin1').match(/\/Type \/Page$/gm)).toHaveLength(9);
});

test('a video plays over the app, and closes when the account is switched', async ({
  page,
  startAs,
}) => {
  await startAs('bob', 'alice');
  await page.goto('/media');
  await page.getByRole('button', { name: 'Play video' }).click();
  const video = page.locator('video');
  const position = () => video.evaluate(({ currentTime }: HTMLVideoElement) => currentTime);
  // A time above 0 proves that the video runs and isn't merely on the page.
  await expect.poll(position).toBeGreaterThan(0);

  // The video covers the page, so no finger reaches the button.
  await page.getByText('Switch account').dispatchEvent('click');
  await expect(video).toHaveCount(0);
});
