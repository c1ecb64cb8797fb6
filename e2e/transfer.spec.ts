/*
 * Pays from Alice's wallet through the transfer page in a browser and compares what the screen
 * says with what the sandbox booked. A table of four ways to pay feeds a loop that registers two
 * tests for each way, one about lost answers and one about an account switch; later tests take
 * single entries from it by position. Helpers fill and confirm the form, and the tests then hold,
 * drop or refuse a request at a chosen moment. Holds and rules for a payment have to stand before
 * the PIN is entered, because the paying request follows it.
 */
import type { Page } from '@playwright/test';

import { accountId } from '../sandbox/seed/people';
import { tokenAddress } from '../sandbox/seed/tokens';
import { addressOf } from '../sandbox/world/ids';
import { directRoomOf } from '../sandbox/world/rooms';
import { emailOf, enterPin, expect, pinField, test as base } from './fixtures';
import { SENDING } from './rooms';

const CARD = 'Corner Cafe Gift Card';
/**
 * Typed and displayed as text, whereas the sandbox counts cents: 12.50 on the form is the 1250
 * that the assertions expect.
 */
const AMOUNT = '12.50';

type Fixtures = {
  /** What has left Alice's wallet since the test began. */
  payments: () => { to: string; cents: number }[];
};

const test = base.extend<Fixtures>({
  // Hands out a function instead of a list, so each call reads the operations as they are at that
  // moment. Only those out of Alice's wallet pass the filter; a payment that wrongly left Bob's
  // would be absent here and fail the comparison.
  payments: async ({ newOperations }, use) =>
    use(() =>
      newOperations()
        .filter(({ fromWallet }) => fromWallet === addressOf('account:alice'))
        .map(({ toWallet, cents }) => ({ to: toWallet, cents })),
    ),
});

test.slow();

/**
 * Types only, with no code behind them: just enough for the scanning test to replace `detect`
 * inside the page.
 */
declare const BarcodeDetector: { prototype: { detect: () => Promise<object[]> } };

const actionButton = (page: Page) => page.getByTestId('consumer-transfer-action');
const feedback = (page: Page) => page.getByTestId('consumer-transfer-feedback');

/**
 * The query parameters that tie a transfer to a chat. The room follows from both accounts, and the
 * peer need not be the payee: the merchant way chats with mia but pays the address of the cafe.
 */
const chatWith = (handle: string) => ({
  fromChatRoomId: directRoomOf(accountId('alice'), accountId(handle)),
  peerUserId: accountId(handle),
  fromChatTitle: 'A friend',
});
/**
 * Accepts a settled record as well as an open one, since some tests stop settling and others
 * don't. A test that needs the settled state has to check for it separately.
 */
const inActivity = (page: Page) =>
  expect(page.getByTestId(/^wallet-record-/)).toContainText(/Payment completed|not yet confirmed/);

/** The ways that money takes, and where each of them ends. */
const ways = [
  {
    name: 'a person by their address',
    to: addressOf('account:dave'),
    parameters: {},
    paying: '/tokens/*/transfer',
    isResumed: true,
    unanswered: 'Result not yet confirmed',
    expectEnd: inActivity,
  },
  {
    name: 'a merchant by its address',
    to: addressOf('merchant:cafe'),
    parameters: {},
    paying: '/orders/*/consumer-pay',
    isResumed: true,
    unanswered: 'Result not yet confirmed',
    expectEnd: inActivity,
  },
  {
    name: 'a friend from their chat',
    to: addressOf('account:bob'),
    parameters: chatWith('bob'),
    paying: '/chat/direct-transfers',
    isResumed: false,
    unanswered: 'The transfer result is still unknown',
    expectEnd: (page: Page) => expect(page).toHaveURL(/\/chatx/),
  },
  {
    name: 'a merchant from a chat',
    to: addressOf('merchant:cafe'),
    parameters: chatWith('mia'),
    paying: '/orders/*/consumer-pay',
    isResumed: false,
    unanswered: 'The transfer result is still unknown',
    expectEnd: (page: Page) => expect(page).toHaveURL(/\/payment-receipt/),
  },
];
type Way = (typeof ways)[number];

/**
 * With empty parameters only the recipient is left in the query. That is how tests turn a chat way
 * into a payment by address: they spread the entry and set `parameters` to {}.
 */
const addressFor = ({ to, parameters }: Way) =>
  `/transfer?${new URLSearchParams({ recipient: to, ...parameters })}`;

async function fillForm(page: Page, way: Way) {
  // Loads the page anew, so whatever it still knows of an earlier attempt can't come from the
  // memory of the former page.
  await page.goto(addressFor(way));
  await fillOpenForm(page);
}

/**
 * Stands apart from `fillForm` for tests that have already opened the page their own way and would
 * lose that state with another `goto`.
 */
async function fillOpenForm(page: Page) {
  await page.getByTestId('consumer-transfer-card-selector').click();
  await page.getByRole('radio', { name: CARD }).click();
  // Waits until the choice has arrived in the form, so the amount is typed with the card already
  // set.
  await expect(page.getByTestId('consumer-transfer-card-selector')).toContainText(CARD);
  await page.getByTestId('consumer-transfer-amount-input').fill(AMOUNT);
}

/**
 * Ends with the click on Confirm and waits for nothing after it, because what follows differs: a
 * PIN, a question about an earlier payment, or a resumed one. A `clickCount` of 2 plays the
 * impatient double click.
 */
async function submit(page: Page, { clickCount = 1 } = {}) {
  await actionButton(page).click();
  const sheet = page.getByRole('dialog');
  await expect(sheet).toContainText(AMOUNT);
  await sheet.getByRole('button', { name: /^Confirm/ }).click({ clickCount });
}

for (const way of ways) {
  test(`${way.name} is paid once, however often it takes`, async ({
    page,
    signIn,
    stopSettling,
    bend,
    payments,
  }) => {
    await signIn('alice');
    // Keeps payments open, so that each repetition meets an unfinished one.
    await stopSettling();
    await fillForm(page, way);
    await submit(page);
    await expect(pinField(page)).toBeVisible();
    // More than one Cancel can be on the page, and a locator that matches several would make the
    // click fail; the last one belongs to the PIN prompt.
    await page.getByRole('button', { name: 'Cancel' }).last().click();
    await expect(pinField(page)).toBeHidden();
    // Giving up at the PIN costs nothing, but these ways keep the intent and lead to its recovery
    // page. This is why the next attempt has to answer a question first.
    if (way.isResumed) await expect(page).toHaveURL(/\/wallet-transfer-recovery\?intentId=/);
    expect(payments()).toEqual([]);

    const match = { method: 'POST', path: way.paying };
    // The payment is booked and only its answer gets lost, so the page can't know whether money
    // has moved. With `times: 1` the next request is answered normally again.
    await bend('POST', 'rules', { match, times: 1, answer: 'drop' });
    await fillForm(page, way);
    await submit(page, { clickCount: 2 });
    const resume = page.getByTestId('wallet-decision-confirm');
    // Continues the intent that was left at the PIN above; the chat ways have no such question and
    // go straight to the PIN.
    if (way.isResumed) await resume.click();
    await enterPin(page);
    await expect(feedback(page)).toContainText(way.unanswered);
    // Being in the document isn't enough: the warning has to be scrolled to where the payer sees
    // it.
    await expect(feedback(page)).toBeInViewport();

    if (!way.isResumed) {
      // The no to a repetition says nothing about the request whose answer got lost.
      await bend('POST', 'rules', { match, times: 1, answer: { status: 429 } });
      await submit(page);
      await enterPin(page);
      await expect(feedback(page)).toContainText(way.unanswered);
    }
    // Both rules are used up by now, so this attempt gets its answer. A resumed payment needs no
    // second PIN, a chat payment asks for it again.
    await submit(page);
    if (way.isResumed) await resume.click();
    else await enterPin(page);
    await way.expectEnd(page);
    // A chat way has been through a lost answer, a refusal and a success by now, and still a
    // single booking of 1250 cents may exist.
    expect(payments()).toEqual([{ to: way.to, cents: 1250 }]);
  });

  test(`${way.name} is paid by the account that confirmed, also when it is left meanwhile`, async ({
    page,
    signIn,
    switchAccount,
    hold,
    payments,
  }) => {
    // Bob comes first so that the device knows both accounts while Alice, signed in last, is the
    // one who pays.
    await signIn('bob');
    await signIn('alice');
    await fillForm(page, way);
    await submit(page);
    const paying = await hold({ method: 'POST', path: way.paying });
    await enterPin(page);
    // Switching any earlier could happen before the request is out, and the test would no longer
    // cover a payment under way.
    await paying.arrived();
    await switchAccount('alice', 'bob');
    await paying.letGo();

    await page.goto('/wallet-transfer-recovery');
    // Bob is active now, and Alice's payment must not turn up among his records, although its
    // answer came in after the switch.
    await expect(page.getByText('No saved wallet activity.')).toBeVisible();
    expect(payments()).toEqual([{ to: way.to, cents: 1250 }]);
  });
}

test('a payment from a chat that nobody has heard of is shown before an equal one by address', async ({
  page,
  startAs,
  bend,
  payments,
}) => {
  // Picks the third entry, the friend from a chat, by its position; reordering the table would
  // silently change what is tested.
  const [, , friend] = ways;
  await startAs('alice');
  const match = { method: 'POST', path: friend!.paying };
  // Without `times` the rule holds for the whole test, so no answer to a chat payment ever gets
  // through.
  await bend('POST', 'rules', { match, answer: 'drop' });
  await fillForm(page, friend!);
  await submit(page);
  await enterPin(page);
  await expect(feedback(page)).toContainText(friend!.unanswered);

  // Same payee, card and amount, but without the chat. The page has to recognise the equal payment
  // across both ways and ask before it pays.
  await fillForm(page, { ...friend!, parameters: {} });
  await submit(page);
  await page.getByTestId('wallet-decision-cancel').click();
  await expect(actionButton(page)).toBeEnabled();
  expect(payments()).toEqual([{ to: friend!.to, cents: 1250 }]);
});

test('what left one way while nobody looked is shown before the same leaves the other way', async ({
  page,
  startAs,
  stopSettling,
  bend,
  hold,
  payments,
}) => {
  const [, , friend] = ways;
  // `paying` is replaced as well, because the hold further down must match the endpoint for
  // addresses and not the one for chats.
  const byAddress = { ...friend!, parameters: {}, paying: '/tokens/*/transfer' };
  const question = page.getByTestId('wallet-decision-confirm');
  await startAs('alice');
  await stopSettling();

  // Holds the chat message, not the payment: the money leaves, but the page is still busy telling
  // the friend when the test moves on.
  const message = await hold(SENDING); // a slow chat
  await fillForm(page, friend!);
  await submit(page);
  await enterPin(page);
  await message.arrived();
  await fillForm(page, byAddress);
  await submit(page);
  await expect(page.getByRole('dialog')).toContainText('Payment submitted');
  await page.getByTestId('wallet-decision-cancel').click();
  // The question was declined, so there is still just the payment from the chat.
  expect(payments()).toHaveLength(1);

  const paying = await hold({ method: 'POST', path: byAddress.paying });
  await submit(page);
  await question.click();
  await enterPin(page);
  await paying.arrived();
  // Leaves while the request is held, so its answer finds no open form. No screen announces the
  // end, hence the poll on the bookings below.
  await page.goBack();
  await paying.letGo();
  await expect.poll(() => payments().length).toBe(2);
  // The newest operation is the one by address. It alone gets settled, while the one from the chat
  // stays open, so the next attempt has to answer two separate questions.
  await bend('PUT', 'state/operations/latest', { status: 'SUCCEEDED' });

  await fillForm(page, friend!);
  await submit(page);
  await page.getByTestId('unresolved-continue').click(); // the one from this chat is still on its way
  await question.click();
  await enterPin(page);
  // The held message is released only now, as the chat can't be reached at the end while sending
  // is stuck.
  await message.letGo();
  await friend!.expectEnd(page);
  expect(payments()).toHaveLength(3);
});

test('a payment is not lost sight of when the session is renewed meanwhile', async ({
  page,
  startAs,
  openBeforeRenewal,
  hold,
  stopSettling,
  payments,
}) => {
  const [way] = ways;
  await startAs('alice');
  await stopSettling();
  // Opens the page itself and returns the function that triggers the renewal, so the form is
  // filled without another `goto`.
  const renew = await openBeforeRenewal(addressFor(way!));
  await fillOpenForm(page);
  await submit(page);
  const paying = await hold({ method: 'POST', path: way!.paying });
  await enterPin(page);
  await paying.arrived();
  // Starts listening before the renewal is triggered; afterwards the response could already have
  // passed and the wait would run out.
  const renewed = page.waitForResponse(/auth\/refresh/);
  await renew();
  await renewed;
  // The payment was sent under the old session and is answered under the new one; the page must
  // still bring it to its end.
  await paying.letGo();
  await way!.expectEnd(page);
  expect(payments()).toEqual([{ to: way!.to, cents: 1250 }]);
});

test('a friend from the contacts is paid in the chat with them, and told once', async ({
  page,
  signIn,
  stopSettling,
  payments,
  sandbox,
}) => {
  await signIn('alice');
  await stopSettling();
  // Stops after confirming, since the first round leads to the PIN and the second to a question.
  // The address names the token, so no card has to be picked.
  const payBob = async () => {
    await page.goto(`/transfer?contractAddress=${tokenAddress('cafeGift')}`);
    // A decimal comma with one digit: 1,5 has to be read as 1.50, which is booked as 150 cents.
    await page.getByTestId('consumer-transfer-amount-input').fill('1,5');
    await page.getByTestId('consumer-transfer-contacts').click();
    await page.getByText('Bobby', { exact: true }).click();
    await page.getByTestId('consumer-transfer-note-input').fill('For the noodles');
    await actionButton(page).click();
    await expect(page.getByRole('dialog')).toContainText('1.50');
    await expect(page.getByRole('dialog')).toContainText('Bobby');
    await page.getByRole('dialog').getByRole('button', { name: 'Confirm transfer' }).click();
  };
  await payBob();
  await enterPin(page);
  await expect(page).toHaveURL(/\/chatx/);
  const paid = [{ to: addressOf('account:bob'), cents: 150 }];
  expect(payments()).toEqual(paid);

  // As long as the first one isn't settled, an equal one could be the same, pressed once more.
  await payBob();
  const question = page.getByTestId(/^unresolved-intent-/);
  await expect(question).toContainText('Submitted; awaiting final result');
  await page.getByTestId('unresolved-cancel').click();
  await expect(question).toBeHidden();
  expect(payments()).toEqual(paid);
  // `%3A` is an encoded colon, so this counts requests with "direct-transfer:" in their path. One
  // of them means that the declined repetition told the friend nothing.
  expect(sandbox.log().filter(({ path }) => path.includes('direct-transfer%3A'))).toHaveLength(1);
});

test('another account of the device can pay the merchant', async ({ page, signIn, bend }) => {
  const source = page.getByTestId('consumer-transfer-source-account');
  const payFrom = async (handle: string) => {
    await page.getByTestId('consumer-transfer-change-source').click();
    await page.getByTestId(`consumer-transfer-source-${handle}`).click();
  };
  await signIn('bob');
  await signIn('alice');
  await page.goto(`/transfer?contractAddress=${tokenAddress('cafeGift')}`);
  await payFrom('bob');
  await expect(source).toContainText('Bob Tanaka');
  await expect(page.getByTestId('consumer-transfer-card-selector')).toContainText(CARD);
  // The address carries only the token, so the page has to fill in the merchant by itself and keep
  // it when the payer changes.
  await expect(page.getByTestId('consumer-transfer-recipient-account')).toContainText(
    'Corner Cafe',
  );

  // With her session gone, choosing Alice must lead to the login with her address filled in. Going
  // back without logging in leaves Bob as the payer.
  await bend('POST', 'session/end', { account: 'alice', forGood: true });
  await payFrom('alice');
  await expect(page.getByTestId('consumer-login-email')).toHaveValue(emailOf('alice'));
  await page.goBack();
  await expect(source).toContainText('Bob Tanaka');
});

test('an amount outlasts the look-up of the address that is typed after it', async ({
  page,
  startAs,
  bend,
}) => {
  await bend('PUT', `state/tokens/${tokenAddress('cafeGift')}`, { transferable: false }); // pays the cafe only
  await startAs('alice');
  await page.goto('/transfer');
  await fillOpenForm(page);
  await page.getByTestId('consumer-transfer-recipient-account-change').click();
  const recipient = page.getByTestId('consumer-transfer-recipient-input');
  // An unfinished address first, then a whole one, so the form passes through an invalid recipient
  // before the look-up.
  await recipient.fill('0x');
  await recipient.fill(addressOf('merchant:cafe'));
  // The button is enabled once the look-up is through. Checking card and amount earlier could pass
  // before the look-up had a chance to clear them.
  await expect(actionButton(page)).toBeEnabled();
  await expect(page.getByTestId('consumer-transfer-card-selector')).toContainText(CARD);
  await expect(page.getByTestId('consumer-transfer-amount-input')).toHaveValue(AMOUNT);
});

test('a scanned code fills in the form, or opens the page that it asks for', async ({
  page,
  signIn,
}) => {
  // A scanned payment link puts a second transfer page on top of the first, and both can be in the
  // document; the last match is the upper one.
  const recipient = page.getByTestId('consumer-transfer-recipient-account').last();
  const show = (codes: object[]) =>
    page.evaluate((seen) => {
      // Runs inside the page and makes each later look at the camera picture return the given
      // codes.
      BarcodeDetector.prototype.detect = async () => seen;
    }, codes);
  const scan = async (rawValue: string) => {
    await page.getByTestId('consumer-transfer-scan-recipient').last().click();
    await page.locator('video').waitFor();
    const boundingBox = { x: 0, y: 0, width: 1, height: 1 };
    await show([{ format: 'qr_code', rawValue, boundingBox, cornerPoints: [] }]);
    // The camera closes once a code is accepted. Only then is the list emptied, or the next scan
    // would read the old code at once.
    await expect(page.locator('video')).toHaveCount(0);
    await show([]);
  };
  await signIn('alice');
  await page.goto('/transfer');
  await scan('https://example.test');
  await expect(feedback(page)).toContainText('Unrecognized QR code format');
  await scan(addressOf('account:dave'));
  await expect(recipient).toContainText('Dave Okafor');
  await expect(feedback(page)).toBeHidden();

  const query = `address=${addressOf('account:bob')}&uint256=700`;
  await scan(`ethereum:${tokenAddress('cafeGift')}@1142/transfer?${query}`);
  await expect(recipient).toContainText('Bobby');
  // The link counts in the token's smallest unit, here hundredths, so 700 becomes 7.
  await expect(page.getByTestId('consumer-transfer-amount-input').last()).toHaveValue('7');
  // Dave is still there below, so the link opened a page of its own and did not overwrite the
  // form.
  await page.goBack();
  await expect(recipient).toContainText('Dave Okafor');
});

test.describe('a merchant who is paid from a chat', () => {
  const [, , , merchant] = ways;

  test('gets nothing for a PIN whose payment was given up', async ({
    page,
    signIn,
    hold,
    payments,
  }) => {
    await signIn('alice');
    await fillForm(page, merchant!);
    await submit(page);
    await enterPin(page, '000000');
    await expect(page.getByText('Incorrect payment PIN')).toBeVisible();
    // Waits for the field to be emptied after the wrong PIN, so that the next digits don't mix
    // with the old ones.
    await expect(pinField(page)).toHaveValue('');
    const check = await hold({ path: '/payment-security/pin/verify' });
    await enterPin(page);
    await check.arrived();
    // Gives up while the check of a correct PIN is still under way. Its late yes must not count
    // for the payment that is submitted next.
    await page.getByRole('button', { name: 'Cancel' }).last().click();
    await expect(pinField(page)).toBeHidden();

    await submit(page);
    const answer = page.waitForResponse(/pin\/verify/);
    await check.letGo();
    await answer;
    await expect(pinField(page)).toBeVisible(); // asks for the new payment, which nobody has proved
    expect(payments()).toEqual([]);
    await enterPin(page);
    await merchant!.expectEnd(page);
    expect(payments()).toHaveLength(1);
  });

  test('is asked about before the same is paid by address, until a yes', async ({
    page,
    signIn,
    bend,
    payments,
  }) => {
    const question = page.getByTestId('wallet-decision-confirm');
    const byAddress = { ...merchant!, parameters: {} };
    await signIn('alice');
    const match = { method: 'POST', path: merchant!.paying };
    await bend('POST', 'rules', { match, times: 1, answer: 'drop' });
    await fillForm(page, merchant!);
    await submit(page);
    await enterPin(page);
    await expect(feedback(page)).toContainText(merchant!.unanswered);

    await fillForm(page, byAddress);
    await submit(page);
    // Here the answer is yes, so the sum goes out a second time: the one with the lost answer and
    // this one make two bookings.
    await question.click();
    await enterPin(page);
    await inActivity(page);
    await expect(page.getByTestId(/^wallet-record-/)).toContainText('Payment completed');
    expect(payments()).toHaveLength(2);

    await fillForm(page, byAddress);
    await submit(page);
    // No question comes up this time: the earlier yes covers the lost payment, and the one by
    // address has completed. A question would keep the PIN field from appearing.
    await enterPin(page);
    await inActivity(page);
    expect(payments()).toHaveLength(3);
  });

  test('is paid while another page is open, and the receipt follows', async ({
    page,
    signIn,
    hold,
    payments,
  }) => {
    await signIn('alice');
    await fillForm(page, merchant!);
    await submit(page);
    const paying = await hold({ method: 'POST', path: merchant!.paying });
    await enterPin(page);
    await paying.arrived();
    await page.getByTestId('consumer-transfer-recovery').click();
    await expect(page).toHaveURL(/\/direct-transfer-recovery/);
    await page.goBack();
    // Makes sure that the form is back on the screen before the answer arrives, as it is the page
    // that has to move on to the receipt.
    await expect(page.getByTestId('consumer-transfer-balance')).toBeVisible();
    await paying.letGo();
    await merchant!.expectEnd(page);
    expect(payments()).toHaveLength(1);
  });
});
