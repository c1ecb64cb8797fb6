/*
 * Checks the detail page of a Token: what it shows, where it leads, how an airdrop is claimed on
 * it, and for which session it opens. Tests reach it by an address from `pageOf` or by the app's
 * own buttons, and shape the server's behaviour with `bend`, `hold` and `refuse`, which must be
 * set before the request they are meant for. The sandbox's request log serves as a second witness
 * beside the screen. It keeps growing during a test, so reads are compared with a number taken
 * earlier.
 */
import type { Page } from '@playwright/test';

import type { Sandbox } from '../sandbox/createSandbox';
import { accountId } from '../sandbox/seed/people';
import { merchantId } from '../sandbox/seed/merchants';
import { tokenAddress } from '../sandbox/seed/tokens';
import { addressOf as walletOf, idOf } from '../sandbox/world/ids';
import { dismissAlert, expect, setVisible, tabs } from './fixtures';
import { FRIENDS, test, thread } from './rooms';

const CAFE_GIFT = tokenAddress('cafeGift');
const SAUNA = tokenAddress('sauna');
/**
 * `more` adds the parameters that point the page to one airdrop, `merchantId` and `airdropTaskId`.
 * Without them it is simply the page of the Token.
 */
const pageOf = (address: string, more: Record<string, string> = {}) =>
  `/card-detail?${new URLSearchParams({ address, ...more })}`;

const details = (page: Page) => page.getByTestId('card-token-info');
/**
 * Matches only an element whose whole text is a plain number with two decimals, so that the tests
 * can pass it to `Number` as it is.
 */
const balance = (page: Page) => details(page).getByText(/^\d+\.\d\d$/);
/**
 * The same empty page stands for a reading that failed and for a session the page does not serve,
 * so tests tell the two apart by its text or by the log.
 */
const unavailable = (page: Page) => page.getByTestId('consumer-card-detail-empty-shell');
const claim = (page: Page) => page.getByTestId('card-airdrop-claim');

/** How often the page has asked for a Token. */
const readsOf = (sandbox: Sandbox, address: string) =>
  sandbox.log().filter(({ path }) => path === `/consumer/assets/${address}`).length;

test('the page of a Token opens from the wallet, and leads to all that can be done with it', async ({
  page,
  signIn,
  bend,
}) => {
  await signIn('alice');
  const reading = { path: `/consumer/assets/${SAUNA}` };
  // Set before the card is clicked and valid once: the first reading fails, and the one after the
  // refresh gets the real answer.
  await bend('POST', 'rules', { match: reading, times: 1, answer: { status: 500 } });
  await page.getByRole('button', { name: 'Sauna Card' }).click();
  await expect(unavailable(page)).toContainText('Pull to refresh');
  await page.getByRole('button', { name: 'Refresh' }).press('Enter'); // a pull by keyboard
  await expect(details(page)).toContainText('Credit Token');
  // Each pair is a button and the address it must lead to. The Token goes by a different parameter
  // on each of the first three pages, and the issuer's row leads to a merchant instead.
  const roads = [
    ['card-show-payment-qr', `/token-payment-qr?address=${SAUNA}`],
    ['card-send-token', `/transfer?contractAddress=${SAUNA}`],
    ['card-discard-token', `/discard?tokenAddress=${SAUNA}`],
    ['card-issuer-row', `/merchant-detail?id=${merchantId('gym')}`],
  ] as const;
  for (const [button, address] of roads) {
    await page.getByTestId(button).click();
    // The question mark is escaped because it has a meaning in a pattern, and each address has
    // just one. The `$` makes sure that nothing follows the address.
    await expect(page).toHaveURL(new RegExp(`${address.replace('?', '\\?')}$`));
    await page.goBack();
    // The next button can be clicked only once the page is back.
    await expect(details(page)).toBeVisible();
  }
  await page.getByTestId('card-share').click();
  const panel = page.getByRole('dialog');
  await panel.getByText('Bobby').first().click();
  await expect(thread(page).getByText('Sauna Card')).toBeVisible({ timeout: 20_000 });
});

test('an airdrop claimed on the page raises the balance by itself', async ({
  page,
  startAs,
  sandbox,
  bend,
}) => {
  await startAs('alice');
  await page.goto(pageOf(CAFE_GIFT));
  const before = Number(await balance(page).textContent());
  const lost = { method: 'POST', path: '/dropbox/*/claim' };
  // With the work skipped, the failure is a true one: the server has given nothing, and the claim
  // can be made again.
  await bend('POST', 'rules', { match: lost, times: 1, answer: { status: 500 }, work: 'skip' });
  await claim(page).click();
  await dismissAlert(page, 'Claim could not be completed');

  // Counted after the failed attempt, so that only readings caused by the successful claim are
  // added.
  const reads = readsOf(sandbox, CAFE_GIFT);
  // The second click of the pair must not send a second claim.
  await claim(page).dblclick();
  await expect(page.getByTestId('card-airdrop-pending')).toBeVisible();
  await expect(page.getByTestId('card-airdrop-claimed')).toBeVisible();
  await expect(balance(page)).toHaveText((before + 5).toFixed(2));
  await page.waitForTimeout(3000); // longer than the page waits between two questions
  // Exactly one more: the page reads the Token again after the claim without being asked to, and
  // then stops.
  expect(readsOf(sandbox, CAFE_GIFT)).toBe(reads + 1);
  // One is the claim that failed and the other comes from the double click. Three would mean that
  // both of its clicks were sent.
  expect(sandbox.log().filter(({ path }) => /\/claim$/.test(path))).toHaveLength(2);
});

test('a claim whose answer is lost never reads as failed, and counts once', async ({
  page,
  startAs,
  bend,
}) => {
  await startAs('alice');
  await page.goto(pageOf(CAFE_GIFT));
  const before = Number(await balance(page).textContent());
  // The rules below work once each. Waiting until the claim is offered keeps the requests of the
  // loading page from using them up.
  await expect(claim(page)).toBeVisible();
  for (const path of ['/dropbox/*/claim', '/consumer/merchants/*']) {
    // The work is not skipped here, so the server carries out the claim and only its answer is
    // lost. The next question to the merchant is lost, too, which leaves the page unable to find
    // out at once.
    await bend('POST', 'rules', { match: { path }, times: 1, answer: 'drop' });
  }
  await claim(page).click();
  await dismissAlert(page, "couldn't reach the network");

  await page.waitForTimeout(2000); // by now the server refuses a second claim
  await claim(page).click();
  await expect(page.getByTestId('card-airdrop-claimed')).toBeVisible();
  // Two clicks on the claim, but the balance is up by 5 and not by 10.
  await expect(balance(page)).toHaveText((before + 5).toFixed(2));
  await expect(page.getByText(/^Claim could not be completed/)).toHaveCount(0);
});

test('a claim made elsewhere is followed, too, also when an answer fails in between', async ({
  page,
  startAs,
  sandbox,
  bend,
}) => {
  await startAs('alice');
  // The row is changed directly in the sandbox, so nothing on this page has made the claim. It can
  // learn of each new status only by asking.
  const item = sandbox.world.dropboxRows.get(idOf('dropbox:slice'))!;
  item.claimStatus = 'PROCESSING';
  const airdropTaskId = idOf('airdrop:slice');
  await page.goto(pageOf(CAFE_GIFT, { merchantId: merchantId('cafe'), airdropTaskId }));
  await expect(page.getByTestId('card-airdrop-pending')).toBeVisible();
  const path = `/consumer/merchants/*/airdrops/${airdropTaskId}`;
  await bend('POST', 'rules', { match: { path }, times: 1, answer: { status: 500 } });
  await expect(page.getByTestId('card-airdrop-retry')).toBeVisible();
  // Stays beside the button to retry: one failed answer must not wipe out what the page already
  // knew.
  await expect(page.getByTestId('card-airdrop-pending')).toBeVisible();
  const reads = readsOf(sandbox, CAFE_GIFT);
  // A claim that failed elsewhere can be made again, so the button returns, and the Token is read
  // once more.
  item.claimStatus = 'FAILED';
  await expect(claim(page)).toBeVisible();
  await expect(page.getByTestId('card-airdrop-retry')).toBeHidden();
  await expect.poll(() => readsOf(sandbox, CAFE_GIFT)).toBe(reads + 1);
});

test('whoever comes for an airdrop sees it until they scroll, and is never moved again', async ({
  page,
  startAs,
  hold,
}) => {
  await startAs('alice');
  const airdropTaskId = idOf('airdrop:slice');
  const forAirdrop = pageOf(CAFE_GIFT, { merchantId: merchantId('cafe'), airdropTaskId });
  const reading = { path: `/consumer/merchants/*/airdrops/${airdropTaskId}` };
  await page.goto(forAirdrop);
  // The ratio of 1 asks for the whole button to be in view, not just its edge.
  await expect(claim(page)).toBeInViewport({ ratio: 1 });

  // Held before the page is opened again, so that there is time to scroll away while the airdrop
  // is still loading.
  const slow = await hold(reading);
  await page.goto(forAirdrop);
  await slow.arrived();
  await expect(page.getByText('Airdrop activity')).toBeInViewport();
  // The wheel acts on whatever lies under the pointer, so the pointer has to be over the page
  // first. The negative distance below scrolls up.
  await page.mouse.move(200, 400);
  await page.mouse.wheel(0, -1000);
  const picture = page.getByTestId('token-image-carousel');
  await expect(picture).toBeInViewport({ ratio: 1 });
  await slow.letGo();
  // Proves that the late answer has been drawn. Without it, the next check would also pass while
  // there was no button yet.
  await expect(claim(page)).toBeAttached();
  await expect(claim(page)).not.toBeInViewport();

  await page.getByTestId('card-issuer-row').click();
  await page.goBack();
  await expect(claim(page)).toBeAttached();
  // The issuer's page and back must not count as a new arrival: the picture is still in view, not
  // the airdrop.
  await expect(picture).toBeInViewport({ ratio: 1 });
});

test('a locked Token says when it opens, and offers no code that the server would refuse', async ({
  page,
  startAs,
}) => {
  await startAs('alice');
  await page.goto(pageOf(tokenAddress('dayPass')));
  await expect(details(page)).toContainText(/Unlocks \d\d\/\d\d\/\d{4}/);
  await expect(page.getByTestId('card-show-payment-qr')).toHaveCount(0);
  // Goes straight to the page of the code, as the button that leads there is missing, and expects
  // the date there as well.
  await page.goto(`/token-payment-qr?address=${tokenAddress('dayPass')}`);
  await expect(page.getByText(/^Unlocks \d/)).toBeVisible();
});

test('an airdrop of another merchant is not offered', async ({ page, startAs }) => {
  await startAs('alice');
  const airdropTaskId = idOf('airdrop:bouquet');
  // The Token is the cafe's, while the merchant and the airdrop belong together but not to it.
  await page.goto(pageOf(CAFE_GIFT, { merchantId: merchantId('flowers'), airdropTaskId }));
  // Awaited first, because `toBeHidden` also passes while nothing has loaded.
  await expect(page.getByTestId('card-airdrop-retry')).toBeVisible();
  await expect(claim(page)).toBeHidden();
});

test('a merchant is asked for a Token once, in their chat', async ({ page, startAs, sandbox }) => {
  await startAs('alice');
  await page.goto(pageOf(SAUNA));
  await page.getByTestId('card-subscribe').dblclick();
  await expect(page).toHaveURL(/\/chatx\?roomId=.*&title=Pulse/, { timeout: 20_000 });
  await expect(thread(page).getByText('Claim request: Sauna Card')).toHaveCount(1);
  const sent = sandbox.log().filter(({ path }) => path.includes('/send/m.room.message/'));
  // The whole list is compared, so this proves two things: the double click has sent one message
  // only, and its content is exactly this.
  expect(sent.map(({ body }) => body)).toEqual([
    {
      msgtype: 'com.pexor.token_card',
      body: ['Claim: Sauna Card', SAUNA, `pexor://card-detail?address=${SAUNA}`].join('\n'),
      purpose: 'SUBSCRIPTION_REQUEST',
      sender_wallet_address: walletOf('account:alice'),
      token_name: 'Sauna Card',
      token_address: SAUNA,
    },
  ]);
});

test('money in the chat leads to the Token for the session that received it, and no other', async ({
  openRoom,
  sandbox,
}) => {
  const page = await openRoom('bob', FRIENDS);
  await page.getByTestId('transfer-view-account').last().click();
  await expect(details(page)).toBeVisible();
  // Shows that the page has drawn its buttons, so that the absence of the others below means
  // something.
  await expect(page.getByTestId('card-subscribe')).toBeVisible();
  for (const hidden of ['card-send-token', 'card-show-payment-qr', 'card-airdrop-detail']) {
    await expect(page.getByTestId(hidden)).toHaveCount(0);
  }

  const own = new URL(page.url());
  expect(own.searchParams.get('expectedUserId')).toBe(accountId('bob'));
  const address = own.searchParams.get('address')!;
  const reads = readsOf(sandbox, address);
  // Each round changes one parameter of the address that has just worked and leaves the rest
  // alone, so each of the three must be enough to keep the page shut.
  const strangers = { source: '', expectedUserId: accountId('alice'), expectedRevision: '-1' };
  for (const [name, value] of Object.entries(strangers)) {
    const changed = new URL(own);
    changed.searchParams.set(name, value);
    await page.goto(changed.href);
    await expect(unavailable(page)).toBeVisible();
  }
  // The page turns these visits away before it asks the server for the Token, not after.
  expect(readsOf(sandbox, address)).toBe(reads);
  await page.getByTestId('consumer-card-detail-empty-action').click();
  await expect(tabs(page)).toBeVisible();
});

test('what one account began ends with it', async ({ page, startAs, switchAccount, hold }) => {
  await startAs('bob', 'alice');
  await page.goto('/');
  await page.getByRole('button', { name: 'Sauna Card' }).click();

  // Alice's request for the room is held until Bob is signed in. Its answer then must neither take
  // him to the chat nor show him an error.
  const room = await hold({ method: 'POST', path: '/chat/merchants/*/room' });
  await page.getByTestId('card-subscribe').click();
  await room.arrived();
  await switchAccount('alice', 'bob');
  await room.letGo();
  await page.getByRole('button', { name: 'Ramen Card' }).click();
  await expect(details(page)).toContainText('90.00');
  await expect(page).toHaveURL(/\/card-detail/);
  await expect(page.getByText(/^Could not open the issuer conversation/)).toHaveCount(0);
});

test('a Token without pictures can be looked at like one, also after a return from another app', async ({
  page,
  startAs,
  sandbox,
}) => {
  await startAs('alice');
  await page.goto(pageOf(SAUNA));
  await page.getByTestId('consumer-card-detail-hero').click();
  const picture = page.getByTestId('zoomable-image-photo-0');
  await expect(picture).toBeVisible();
  await page.getByTestId('zoomable-image-close').click();
  await expect(picture).toHaveCount(0);

  await page.getByTestId('consumer-card-detail-hero').click();
  await expect(picture).toBeVisible();
  const reads = readsOf(sandbox, SAUNA);
  await setVisible(page, false);
  await setVisible(page, true);
  // Coming back closes the large picture and reads the Token once more, which the count below
  // confirms.
  await expect(picture).toHaveCount(0);
  await expect(details(page)).toContainText('24.00');
  expect(readsOf(sandbox, SAUNA)).toBe(reads + 1);
});

test('pictures that fail can be tried again, and the others are a swipe away', async ({
  page,
  startAs,
  refuse,
}) => {
  await startAs('alice');
  // Refuses the picture until the returned function is called, so the first retry fails and the
  // second succeeds.
  const givePicture = await refuse({ path: '/media/still-cafegift-0-gift.svg' });
  await page.goto(pageOf(CAFE_GIFT));
  const failure = page.getByTestId('token-image-error-0');
  await expect(failure).toBeVisible();
  await page.getByTestId('token-image-retry-0').click();
  await expect(failure).toBeVisible();
  await givePicture();
  await page.getByTestId('token-image-retry-0').click();
  await expect(failure).toBeHidden();
  // The retry button lies where a click could also open the large view, and neither of the two
  // clicks may have done so.
  await expect(page.getByTestId('zoomable-image')).toHaveCount(0);

  await page.getByTestId('token-image-2-attempt-0').click(); // scrolls there
  // Test ids count from 0 and the counter from 1, so picture 2 is the third of three.
  await expect(page.getByTestId('zoomable-image-counter')).toHaveText('3/3');
});

test('a flyer that somebody looks at for a moment is read', async ({ page, startAs, sandbox }) => {
  // A function, so that each poll filters the log anew. The mark may arrive some time after the
  // page is drawn.
  const marks = () => sandbox.log().filter(({ path }) => path === '/push/flyer/read');
  await startAs('alice');
  await page.goto(pageOf(tokenAddress('premiere')));
  await expect(details(page)).toBeVisible();
  await expect.poll(marks).toHaveLength(1);
  expect(marks()[0]?.body).toEqual({ tokenAddress: tokenAddress('premiere') });
});
