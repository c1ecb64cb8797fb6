import type { Page } from '@playwright/test';

import { signInAs } from '../e2e/fixtures';
import type { Sandbox } from '../sandbox/createSandbox';
import { fillWorld } from '../sandbox/switches/fillWorld';
import { median } from './median';
import { openApp } from './phone';
import type { Row } from './row';

const DELAY_MS = 300;
const POSTS = 500;
const ROUNDS = 5;
const SCREENS = 30;

/** What the app also asks for at its start, though nobody waits for it: push messages, badges, the chat. */
const BACKGROUND = /^\/(push|chat|_matrix)\//;

/** Starts the app. Tells how long before the background requests the one for the Tokens has left. */
async function startWallet(page: Page, sandbox: Sandbox) {
  await page.goto('about:blank'); // ends what the page before it asks for
  const known = sandbox.log().length;
  await page.goto(sandbox.url);
  await page.getByTestId('consumer-v1-merchant-card').first().waitFor();
  await page.waitForTimeout(2500); // by then all of them have left
  const requests = sandbox.log().slice(known);
  const leftAt = (path: RegExp) =>
    Date.parse(requests.find((request) => path.test(request.path))?.at ?? '');
  return leftAt(BACKGROUND) - leftAt(/^\/consumer\/assets$/);
}

/** Rushes past some hundred posts. */
async function scroll(page: Page, direction: 'up' | 'down') {
  await page.mouse.move(200, 500);
  for (let screen = 0; screen < SCREENS; screen += 1) {
    await page.mouse.wheel(0, direction === 'down' ? 1500 : -1500);
    await page.waitForTimeout(100);
  }
}

/**
 * Opens the page of an author on the screen, and gives the milliseconds until a post stands there. Text,
 * not a function: the program that runs this file adds helpers to functions that a page lacks.
 */
const openAuthor = `(async () => {
  const isVisible = (element) => {
    const { top, height } = element.getBoundingClientRect();
    return height > 0 && top > 100 && top < 700;
  };
  async function find(kind) {
    for (;;) {
      const found = [...document.querySelectorAll('[data-testid^="' + kind + '"]')].find(isVisible);
      if (found) return found;
      await new Promise(requestAnimationFrame);
    }
  }
  const author = await find('tl-author-');
  const startedAt = performance.now();
  author.click();
  await find('post-author-');
  await new Promise((painted) => setTimeout(painted));
  return performance.now() - startedAt;
})()`;

/** What people wait for where each answer takes its time, and other requests could stand before theirs. */
export async function slowNetwork(appDir: string): Promise<Row[]> {
  const { sandbox, newPage, close } = await openApp(appDir);
  fillWorld(sandbox.world, { posts: POSTS });
  const page = await newPage();
  await signInAs(page, 'alice');
  await page.getByTestId('consumer-v1-merchant-card').first().waitFor();
  await page.getByRole('tab', { name: /Ledger$/ }).click();
  await page
    .getByTestId(/^tl-author-/)
    .first()
    .waitFor();
  await scroll(page, 'down'); // the posts are there before the network gets slow
  await fetch(`${sandbox.url}/__sandbox/rules`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ match: { path: '*' }, times: 0, delayMs: DELAY_MS }),
  });

  const times = { atRest: [] as number[], scrolled: [] as number[] };
  async function visitAuthor() {
    const milliseconds = await page.evaluate<number>(openAuthor);
    await page.goBack();
    await page.waitForTimeout(2000); // the posts on the screen get their likes
    return milliseconds;
  }
  await visitAuthor(); // loads the page's script
  for (let round = 0; round < ROUNDS; round += 1) times.atRest.push(await visitAuthor());
  for (let round = 0; round < ROUNDS; round += 1) {
    await scroll(page, round % 2 === 0 ? 'up' : 'down');
    times.scrolled.push(await visitAuthor());
  }

  const leads: number[] = [];
  for (let round = 0; round < ROUNDS; round += 1) leads.push(await startWallet(page, sandbox));
  await close();

  const atRest = median(times.atRest);
  const scrolled = median(times.scrolled);
  const note = `answers after ${DELAY_MS} ms`;
  return [
    {
      title: 'Tokens asked for before the background',
      value: `${Math.round(median(leads))} ms`,
      note: `${note} (goal: above 0)`,
    },
    {
      title: 'Page opened after scrolling the Ledger',
      value: `${Math.round(scrolled)} ms`,
      note: `${(scrolled / atRest).toFixed(2)} times the ${Math.round(atRest)} ms before it, ${note} (goal: about 1)`,
    },
  ];
}
