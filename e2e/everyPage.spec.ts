/*
 * Opens page after page in the sandboxed app and lets axe look for serious and critical
 * accessibility faults, in the light and in the dark scheme. `look` does the work for a list of
 * paths: `open` waits until a page has settled, then `seriousFaults` collects what is wrong with
 * it. The tests differ in who is signed in and which paths they hand over; the last one first has
 * to create the sessions and requests that its pages show.
 */
import { AxeBuilder } from '@axe-core/playwright';
import type { Page } from '@playwright/test';

import { tokenAddress } from '../sandbox/seed/tokens';
import { idOf } from '../sandbox/world/ids';
import { everyPage, publicPages } from './everyPage';
import { expect, test } from './fixtures';

/** Opens a page and waits until nothing loads and two looks at it have found the same. */
async function open(page: Page, path: string) {
  await page.goto(path);
  await page.waitForFunction(
    () => {
      const { body } = document;
      const wheels = document.querySelectorAll('[role=progressbar]:not([aria-hidden])');
      const isLoading = [...wheels].some((wheel) => wheel.checkVisibility());
      // Empty while a wheel turns, and an empty text never counts as settled. After loading ends,
      // two equal looks 200 ms apart are therefore needed.
      const text = isLoading ? '' : body.innerText.trim();
      const isSettled = text !== '' && text === body.dataset.lastText;
      body.dataset.lastText = text;
      return isSettled;
    },
    null,
    { polling: 200 },
  );
}

/** What keeps somebody out of the page as it stands, in the light and in the dark. */
async function seriousFaults(page: Page) {
  const faults: string[] = [];
  for (const colorScheme of ['light', 'dark'] as const) {
    await page.emulateMedia({ colorScheme });
    const axe = new AxeBuilder({ page }).setLegacyMode(); // no page holds frames
    // Limits the second run to this one rule, so a fault of another kind is reported once, under
    // `light`.
    if (colorScheme === 'dark') axe.withRules('color-contrast'); // all else is the same
    const { violations } = await axe.analyze();
    for (const { id, impact, nodes } of violations) {
      if (impact !== 'serious' && impact !== 'critical') continue;
      faults.push(...nodes.map(({ html }) => `${colorScheme}, ${id}: ${html.slice(0, 200)}`));
    }
  }
  return faults;
}

/** PAGE=/receive looks at this page alone. */
const isMeant = (path: string) => !process.env.PAGE || path.split('?')[0] === process.env.PAGE;

async function look(page: Page, paths: readonly string[]) {
  for (const path of paths.filter(isMeant)) {
    await open(page, path);
    // A soft check lets the loop go on, so one run reports the faults of all its pages, each under
    // its path.
    expect.soft(await seriousFaults(page), path).toEqual([]);
  }
}

test('nobody is kept out of a page that opens without an account', ({ page }) =>
  look(page, publicPages));

const GROUPS = 4;
for (let group = 0; group < GROUPS; group += 1) {
  test(`nobody is kept out of a page, part ${group + 1} of ${GROUPS}`, async ({
    page,
    signIn,
    sandbox,
  }) => {
    test.setTimeout(240_000);
    await signIn('alice');
    // Deals the pages out by index: part 1 takes 0, 4, 8 and so on, part 2 takes 1, 5, 9. Each
    // page falls into exactly one part, also when the list grows.
    await look(
      page,
      everyPage(sandbox.world).filter((_, index) => index % GROUPS === group),
    );
  });
}

test('nobody is kept out of what a merchant’s staff see, and their customer at the counter', async ({
  page,
  signIn,
  bend,
  sandbox,
}) => {
  test.slow(); // two people sign in
  const secretsOf = ({ sessionId, scanSecret }: { sessionId: string; scanSecret: string }) =>
    `sessionId=${sessionId}&scanSecret=${scanSecret}`;
  const contextId = `merchant:${idOf('staff:mia:cafe')}`;
  // Gets alice a token without a browser, as the page is needed for mia. With it alice, the
  // customer, opens the payment session that mia scans below.
  const { accessToken } = await bend<{ accessToken: string }>('POST', 'session', {
    account: 'alice',
  });
  const created = await fetch(`${sandbox.url}/api/v1/payment-sessions`, {
    method: 'POST',
    headers: { Authorization: `Bearer ${accessToken}`, 'Content-Type': 'application/json' },
    body: JSON.stringify({ tokenAddress: tokenAddress('espresso') }),
  });
  const code = (await created.json()).data.qrPayload;
  // Has the sandbox create a request, then turns the JSON in its QR text into the query that the
  // confirming page reads.
  const asked = async (path: string, body: object) =>
    secretsOf(JSON.parse((await bend<{ qrText: string }>('PUT', `state/${path}`, body)).qrText));

  const notice = sandbox.world.staffNotices.find(({ staffId }) => contextId.endsWith(staffId));

  await signIn('mia');
  await page.getByRole('button', { name: 'Choose wallet' }).click();
  await page.getByRole('button', { name: 'Corner Cafe' }).click();
  await expect(page.getByText('Espresso Card · ESP')).toBeVisible();
  await look(page, [
    '/',
    '/wallet-notices',
    `/wallet-notice-detail?id=${notice?.id}`,
    `/web-login-confirm?${await asked('webLogins/new', {})}`,
    `/account-action-confirm?${await asked('accountActions/new', { contextId })}`,
    `/merchant-distribute?contextId=${contextId}&contractAddress=${tokenAddress('espresso')}`,
  ]);
  // An error page could pass the look as well, so this makes sure that the form was there.
  await expect(page.getByTestId('distribution-recipient')).toBeVisible();
  await look(page, [`/payment-scan-confirm?${secretsOf(code)}&contextId=${contextId}`]);
  await page.getByTestId('merchant-payment-scan-confirm-amount').fill('5');
  await page.getByTestId('merchant-payment-scan-confirm-action').click();
  const status = () => sandbox.world.paymentSessions.get(code.sessionId)?.status;
  // The request has to be with the server before alice opens it on the page that mia leaves.
  await expect.poll(status).toBe('REQUESTED');

  await signIn('alice');
  await look(page, [`/payment-request?sessionId=${code.sessionId}`]);
});
