/*
 * Drives the app through what people do with their account: switching, signing out, changing the
 * password or e-mail address, confirming requests from the web console, closing or forgetting an
 * account, and saving recovery contacts. The tests work the page as a person would and use rules,
 * held requests or a cut network to make single requests fail or wait. Such a disturbance has to
 * be in place before the click that sends the request. Several tests then look at the sandbox's
 * state or sign in again, since a message on the page alone doesn't prove that a change took hold.
 */
import type { Page } from '@playwright/test';

import {
  emailOf,
  expect,
  fillSignIn,
  PASSWORD,
  signInAs,
  signInWith,
  tabs,
  test,
} from './fixtures';

const openMe = (page: Page) => tabs(page).getByRole('tab', { name: 'Me', exact: true }).click();
const openAccount = async (page: Page) => {
  await openMe(page);
  await page.getByTestId('profile-account-info').click();
};

test('changes to another account and signs out, from the Me tab', async ({ page, signIn }) => {
  await signIn('bob');
  await openAccount(page);
  await page.getByRole('button', { name: 'Switch Account' }).click();
  await page.getByRole('button', { name: 'Add Account' }).click();
  // Alice is now the current account and bob a saved one, which is why the radio button for bob
  // can be chosen below without his password.
  await signInWith(page, emailOf('alice'));

  await openAccount(page);
  await page.getByRole('button', { name: 'Switch Account' }).click();
  await page.getByRole('radio', { name: /bob/i }).click();
  await page.getByRole('button', { name: 'Confirm Switch' }).click();
  await openMe(page);
  await expect(page.getByTestId('profile-details')).toContainText('@bob');

  await page.getByTestId('profile-account-info').click();
  await page.getByTestId('account-sign-out').click();
  await page.getByRole('dialog').getByRole('button', { name: 'Sign out' }).click();
  await expect(page).toHaveURL(/\/login$/);
  // Going back in the history must not bring the profile of the signed-out account onto the screen
  // again.
  await page.goBack();
  await expect(page.getByTestId('profile-details')).toBeHidden();
});

test('signed out without a network, the phone is left alone once there is one', async ({
  page,
  signIn,
  cutNetwork,
  sandbox,
}) => {
  await signIn('bob');
  // Reads the sandbox's world directly, so the count is the server's view of registered devices
  // and not what the page believes.
  const devices = () => sandbox.world.pushDevices.all().length;
  // The registration may arrive after the sign-in is done. Without this wait the later check for 1
  // could fail, or the final 0 could be true from the start.
  await expect.poll(devices).toBe(1);
  await openAccount(page);
  const restoreNetwork = await cutNetwork();
  await page.getByTestId('account-sign-out').click();
  await page.getByRole('dialog').getByRole('button', { name: 'Sign out' }).click();
  await expect(page).toHaveURL(/\/login$/);
  // With the network cut, the sign-out could not reach the server: the person is out on this
  // device while the server still has the device registered.
  expect(devices()).toBe(1);
  await restoreNetwork();
  await page.getByRole('button', { name: 'Create account' }).click();
  // The removal is made up for after the network is back, although nobody is signed in by then.
  await expect.poll(devices).toBe(0);
});

test('a changed password signs in again, and the old one is no longer offered', async ({
  page,
  bend,
}) => {
  await signInAs(page, 'carol', { isRemembered: true });
  await page.goto('/change-password');
  // Fills the three fields and submits. The new password goes into both the new and the
  // confirmation field, so a mismatch between those two isn't covered here.
  const type = async (old: string, next: string) => {
    await page.getByTestId('consumer-change-password-old-input').fill(old);
    await page.getByTestId('consumer-change-password-new-input').fill(next);
    await page.getByTestId('consumer-change-password-confirm-input').fill(next);
    await page.getByTestId('consumer-change-password-submit').click();
  };
  const feedback = page.getByTestId('consumer-change-password-feedback');
  await type(PASSWORD, PASSWORD);
  await expect(feedback).toContainText('New password cannot be the same');
  await type('wrong', 'Secret99');
  await expect(feedback).toContainText('Current password is incorrect');
  const match = { path: '/auth/change-password' };
  // The two rules differ in whether the server does the work before the answer is lost. With
  // "skip" the old password stays valid, so the form has to report a failure and can be submitted
  // again.
  await bend('POST', 'rules', { match, work: 'skip', answer: 'drop' });
  await type(PASSWORD, 'Secret99');
  await expect(feedback).toContainText("We couldn't reach the network");
  // With "do" the password is changed although the answer gets lost. The page must still arrive at
  // its success message, for the old password that stands in the form no longer works.
  await bend('POST', 'rules', { match, work: 'do', answer: 'drop' });
  await page.getByTestId('consumer-change-password-submit').click();
  await page.getByRole('button', { name: 'Got it' }).click();
  await expect(page.getByTestId('consumer-login-email')).toHaveValue(emailOf('carol'));
  // The address was remembered at the sign-in, but the password field must be empty: what was
  // remembered with it is the old password.
  await expect(page.getByTestId('consumer-login-password')).toHaveValue('');
  await fillSignIn(page, emailOf('carol'), 'Secret99');
  await expect(tabs(page)).toBeVisible();
});

test('somebody who came through a provider sets a first password', async ({ page, bend }) => {
  await page.goto('/login');
  await page.getByRole('button', { name: 'Continue with Facebook' }).click();
  // The wait is set up before the click that opens the popup. Started afterwards, it could miss
  // the event and hang until the timeout.
  const popup = page.waitForEvent('popup');
  await page.getByRole('button', { name: 'Agree and continue' }).click();
  await (await popup).getByText('Frank Silva').click();
  await expect(tabs(page)).toBeVisible();

  await page.goto('/change-password');
  await expect(page.getByText('has no password yet')).toBeVisible();
  await page.getByTestId('consumer-change-password-new-input').fill('Secret99');
  await page.getByTestId('consumer-change-password-confirm-input').fill('Secret99');
  // The first submit loses its answer and shows the network message; the second, with the same
  // fields, has to end in success.
  await bend('POST', 'rules', { match: { path: '/auth/set-password' }, answer: 'drop' });
  const submit = page.getByTestId('consumer-change-password-submit');
  await submit.click();
  await expect(page.getByText("We couldn't reach the network")).toBeVisible();
  await submit.click();
  await page.getByRole('button', { name: 'Got it' }).click();
  // Signing in by e-mail address and password proves that the server stored the password for an
  // account that had none.
  await signInWith(page, emailOf('frank'), 'Secret99');
  await expect(tabs(page)).toBeVisible();
});

test('a changed e-mail address signs in again', async ({ page, startAs, bend }) => {
  await startAs('carol');
  await page.goto('/change-email');
  const form = page.getByTestId('consumer-change-email-screen');
  const code = form.getByRole('textbox', { name: 'Verification Code' });
  const next = form.getByRole('button', { name: 'Next' });
  await form.getByRole('button', { name: 'Send Code' }).click();
  await expect(form.getByText(/Resend in \d+s/)).toBeVisible();
  // The sandbox refuses this code and accepts 123456, so the form shows that it can be corrected
  // after a wrong entry.
  await code.fill('000000');
  await next.click();
  await expect(form.getByText('Invalid or expired verification code')).toBeVisible();
  await code.fill('123456');
  await next.click();

  const address = form.getByRole('textbox', { name: 'New email' });
  // Three addresses are tried: one without a full domain, one that belongs to bob, and one with
  // outer spaces and capitals. The first two are refused with different messages and leave the
  // form open for the next.
  await address.fill('carol@new');
  await next.click();
  await expect(form.getByText("doesn't look right")).toBeVisible();
  await address.fill(emailOf('bob'));
  await next.click();
  await expect(form.getByText('already used by another account')).toBeVisible();
  // The spaces are gone in the message that the code was sent, where the capitals remain. After
  // the confirmation the address is shown in lower case, and that form is used to sign in.
  await address.fill(' Carol@New.example ');
  await next.click();
  await expect(form.getByText('Code sent to Carol@New.example').first()).toBeVisible();
  await code.fill('123456');
  // The answer to the confirmation is lost, yet the page has to find out that the address was
  // changed and say so.
  await bend('POST', 'rules', { match: { path: '/auth/change-email/confirm' }, answer: 'drop' });
  await form.getByRole('button', { name: 'Confirm change' }).click();
  await expect(form.getByText('Your login email is now carol@new.example')).toBeVisible();
  await form.getByRole('button', { name: 'Return to Sign In' }).click();
  await fillSignIn(page, 'carol@new.example');
  await expect(tabs(page)).toBeVisible();
});

test('the sign-in offers a new e-mail address although the session was renewed meanwhile', async ({
  page,
  startAs,
  openBeforeRenewal,
  hold,
}) => {
  await startAs('carol');
  const renew = await openBeforeRenewal('/change-email');
  const form = page.getByTestId('consumer-change-email-screen');
  const code = form.getByRole('textbox', { name: 'Verification Code' });
  const next = form.getByRole('button', { name: 'Next' });
  await form.getByRole('button', { name: 'Send Code' }).click();
  await code.fill('123456');
  await next.click();
  await form.getByRole('textbox', { name: 'New email' }).fill('carol@new.example');
  await next.click();
  await code.fill('123456');
  // Keeps the confirmation pending so that the session can be renewed in between. The point is
  // that tokens stored by the renewal must not bring the old address back into the sign-in form.
  const change = await hold({ path: '/auth/change-email/confirm' }, { work: 'late' });
  await form.getByRole('button', { name: 'Confirm change' }).click();
  await change.arrived();
  // Listening starts before the renewal is triggered, or a quick response could pass unnoticed.
  const renewed = page.waitForResponse(/auth\/refresh/);
  await renew();
  await renewed;
  await page.waitForTimeout(500); // it is stored
  await change.letGo();
  await form.getByRole('button', { name: 'Return to Sign In' }).click();
  await expect(page.getByTestId('consumer-login-email')).toHaveValue('carol@new.example');
});

type Bend = <T>(method: string, path: string, body?: unknown) => Promise<T>;

/** What the web console shows to mia, who runs a café. */
async function askMia(bend: Bend, id: string, change: object) {
  // The account is looked up by its handle, then her staff entry by the account's id, since the
  // action's context is named after the staff entry and not after the account.
  const [mia] = await bend<{ id: string }[]>('GET', 'state/accounts?handle=mia');
  const [staff] = await bend<{ id: string }[]>('GET', `state/staff?accountId=${mia!.id}`);
  // The caller picks the id, and it serves as the session's id too: tests find their action again
  // under "two" or "/three/scan".
  const { qrText } = await bend<{ qrText: string }>('PUT', `state/accountActions/${id}`, {
    contextId: `merchant:${staff!.id}`,
    ...change,
  });
  // The QR text is JSON. Its two values go into the address that the page takes them from, which
  // spares the test a camera.
  const { sessionId, scanSecret } = JSON.parse(qrText);
  return `/account-action-confirm?sessionId=${sessionId}&scanSecret=${scanSecret}`;
}

test('approves a change from the web console, and is signed out for it', async ({
  page,
  startAs,
  bend,
}) => {
  await startAs('mia');
  const summary = { newEmail: 'mia@cafe.example' };
  await page.goto(await askMia(bend, 'one', { action: 'CHANGE_EMAIL', summary }));
  await expect(page.getByText('mia@cafe.example')).toBeVisible();
  const match = { path: '/auth/account-action/sessions/*/approve' };
  // The first approval is turned down as one too many. The button has to stay usable, because the
  // same click is repeated right after.
  await bend('POST', 'rules', {
    match,
    answer: { status: 429, message: 'Too many account action requests' },
  });
  const approve = page.getByRole('button', { name: 'Confirm change' });
  await approve.click();
  await expect(page.getByText('Too many attempts')).toBeVisible();
  await approve.click();
  await expect(page.getByText('Update successful')).toBeVisible();
  // The move to the sign-in follows the success message after a while, so this check gets up to
  // ten seconds.
  await expect(page).toHaveURL(/\/login$/, { timeout: 10_000 });
  await expect(page.getByTestId('consumer-login-email')).toHaveValue('mia@cafe.example');
  await fillSignIn(page, 'mia@cafe.example');
  await expect(tabs(page)).toBeVisible();
});

test('a change that was declined elsewhere after a lost answer is not called done', async ({
  page,
  startAs,
  bend,
  cutNetwork,
  sandbox,
}) => {
  await startAs('mia');
  await page.goto(
    await askMia(bend, 'three', { action: 'CHANGE_PASSWORD', newPassword: 'New12345' }),
  );
  const approve = page.getByRole('button', { name: 'Confirm change' });
  // The button becomes usable once the page has loaded the request. Cutting the network earlier
  // would test a failed loading instead of a failed approval.
  await expect(approve).toBeEnabled();
  const restoreNetwork = await cutNetwork();
  await approve.click();
  await expect(page.getByText("We couldn't reach the network")).toBeVisible();
  // Counts how often the page has asked the server about this request. The number is taken while
  // the network is still cut, so any growth afterwards comes from its return.
  const looks = () => sandbox.log().filter(({ path }) => path.endsWith('/three/scan')).length;
  const before = looks();
  await restoreNetwork();
  // The request must still be open when the page asks again. If it were declined before that, the
  // page could learn of it here, and the second approval below would not be what finds out.
  await expect.poll(looks).toBeGreaterThan(before);

  await bend('PUT', 'state/accountActions/three', { status: 'REJECTED' });
  await approve.click();
  await expect(page.getByText('This request is no longer available.')).toBeVisible();
  await expect(page.getByText('Update successful')).toBeHidden();
});

test('declines a change from the web console by leaving it', async ({ page, startAs, bend }) => {
  await startAs('mia');
  await page.goto(await askMia(bend, 'two', { action: 'UNBIND_WALLET' }));
  await expect(page.getByRole('button', { name: 'Confirm change' })).toBeEnabled();
  await page.getByTestId('consumer-nav-back').click();
  await expect(tabs(page)).toBeVisible();
  // Polled, because the tabs can be visible before the server has recorded the decline that
  // leaving the page sends.
  const status = async () =>
    (await bend<{ id: string; status: string }[]>('GET', 'state/accountActions?id=two'))[0]!.status;
  await expect.poll(status).toBe('REJECTED');
  // The address lacks the scanSecret, so the page has to call the code incomplete.
  await page.goto('/account-action-confirm?sessionId=two');
  await expect(page.getByText('This QR code is invalid or incomplete.')).toBeVisible();
});

/**
 * Goes through the whole closure up to the confirming dialog. The password is filled in anew on
 * every call, which the first closure test needs, as the field is emptied after a wrong one.
 */
async function reviewClosure(page: Page, password = PASSWORD) {
  await page.getByTestId('account-close-password').fill(password);
  await page.getByTestId('account-close-review').click();
  await page.getByRole('dialog').getByRole('button', { name: 'Delete Account' }).click();
}

test('closes an empty account, which then cannot sign in', async ({ page, startAs }) => {
  await startAs('dave');
  await page.goto('/account-info');
  await page.getByTestId('account-danger-toggle').click();
  await reviewClosure(page, 'wrong');
  await expect(page.getByTestId('account-close-error')).toContainText('password is incorrect');
  await expect(page.getByTestId('account-close-password')).toHaveValue('');
  await reviewClosure(page);
  await expect(page).toHaveURL(/\/login$/);
  await fillSignIn(page, emailOf('dave'));
  // The message is the one for a wrong password and doesn't reveal that the account was closed.
  await expect(page.getByText('Invalid email or password')).toBeVisible();
});

/** Nothing can be removed from the device any more, until the function it gives is called. */
async function breakStorage(page: Page) {
  // The change lives in the document that is open now, so a test has to load its page first: a
  // later goto or reload would bring the browser's own method back. Reading and writing go on as
  // before, since delete alone is replaced.
  await page.evaluate(() => {
    const removal = IDBObjectStore.prototype.delete;
    IDBObjectStore.prototype.delete = () => {
      throw new Error('The disk is full.');
    };
    // A function cannot be handed from the page to the test. It is therefore left on window, where
    // the returned function calls it by name.
    Object.assign(window, { mendStorage: () => (IDBObjectStore.prototype.delete = removal) });
  });
  return () => page.evaluate('mendStorage()');
}

test('a device that could not forget a closed account says so, and signs out', async ({
  page,
  startAs,
  refuse,
}) => {
  await startAs('dave');
  await refuse({ method: 'POST', path: '/auth/refresh' }); // or the dead token signs out by itself
  await page.goto('/account-info');
  await page.getByTestId('account-danger-toggle').click();
  const mendStorage = await breakStorage(page);
  await reviewClosure(page);
  await expect(page.getByTestId('account-close-error')).toContainText('could not finish signing');
  // The server has closed the account already, so a second closure must not be possible. What
  // remains is the sign-out on this device.
  await expect(page.getByTestId('account-close-review')).toBeDisabled();
  await mendStorage();
  await page.getByTestId('account-sign-out').click();
  await page.getByRole('dialog').getByRole('button', { name: 'Sign out' }).click();
  await expect(page).toHaveURL(/\/login$/);
});

test('an account with Tokens stays open', async ({ page, startAs }) => {
  await startAs('carol');
  await page.goto('/account-info');
  await page.getByTestId('account-danger-toggle').click();
  await reviewClosure(page);
  await expect(page.getByTestId('account-close-error')).toContainText('still has a Token');
});

test('a device forgets an account that stays open on the server', async ({ page, startAs }) => {
  await startAs('alice');
  await page.goto('/account-id');
  await expect(page.getByText('alice', { exact: true })).toBeVisible();
  // Both clicks belong together, and they are needed twice: once while the storage fails and once
  // after it is mended.
  const erase = async () => {
    await page.getByRole('button', { name: 'Delete This Account' }).click();
    await page.getByRole('button', { name: 'Confirm Delete' }).click();
  };
  const mendStorage = await breakStorage(page);
  await erase();
  await expect(page.getByText('Please give it another try')).toBeVisible();
  await mendStorage();
  await page.getByRole('button', { name: 'OK', exact: true }).click();
  await erase();
  await expect(page.getByText('Deleted', { exact: true })).toBeVisible();
  await expect(page.getByTestId('consumer-nav-back')).toBeHidden();
  await page.getByRole('button', { name: 'Back to Login' }).click();
  // Forgetting concerned the device alone, so the same address signs in again and the account page
  // is there as before.
  await fillSignIn(page, emailOf('alice'));
  await expect(tabs(page)).toBeVisible();
  await page.goto('/account-id');
  await expect(page.getByRole('button', { name: 'Delete This Account' })).toBeVisible();
});

test('a save of recovery settings keeps contacts that are on their way or lost their answer', async ({
  page,
  startAs,
  bend,
  hold,
}) => {
  await startAs('alice');
  await page.goto('/social-recovery');
  const feedback = page.getByTestId('consumer-recovery-feedback-card');
  const add = async (name: string, digit: string) => {
    // One digit makes a full address of 40 digits, such as 0x1111…1 for Ann. Different digits keep
    // the contacts from having the same address.
    await page.getByRole('textbox', { name: 'Wallet address' }).fill(`0x${digit.repeat(40)}`);
    await page.getByRole('textbox', { name: 'Nickname' }).fill(name);
    await page.getByRole('button', { name: 'Add trusted contact' }).last().click();
  };
  for (const [name, digit] of [
    ['Ann', '1'],
    ['Ben', '2'],
  ] as const) {
    await add(name, digit);
    // Waiting for message and name finishes one contact before the form is filled for the next.
    await expect(feedback).toContainText('Trusted contact added');
    await expect(page.getByText(name, { exact: true }).last()).toBeVisible();
  }
  const match = { method: 'POST', path: '/recovery/contacts' };
  const contacts = page.getByTestId('consumer-recovery-contacts-card');
  // Dora's answer is lost. The page reports the network but keeps her in the list, and the save
  // below must not drop her.
  await bend('POST', 'rules', { match, answer: 'drop' });
  await add('Dora', '4');
  await expect(feedback).toContainText("We couldn't reach the network");
  await expect(contacts).toContainText('Dora');

  const held = await hold(match);
  await add('Cleo', '3');
  // Saving starts when Cleo's request has reached the server and has no answer yet, which is the
  // moment when a save could overwrite the list without her.
  await held.arrived();
  await page.getByRole('button', { name: 'Save recovery settings' }).click();
  await held.letGo();
  await expect(feedback).toContainText('Recovery settings saved');
  // After the reload the list comes from the server, so contacts that merely stood on the page
  // would be missing.
  await page.reload();
  await expect(contacts).toContainText('Cleo');
  await expect(contacts).toContainText('Dora');
  await expect(page.getByTestId('consumer-recovery-guidance-row')).toHaveText('Enabled');
});

test('the mock-up pages open to everybody', async ({ page }) => {
  // No sign-in comes first: the pages must open without a session, and the button must leave the
  // address as it is.
  await page.goto('/ppt-v2');
  await expect(page.getByTestId('consumer-ppt-v2-card-messages')).toBeVisible();
  await page.goto('/ppt-v2/payment-success');
  await page.getByRole('button', { name: '返回卡包' }).click();
  await expect(page).toHaveURL(/payment-success$/);
});
