import { signInAs } from '../e2e/fixtures';
import { fillWorld } from '../sandbox/switches/fillWorld';
import { fling } from './fling';
import { median } from './median';
import { CPU_SLOWDOWN, openApp, slowDown } from './phone';
import type { Row } from './row';

const MERCHANTS = 2000;
const ROUNDS = 9;

/**
 * Measures from the next tap or key until the first row is that of such a merchant. Text, not a
 * function: the program that runs this file adds helpers to functions that a page lacks.
 */
const watchFirstRow = (name: string) => `{
  const look = (startedAt, done) => {
    const row = document.elementFromPoint(150, 190)?.closest('[data-testid^="all-merchants-row-"]');
    if (!row?.textContent.includes('${name}')) return requestAnimationFrame(() => look(startedAt, done));
    setTimeout(() => done(performance.now() - startedAt)); // after the frame is painted
  };
  const stop = new AbortController();
  let start;
  globalThis.waited = new Promise((done) => {
    start = (event) => { stop.abort(); look(event.timeStamp, done); };
  });
  for (const type of ['pointerdown', 'keydown']) {
    addEventListener(type, start, { capture: true, signal: stop.signal });
  }
}`;

/** How long people wait in a directory of many merchants for a letter and for a search. */
export async function merchantDirectory(appDir: string): Promise<Row[]> {
  const { sandbox, newPage, close } = await openApp(appDir);
  fillWorld(sandbox.world, { merchants: MERCHANTS });
  const page = await newPage();
  await signInAs(page, 'alice');
  await page.goto('/all-merchants');
  const search = page.getByTestId('all-merchants-search-input');
  const letter = (name: string) => page.getByTestId(`all-merchants-alpha-${name}`);
  await letter('A').click();
  await slowDown(page);

  async function waitFor(name: string, act: () => Promise<void>): Promise<number> {
    await page.evaluate(watchFirstRow(name));
    await act();
    return page.evaluate('globalThis.waited');
  }
  const jumps: number[] = [];
  const frames: number[] = [];
  const searches: number[] = [];
  for (let round = 0; round < ROUNDS; round += 1) {
    jumps.push(await waitFor('Max', () => letter('M').click()));
    frames.push(await fling(page));
    await search.focus();
    searches.push(await waitFor('Ada Gallery', () => page.keyboard.press('g')));
    await search.clear();
  }
  await close();

  const note = `${MERCHANTS} merchants, CPU ${CPU_SLOWDOWN} times slower`;
  return [
    { title: 'Directory: jump to a letter', value: `${Math.round(median(jumps))} ms`, note },
    {
      title: 'Directory: first letter of a search',
      value: `${Math.round(median(searches))} ms`,
      note,
    },
    {
      title: 'Directory: longest frame of a fling',
      value: `${Math.round(median(frames))} ms`,
      note,
    },
  ];
}
