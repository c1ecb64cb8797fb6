import type { Page, Request } from '@playwright/test';

import { tokenAddress } from '../sandbox/seed/tokens';
import { addressOf, idOf } from '../sandbox/world/ids';
import { holdingOf } from '../sandbox/world/wallets';
import {
  APP_WITH_TEST_PAGES,
  enterPin,
  expect as baseExpect,
  pinField,
  signInAs,
  tabs,
  test as base,
} from './fixtures';
import { photograph } from './scanner';

// A window of many pages runs out of connections while former ones still wait for messages.
const expect = baseExpect.configure({ timeout: 30_000 });

const CAFE = `merchant:${idOf('staff:mia:cafe')}`;

type Fixtures = {
  /** A second window, in which Mia stands at the counter of her café. */
  till: Page;
  /** What Alice has on her espresso card, and the café in its wallet, in cents. */
  balances: () => { alice: number; cafe: number };
  /** Has the till collect from a code of Alice's that no window shows, and gives its session. */
  openFreshCode: () => Promise<string>;
};

const test = base.extend<Fixtures>({
  till: async ({ browser, baseURL }, use) => {
    const context = await browser.newContext({ baseURL });
    const till = await context.newPage();
    const faults: string[] = [];
    till.on('pageerror', (error) => faults.push(error.stack ?? error.message));
    await signInAs(till, 'mia');
    await use(till);
    expect(faults).toEqual([]);
    await context.close();
  },
  balances: async ({ sandbox }, use) => {
    const centsOf = (wallet: string) =>
      holdingOf(sandbox.world, addressOf(wallet), tokenAddress('espresso')).cents;
    await use(() => ({ alice: centsOf('account:alice'), cafe: centsOf('merchant:cafe') }));
  },
  openFreshCode: ({ till, bend, sandbox }, use) =>
    use(async () => {
      const { accessToken } = await bend<{ accessToken: string }>('POST', 'session', {
        account: 'alice',
      });
      const created = await fetch(`${sandbox.url}/api/v1/payment-sessions`, {
        method: 'POST',
        headers: { Authorization: `Bearer ${accessToken}`, 'Content-Type': 'application/json' },
        body: JSON.stringify({ tokenAddress: tokenAddress('espresso') }),
      });
      return openCollection(till, (await created.json()).data.qrPayload);
    }),
});

test.use({ appDir: APP_WITH_TEST_PAGES });
test.slow(); // two people sign in

const codeBox = (page: Page) => page.getByTestId('consumer-token-payment-qr-box');
const code = (page: Page) => page.getByRole('img', { name: 'Payment QR code' });
const approveButton = (page: Page) => page.getByTestId('payment-request-approve');
const confirmButton = (page: Page) => page.getByRole('button', { name: 'Confirm send' });
const amountField = (till: Page) => till.getByTestId('merchant-payment-scan-confirm-amount');
const collectButton = (till: Page) => till.getByTestId('merchant-payment-scan-confirm-action');

async function showCode(page: Page) {
  await page.goto(`/token-payment-qr?address=${tokenAddress('espresso')}`);
  await expect(code(page)).toBeVisible();
}

/** Reads the code on the customer's screen as the app's own scanner does. */
async function scan(till: Page, page: Page) {
  const picture = {
    name: 'code.png',
    mimeType: 'image/png',
    buffer: await photograph(codeBox(page)),
  };
  await till.goto('/qr-card');
  const picker = till.waitForEvent('filechooser');
  await till.getByRole('button', { name: 'Read' }).click();
  await (await picker).setFiles(picture);
  await expect(till.getByRole('status')).toContainText('tavrin_payment_session');
  return openCollection(till, JSON.parse(await till.getByRole('status').innerText()));
}

async function openCollection(till: Page, scanned: { sessionId: string; scanSecret: string }) {
  const { sessionId, scanSecret } = scanned;
  await till.goto(
    `/payment-scan-confirm?sessionId=${sessionId}&scanSecret=${scanSecret}&contextId=${CAFE}`,
  );
  return sessionId;
}

async function ask(till: Page, amount: string) {
  await amountField(till).fill(amount);
  await collectButton(till).click();
}

async function expectBothPaid(page: Page, till: Page, amount: string) {
  await expect(till.getByText('Payment collected')).toBeVisible();
  await expect(till.getByText(amount, { exact: true })).toBeVisible();
  await page.getByRole('button', { name: 'Done' }).click();
  await expect(page.getByText('Payment successful')).toBeVisible();
  await expect(page.getByText(amount, { exact: true })).toBeVisible();
}

/** From now on the device knows its owner; a page that has just opened has no device yet. */
const acceptBiometrics = (page: Page) =>
  page.waitForFunction(() => {
    if (globalThis.tavrinDevice) globalThis.tavrinDevice.biometrics = 'accept';
    return globalThis.tavrinDevice !== undefined;
  });

test('a customer pays at the counter: by a press, with the PIN, with the key', async ({
  page,
  till,
  startAs,
  bend,
  balances,
}) => {
  const before = balances();
  await startAs('alice');
  await showCode(page);
  await scan(till, page);
  await ask(till, '5');
  await expect(till.getByRole('status')).toContainText('Waiting for payer approval');
  await expect(approveButton(page)).toBeVisible();
  await page.getByRole('button', { name: 'Back' }).last().click(); // by mistake
  await page.getByRole('button', { name: 'Waiting for your own approval' }).click();
  await approveButton(page).click();
  await confirmButton(page).dblclick();
  await expect(page.getByText('Payment approved')).toBeVisible();
  await expectBothPaid(page, till, '5.00');
  expect(balances()).toEqual({ alice: before.alice - 500, cafe: before.cafe + 500 });
  await till.getByRole('button', { name: 'Transaction record' }).click();
  await expect(till.getByTestId('transaction-account')).toContainText('Corner Cafe');

  await bend('PUT', 'state/settings/settings', { strongAuthFromCents: 100 });
  await page.getByRole('dialog').getByRole('button', { name: 'Done' }).click();
  await page.getByRole('button', { name: 'Generate a new code' }).click();
  await expect(code(page)).toBeVisible();
  await scan(till, page);
  await ask(till, '2.50');
  await approveButton(page).click();
  await enterPin(page, '000000');
  await expect(page.getByText('Incorrect payment PIN')).toBeVisible();
  await expect(pinField(page)).toHaveValue('000000');
  await enterPin(page);
  await expect(page.getByText('Payment approved')).toBeVisible();
  await expectBothPaid(page, till, '2.50');

  await page.goto('/payment-security');
  await acceptBiometrics(page);
  await page.getByTestId('payment-security-biometric-enroll-row').click();
  await expect(page.getByRole('button', { name: 'Revoke' })).toBeVisible();
  await showCode(page);
  await acceptBiometrics(page);
  await scan(till, page);
  await ask(till, '7.50');
  await approveButton(page).click();
  await expectBothPaid(page, till, '7.50');
  expect(balances()).toEqual({ alice: before.alice - 1500, cafe: before.cafe + 1500 });
});

test('with lost and empty answers and a slow server, money moves once and both read it', async ({
  page,
  till,
  startAs,
  bend,
  balances,
}) => {
  const before = balances();
  await startAs('alice');
  await showCode(page);
  const sessionId = await scan(till, page);
  const path = `/payment-sessions/${sessionId}`;
  const answerNothing = (account: string) =>
    bend('POST', 'rules', {
      match: { path, account },
      times: 2,
      patch: [{ path: 'data', value: null }],
    });
  await answerNothing('alice');
  await answerNothing('mia');
  await bend('POST', 'rules', { match: { path }, times: 0, delayMs: 1000 });
  await bend('POST', 'rules', { match: { path: `${path}/request` }, times: 1, answer: 'drop' });
  await bend('POST', 'rules', { match: { path: `${path}/approve` }, times: 1, answer: 'drop' });

  await ask(till, '5');
  await expect(till.getByRole('status')).toContainText('Waiting for payer approval');
  await approveButton(page).click();
  await confirmButton(page).click();
  await expect(page.getByText('Payment approved')).toBeVisible();
  await expectBothPaid(page, till, '5.00');
  expect(balances()).toEqual({ alice: before.alice - 500, cafe: before.cafe + 500 });
});

test('a rejected request and an expired code cost nothing, and a stumbling server ends neither', async ({
  page,
  till,
  startAs,
  bend,
  refuse,
  balances,
}) => {
  const stumble = (path: string) => refuse({ path }, { status: 502 });
  const tryAgain = async (window: Page, recover: () => Promise<void>) => {
    await expect(window.getByText('Please give it another try in a moment.')).toBeVisible();
    await recover();
    await window.getByRole('button', { name: 'Try again' }).click();
  };
  const before = balances();
  await startAs('alice');
  await showCode(page);
  const recoverTill = await stumble('/payment-sessions/*/preview');
  const requestId = await scan(till, page);
  await tryAgain(till, recoverTill);
  await ask(till, '5');
  await expect(approveButton(page)).toBeVisible();

  // Opened once, by the message or by the code's own look at the server, and not again.
  await page.getByTestId('consumer-nav-back').last().click();
  await expect(codeBox(page)).toContainText('Waiting for your own approval');
  await expect(approveButton(page)).toBeHidden();
  await page.getByRole('button', { name: 'View in wallet' }).click();
  const recoverRequest = await stumble(`/payment-sessions/${requestId}`);
  await page.getByTestId('pending-payment-request-banner').click();
  await tryAgain(page, recoverRequest);
  await page.getByRole('button', { name: 'Reject' }).click();
  await expect(page.getByText('This payment request has been rejected.')).toBeVisible();
  await expect(till.getByText('Collection failed')).toBeVisible();

  await showCode(page);
  const sessionId = await scan(till, page);
  await expect(amountField(till)).toBeVisible();
  await bend('PUT', `state/paymentSessions/${sessionId}`, { status: 'EXPIRED' });
  await ask(till, '5');
  await expect(till.getByText('This payment code has expired')).toBeVisible();
  await expect(codeBox(page)).toHaveText('This payment code is no longer available');
  await page.getByRole('button', { name: 'Generate a new code' }).click();
  await expect(code(page)).toBeVisible();
  expect(balances()).toEqual(before);
});

for (const isAnswerLost of [false, true]) {
  const name = `a collection whose outcome nobody knows${isAnswerLost ? ', its answer lost,' : ''}`;
  test(`${name} is not asked for again`, async ({ till, bend, openFreshCode }) => {
    const settings = { directCollect: true, settleTo: 'RECONCILIATION_REQUIRED' };
    await bend('PUT', 'state/settings/settings', settings);
    const path = `/payment-sessions/${await openFreshCode()}/request`;
    if (isAnswerLost) await bend('POST', 'rules', { match: { path }, times: 1, answer: 'drop' });
    await ask(till, '5');
    await expect(till.getByRole('status')).toContainText('Submitted and awaiting confirmation');
    await expect(till.getByText(/don't collect payment again/)).toBeVisible();
  });
}

test('a collection is recorded in the wallet that it went to', async ({
  till,
  bend,
  openFreshCode,
}) => {
  const books = `merchant:${idOf('staff:mia:books')}`;
  const answer = (path: string, data: object) =>
    bend('POST', 'rules', {
      match: { path, contextId: books },
      times: 0,
      answer: { raw: JSON.stringify({ code: 0, message: '', data }) },
    });
  await bend('POST', 'rules', {
    match: { path: '/payment-sessions/*/preview' },
    patch: [{ path: 'data.receiver.contextId', value: books }],
  });
  await answer('/payment-sessions/*', { status: 'SUCCEEDED', amount: '5.00' });
  await openFreshCode();
  await ask(till, '5');
  await till.getByRole('button', { name: 'Transaction record' }).click();
  await expect(till.getByTestId('transaction-account')).toContainText('City Books');
});

test('a collection is neither failed nor done while the server is away', async ({
  till,
  bend,
  hold,
  cutNetwork,
  balances,
  openFreshCode,
}) => {
  const before = balances();
  await bend('PUT', 'state/settings/settings', { directCollect: true });
  const path = `/payment-sessions/${await openFreshCode()}`;
  const request = await hold({ path: `${path}/request` });
  await ask(till, '5');
  await request.arrived();
  const restoreNetwork = await cutNetwork();
  const doubt = till.getByText(/don't collect payment again/);
  await expect(doubt).toBeVisible();
  const isQuestion = (failed: Request) => failed.url().endsWith(path);
  await till.waitForEvent('requestfailed', isQuestion);
  await till.waitForEvent('requestfailed', isQuestion);
  await expect(doubt).toBeVisible();
  await expect(till.getByRole('button', { name: 'Transaction record' })).toBeEnabled();

  await restoreNetwork();
  await expect(till.getByText('Payment collected')).toBeVisible();
  await expect(till.getByText('5.00', { exact: true })).toBeVisible();
  expect(balances()).toEqual({ alice: before.alice - 500, cafe: before.cafe + 500 });
});

test('a request that reaches the server late is still followed', async ({
  till,
  hold,
  cutNetwork,
  openFreshCode,
}) => {
  const path = `/payment-sessions/${await openFreshCode()}/request`;
  const request = await hold({ path }, { work: 'late' });
  await ask(till, '5');
  await request.arrived();
  const restoreNetwork = await cutNetwork();
  await expect(till.getByText(/don't collect payment again/)).toBeVisible();
  await restoreNetwork();
  await expect(till.getByText('Confirmation failed')).toBeVisible();
  await expect(amountField(till)).toHaveValue('5');
  await request.letGo();
  await expect(till.getByRole('status')).toContainText('Waiting for payer approval');
});

test('a payment that is on its way stays with its account', async ({
  page,
  till,
  startAs,
  switchAccount,
  hold,
  balances,
}) => {
  const before = balances();
  await startAs('bob', 'alice');

  await showCode(page);
  const sessionId = await scan(till, page);
  await ask(till, '5');
  await approveButton(page).click();
  const approval = await hold({ path: `/payment-sessions/${sessionId}/approve` });
  await confirmButton(page).click();
  await approval.arrived();

  await switchAccount('alice', 'bob');
  await approval.letGo();

  await expect(till.getByText('Payment collected')).toBeVisible();
  expect(balances()).toEqual({ alice: before.alice - 500, cafe: before.cafe + 500 });
  for (const words of ['Payment approved', 'Payment successful', 'New payment request']) {
    await expect(page.getByText(words)).toHaveCount(0);
  }
  await page.goto(`/payment-request?sessionId=${sessionId}`);
  await expect(page.getByText('Action failed')).toBeVisible(); // not Bob's
});

test('a request that a notification has opened outlives a slow sign-in at the start', async ({
  page,
  till,
  sandbox,
  openBeforeRenewal,
}) => {
  await signInAs(page, 'alice', { isRemembered: true });
  await showCode(page);
  const entityId = await scan(till, page);
  await ask(till, '5');
  await expect(approveButton(page)).toBeVisible();

  await page.addInitScript(
    (data) => {
      globalThis.tavrinDevice = { launchNotification: data };
    },
    { type: 'PAYMENT_REQUEST', entityId },
  );
  const renew = await openBeforeRenewal('/');
  await expect(approveButton(page)).toBeVisible();
  const path = `/payment-sessions/${entityId}`;
  const loads = () =>
    sandbox.log().filter((entry) => entry.path === path && entry.account === 'alice').length;
  const loadsBefore = loads();
  await renew();
  await expect.poll(loads).toBeGreaterThan(loadsBefore); // with the new token
  await approveButton(page).click();
  await confirmButton(page).click();
  await expect(page.getByText('Payment approved')).toBeVisible();
});

test('a receipt follows its payment to the end', async ({
  page,
  startAs,
  stopSettling,
  bend,
  sandbox,
}) => {
  await startAs('alice');
  await stopSettling();
  const cafe = addressOf('merchant:cafe');
  const { id } = await bend<{ id: string }>('PUT', 'state/operations/lunch', {
    type: 'TOKEN_TRANSFER',
    tokenAddress: tokenAddress('espresso'),
    cents: 500,
    fromWallet: addressOf('account:alice'),
    toWallet: cafe,
  });
  const path = `/operations/${id}`;
  const patch = [{ path: 'data.status', remove: true }];
  const rule = await bend<{ id: string }>('POST', 'rules', { match: { path }, times: 0, patch });
  const home = page.getByTestId('consumer-receipt-primary-action');
  await page.goto(
    `/payment-receipt?operationId=${id}&amount=5.00&symbol=ESP&merchantAddress=${cafe}&timestamp=1`,
  );
  await expect(page.getByTestId('consumer-receipt-success-card')).toContainText('Payment pending');
  // Answers that don't say how it stands change nothing. The second one comes once the first is drawn.
  const answers = () => sandbox.log().filter((entry) => entry.path === path).length;
  await expect.poll(answers).toBeGreaterThan(1);
  await expect(page.getByTestId('consumer-receipt-success-card')).toContainText('Payment pending');
  await expect(home).toBeDisabled();
  await bend('DELETE', `rules/${rule.id}`);
  await bend('PUT', `state/operations/${id}`, { status: 'SUCCEEDED' });
  await expect(page.getByTestId('consumer-receipt-success-card')).toContainText('Payment complete');
  await expect(page.getByTestId('consumer-receipt-tx-hash')).toBeVisible();
  await home.click();
  await expect(tabs(page)).toBeVisible();
});
