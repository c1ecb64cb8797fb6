import type { Page } from '@playwright/test';

import {
  emailOf,
  expect,
  fillSignIn,
  launchScreen,
  PASSWORD,
  setVisible,
  signInWith,
  tabs,
  test,
} from './fixtures';

test('a newcomer lands on the launch screen, whatever page was asked for', async ({ page }) => {
  await page.goto('/ledger');
  await expect(launchScreen(page)).toBeVisible();
  // A device that has never seen a sign-in has nothing to unlock, so the button explains what has
  // to come first.
  await page.getByRole('button', { name: 'Face ID & Touch ID' }).click();
  await expect(page.getByText('Sign in once with email and password')).toBeVisible();
});

test('no signed-in page works behind one that a link has opened', async ({ page }) => {
  await page.goto('/login');
  // Awaited first, so that the missing tabs are not just those of a page that is still loading.
  await expect(page.getByTestId('consumer-login-email')).toBeVisible();
  await expect(tabs(page)).toHaveCount(0);
});

test('a stored session opens the tabs again, also while the server keeps silent', async ({
  page,
  startAs,
  bend,
}) => {
  await startAs('alice');
  // No request gets an answer for the rest of the test, so what opens the tabs must come from the
  // device.
  await bend('POST', 'rules', { match: { path: '*' }, times: 0, answer: 'hang' });
  await page.goto('/ledger');
  await expect(page.getByRole('progressbar')).toBeVisible();
  // The start gives the server four seconds before it goes on without it.
  await expect(tabs(page)).toBeVisible({ timeout: 10_000 });
});

/** From the next page on the device knows its owner, or it doesn't. */
const playBiometrics = (page: Page, biometrics: 'accept' | 'refuse') =>
  page.addInitScript((answer) => {
    globalThis.tavrinDevice = { biometrics: answer };
  }, biometrics);

/**
 * Signs alice in, switches the lock on and reloads with a device that refuses. The caller gets the
 * lock screen with one refusal already counted.
 */
async function startLocked(page: Page) {
  await playBiometrics(page, 'accept');
  await page.goto('/login');
  await fillSignIn(page, emailOf('alice'));
  await page.getByRole('button', { name: 'Enable' }).click();
  await expect(tabs(page)).toBeVisible();

  // Must come before the reload: the page that is open keeps the answer it was loaded with.
  await playBiometrics(page, 'refuse');
  await page.reload();
  const lock = page.getByTestId('biometric-lock-screen');
  await expect(lock).toBeVisible();
  return lock;
}

test('a locked app shows nothing until the device agrees, and gives up after three refusals', async ({
  page,
  sandbox,
}) => {
  const lock = await startLocked(page);
  await expect(tabs(page)).toHaveCount(0);
  // The reload was refused once, and this click and the next make it three.
  await page.getByTestId('biometric-lock-retry').click();
  await expect(lock).toBeVisible();
  await page.getByTestId('biometric-lock-retry').click();
  await expect(page.getByTestId('consumer-login-email')).toHaveValue(emailOf('alice'));
  // Giving up is a full sign-out: the address stays for convenience, the password has to be typed.
  await expect(page.getByTestId('consumer-login-password')).toHaveValue('');
  const registrations = sandbox.log().filter(({ path }) => path.includes('/push/register'));
  // The last word to the server takes the device off the list, so no pushes arrive for an account
  // that has been signed out.
  expect(registrations.at(-1)?.method).toBe('DELETE');
});

test('a locked account stays shut to whoever comes from another one', async ({ page }) => {
  // Changes the answer within the open page, where the start script would need another load.
  const device = (biometrics: 'accept' | 'refuse') =>
    page.evaluate((answer) => void (globalThis.tavrinDevice!.biometrics = answer), biometrics);
  await playBiometrics(page, 'accept');
  await page.goto('/login');
  await page.getByRole('checkbox', { name: 'Remember me' }).press('Space');
  await fillSignIn(page, emailOf('mia'));
  await page.getByRole('button', { name: 'Enable' }).click();
  await expect(tabs(page)).toBeVisible();

  // Her shop's wallet is behind the same lock.
  await page.evaluate(() => {
    const contexts = JSON.parse(localStorage.getItem('auth.staging.authContexts')!);
    // The last context in the list becomes the active one, and the reload below has to stop at the
    // lock all the same.
    localStorage.setItem('auth.staging.activeContextId', contexts.at(-1).contextId);
  });
  await playBiometrics(page, 'refuse');
  await page.reload();
  await page.getByTestId('biometric-lock-logout').click();
  await expect(page.getByTestId('consumer-login-email')).toHaveValue(emailOf('mia'));
  // Remember me was ticked, yet signing out from the lock screen must not leave the password for
  // whoever holds the phone.
  await expect(page.getByTestId('consumer-login-password')).toHaveValue('');

  await signInWith(page, emailOf('bob'));
  await page.goto('/switch-account');
  const mia = page.getByRole('radio', { name: /mia/i });
  const confirm = page.getByRole('button', { name: 'Confirm Switch' });
  await mia.click();
  await confirm.click();
  // A refusal leaves the page usable, so the same button can be pressed again once the device
  // agrees.
  await expect(confirm).toBeEnabled();
  await device('accept');
  await confirm.click(); // she has signed out: a finger alone doesn't bring her back
  await expect(page.getByTestId('consumer-login-email')).toHaveValue(emailOf('mia'));
  await page.getByTestId('consumer-login-password').fill(PASSWORD);
  await page.getByRole('button', { name: 'Log in' }).click();
  await expect(tabs(page)).toBeVisible();

  // In this second half mia is left by switching and not by signing out. Her session still exists,
  // so this time the device's consent is enough.
  await playBiometrics(page, 'accept');
  await page.goto('/switch-account');
  await page.getByRole('radio', { name: /bob/i }).click();
  await confirm.click();
  await expect(tabs(page)).toBeVisible();
  await playBiometrics(page, 'refuse');
  await page.goto('/switch-account');
  await mia.click();
  await confirm.click();
  // The refusal must keep her account shut even though bob is signed in.
  await expect(confirm).toBeEnabled();
  await device('accept');
  await confirm.click();
  await expect(tabs(page)).toBeVisible();
});

test('an app that was killed while signing out works again after an unlock', async ({
  page,
  sandbox,
  refuse,
}) => {
  await startLocked(page);
  // The last step of the sign-out never ends: the phone stops the app there.
  const isKilled = page.evaluate(
    () =>
      new Promise<void>((resolve) => {
        // The original is kept because the other deletions still have to work; the sign-out gets
        // stuck at one key only.
        const remove = IDBObjectStore.prototype.delete;
        IDBObjectStore.prototype.delete = function (key) {
          if (!String(key).endsWith('authSessionPending')) return remove.call(this, key);
          resolve();
          // This request never reports success or failure, so whoever waits for it waits for good.
          return {} as IDBRequest<undefined>;
        };
      }),
  );
  // The promise above is deliberately not awaited before this click, which is what leads to the
  // deletion it waits for.
  await page.getByTestId('biometric-lock-logout').click();
  await isKilled;

  // The new page load starts the app afresh and also undoes the changed delete, while the
  // half-finished sign-out stays in the storage.
  await playBiometrics(page, 'accept');
  await page.goto('/login');
  const unlock = page.getByRole('button', { name: 'Face ID & Touch ID' });
  // A server that stumbles during the unlock must not cost the session: the same button has to
  // work once it has recovered.
  const recover = await refuse({ path: '/auth/refresh' }, { status: 502 });
  await unlock.click();
  await expect(page.getByText('Please give it another try in a moment.')).toBeVisible();
  await recover();
  // Marks the end of the log, so requests from before the unlock can't pass for later ones.
  const { length } = sandbox.log();
  await unlock.click();
  await expect(tabs(page)).toBeVisible();
  const asked = () =>
    sandbox
      .log()
      .slice(length)
      .map(({ path }) => path);
  // The tabs alone could come from stored data. A request for the badge shows that the app is at
  // work again, and it may come a little later, hence the polling.
  await expect.poll(asked).toContainEqual(expect.stringContaining('/push/badge'));
});

test('a push moves the badge and opens what it names, once', async ({ page, signIn, bend }) => {
  await signIn('alice');
  const messages = page.getByRole('tab', { name: /Messages/ });
  // Makes sure the 7 below can only come from the patched answer.
  await expect(messages).not.toContainText('7');
  await bend('POST', 'rules', {
    match: { path: '/push/badge' },
    times: 0,
    patch: [{ path: 'data.chat', value: 7 }],
  });
  const data = { deepLink: '/switch-account?x=1' };
  // The first ones may come before the device has registered.
  await expect(async () => {
    // Sent again at each try, with half a second for the badge to change, until one push gets
    // through.
    await bend('POST', 'push', { account: 'alice', data });
    await expect(messages).toContainText('7', { timeout: 500 });
  }).toPass();
  // A push that merely arrives must not take anybody to its link; only a tapped one does.
  await expect(page).toHaveURL('/');

  await bend('POST', 'push', { account: 'alice', data, tapped: true });
  await expect(page.getByRole('heading', { name: 'Switch Account' })).toBeVisible();
  // The x=1 of the link is gone from the address. Going back then shows the tabs, so the link
  // isn't followed a second time.
  await expect(page).toHaveURL('/switch-account');
  await page.goBack();
  await expect(tabs(page)).toBeVisible();
});

test('a notification that launched the app opens its page after the sign-in', async ({ page }) => {
  await page.addInitScript(() => {
    // Present from the first moment, before anybody is signed in. The page it names has to wait
    // until the sign-in is done.
    globalThis.tavrinDevice = { launchNotification: { deepLink: '/memberships' } };
  });
  await page.goto('/login');
  await signInWith(page, emailOf('alice'));
  await expect(page).toHaveURL('/memberships');
  await page.goBack();
  await expect(tabs(page)).toBeVisible();
});

test('the chosen language survives a restart', async ({ page }) => {
  await page.addInitScript(() => localStorage.setItem('app_language', 'fr'));
  await page.goto('/');
  await expect(page.getByRole('button', { name: 'Se connecter' })).toBeVisible();
});

test('a token that ran out is renewed unseen; who cannot stay signed in is led to the sign-in', async ({
  page,
  signIn,
  bend,
  refuse,
}) => {
  await signIn('alice');
  await page.getByRole('tab', { name: 'Me', exact: true }).click();
  await page.getByTestId('profile-edit-button').click();
  await page.getByRole('textbox', { name: 'Nickname' }).fill('Ada');
  const match = { method: 'PUT', path: '/consumer/profile' };
  // One 401 for the save. The page reaches Saved without asking anything, so the app must have
  // renewed the token and repeated the request.
  await bend('POST', 'rules', { match, answer: { status: 401 } });
  await page.getByTestId('profile-save').click();
  await expect(page.getByTestId('profile-save')).toHaveText(/Saved/);

  // Now everything is refused, the renewal included, and only the sign-in page is left.
  const takeBack = await refuse({ path: '*' }, { status: 401 });
  await page.getByRole('tab', { name: 'Wallet' }).click();
  await expect(page.getByTestId('consumer-login-email')).toHaveValue(emailOf('alice'));
  // Taken back before the next sign-in, which would be refused as well.
  await takeBack();
  await fillSignIn(page, emailOf('alice'));
  await expect(page.getByRole('tab', { name: 'Wallet' })).toBeVisible();
});

test('an unknown address opens the tabs, once', async ({ page, startAs }) => {
  await startAs('alice');
  await page.goto('/no-such-page');
  await expect(page.getByRole('tab', { name: 'Wallet' })).toBeVisible();
  // More than one would mean that the unknown address had put a second set of tabs on top of the
  // first.
  await expect(tabs(page)).toHaveCount(1);
});

test('the browser learns the language and the light of the app', async ({ page }) => {
  // Set before the page loads, so the app starts in the dark.
  await page.emulateMedia({ colorScheme: 'dark' });
  await page.addInitScript(() => localStorage.setItem('app_language', 'fr'));
  await page.goto('/');
  await expect(page.locator('html')).toHaveAttribute('lang', 'fr');
  await expect(page.locator('html')).toHaveCSS('color-scheme', 'dark');
});

test('who comes back from a journey finds the clock times of where they are', async ({
  page,
  signIn,
}) => {
  await signIn('alice');
  // Playwright fixes a time zone when it makes a context. Changing it under an open page takes the
  // browser's own debugging protocol.
  const devTools = await page.context().newCDPSession(page);
  const travelTo = (timezoneId: string) =>
    devTools.send('Emulation.setTimezoneOverride', { timezoneId });
  await travelTo('Asia/Tokyo');
  await page.goto('/transaction-history');
  const time = page.getByText(/\d\d:\d\d$/).first();
  const inTokyo = await time.textContent();
  // The zone changes while the page is hidden, as on a phone in a pocket. No reload follows, so
  // coming back into view must be enough to write the times anew.
  await setVisible(page, false);
  await travelTo('Asia/Kolkata');
  await setVisible(page, true);
  // Tokyo is nine hours ahead of UTC and Kolkata five and a half, so 12:00 turns into 08:30 and
  // the text has to differ.
  await expect(time).not.toHaveText(inTokyo!);
});
