/*
 * Runs the scanner end to end in the browser: which page a code's text opens, whether one person's
 * page can read what another's shows, and how an incoming payment is announced. The first test
 * replaces the detector's result with a text through `holdCode`. The others that scan use
 * `holdPicture`, which passes a screenshot to the app's own decoder, so drawing and reading are
 * tested together. Payments are made through the sandbox or by a real scan, then awaited on the
 * payee's page.
 */
import { type AppQrPayload, stringifyTavrinQr } from '@tavrin/shared-domain';
import type { Locator, Page } from '@playwright/test';

import config from '../app.config';
import { merchantId } from '../sandbox/seed/merchants';
import { accountId } from '../sandbox/seed/people';
import { tokenAddress } from '../sandbox/seed/tokens';
import { addressOf, idOf } from '../sandbox/world/ids';
import { holdingOf } from '../sandbox/world/wallets';
import { enterPin, expect, test } from './fixtures';
import { holdCode, holdPicture } from './scanner';

test.slow(); // people sign in, and wait for news

const CLAIM = '0f8fad5b-d9cb-469f-a165-70867728950e';
const dave = addressOf('account:dave');
const cafe = addressOf('merchant:cafe');
const espresso = tokenAddress('espresso');
/**
 * Serves twice: as the `contextId` in the address of a collecting shop, and as the header value
 * that marks a request made for the shop.
 */
const shopContext = `merchant:${idOf('staff:mia:cafe')}`;
const { productionApiHost, stagingApiHost } = config.extra!;

const rescan = (page: Page) => page.getByRole('button', { name: 'Scan again' });

const app = (payload: AppQrPayload) => stringifyTavrinQr(payload);
/**
 * The secret contains an ampersand on purpose. Unescaped it would cut the query in two, so the
 * address must carry `k%261`.
 */
const session = { version: 1, sessionId: 's1', scanSecret: 'k&1' } as const;
const secrets = 'sessionId=s1&scanSecret=k%261';

/**
 * Pairs of a code's text and the address it must lead to. In the `ethereum:` link 2.5e2 is written
 * out as 250 base units. The wallet address with a changed capital must arrive exactly as scanned.
 */
const opened: [string, string][] = [
  [
    `https://${productionApiHost}/c/${CLAIM}`,
    `/public-claim?campaignId=${CLAIM}&environment=production`,
  ],
  [
    `https://${stagingApiHost}/g/${merchantId('cafe')}`,
    `/public-claim?campaignId=${idOf('public-claim:welcome')}`, // where the shop's page leads
  ],
  [dave.replace('a', 'A'), `/transfer?recipient=${dave.replace('a', 'A')}`],
  [
    `ethereum:${espresso}/transfer?address=${dave}&uint256=2.5e2`,
    `/transfer?recipient=${dave}&contractAddress=${espresso}&requestedAmountBaseUnits=250&chainId=1142`,
  ],
  [app({ type: 'tavrin_public_claim', campaignId: CLAIM }), `/public-claim?campaignId=${CLAIM}`],
  [app({ type: 'tavrin_web_login', ...session }), `/web-login-confirm?${secrets}`],
  [app({ type: 'tavrin_merchant_action', ...session }), `/account-action-confirm?${secrets}`],
  [app({ type: 'add_friend', id: 'u 1', nickname: 'U' }), '/friend-add?userId=u%201'],
  [
    app({ type: 'merchant_receive', merchantId: 'm', walletAddress: cafe }),
    `/send-confirm?walletAddress=${cafe}&tokenAddress=&amount=`,
  ],
  [
    app({
      type: 'merchant_receive',
      merchantId: 'm',
      walletAddress: cafe,
      tokenAddress: espresso,
      amount: '2.50',
    }),
    `/send-confirm?walletAddress=${cafe}&tokenAddress=${espresso}&amount=2.50`,
  ],
  [app({ type: 'user_receive', walletAddress: dave }), `/transfer?recipient=${dave}`],
  [app({ type: 'TAVRIN_USER', id: accountId('dave') }), `/transfer?recipient=${dave}`],
];

/**
 * Pairs of a code's text and a part of the alert. These texts leave the scanner on its page.
 */
const refused: [string, string][] = [
  ['a shopping list', 'Unrecognized QR code format'],
  [`https://${stagingApiHost}/c/${CLAIM}/`, 'Unrecognized QR code format'],
  [app({ type: 'TAVRIN_USER', id: 'nobody' }), 'Unrecognized QR code format'],
  [app({ type: 'token_payment_receive' }), 'ask them to show the latest card QR code'],
  [app({ type: 'tavrin_payment_session', ...session }), 'by a merchant or staff account'],
];

test('each kind of code opens its page, or the scanner says why not', async ({ page, startAs }) => {
  await startAs('alice');
  await page.goto('/scan');
  for (const [text, words] of refused) {
    await holdCode(page, text);
    // The first text meets a scanner that is still looking. After a refusal it waits for this
    // button, and the new code has to be in place before the click, or the old one would be read
    // again.
    if (text !== refused[0]![0]) await rescan(page).click();
    await expect(page.getByRole('alert')).toContainText(words);
  }
  // The last refusal has stopped the scanner, so here each round starts with the button, the first
  // one too.
  for (const [text, address] of opened) {
    await holdCode(page, text);
    await rescan(page).click();
    await expect(page).toHaveURL(address);
    await page.goBack();
    await expect(page).toHaveURL('/scan');
    await expect(page.getByRole('alert')).toBeHidden();
  }
});

test('the app reads the codes that it shows', async ({ page, signIn, openFor }) => {
  await signIn('alice');
  const mia = await openFor('mia');
  await mia.goto('/scan');

  const read = async (path: string, code: Locator, address: string | RegExp) => {
    await page.goto(path);
    await holdPicture(mia, code);
    // `isVisible` answers at once without waiting. In the first round the scanner may still be
    // looking and have no button; later rounds rely on the wait at the end of `read`.
    if (await rescan(mia).isVisible()) await rescan(mia).click();
    await expect(mia).toHaveURL(address);
    await mia.goBack();
    await expect(rescan(mia)).toBeVisible();
  };
  const alice = addressOf('account:alice');
  await read(
    '/receive',
    page.getByRole('img', { name: 'Scan to pay me' }),
    `/transfer?recipient=${alice}`,
  );
  await read('/my-qr-card', page.getByTestId('my-qr-card-box'), '/friend-add?userId=alice');
  // Mia's own wallet is the active one, so her shop collects.
  await read(
    `/token-payment-qr?address=${espresso}`,
    page.getByTestId('consumer-token-payment-qr-box'),
    new RegExp(`/payment-scan-confirm\\?.*contextId=${encodeURIComponent(shopContext)}$`),
  );
});
test('a payment is announced once, also one that came while the page was covered', async ({
  page,
  signIn,
  bend,
}) => {
  const notice = page.getByTestId('receive-payment');
  // The amount is part of the operation's id, as in `payment-250`, so each payment of the test
  // needs an amount of its own.
  const pay = (toWallet: string, cents: number) =>
    bend('PUT', `state/operations/payment-${cents}`, {
      type: 'TOKEN_TRANSFER',
      tokenAddress: espresso,
      cents,
      fromWallet: addressOf('account:alice'),
      toWallet,
      status: 'SUCCEEDED',
    });
  // Catches the next answer from the moment of the call, so call it before whatever sets off the
  // request.
  const looked = () =>
    page.waitForResponse((response) => response.url().includes('/transactions?'));
  const expectNotice = async (amount: string) => {
    await expect(notice).toContainText(amount);
    await expect(notice).toContainText('In Espresso Card');
    await notice.getByRole('button', { name: 'Done' }).click();
    // The first answer may belong to a request sent before the click. Waiting for two gives the
    // notice a chance to come back; without them the check for a hidden notice would pass at once.
    await looked();
    await looked();
    await expect(notice).toBeHidden();
  };

  await signIn('mia');
  await pay(addressOf('account:mia'), 100); // before the page was opened
  // Listening starts before the page loads, so the first look can't be missed. It has to be over
  // before the 2.50 is paid, or that payment could pass for an old one like the 1.00.
  const first = looked();
  await page.goto('/receive');
  await first;
  await expect(page.getByTestId('receive-code')).toBeVisible();
  await pay(addressOf('account:mia'), 250);
  await expectNotice('2.50');

  const data = { deepLink: '/account-info' };
  await bend('POST', 'push', { account: 'mia', data, tapped: true });
  await expect(page).toHaveURL('/account-info');
  // Paid while `/account-info` lies over the receive page; the notice is expected after the way
  // back.
  await pay(addressOf('account:mia'), 500);
  await page.goBack();
  await expectNotice('5.00');

  // Set up before the wallet is changed. Once the shop's own request is answered, its earlier
  // payments must not have raised a notice, and the 7.50 that follows counts as new.
  const looksAtShop = page.waitForResponse(
    (response) => response.request().headers()['x-tavrin-context-id'] === shopContext,
  );
  await page.getByTestId('receive-account').click();
  await page.getByTestId('receive-account-picker-scroll').getByText('Corner Cafe').click();
  await expect(page.getByTestId('receive-account')).toContainText('Main wallet');
  await looksAtShop;
  await expect(notice).toBeHidden();
  await pay(cafe, 750);
  await expectNotice('7.50');
});

test('a customer scans the code of a shop and pays, and the shop hears of it', async ({
  page,
  signIn,
  openFor,
  sandbox,
}) => {
  const balance = () => holdingOf(sandbox.world, cafe, espresso).cents;
  const before = balance();
  const mia = await openFor('mia');
  await mia.goto('/receive');
  await mia.getByTestId('receive-account').click();
  await mia.getByTestId('receive-account-picker-scroll').getByText('Corner Cafe').click();
  await expect(mia.getByTestId('receive-account')).toContainText('Main wallet');

  await signIn('alice');
  await page.goto('/scan');
  await holdPicture(page, mia.getByRole('img', { name: 'Scan to pay me' }));
  // One step sets the 2.50 that is expected below, 250 cents in the books.
  await page.getByTestId('consumer-send-confirm-amount-stepper-increment').click();
  await page.getByTestId('consumer-send-confirm-action').click();
  await page.getByRole('button', { name: 'Confirm send' }).click();
  await enterPin(page);

  await expect(mia.getByTestId('receive-payment')).toContainText('2.50');
  // Read once, without polling, so it has to come after the wait for Mia's notice.
  expect(balance()).toBe(before + 250);
});
