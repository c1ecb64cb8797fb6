/*
 * Checks the wallet screen in a browser: balances that refresh, failed loads, answers that come
 * too late, the inventory of a store, and swiping between pages. Most tests refuse, delay or hold
 * a request by its path, look at the screen meanwhile, then let the request through and look
 * again. Late answers need a second look after they have arrived, since the first one would pass
 * even if they did harm.
 */
import type { Page } from '@playwright/test';

import { merchantId } from '../sandbox/seed/merchants';
import { expect, test } from './fixtures';

const assets = { path: '/consumer/assets' };
const issuerList = (page: Page) => page.getByTestId('consumer-wallet-merchant-list');
const feedback = (page: Page) => page.getByTestId('consumer-wallet-feedback-card');
const token = (page: Page, name: string) => page.getByRole('button', { name });

test('a balance that changed shows up by itself, and nothing moves', async ({
  page,
  signIn,
  sandbox,
}) => {
  // Has to come before the page sets its timers, or the jump of 15 seconds below would not reach
  // them.
  await page.clock.install();
  await signIn('alice');
  const bread = token(page, 'Bread Account');
  await expect(bread).toContainText('18.00');
  await page.mouse.move(200, 500);
  const actions = page.getByTestId('wallet-scroll-actions');
  await expect(async () => {
    await page.mouse.wheel(0, 150); // comes to nothing while the list is still being laid out
    await expect(actions).toHaveAttribute('aria-hidden', 'true', { timeout: 1000 });
  }).toPass();
  // Measured after scrolling, so the comparison at the end shows that the refresh neither moved
  // the list nor scrolled it back.
  const place = await bread.boundingBox();

  const { world } = sandbox;
  const { id } = world.tokens.all().find(({ name }) => name === 'Bread Account')!;
  // Changes the sandbox's data behind the page's back, so only a request of its own can reveal it.
  // The 1800 cents are the 18.00 seen above, and 1750 must appear as 17.50.
  for (const holding of world.holdings.all()) {
    if (holding.tokenAddress === id && holding.cents === 1800) holding.cents = 1750;
  }
  await page.clock.fastForward(15_000);
  await expect(bread).toContainText('17.50');
  expect(await bread.boundingBox()).toEqual(place);
});

test('what cannot be loaded is not taken for nothing', async ({ page, signIn, refuse }) => {
  // Each `refuse` returns the function that lifts it, so assets and pictures can recover one after
  // the other.
  const giveAssets = await refuse(assets);
  const givePictures = await refuse({ path: '/media/*' });
  await signIn('alice');
  await expect(feedback(page)).toBeVisible();
  // A failed load must not look like an empty wallet.
  await expect(page.getByText('No merchants yet')).toBeHidden();
  await giveAssets();
  await feedback(page).click();
  await expect(token(page, 'Bread Account')).toBeVisible();
  await expect(feedback(page)).toBeHidden();

  const logo = page.getByTestId(`wallet-issuer-avatar-${merchantId('bakery')}`);
  // While the picture is refused, a letter stands in for the logo.
  await expect(logo).toHaveText('O');
  await givePictures();
  await page.getByRole('button', { name: 'Refresh' }).press('Enter'); // a pull by keyboard
  await expect(logo.locator('img')).toBeVisible();
});

test('an answer for the former account shows nothing', async ({ page, startAs, bend }) => {
  await startAs('bob', 'alice');
  await page.goto('/');
  await expect(token(page, 'Bread Account')).toBeVisible();
  // Set after the first load, so it slows only what Alice's account asks for from here on. Four
  // seconds leave time to switch to Bob.
  await bend('POST', 'rules', { match: { ...assets, account: 'alice' }, delayMs: 4000 });
  // Listening and clicking start together, as the request could be gone before a wait that began
  // after the click.
  const [late] = await Promise.all([
    page.waitForRequest((request) => request.url().includes(assets.path)),
    page.getByTestId('wallet-tab-hot').click(), // loads anew
  ]);
  await page.getByRole('tab', { name: 'Me', exact: true }).click();
  // Changes the route without loading the page anew; a real navigation would abort the delayed
  // request that the test is about.
  await page.evaluate(
    "history.pushState({}, '', '/switch-account'); dispatchEvent(new PopStateEvent('popstate'))",
  );
  await page.getByRole('radio', { name: /bob/i }).click();
  await page.getByRole('button', { name: 'Confirm Switch' }).click();
  await expect(issuerList(page)).toBeVisible();
  // Only once Alice's answer is in does the absence of her card prove anything.
  await late.response();
  await expect(token(page, 'Bread Account')).toBeHidden();
});

test('staff open their store, see its inventory, and come back', async ({
  page,
  signIn,
  refuse,
}) => {
  const giveWallets = await refuse({ path: '/auth/wallets' });
  await signIn('mia');
  await page.getByRole('button', { name: 'Choose wallet' }).click();
  const retry = page.getByRole('dialog').getByRole('button', { name: /Could not load wallets/ });
  await expect(retry).toBeVisible();
  await giveWallets();
  await retry.click();
  await expect(retry).toBeHidden();
  await page.getByRole('button', { name: 'Corner Cafe' }).click();
  await expect(page.getByText('Espresso Card · ESP')).toBeVisible();
  await expect(page.getByText('2/2')).toBeVisible();
  // The open store has to survive a reload, not fall back to the wallet of the person.
  await page.reload();
  await expect(page.getByText('Espresso Card · ESP')).toBeVisible();
  // Crash reports name the shop only while its wallet is open.
  const reportedRole = () =>
    page.evaluate(() => globalThis.tavrinDevice?.crashReports?.attributes.app_role);
  // Polled, because the attribute may change a moment after the screen does.
  await expect.poll(reportedRole).toBe('merchant_staff');
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(issuerList(page)).toBeVisible();
  await expect.poll(reportedRole).toBe('consumer');
});

test('an inventory can be asked for again, and belongs to the store on the screen', async ({
  page,
  signIn,
  refuse,
  hold,
}) => {
  const goTo = async (wallet: string) => {
    await page.getByRole('button', { name: 'Choose wallet' }).click();
    await page.getByRole('button', { name: wallet }).click();
  };
  // More than once: a session that is still settling asks again by itself.
  const giveTokens = await refuse({ path: '/tokens' });
  await signIn('mia');
  await goTo('Corner Cafe');
  const retry = page.getByRole('button', { name: /Try again/ });
  await expect(retry).toBeVisible();
  await giveTokens();
  await retry.click();
  await expect(page.getByText('2/2')).toBeVisible();

  await goTo('City Books');
  await expect(page.getByText('1/1')).toBeVisible();
  const held = await hold({ path: '/tokens' });
  // Resolves when the request for the cafe's inventory is known to the test and has reached the
  // sandbox, so leaving the store can't come too early.
  const [late] = await Promise.all([
    page.waitForRequest(/\/tokens\?/),
    goTo('Corner Cafe'),
    held.arrived(),
  ]);
  await goTo('City Books');
  await expect(page.getByText('1/1')).toBeVisible();
  await held.letGo();
  // Waits for the whole body, not just the headers. The count is then checked again: City Books
  // must keep its 1/1 and not take the cafe's 2/2.
  await (await late.response())?.finished();
  await expect(page.getByText('1/1')).toBeVisible();
});

test('pages turn with a finger, and each starts at its top', async ({ page, signIn }) => {
  await signIn('alice');
  await expect(token(page, 'Bread Account')).toBeVisible();
  // Playwright's own touchscreen can only tap, so the swipe goes through Chromium's DevTools
  // protocol.
  const devtools = await page.context().newCDPSession(page);
  async function swipe(distance: number, y: number) {
    // `touchEnd` is sent without positions, which gives the empty list of points that the protocol
    // asks for.
    const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...xs: number[]) =>
      devtools.send('Input.dispatchTouchEvent', { type, touchPoints: xs.map((x) => ({ x, y })) });
    await touch('touchStart', 200);
    // Ten small moves make a drag and not a jump: a distance of -120 goes from 200 over 188 and
    // 176 down to 80.
    for (let step = 1; step <= 10; step += 1)
      await touch('touchMove', 200 + (step * distance) / 10);
    await touch('touchEnd');
  }

  await swipe(-120, 600);
  await expect(page.getByTestId('wallet-hot-list')).toBeVisible();
  await expect(page.getByRole('tab', { name: 'Popular' })).toHaveAttribute('aria-selected', 'true');
  await swipe(120, 600);
  await expect(issuerList(page)).toBeVisible();
  await swipe(-120, 230); // chips, which scroll themselves
  await expect(issuerList(page)).toBeVisible();
});
