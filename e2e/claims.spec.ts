/*
 * Follows gift claims from a link, a store page, an installation or the clipboard to the wallet,
 * and checks that each gift arrives once. The extended `claims` test adds two fixtures that ask
 * the sandbox for its state: one finds the campaign before the app is opened, the other works out
 * from the holdings how often the gift has arrived. In between, the tests drive the page and
 * reload it at awkward moments.
 */
import type { Page } from '@playwright/test';

import { publicOrigin } from '../sandbox/world/publicOrigin';
import { emailOf, expect, launchScreen, register, signInWith, tabs, test } from './fixtures';

type Campaign = { id: string; merchantId: string; tokenAddress: string; cents: number };

const claimButton = (page: Page) => page.getByTestId('public-claim-confirm');
const phase = (page: Page) => page.getByTestId('public-claim-phase');
/** The page looks every three seconds, and a claim moves on in several steps. */
const expectConfirmed = (page: Page) =>
  expect(phase(page)).toHaveText('Claim confirmed. Check your wallet.', { timeout: 20_000 });

const claims = test.extend<{
  /** A campaign of the demo world by its title. */
  findCampaign: (title: string) => Promise<Campaign>;
  /** How often its amount has reached somebody's wallet. */
  countGifts: (campaign: Campaign, email: string) => Promise<number>;
}>({
  findCampaign: async ({ bend }, use) =>
    use(async (title) => {
      const found = await bend<Campaign[]>(
        'GET',
        `state/publicClaims?title=${encodeURIComponent(title)}`,
      );
      // Expects the title to be in the world: without a match this is undefined, and the test
      // fails on its first use of the campaign.
      return found[0]!;
    }),
  countGifts: async ({ bend }, use) =>
    use(async ({ tokenAddress, cents }, email) => {
      const query = `email=${encodeURIComponent(email)}`;
      const [account] = await bend<{ wallet: string }[]>('GET', `state/accounts?${query}`);
      const holdings = await bend<{ tokenAddress: string; cents: number }[]>(
        'GET',
        `state/holdings?wallet=${account!.wallet}`,
      );
      const held = holdings.find((holding) => holding.tokenAddress === tokenAddress);
      // With a gift of 500 cents, a holding of 1000 gives 2, and a wallet without the token gives
      // 0. Tokens from elsewhere count too, so an account that may own some has to be compared
      // with its earlier value.
      return (held?.cents ?? 0) / cents;
    }),
});

/** Claims, loses the page in the middle, finishes the claim, and sees it in the wallet. */
async function claimWithReload(page: Page) {
  await claimButton(page).click();
  // The claim must be under way before the reload, or there would be nothing to continue.
  await expect(phase(page)).toBeVisible();
  await page.reload();
  await page.getByRole('button', { name: 'Continue claim' }).click();
  await expectConfirmed(page);
  // The second reload shows that a finished claim is remembered: it offers the wallet instead of a
  // new claim.
  await page.reload();
  await page.getByRole('button', { name: 'View wallet' }).click();
  await expect(tabs(page)).toBeVisible();
  await expect(page).toHaveURL('/');
}

claims.slow(); // whole roads, with a new start of the app after each reload

claims(
  'a newcomer opens a claim link, registers, and gets the gift once, whatever is reloaded',
  async ({ page, findCampaign, countGifts }) => {
    const campaign = await findCampaign('Your first espresso');
    await page.goto(`/c/${campaign.id}`);
    await expect(launchScreen(page)).toBeVisible();
    // Nobody is signed in yet, so the page has to remember the link by itself through the reload
    // and the registration.
    await page.reload();
    await launchScreen(page).getByRole('button', { name: 'Create account' }).click();
    await register(page, emailOf('newcomer'));

    await expect(page.getByRole('heading', { name: 'Your first espresso' })).toBeVisible();
    await claimWithReload(page);
    expect(await countGifts(campaign, emailOf('newcomer'))).toBe(1);
  },
);

claims(
  'a newcomer opens a store’s welcome gift, registers, and gets it once, whatever is reloaded',
  async ({ page, findCampaign, countGifts }) => {
    const campaign = await findCampaign('Welcome to the Corner Cafe');
    // This address names the store and not the campaign. Which campaign it stands for shows only
    // in the address after the registration.
    await page.goto(`/g/${campaign.merchantId}`);
    await page.getByRole('button', { name: 'Sign in to continue' }).click();
    await expect(page.getByTestId('consumer-login-screen')).toBeVisible();
    await page.reload();
    await page.getByRole('button', { name: 'Create account' }).click();
    await register(page, emailOf('newcomer'));

    await expect(page).toHaveURL(`/public-claim?campaignId=${campaign.id}`);
    await claimWithReload(page);
    expect(await countGifts(campaign, emailOf('newcomer'))).toBe(1);
  },
);

claims(
  'a claim that came with the installation needs no tap',
  async ({ page, sandbox, findCampaign, countGifts }) => {
    const campaign = await findCampaign('Your first espresso');
    // Encoded, because the whole link becomes a single value inside the referrer text.
    const link = encodeURIComponent(`${publicOrigin}/c/${campaign.id}`);
    // Runs before the page's own scripts, and again on every later load. The app therefore gets
    // the same referrer with each `goto` below and must not claim a second time.
    await page.addInitScript(
      `globalThis.tavrinDevice = { installReferrer: 'tavrin_claim=${link}' }`,
    );
    // Bob may own some of these tokens already, so only the difference counts.
    const before = await countGifts(campaign, emailOf('bob'));
    await page.goto('/login');
    await signInWith(page, emailOf('bob'));
    await expectConfirmed(page);
    expect(await countGifts(campaign, emailOf('bob'))).toBe(before + 1);

    await page.goto('/');
    await expect(tabs(page)).toBeVisible();
    await page.goto('/profile');
    await page.goto('/');
    await expect(tabs(page)).toBeVisible();
    // The claim above made two such requests. The later starts of the app, with the referrer still
    // present, must not add another.
    expect(sandbox.log().filter(({ path }) => path.endsWith('/claim'))).toHaveLength(2);
  },
);

claims('a copied claim link is kept for after the sign-in', async ({ page, findCampaign }) => {
  const { id } = await findCampaign('Your first espresso');
  await page.goto('/login');
  const copy = (text: string) =>
    page.evaluate((copied) => navigator.clipboard.writeText(copied), text);
  await copy(`https://elsewhere.example/c/${id}`);
  // The copied link has the right form and id but a foreign host. It must not be taken, and the
  // button below then asks for a tavrin link.
  await page.getByRole('button', { name: 'Paste a gift or coupon link' }).click();
  // The spaces around the link must not keep it from being recognized.
  await copy(` ${publicOrigin}/c/${id} `);
  await page.getByRole('button', { name: 'Use a tavrin gift link' }).click();
  await expect(page.getByRole('button', { name: 'Gift link saved' })).toBeVisible();
  await signInWith(page, emailOf('bob'));
  // No claim link was opened on this page; the offer can come only from the saved one.
  await expect(claimButton(page)).toBeVisible();
});

claims(
  'a claim link of the other server asks nobody',
  async ({ page, sandbox, signIn, findCampaign }) => {
    const { id } = await findCampaign('Your first espresso');
    await signIn('bob');
    await page.goto(`/public-claim?campaignId=${id}&environment=production`);
    await expect(page.getByText('This offer is for the App Store')).toBeVisible();
    await expect(page.getByRole('button', { name: 'Try again' })).toHaveCount(0);
    // `findCampaign` has asked the sandbox under `state/publicClaims`, which this filter doesn't
    // match, so the empty list speaks for the app alone.
    expect(sandbox.log().filter(({ path }) => path.includes('public-claims'))).toEqual([]);
  },
);
