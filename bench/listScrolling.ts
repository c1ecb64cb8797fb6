import { fling } from './fling';
import { median } from './median';
import { CPU_SLOWDOWN, openApp, slowDown } from './phone';
import type { Row } from './row';

const ROUNDS = 7;

// Text, not functions: the program that runs this file adds helpers to functions that a page lacks.
const watchFirstRow = `
  document.addEventListener('click', () => {
    const clickedAt = performance.now();
    globalThis.firstRows = new Promise((done) => {
      (function look() {
        requestAnimationFrame(() => {
          const row = document.querySelector('[data-testid="row"]');
          if (!row || row.getBoundingClientRect().height === 0) look();
          else setTimeout(() => done(performance.now() - clickedAt)); // after the frame is painted
        });
      })();
    });
  }, { capture: true, once: true });
`;

/** 10,000 rows of mixed height in each kind of list: how soon they are there, how smoothly they run. */
export async function listScrolling(appDir: string): Promise<Row[]> {
  const { newPage, close } = await openApp(appDir);
  const rows: Row[] = [];
  for (const kind of ['All at once', 'Page by page', 'Each behind its wall']) {
    const opened: number[] = [];
    const frames: number[] = [];
    for (let round = 0; round < ROUNDS; round += 1) {
      const page = await newPage();
      await page.goto('/lists');
      const button = page.getByRole('button', { name: kind });
      await button.waitFor();
      await slowDown(page);
      await page.evaluate(watchFirstRow);
      await button.click();
      opened.push(await page.evaluate('globalThis.firstRows'));
      frames.push(await fling(page));
      await page.close();
    }
    rows.push({
      title: `10,000 rows, ${kind.toLowerCase()}, CPU ${CPU_SLOWDOWN} times slower`,
      value: `${Math.round(median(opened))} ms`,
      note: `longest frame of a fling ${Math.round(median(frames))} ms`,
    });
  }
  await close();
  return rows;
}
