import type { Page } from '@playwright/test';

// Text, not a function: the program that runs this file adds helpers to functions that a page lacks.
const watchFrames = `
  globalThis.longestFrame = 0;
  let last = performance.now();
  (function next() {
    requestAnimationFrame((now) => {
      longestFrame = Math.max(longestFrame, now - last);
      last = now;
      next();
    });
  })();
`;

/** Throws the list on the page upwards five times. Gives its longest frame in milliseconds. */
export async function fling(page: Page) {
  const devtools = await page.context().newCDPSession(page);
  await page.evaluate(`{ ${watchFrames} }`);
  for (let time = 0; time < 5; time += 1) {
    await devtools.send('Input.synthesizeScrollGesture', {
      x: 180,
      y: 600,
      yDistance: -400,
      speed: 4000,
      preventFling: false,
      gestureSourceType: 'touch',
    });
  }
  await page.waitForTimeout(500); // the last one rolls on
  return (await page.evaluate('globalThis.longestFrame')) as number;
}
