/*
 * Drives payments, the payment PIN and the device key through the browser, and compares what the
 * page says with what the sandbox has recorded. A test starts as an account, prepares a PIN or a
 * key, opens a payment and reads the outcomes the page lists. The sensor's answers live in the
 * page, so they have to be set again after a navigation. Server rules and holds are laid down
 * before the request they are meant for.
 */
import type { Page } from '@playwright/test';

import { tokenAddress } from '../sandbox/seed/tokens';
import { addressOf } from '../sandbox/world/ids';
import {
  APP_WITH_TEST_PAGES,
  emailOf,
  enterPin,
  expect,
  fillSignIn,
  PIN,
  pinField,
  tabs,
  test,
} from './fixtures';

test.use({ appDir: APP_WITH_TEST_PAGES });

const NEW_PIN = '908172';

const outcomes = (page: Page) => page.getByTestId('outcome');
/**
 * Without exact, the name would also match longer ones that contain these letters, in either case.
 */
const payButton = (page: Page) => page.getByRole('button', { name: 'Pay', exact: true });
const enrolRow = (page: Page) => page.getByTestId('payment-security-biometric-enroll-row');

async function openPayment(page: Page, recipient: string, amount: string) {
  const to = addressOf(`account:${recipient}`);
  await page.goto(`/payment?card=${tokenAddress('espresso')}&to=${to}`);
  await page.getByRole('textbox', { name: 'Amount' }).fill(amount);
}

/** How the browser's stand-in for a fingerprint sensor answers until the page is left. */
const answerPrompts = (page: Page, answer: 'accept' | 'refuse') =>
  page.waitForFunction((next) => {
    const device = globalThis.tavrinDevice; // comes with the app's own scripts
    if (device) device.biometrics = next;
    // False while the scripts are still loading, which makes waitForFunction try again; the answer
    // is set in the same turn that ends the wait.
    return device !== undefined;
  }, answer);

async function enrol(page: Page) {
  await answerPrompts(page, 'accept');
  await enrolRow(page).click();
  await expect(enrolRow(page)).toBeHidden();
}

test('a payment goes out with a proof of its own, or not at all', async ({
  page,
  startAs,
  sandbox,
  hold,
}) => {
  const sent = () => sandbox.log().filter(({ path }) => path.endsWith('/transfer'));
  await startAs('alice');
  await openPayment(page, 'bob', '1.00');
  // Two presses give two outcomes but share a single PIN entry and a single authorization, as the
  // empty rest below shows.
  await payButton(page).dblclick();
  await enterPin(page);
  await expect(outcomes(page)).toHaveText(['paid 1.00 with a proof', 'paid 1.00 with a proof']);
  const [proof, ...others] = sandbox.world.authorizations.all();
  expect(others).toEqual([]);
  expect(proof).toMatchObject({
    request: { kind: 'TRANSFER', target: addressOf('account:bob'), amount: '1.00' },
    usedAt: expect.any(String),
  });

  await openPayment(page, 'bob', '2.00');
  // Taken before the first press, so nothing tried for the 2.00 may add a transfer: neither the
  // wrong PINs nor the right one given up while it was being checked.
  const before = sent().length;
  await payButton(page).click();
  await enterPin(page, '000000');
  await expect(page.getByText('Incorrect payment PIN')).toBeVisible();
  await expect(pinField(page)).toHaveValue('');

  const check = await hold({ path: '/payment-security/pin/verify' });
  await enterPin(page);
  await check.arrived();
  await page.getByRole('button', { name: 'Cancel' }).click();
  await expect(outcomes(page)).toHaveText(['given up']);
  await check.letGo();

  await payButton(page).click();
  // The field has to come back empty before the fifth entry too, so four wrong PINs in this round,
  // after the one further up, must not lock it yet; the fifth does.
  for (let wrong = 1; wrong <= 5; wrong += 1) {
    await expect(pinField(page)).toHaveValue('');
    await enterPin(page, '000000');
  }
  // A list given to toHaveText fixes number and order, so this also rules out a late 'paid' from
  // the check let go above.
  await expect(outcomes(page)).toHaveText(['given up', 'PAYMENT_PIN_LOCKED']);
  await payButton(page).click();
  await expect(outcomes(page)).toHaveCount(3);
  await expect(outcomes(page).last()).toHaveText('PAYMENT_PIN_LOCKED');
  await expect(pinField(page)).toBeHidden();
  expect(sent()).toHaveLength(before);
});

test('a person looks after their PIN and their key, and no secret gets out', async ({
  page,
  startAs,
  sandbox,
}) => {
  const traces: string[] = [];
  page.on('console', (message) => traces.push(message.text()));
  page.on('framenavigated', (frame) => traces.push(frame.url()));

  await startAs('alice');
  await page.goto('/payment-security');
  await page.getByTestId('payment-security-pin-row').click();
  const currentPin = page.getByTestId('payment-security-pin-current-hidden-input');
  await expect(currentPin).toBeFocused();
  // Eighteen digits typed in one go: focus has to move on by itself from the present PIN to the
  // new one and its repetition.
  await page.keyboard.type(`000000${NEW_PIN}${NEW_PIN}`);
  await page.getByTestId('payment-security-pin-submit').click();
  await expect(page.getByText('Current PIN is incorrect')).toBeVisible();
  await currentPin.fill(PIN);
  await page.getByTestId('payment-security-pin-submit').click();

  await enrol(page);
  await page.getByRole('button', { name: 'Revoke' }).click();
  await page.getByRole('button', { name: 'Revoke' }).last().click();
  await enrol(page);

  await openPayment(page, 'bob', '1.00');
  await answerPrompts(page, 'refuse');
  await payButton(page).click();
  await enterPin(page, NEW_PIN);
  await expect(outcomes(page)).toHaveText(['paid 1.00 with a proof']);

  traces.push(await page.evaluate(() => JSON.stringify({ ...localStorage, ...sessionStorage })));
  const signatures = sandbox
    .log()
    .flatMap(({ body }) => (body as { signature?: string } | undefined)?.signature ?? []);
  const proofs = sandbox.world.authorizations.all().map(({ id }) => id);
  // Two enrolments give two signatures, and the payment by PIN adds a proof but no third
  // signature. The exact counts also keep the loop below from passing over empty lists.
  expect([signatures.length, proofs.length]).toEqual([2, 1]);
  for (const secret of [PIN, NEW_PIN, ...signatures, ...proofs]) {
    expect(traces.filter((text) => text.includes(secret))).toEqual([]);
  }
  expect(await canReadPrivateKeys(page)).toBe(false);
});

test('a first PIN whose answer was lost is known as the present one', async ({
  page,
  startAs,
  bend,
}) => {
  const field = (name: string) => page.getByTestId(`payment-security-pin-${name}-hidden-input`);
  const submit = page.getByTestId('payment-security-pin-submit');
  await startAs('bob');
  await page.goto('/payment-security-pin');
  await expect(field('new')).toBeFocused();
  await page.keyboard.type(PIN + PIN);
  await bend('POST', 'rules', {
    match: { method: 'PUT', path: '/payment-security/pin' },
    times: 1,
    answer: 'drop',
  });
  await submit.click();

  // Sent once more without it, the PIN would count as a wrong one, and soon be locked.
  await expect(field('current')).toBeFocused();
  // The two new fields keep their digits, so the present PIN is all that is lacking, and typing it
  // is enough to submit.
  await expect(submit).toBeDisabled();
  await page.keyboard.type(PIN);
  await submit.click();
  await expect(submit).toBeHidden();
});

test('a changed PIN whose answer was lost is not changed again', async ({
  page,
  startAs,
  bend,
}) => {
  const submit = page.getByTestId('payment-security-pin-submit');
  await startAs('alice');
  await page.goto('/payment-security');
  await page.getByTestId('payment-security-pin-row').click();
  await expect(page.getByTestId('payment-security-pin-current-hidden-input')).toBeFocused();
  await page.keyboard.type(PIN + NEW_PIN + NEW_PIN);
  await bend('POST', 'rules', {
    match: { method: 'PUT', path: '/payment-security/pin' },
    times: 1,
    answer: 'drop',
  });
  await submit.click();
  await expect(page.getByRole('alert')).toBeVisible();
  // The typed present PIN is out of date if the server took the change before its answer was
  // dropped; the second press must still end well, without anything typed anew.
  await submit.click();
  await expect(page.getByTestId('payment-security-pin-row')).toBeVisible();
});

test('a device that has lost its key says so, and can be enrolled again', async ({
  page,
  signIn,
}) => {
  await signIn('bob'); // has no PIN to fall back to
  await page.goto('/payment-security');
  await enrol(page);
  // Removes the key behind the app's back, so nothing tells the server that it is gone.
  await page.evaluate(() => indexedDB.deleteDatabase('tavrin-payment-keys'));

  await openPayment(page, 'alice', '1.00');
  await payButton(page).click();
  await expect(outcomes(page)).toHaveText(['PAYMENT_BIOMETRIC_CREDENTIAL_INVALID']);

  await page.goto('/payment-security');
  await enrol(page);
  await openPayment(page, 'alice', '1.00');
  await answerPrompts(page, 'accept');
  await payButton(page).click();
  await expect(outcomes(page)).toHaveText(['paid 1.00 with a proof']);
});

test('two accounts pay with the key of one device', async ({ page, startAs, signIn }) => {
  test.slow(); // signs in twice
  await startAs('alice');
  await page.goto('/payment-security');
  await enrol(page);

  await signIn('bob');
  await page.goto('/payment-security');
  await expect(page.getByText('Not configured')).toBeVisible();
  await answerPrompts(page, 'refuse');
  await enrolRow(page).click();
  await expect(page.getByText('Failed to enable. Please try again.')).toBeVisible();
  await enrol(page);

  await page.goto('/login');
  await fillSignIn(page, emailOf('alice'));
  await expect(tabs(page)).toBeVisible();
  // Alice does not enrol again, so her key has to outlast Bob's enrolment on the same device.
  await openPayment(page, 'bob', '1.00');
  await answerPrompts(page, 'accept');
  await payButton(page).click();
  await expect(outcomes(page)).toHaveText(['paid 1.00 with a proof']);
});

/**
 * Answers whether a stored private key could be exported. The check runs inside the page, and so
 * does its helper, because evaluate carries over only the function's source and plain results, not
 * a key object.
 */
const canReadPrivateKeys = (page: Page) =>
  page.evaluate(async () => {
    const answerOf = <T>(request: IDBRequest<T>) =>
      new Promise<T>((resolve, reject) => {
        request.onsuccess = () => resolve(request.result);
        request.onerror = () => reject(request.error);
      });
    const database = await answerOf(indexedDB.open('tavrin-payment-keys'));
    const pairs: CryptoKeyPair[] = await answerOf(
      database.transaction('pairs').objectStore('pairs').getAll(),
    );
    // An empty store would make some() answer false and look like a pass, and after a revocation
    // just the new pair may be left, so anything but one pair fails loudly.
    if (pairs.length !== 1) throw new Error(`${pairs.length} pairs of keys`);
    return pairs.some(({ privateKey }) => privateKey.extractable);
  });
