import type { Page } from '@playwright/test';

const FLINGS = 5;

// Text, not a function: the program that runs this file adds helpers to functions that a page lacks.
const watchFrames = `
  globalThis.longestFrame = 0;
  globalThis.scrolls = 0;
  if (!globalThis.isWatched) {
    globalThis.isWatched = true;
    let last = performance.now();
    (function next() {
      requestAnimationFrame((now) => {
        longestFrame = Math.max(longestFrame, now - last);
        last = now;
        next();
      });
    })();
    addEventListener('scroll', () => { scrolls += 1; }, true);
  }
`;

/** Throws the list on the page upwards five times. Gives its longest frame in milliseconds. */
export async function fling(page: Page) {
  const devtools = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) =>
    devtools.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: y === undefined ? [] : [{ x: 180, y }],
    });
  await page.evaluate(`{ ${watchFrames} }`);
  for (let time = 0; time < FLINGS; time += 1) {
    await touch('touchStart', 600);
    for (let y = 570; y >= 200; y -= 60) await touch('touchMove', y);
    await touch('touchEnd');
  }
  await page.waitForTimeout(500); // the last one rolls on
  const { longestFrame, scrolls } = await page.evaluate<{ longestFrame: number; scrolls: number }>(
    '({ longestFrame, scrolls })',
  );
  if (scrolls === 0) throw new Error('The list has not moved');
  return longestFrame;
}
