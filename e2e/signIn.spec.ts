/*
 * Walks through the ways into an account: password, registration, reset, social providers,
 * switching between accounts and approving a web login. Most tests first make a step fail, by a
 * wrong entry, a refusal or a lost answer, then check the message and go on from the same screen.
 * A dropped answer matters most, because the server may have done its work while the page doesn't
 * know it. Rules for the sandbox are therefore set just before the click they are meant for, and
 * some tests look into its log or the browser's storage for what the screen doesn't show.
 */
import type { Page } from '@playwright/test';

import {
  emailOf,
  expect,
  fillSignIn,
  launchScreen,
  PASSWORD,
  register,
  signInAs,
  signInWith,
  tabs,
  test,
} from './fixtures';

test('wrong passwords, throttling and a lost network each say what to do', async ({
  page,
  bend,
}) => {
  await page.goto('/login');
  await fillSignIn(page, emailOf('alice'), 'wrong');
  await expect(page.getByText('Invalid email or password')).toBeVisible();

  const login = { path: '/auth/login/unified' };
  // The server's own words, slow down, must not be what the person reads: the page has its own
  // text for a 429.
  await bend('POST', 'rules', { match: login, answer: { status: 429, message: 'slow down' } });
  await fillSignIn(page, emailOf('alice'));
  await expect(page.getByText('Too many sign-in attempts. Try again in 15 minutes')).toBeVisible();

  await bend('POST', 'rules', { match: login, answer: 'drop' });
  await fillSignIn(page, emailOf('alice'));
  await expect(page.getByText("We couldn't reach the network")).toBeVisible();
  // The password is still there after the failure, so the next try is a bare click on Log in.
  await expect(page.getByTestId('consumer-login-password')).toHaveValue(PASSWORD);

  await page.getByRole('button', { name: 'Log in' }).click();
  // An offer follows the sign-in and has to be answered before the tabs can be used.
  await page.getByRole('button', { name: 'Not Now' }).click();
  await expect(tabs(page)).toBeVisible();
});

test('nobody is told to check what they typed when only the server has stumbled', async ({
  page,
  refuse,
}) => {
  // A locator is looked up anew at each use, so this one serves all three pages.
  const later = page.getByText('Please give it another try in a moment.');
  // Each of the three pages below runs into one of these refusals. They can be set up together
  // because no page needs the path of another to succeed first.
  for (const path of ['/auth/verify-reset-code', '/auth/login/unified', '/auth/send-code']) {
    await refuse({ path }, { status: 502 });
  }
  await page.goto('/forgot-password');
  await page.getByRole('textbox', { name: 'Email' }).fill(emailOf('bob'));
  await page.getByRole('button', { name: 'Send Code' }).click();
  // This is the code the sandbox accepts in the other tests, so a complaint about it could only
  // come from misreading the 502.
  await page.getByRole('textbox', { name: 'Verification Code' }).fill('123456');
  await page.getByRole('button', { name: 'Next' }).click();
  await expect(later).toBeVisible();

  // Loading a new page also removes the message of the one before, which could otherwise satisfy
  // the next check.
  await page.goto('/login');
  await fillSignIn(page, emailOf('alice'));
  await expect(later).toBeVisible();

  await page.goto('/register');
  await page.getByRole('textbox', { name: 'Enter your email' }).fill('new@example.test');
  await page.getByRole('textbox', { name: 'Create a password' }).fill(PASSWORD);
  await page.getByRole('textbox', { name: 'Confirm your password' }).fill(PASSWORD);
  await page.getByRole('button', { name: 'Continue', exact: true }).click();
  await expect(later).toBeVisible();
});

test('remembers a sign-in, and keeps its secrets out of sight', async ({ page }) => {
  const lines: string[] = [];
  const addresses: string[] = [];
  // Both listeners are in place before the first page loads, so nothing said or visited during the
  // start escapes them.
  page.on('console', (message) => lines.push(message.text()));
  page.on('framenavigated', (frame) => addresses.push(frame.url()));

  await page.goto('/login');
  await page.getByRole('checkbox', { name: 'Remember me' }).press('Space');
  await signInWith(page, emailOf('alice'));
  await expect(tabs(page)).toBeVisible();

  // Both storages become one string, names and values alike, so a single search covers them.
  const plain = await page.evaluate(() => JSON.stringify({ ...localStorage, ...sessionStorage }));
  for (const text of [plain, ...lines, ...addresses]) {
    expect(text).not.toContain(PASSWORD);
    // The tokens themselves aren't known here, so the names they usually travel under are searched
    // for.
    expect(text).not.toMatch(/accessToken|refreshToken|Bearer/);
  }

  await page.goto('/login');
  await expect(page.getByTestId('consumer-login-email')).toHaveValue(emailOf('alice'));
  await expect(page.getByTestId('consumer-login-password')).toHaveValue(PASSWORD);
  const show = page.getByRole('button', { name: 'Show', exact: true });
  await expect(show).toBeHidden(); // or whoever holds the phone could read it
  // A remembered password belongs to its address. Changing the address has to empty the field, and
  // from then on Show may come back, since whatever stands there was typed by the person at hand.
  await page.getByTestId('consumer-login-email').fill('alic@example.test');
  await expect(page.getByTestId('consumer-login-password')).toHaveValue('');
  await expect(show).toBeVisible();

  // A stored account may be damaged, or what a server sent as one.
  await page.evaluate(() => {
    const key = 'auth.staging.authUser';
    const user = JSON.parse(localStorage.getItem(key)!);
    // The address becomes a number where text is expected, and the rest stays intact. The page
    // must still open and fill in the remembered address.
    localStorage.setItem(key, JSON.stringify({ ...user, email: 7 }));
  });
  await page.reload();
  await expect(page.getByTestId('consumer-login-email')).toHaveValue(emailOf('alice'));
});

test('registers with a mailed code, and repeats only the sign-in when that fails', async ({
  page,
  sandbox,
  bend,
}) => {
  await page.goto('/');
  await launchScreen(page).getByRole('button', { name: 'Create account' }).click();
  // The form and the code step both have a button of this name, so this locator serves every step,
  // and each click depends on which step is showing.
  const next = page.getByRole('button', { name: 'Continue', exact: true });
  // The form is still empty here, which counts as an invalid address.
  await next.click();
  await expect(page.getByText('Invalid email address')).toBeVisible();

  // Fills in the whole form and sends it, so a call can follow a refused one without clearing
  // anything.
  const type = async (email: string) => {
    await page.getByRole('textbox', { name: 'Enter your email' }).fill(email);
    await page.getByRole('textbox', { name: 'Create a password' }).fill(PASSWORD);
    await page.getByRole('textbox', { name: 'Confirm your password' }).fill(PASSWORD);
    await next.click();
  };
  await type(emailOf('alice'));
  await expect(page.getByText('Email already registered')).toBeVisible();

  // Spaces around the address and capitals in it must not keep anybody from registering.
  await type(' New@Example.test ');
  await expect(page.getByText('Check your inbox')).toBeVisible();
  await page.getByRole('button', { name: 'Change email' }).click();
  // Waits until the form is back. Without this the next click could hit the Continue button of the
  // code step.
  await expect(page.getByRole('img', { name: 'tavrin' })).toBeVisible();
  // Nothing is typed again: the form has to have kept its entries while the code step was showing.
  await next.click();
  await page.getByRole('textbox', { name: 'Verification Code' }).fill('123456');
  // Only the sign-in that follows the registration is lost. The account itself has been made by
  // then.
  await bend('POST', 'rules', { match: { path: '/auth/login/unified' }, answer: 'drop' });
  await next.click();
  await expect(page.getByText('Your account was created')).toBeVisible();
  await next.click();
  await expect(tabs(page)).toBeVisible();
  const registrations = sandbox.log().filter(({ path }) => path.endsWith('/auth/register'));
  // Had the last click repeated the registration too, there would be two requests here.
  expect(registrations).toHaveLength(1);
});

test('resets a forgotten password, also when the answer gets lost', async ({ page, bend }) => {
  // Remembering the password matters for the end of this test, where the old one must no longer be
  // offered.
  await signInAs(page, 'bob', { isRemembered: true });
  await page.goto('/login');
  const filledIn = page.getByTestId('consumer-login-password');
  const forgot = page.getByRole('link', { name: 'Forgot password?' });
  await expect(filledIn).toHaveValue(PASSWORD);
  await forgot.click();
  // Going to the reset page and back must not cost the password that was filled in.
  await page.getByTestId('consumer-forgot-hero').getByRole('button', { name: 'Back' }).click();
  await expect(filledIn).toHaveValue(PASSWORD);
  await forgot.click();
  await page.getByRole('textbox', { name: 'Email' }).fill(emailOf('bob'));
  await page.getByRole('button', { name: 'Send Code' }).click();
  const code = page.getByRole('textbox', { name: 'Verification Code' });
  await code.fill('000000');
  await page.getByRole('button', { name: 'Next' }).click();
  await expect(page.getByText(/invalid or expired verification code/i)).toBeVisible();
  await code.fill('123456');
  await page.getByRole('button', { name: 'Next' }).click();
  await page.getByRole('textbox', { name: 'New Password', exact: true }).fill('Secret99');
  await page.getByRole('textbox', { name: 'Confirm New Password' }).fill('Secret99');
  const match = { path: '/auth/reset-password/unified' };
  // The first click may change the password although the page hears nothing of it, so the second
  // one must be able to send the same again and succeed.
  await bend('POST', 'rules', { match, answer: 'drop' });
  const reset = page.getByRole('button', { name: 'Reset Password' });
  await reset.click();
  await expect(page.getByText("We couldn't reach the network")).toBeVisible();
  await reset.click();
  await page.getByRole('button', { name: 'Return to Sign In' }).click();
  // The remembered password is out of date now. The reload below shows that it has left the
  // storage and not just the field, while the address stays.
  await expect(filledIn).toHaveValue('');
  await page.reload();
  await expect(page.getByTestId('consumer-login-email')).toHaveValue(emailOf('bob'));
  await expect(filledIn).toHaveValue('');
  await fillSignIn(page, emailOf('bob'), 'Secret99');
  await expect(tabs(page)).toBeVisible();
});

/**
 * Goes through the consent step to the provider's window and picks the person there whose text
 * matches. The outcome differs by person, so the callers check it themselves.
 */
async function startSocial(page: Page, provider: string, person: RegExp) {
  await page.goto('/login');
  await page.getByRole('button', { name: `Continue with ${provider}` }).click();
  // Listening starts before the click that opens the window, otherwise the event could pass
  // unheard.
  const popup = page.waitForEvent('popup');
  await page.getByRole('button', { name: 'Agree and continue' }).click();
  await (await popup).getByText(person).click();
}

test('signs in through a provider that knows the person', async ({ page }) => {
  await startSocial(page, 'Facebook', /known/i);
  await expect(tabs(page)).toBeVisible();
});

test('links a provider to an account that has the same e-mail', async ({ page }) => {
  await startSocial(page, 'Apple', /linked/i);
  await expect(page.getByText('An account already exists.')).toBeVisible();
  await page.getByRole('textbox', { name: 'Email' }).fill(emailOf('bob'));
  await page.getByRole('textbox', { name: 'Password' }).fill('wrong');
  await page.getByRole('button', { name: 'Confirm linking and sign in' }).click();
  await expect(page.getByText('Sign-in failed or expired')).toBeVisible();
  // The second try needs no new visit to the provider: a wrong password must not throw away what
  // the provider has confirmed.
  await page.getByRole('textbox', { name: 'Password' }).fill(PASSWORD);
  await page.getByRole('button', { name: 'Confirm linking and sign in' }).click();
  await expect(tabs(page)).toBeVisible();
});

test('keeps two accounts and switches between them without a password', async ({
  page,
  startAs,
  cutNetwork,
}) => {
  await startAs('bob');
  await page.goto('/switch-account');
  await page.getByRole('button', { name: 'Add Account' }).click();
  await signInWith(page, emailOf('alice'));
  await expect(tabs(page)).toBeVisible();

  await page.goto('/switch-account');
  const bob = page.getByRole('radio', { name: /bob/i });
  await expect(page.getByRole('radio', { name: /alice/i })).toBeChecked();
  await bob.click();
  // Cut only after the page and its choices have loaded, so the switch itself is what fails.
  const restoreNetwork = await cutNetwork();
  await page.getByRole('button', { name: 'Confirm Switch' }).click();
  await expect(page.getByText("We couldn't reach the network")).toBeVisible();
  await restoreNetwork();
  await page.getByRole('button', { name: 'Confirm Switch' }).click();
  await expect(tabs(page)).toBeVisible();
  await page.goto('/switch-account');
  // The page was loaded afresh, so the mark shows the account in use and not the choice made
  // before.
  await expect(bob).toBeChecked();
});

test('whoever adds an account finds the way back, and in after a lost answer', async ({
  page,
  startAs,
  bend,
}) => {
  await startAs('bob');
  await page.goto('/switch-account');
  // Create account is reached in two ways, from the list and from the sign-in page. The first is
  // tried just to see that Back leads to the list again.
  await page.getByRole('button', { name: 'Create account' }).click();
  await page.getByRole('button', { name: 'Back' }).click();
  await page.getByRole('button', { name: 'Add Account' }).click();
  await page.getByRole('button', { name: 'Create account' }).click();
  // The account may exist after this although the page was told nothing. Continue then has to lead
  // in and not end at an address that is already taken.
  await bend('POST', 'rules', { match: { path: '/auth/register' }, answer: 'drop' });
  await register(page, 'new@example.test');
  await expect(page.getByText("We couldn't reach the network")).toBeVisible();
  await page.getByRole('button', { name: 'Continue', exact: true }).click();
  await expect(tabs(page)).toBeVisible();
});

test('a sign-in that was given up carries nobody off', async ({ page, startAs, hold }) => {
  await startAs('alice');
  await page.goto('/switch-account');
  await page.getByRole('button', { name: 'Add Account' }).click();
  const answer = await hold({ path: '/auth/login/unified' });
  await fillSignIn(page, emailOf('bob'));
  await answer.arrived();
  await page.getByRole('button', { name: 'Back' }).click();
  const accounts = page.getByRole('radio');
  // Bob must not be in the list while his sign-in is still unanswered.
  await expect(accounts).toHaveCount(1);
  // Set up before the answer is let go, since it could arrive before a later wait begins.
  const isAnswered = page.waitForResponse('**/auth/login/unified');
  await answer.letGo();
  await isAnswered;
  await page.waitForTimeout(500); // in which Bob would be signed in
  await expect(accounts).toHaveCount(1);
  await expect(page.getByRole('radio', { name: /alice/i })).toBeChecked();
});

test('approves a sign-in to the merchants’ web console', async ({ page, startAs, bend }) => {
  await startAs('mia');
  const { qrText } = await bend<{ qrText: string }>('PUT', 'state/webLogins/new', {});
  const { sessionId, scanSecret } = JSON.parse(qrText);
  const route = `/web-login-confirm?sessionId=${sessionId}&scanSecret=${scanSecret}`;
  // The long name begins like one of the app's own and belongs to somebody else by its ending. It
  // has to be in view in full, hence the ratio of 1; cut short, it would mislead.
  const origin = 'https://console.tavrin.example.merchants.signin.somewhereelse.example';
  await bend('POST', 'rules', {
    match: { path: `/auth/web-login/sessions/${sessionId}/scan` },
    patch: [{ path: 'data.origin', value: origin }],
  });
  await page.goto(route);
  await expect(page.getByText(origin)).toBeInViewport({ ratio: 1 }); // whose site it is stands last
  const approve = page.getByRole('button', { name: 'Confirm sign-in' });
  // Approval stays out of reach until an account has been chosen.
  await expect(approve).toBeDisabled();
  await page.getByRole('radio').first().click();
  // On a screen this small the refusal has to come into view by itself, because the test doesn't
  // scroll.
  await page.setViewportSize({ width: 360, height: 480 });
  const refusal = { status: 429, message: 'Too many web login requests' };
  await bend('POST', 'rules', {
    match: { path: `/auth/web-login/sessions/${sessionId}/approve` },
    times: 1,
    answer: refusal,
  });
  await approve.click();
  await expect(page.getByText('Too many attempts.')).toBeInViewport({ ratio: 1 });
  const match = { path: `/auth/web-login/sessions/${sessionId}/approve` };
  await bend('POST', 'rules', { match, answer: 'drop' });
  await approve.click(); // somebody got in, though nobody hears of it
  // The page has to find out that the approval went through, although its answer was lost.
  await expect(page.getByText("You're now signed in on the web.")).toBeVisible();

  // The same address a second time: a session that has been approved can't be used again.
  await page.goto(route);
  await expect(page.getByText('Sign-in not completed')).toBeVisible();
});
