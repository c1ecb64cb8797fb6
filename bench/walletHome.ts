/*
 * Measures two things on the wallet's home page: how long Tokens take to appear after the tabs do,
 * and how long the longest frame gets while a big wallet is flung. The watchOpening script leaves
 * its result in globalThis.waited, which both series wait for after a reload. The first series has
 * to end before fill runs, because fill enlarges the very sandbox that the page reads from.
 */
import { signInAs } from '../e2e/fixtures';
import type { Sandbox } from '../sandbox/createSandbox';
import { accountId } from '../sandbox/seed/people';
import { addressOf, newId } from '../sandbox/world/ids';
import { holdingOf } from '../sandbox/world/wallets';
import { fling } from './fling';
import { median } from './median';
import { CPU_SLOWDOWN, openApp, slowDown } from './phone';
import type { Row } from './row';

const MERCHANTS = 80;
const TOKENS = 500;
const ROUNDS = 9;

/** Text, not a function: the program that runs this file adds helpers to functions that a page lacks. */
const watchOpening = `(function look() {
  const isThere = (id) => document.querySelector('[data-testid="' + id + '"]')?.clientHeight > 0;
  if (isThere('consumer-tab-shell')) globalThis.openedAt ??= performance.now();
  if (!isThere('consumer-v1-merchant-card')) return requestAnimationFrame(look);
  setTimeout(() => { globalThis.waited = performance.now() - openedAt; }); // after the frame is painted
})()`;

/** Fills alice's wallet with Tokens of many merchants, like those that are there. */
function fill({ world }: Sandbox) {
  const { wallet } = world.accounts.get(accountId('alice'))!;
  const merchants = world.merchants.all();
  const tokens = world.tokens.all();
  for (let count = 0; count < TOKENS; count += 1) {
    // The remainder spreads the Tokens over the merchants: counts 0, 80 and 160 share "merchant
    // 0", and the first of them creates it.
    const merchantId = `merchant ${count % MERCHANTS}`;
    if (!world.merchants.get(merchantId)) {
      const like = merchants[count % merchants.length]!;
      const name = `Merchant ${count}`;
      world.merchants.put({ ...like, id: merchantId, name, wallet: addressOf(merchantId) });
    }
    const like = tokens[count % tokens.length]!;
    const id = addressOf(`token ${count}`);
    const name = `Token ${count}`;
    // Spread after the copied Token, this undefined replaces whatever expiry time the model had.
    const expiryTime = undefined;
    world.tokens.put({ ...like, id, recordId: newId(), merchantId, name, expiryTime });
    // Count 0 holds 100 cents and count 499 holds 50000.
    holdingOf(world, wallet, id).cents = 100 * (count + 1);
  }
}

/** How long people wait for their Tokens once the tabs are open, and how smoothly many of them run. */
export async function walletHome(appDir: string): Promise<Row[]> {
  const { sandbox, newPage, close } = await openApp(appDir);
  const page = await newPage();
  await signInAs(page, 'alice');
  await page.addInitScript(watchOpening);

  const waits: number[] = [];
  for (let round = 0; round < ROUNDS; round += 1) {
    // A reload gives the page a fresh globalThis, so the wait below cannot be met by the former
    // round's result.
    await page.reload();
    await page.waitForFunction('globalThis.waited');
    waits.push(await page.evaluate('globalThis.waited'));
  }

  fill(sandbox);
  const frames: number[] = [];
  for (let round = 0; round < ROUNDS; round += 1) {
    await page.reload();
    await page.waitForFunction('globalThis.waited');
    // The CPU is slowed once the page has loaded and released before the next reload, so the
    // slowdown covers the fling and not the loading.
    const endSlowdown = await slowDown(page);
    frames.push(await fling(page));
    await endSlowdown();
  }
  await close();
  return [
    {
      title: 'Tokens on the screen once the tabs open',
      value: `${Math.round(median(waits))} ms`,
      note: 'goal: 500 ms at most',
    },
    {
      title: `${TOKENS} Tokens of ${MERCHANTS} merchants, flung`,
      value: `${Math.round(median(frames))} ms`,
      note: `longest frame, CPU ${CPU_SLOWDOWN} times slower`,
    },
  ];
}
