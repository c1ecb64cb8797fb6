import { median } from './median';
import { CPU_SLOWDOWN, openApp, slowDown } from './phone';
import type { Row } from './row';

const CHANGES = 20;

// Listeners are called in the order of their queries, so this one runs before any of the app's.
const noteChange = `
  globalThis.darkMode = matchMedia('(prefers-color-scheme: dark)');
  darkMode.onchange = () => { globalThis.changedAt = performance.now(); };
`;

// Text, not a function: the program that runs this file adds helpers to functions that a page lacks.
const watchLastRow = `
  const name = document.evaluate('//*[text()="Merchant 200"]', document).iterateNext();
  const colorBefore = getComputedStyle(name).color;
  void (globalThis.redrawn = new Promise((done) => {
    (function look() {
      requestAnimationFrame(() => {
        if (getComputedStyle(name).color === colorBefore) look();
        else setTimeout(() => done(performance.now() - changedAt)); // after the frame is painted
      });
    })();
  }));
`;

/** From the moment the system turns dark or light until 200 rows stand there in the other theme. */
export async function themeChange(appDir: string): Promise<Row> {
  const { newPage, close } = await openApp(appDir);
  const page = await newPage({ colorScheme: 'light' });
  await page.addInitScript(noteChange);
  await page.goto('/rows');
  await page.getByText('Merchant 200').waitFor();
  await slowDown(page);

  const times: number[] = [];
  for (let change = 0; change < CHANGES; change += 1) {
    await page.evaluate(`{ ${watchLastRow} }`);
    await page.emulateMedia({ colorScheme: change % 2 === 0 ? 'dark' : 'light' });
    times.push(await page.evaluate('globalThis.redrawn'));
  }
  await close();

  return {
    title: `Theme change of 200 rows, CPU ${CPU_SLOWDOWN} times slower`,
    value: `${Math.round(median(times))} ms`,
    note: `median; ${Math.round(Math.max(...times))} ms at worst`,
  };
}
