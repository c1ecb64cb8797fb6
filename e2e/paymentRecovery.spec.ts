/*
 * Checks that an interrupted payment is found again, finished and charged once. The tests put a
 * saved record into the browser's storage and, where the answer was lost, send the same payment to
 * the sandbox themselves under the same key, so that app and server disagree as after a broken
 * connection. The recovery pages then have to settle it, and the balance in the sandbox is the
 * measure: 2.50 may leave it exactly once. The last two tests go through an account switch and
 * through payments made on the transfer form.
 */
import type { Sandbox } from '../sandbox/createSandbox';
import { accountId } from '../sandbox/seed/people';
import { tokenAddress } from '../sandbox/seed/tokens';
import { enterPin, expect, PIN, pinField, tabs, test } from './fixtures';
import {
  alice,
  bobsWallet,
  card,
  CHAT_KEY,
  chatStore,
  chatTransfer,
  KEY,
  store,
  walletStore,
} from './interruptedPayments';

/** Sends a payment as the app did whose answer was lost. */
async function pay(
  sandbox: Sandbox,
  accessToken: string,
  path: string,
  request: { key: string; kind: string; target: string; body: object },
) {
  // Every answer must carry code 0, so a preparation that fails stops the test here and not at a
  // puzzling later check.
  const post = async (to: string, body: object, headers = {}) => {
    const response = await fetch(`${sandbox.url}/api/v1${to}`, {
      method: 'POST',
      headers: {
        'Content-Type': 'application/json',
        Authorization: `Bearer ${accessToken}`,
        ...headers,
      },
      body: JSON.stringify(body),
    });
    const { code, data } = await response.json();
    expect(code).toBe(0);
    return data;
  };
  const { key, kind, target, body } = request;
  // The amount is fixed, so the body handed in has to say 2.50 too, and its key has to be the one
  // in the saved record.
  const paymentRequest = { kind, key, tokenAddress: card, target, amount: '2.50' };
  // Two steps, as the payment needs a proof: the PIN is exchanged for an authorization for this
  // very request, which then travels in a header of the payment itself.
  const { authorization } = await post('/payment-security/pin/verify', {
    pin: PIN,
    paymentRequest,
  });
  await post(path, { ...body, idempotencyKey: key }, { 'X-Payment-Authorization': authorization });
}

/**
 * Read from the sandbox and not from the page, in cents: a payment of 2.50 lowers it by 250.
 */
const balanceOf = (sandbox: Sandbox) =>
  sandbox.world.holdings.get(`${alice.walletAddress}:${card}`)!.cents;

test('a payment from the wallet is found again, and made once', async ({
  page,
  signIn,
  sandbox,
  stopSettling,
  bend,
}) => {
  await signIn('alice');
  // From here on operations stay open until the test sets their status, which gives it time to see
  // the unconfirmed state.
  await stopSettling();
  const before = balanceOf(sandbox);
  await store(page, walletStore);
  // Gets an access token for Alice directly, so that the payment can be sent outside the app.
  const { accessToken } = await bend<{ accessToken: string }>('POST', 'session', {
    account: 'alice',
  });
  const body = { toAddress: bobsWallet, amount: '2.50' };
  const request = { key: KEY, kind: 'TRANSFER', target: bobsWallet, body };
  await pay(sandbox, accessToken, `/tokens/${card}/transfer`, request);

  // The key is written in capitals here, yet the record saved under KEY must be found.
  await page.goto(`/wallet-transfer-recovery?intentId=${KEY.toUpperCase()}`);
  const record = page.getByTestId(`wallet-record-${KEY}`);
  await expect(record).toContainText('Result not yet confirmed');
  await page.reload();
  await page.getByTestId(`wallet-retry-${KEY}`).click();
  await page.getByTestId('wallet-decision-confirm').click();
  await expect(page.getByTestId(`wallet-retry-${KEY}`)).toBeHidden(); // the server had it all along
  // No button is pressed after this; the open page has to notice the new status by itself.
  await bend('PUT', 'state/operations/latest', { status: 'SUCCEEDED' });
  await expect(record).toContainText('Payment completed'); // the page has followed it
  // The payment was sent above and retried in the app. From 1000 cents 750 must remain; 500 would
  // mean that the retry paid again.
  expect(balanceOf(sandbox)).toBe(before - 250);

  await page.goto('/wallet-transfer-recovery?intentId=abc');
  await expect(page.getByText('This payment is not available')).toBeVisible();
});

// Nothing is sent beforehand, so the saved record is all there is, and resuming it must ask for
// the PIN and really pay.
test('a payment from the wallet that never left is resumed', async ({ page, signIn, sandbox }) => {
  await signIn('alice');
  const before = balanceOf(sandbox);
  await store(page, walletStore);
  await page.goto('/wallet-transfer-recovery');
  const resume = page.getByTestId(`wallet-retry-${KEY}`);
  await resume.click();
  await page.getByTestId('wallet-decision-cancel').click();
  await resume.click();
  await page.getByTestId('wallet-decision-confirm').click();
  await expect(pinField(page)).toBeVisible();
  await expect(page.getByTestId('wallet-decision-cancel')).toBeHidden(); // it fades
  await page.getByRole('button', { name: 'Cancel' }).click();
  await expect(pinField(page)).toBeHidden();
  await expect(resume).toBeEnabled();
  // By now the payment was cancelled once at the decision and once at the PIN; neither may have
  // cost anything, and the record can still be resumed.
  expect(balanceOf(sandbox)).toBe(before);

  await resume.click();
  await page.getByTestId('wallet-decision-confirm').click();
  await enterPin(page);
  await expect(resume).toBeHidden();
  expect(balanceOf(sandbox)).toBe(before - 250);
});

test('a payment in a chat is sent again under its own key, and told once', async ({
  page,
  signIn,
  sandbox,
  stopSettling,
  bend,
}) => {
  await signIn('alice');
  await stopSettling();
  const before = balanceOf(sandbox);
  const { accessToken } = await bend<{ accessToken: string }>('POST', 'session', {
    account: 'alice',
  });
  const request = {
    key: CHAT_KEY,
    kind: 'CHAT_TRANSFER',
    target: accountId('bob'),
    body: chatTransfer,
  };
  // The server has the money part already, but no chat message has been sent. The page has to send
  // the payment again under CHAT_KEY and then tell the chat.
  await pay(sandbox, accessToken, '/chat/direct-transfers', request);
  await store(page, chatStore);

  await page.goto('/direct-transfer-recovery');
  await page.reload();
  const record = page.getByTestId(`direct-recovery-${CHAT_KEY}`);
  await expect(record).toContainText('Recipient: Bob');
  await page.getByTestId(`direct-recovery-money-${CHAT_KEY}`).click();
  await expect(page.getByTestId('direct-recovery-confirm-amount')).toHaveText('Amount: 2.50');
  await page.getByTestId('direct-recovery-confirm-money').click();
  await enterPin(page);
  await expect(record).toContainText('Chat message sent');
  const check = page.getByTestId(`direct-recovery-check-${CHAT_KEY}`);
  // The operation is still open, so the first check can only report that there is no result; the
  // second follows the new status.
  await check.click();
  await expect(page.getByTestId('direct-recovery-feedback')).toContainText('No final result yet');
  await bend('PUT', 'state/operations/latest', { status: 'SUCCEEDED' });
  await check.click();
  await expect(record).toContainText('Confirmed');
  expect(balanceOf(sandbox)).toBe(before - 250);
  // The encoded colon picks out the chat messages about the transfer; the payment's own path,
  // /chat/direct-transfers, does not contain it. A message sent twice would give two entries.
  const sent = sandbox.log().filter(({ path }) => path.includes('direct-transfer%3A'));
  expect(sent).toHaveLength(1);
});

test('a payment that is resumed stays with its account', async ({
  page,
  startAs,
  sandbox,
  bend,
  hold,
}) => {
  test.slow(); // two people sign in
  const before = balanceOf(sandbox);
  // Both accounts are saved and Alice, named last, is the one in use; the saved record is hers.
  await startAs('bob', 'alice');
  await page.goto('/');
  await store(page, walletStore);
  await page.goto('/wallet-transfer-recovery');

  const resume = async () => {
    await page.getByTestId(`wallet-retry-${KEY}`).click();
    await page.getByTestId('wallet-decision-confirm').click();
    await expect(pinField(page)).toBeVisible();
  };
  const data = { deepLink: '/switch-account' };
  // A tapped push opens the account page from anywhere, even over an open PIN field, without
  // reloading the app.
  const openAccounts = () => bend('POST', 'push', { account: 'alice', data, tapped: true });
  const bob = page.getByRole('radio', { name: /bob/i });

  // First round: the PIN field is still open when the account page comes, and it has to close
  // without paying.
  await resume();
  await openAccounts();
  await expect(bob).toBeVisible();
  await expect(pinField(page)).toBeHidden();
  await page.goBack();

  await resume();
  const payment = await hold({ path: `/tokens/${card}/transfer` });
  await enterPin(page);
  // Second round: the PIN is entered and the payment has reached the server before the switch, so
  // its answer arrives when Bob is signed in.
  await payment.arrived();
  await openAccounts();
  await bob.click();
  await page.getByRole('button', { name: 'Confirm Switch' }).click();
  await expect(tabs(page)).toBeVisible();
  await payment.letGo();
  // The late answer must still be written to Alice's record. It is read from storage, because
  // Bob's pages do not show it.
  await expect
    .poll(() => page.evaluate((key) => localStorage.getItem(key), walletStore.key))
    .toContain('"stage":"ACCEPTED"');
  expect(balanceOf(sandbox)).toBe(before - 250);
  await page.goto('/wallet-transfer-recovery');
  await expect(page.getByText('No saved wallet activity.')).toBeVisible(); // Bob's
});

test('a refused payment is over, and one on its way asks only before an equal one', async ({
  page,
  startAs,
  refuse,
  stopSettling,
  newOperations,
}) => {
  const form = `/transfer?recipient=${bobsWallet}&contractAddress=${tokenAddress('cafeGift')}`;
  await startAs('alice');
  await stopSettling();
  // Refuses transfers until the returned function is called, so the first payment fails for good
  // and the later ones get through.
  const accept = await refuse(
    { method: 'POST', path: '/tokens/*/transfer' },
    {
      status: 400,
      errorCode: 'INSUFFICIENT_BALANCE',
      message: 'source wallet balance is insufficient',
    },
  );
  await page.goto(form);
  const amount = page.getByTestId('consumer-transfer-amount-input');
  // Stops before the PIN, because the dialog that appears next differs: a PIN field, or a question
  // about an equal payment that is still open.
  const confirm = async () => {
    await page.getByTestId('consumer-transfer-action').click();
    await page
      .getByRole('dialog')
      .getByRole('button', { name: /^Confirm/ })
      .click();
  };
  await amount.fill('2.50');
  await confirm();
  await enterPin(page);
  await expect(page.getByTestId('consumer-transfer-feedback')).toContainText('balance');
  await accept();
  await expect(page.getByRole('dialog')).toHaveCount(0); // it gives the focus back, and would take it from the field
  await amount.fill('5');
  await confirm();
  await enterPin(page); // nobody asks about the other one

  const records = page.getByTestId(/^wallet-record-/);
  await expect(records).toContainText('Payment submitted');
  const stored = () => page.evaluate((key) => localStorage.getItem(key), walletStore.key);
  await expect.poll(stored).not.toContain('isUnseen'); // it was shown, and that is kept
  await page.goto('/wallet-transfer-recovery');
  // The newest record comes first, so the last one is the refused 2.50. It is over, and offers
  // neither a check of its result nor a way to resume it.
  await expect(records.last()).toContainText('Payment failed');
  await expect(records.last().getByRole('button', { name: /result|Resume/ })).toHaveCount(0);

  // The 5 is still on its way, so an equal amount brings up the open payment instead of the PIN.
  // The 2.50 that follows matches only a failed one and goes straight to the PIN.
  await page.goto(form);
  await amount.fill('5');
  await confirm();
  await expect(page.getByRole('dialog')).toContainText('Payment submitted');
  await page.getByTestId('wallet-decision-cancel').click();
  await amount.fill('2.50');
  await confirm();
  await enterPin(page);
  await expect(records).toContainText('Payment submitted');
  // Neither the refused 2.50 nor the cancelled second 5 became an operation: what remains is the
  // 5, as 500 cents, and the later 2.50, as 250.
  expect(newOperations().map(({ cents }) => cents)).toEqual([500, 250]);
});
