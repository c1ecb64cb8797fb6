/*
 * Plays long journeys with one to three people, each on a page of their own, against one shared
 * sandbox. Small helpers at the top hold the flows that several tests need, and each leaves the
 * page in the state that the next one expects, such as a payment code left on screen for the store
 * to scan. Tests check what people see and, where money or posts are concerned, also read the
 * sandbox's own records. Steps build on each other within a test, so counts and balances further
 * down depend on what was done above.
 */
import type { Locator, Page } from '@playwright/test';

import type { Rule } from '../sandbox/http/rules';
import { tokenAddress } from '../sandbox/seed/tokens';
import { addressOf } from '../sandbox/world/ids';
import { holdingOf } from '../sandbox/world/wallets';
import {
  APP_WITH_TEST_PAGES,
  emailOf,
  enterPin,
  expect,
  LAKE,
  register,
  test as base,
} from './fixtures';
import { holdPicture } from './scanner';

// What people do with the whole app, from one feature to the next, by its buttons alone.

const CARD = 'Corner Cafe Gift Card';
/**
 * The gift and the transfer in the friends test both end in this request, so one match serves to
 * lose the answer to either.
 */
const PAYING = { method: 'POST', path: '/chat/direct-transfers' };

/**
 * `act` has to set off the request that `match` describes and must not wait for its outcome: it is
 * awaited while that request is still being held, so waiting for an answer would never end. `more`
 * can tell the server to skip the work, so that the request leaves no trace there.
 */
type LoseAnswer = (
  page: Page,
  match: Rule['match'],
  act: () => Promise<unknown>,
  more?: Pick<Rule, 'work'>,
) => Promise<void>;

const test = base.extend<{
  /** The network goes before the answer to a request is there, and the app has to start again. */
  loseAnswer: LoseAnswer;
}>({
  // The order is the point. The hold stands before `act`, or the request could slip through. The
  // network goes while the request is held, so its answer finds no way back. It returns before the
  // reload, which needs it to fetch the app again. After that, the page knows only what it had
  // stored or what the server tells it.
  loseAnswer: async ({ hold, cutNetwork }, use) =>
    use(async (page, match, act, more) => {
      const request = await hold(match, more);
      await act();
      await request.arrived();
      const restoreNetwork = await cutNetwork();
      await request.letGo();
      await restoreNetwork();
      await page.reload();
    }),
});

test.slow(); // two or three people, each with an app of their own
// The last test opens `/share`, which is one of the test pages, so the app has to be the one that
// includes them.
test.use({ actionTimeout: 30_000, appDir: APP_WITH_TEST_PAGES });

/**
 * A string matches any accessible name that contains it, whatever the case, and a click fails when
 * several elements match. That is why callers narrow the scope or add `first()` or `last()`.
 */
const button = (page: Page | Locator, name: string | RegExp) => page.getByRole('button', { name });
/** The name of a tab may carry a count. */
const openTab = (page: Page, name: string) =>
  page.getByRole('tab', { name: new RegExp(`\\b${name}\\b`) }).click();
const goBack = (page: Page) => page.getByTestId('consumer-nav-back').last().click();
/**
 * Relies on the list having the newest entry on top.
 */
const newestEntry = (page: Page) => page.getByTestId(/^transaction-row-/).first();

async function openFromMessages(page: Page, entry: string) {
  await openTab(page, 'Messages');
  await page.getByTestId('chatx-add-button').click();
  await button(page, entry).last().click();
}

/**
 * Starts from the root address, so it works from whatever page the person is on, and anything left
 * open there is gone.
 */
async function openChat(page: Page, name: string) {
  await page.goto('/');
  await openTab(page, 'Messages');
  // Matrix room ids begin with `!`, so only rows of rooms can match here.
  const conversation = page.getByTestId(/^chatx-conversation-!/).filter({ hasText: name });
  await expect(conversation).toHaveCount(1); // a shop's has the name of its staff at first
  await conversation.click();
}

/** After a payment without an answer: sends it again from the list of those to review. */
async function finishPayment(page: Page) {
  await button(page, 'Review pending transfers').click();
  // Sending the same request again has to be right in both situations the friends test creates:
  // the server may have the payment already, and then must not add another, or may never have
  // carried it out, and then does so now.
  await button(page, 'Retry same request').click();
  await page.getByTestId('direct-recovery-confirm-money').click();
  await enterPin(page);
  await expect(page.getByText('Transfer status updated')).toBeVisible();
}

/** From the personal wallet to the one of a store. */
async function openStore(page: Page, store: string) {
  await button(page, 'Choose wallet').click();
  await button(page, store).click();
  // Waits until the store's wallet is there, so that callers do not press buttons of the personal
  // wallet during the change.
  await expect(button(page, 'Scan to redeem')).toBeVisible();
}

async function showPaymentCode(customer: Page, card: string) {
  await button(customer, card).click();
  await button(customer, 'Show payment code').click();
  // `collect` takes a picture of this code, so it must be drawn before the store starts to scan.
  await expect(customer.getByRole('img', { name: 'Payment QR code' })).toBeVisible();
}

/** From the wallet of the store, which scans the customer's code and says how much it wants. */
async function collect(store: Page, customer: Page, amount: string) {
  await button(store, 'Scan to redeem').click();
  // Needs the customer's page to be still where `showPaymentCode` left it.
  await holdPicture(store, customer.getByTestId('consumer-token-payment-qr-box'));
  await store.getByTestId('merchant-payment-scan-confirm-amount').fill(amount);
  await button(store, 'Confirm collection').click();
}

async function approvePayment(customer: Page) {
  await button(customer, 'Approve').click();
  await button(customer, 'Confirm send').click();
  await button(customer, 'Done').click();
  // A button called Done comes before this text and another after it. Waiting for the text in
  // between keeps the second click from landing on the first button.
  await expect(customer.getByText('Payment successful')).toBeVisible();
  await button(customer, 'Done').click();
}

test('a newcomer opens a gift link, registers, and spends the gift at the counter', async ({
  page: nora,
  openFor,
  sandbox: { world },
}) => {
  // The record itself is kept, not its number, because `cents` is read once before the payment and
  // once more after it.
  const cafe = holdingOf(world, addressOf('merchant:cafe'), tokenAddress('espresso'));
  const gift = world.publicClaims.find(({ title }) => title === 'Your first espresso')!;
  await nora.goto(`/c/${gift.id}`);
  await button(nora, 'Create account').click();
  await register(nora, emailOf('nora'));
  await button(nora, 'Claim card').click();
  await button(nora, 'View wallet').click();
  await expect(button(nora, 'Espresso Card')).toContainText('2.50');
  // The count is part of the button's name. It is 1 after the gift, 2 after the payment, and 0
  // once the list has been opened.
  await expect(button(nora, 'Activity, Unread transactions: 1')).toBeVisible();

  const mia = await openFor('mia');
  await openStore(mia, 'Corner Cafe');
  const before = cafe.cents;
  await showPaymentCode(nora, 'Espresso Card');
  await collect(mia, nora, '2.50');
  await approvePayment(nora);
  await expect(mia.getByText('Payment collected')).toBeVisible();
  // The 2.50 typed at the counter is 250 in the record, which counts in cents.
  expect(cafe.cents).toBe(before + 250);

  await button(nora, 'View in wallet').click();
  await button(nora, 'Activity, Unread transactions: 2').click();
  await expect(newestEntry(nora)).toContainText(/Corner Cafe.*New transaction.*-2.5/);
  await goBack(nora);
  await expect(button(nora, 'Activity, Unread transactions: 0')).toBeVisible();
  await openTab(nora, 'Messages');
  await nora.getByTestId('conversation-notice-center').click();
  // The character right after the prefix decides: test ids that go on with `a` or `u` are passed
  // over. The store's notices below are picked in the same way, there without `u`.
  await expect(nora.getByTestId(/^personal-notice-[^au]/).first()).toContainText('Corner Cafe');

  await button(mia, 'Transaction record').click();
  await expect(newestEntry(mia)).toContainText(/nora.*\+2.5/);
  await goBack(mia);
  await button(mia, 'View in wallet').click();
  await openTab(mia, 'Messages');
  await expect(mia.getByTestId('conversation-vusk-unread')).toBeVisible();
  await mia.getByTestId('conversation-vusk-notices').click();
  await expect(mia.getByTestId(/^wallet-notice-[^u]/).first()).toContainText(/Redeemed.*\+2.5 ESP/);
});

test('two people become friends, chat and send money, and lose an answer at every step', async ({
  page: alice,
  signIn,
  openFor,
  loseAnswer,
  newOperations,
}) => {
  // A function, so that `expect.poll` can read the operations anew each time. Only the fields that
  // matter are kept, in the order in which the operations are listed.
  const payments = () =>
    newOperations().map(({ fromWallet, toWallet, cents, status }) => [
      fromWallet,
      toWallet,
      cents,
      status,
    ]);
  const [fromAlice, toSam] = [addressOf('account:alice'), addressOf('account:sam')];
  await signIn('alice');
  const sam = await openFor('sam');

  await openFromMessages(alice, 'Add friend');
  await alice.getByTestId('friend-add-search-input').fill('sam');
  await button(alice, 'Add friend').click();
  await loseAnswer(alice, { path: '/chat/friends/requests' }, () =>
    button(alice, 'Send request').click(),
  );
  // The reload has kept the address, so the search is still on screen but empty. That the request
  // was made can now only come from the server.
  await alice.getByTestId('friend-add-search-input').fill('sam');
  await expect(alice.getByText('Requested')).toBeVisible();

  await openFromMessages(sam, 'Friend requests');
  await loseAnswer(sam, { path: '/chat/friends/requests/*/accept' }, () =>
    button(sam, 'Accept').click(),
  );
  // The pattern allows nothing but hex digits and hyphens after the prefix, which leaves out
  // elements whose test id ends in a word.
  const request = sam
    .getByTestId(/^friend-request-[0-9a-f-]+$/)
    .filter({ hasText: 'Alice Morgan' });
  await expect(request).toContainText('Added');

  await openChat(sam, 'Alice Morgan');
  await sam.getByTestId('chatx-input').fill('Hello neighbour');
  await loseAnswer(sam, { path: '/_matrix/client/v3/rooms/*/send/*' }, () =>
    sam.getByTestId('chatx-send').click(),
  );
  await openChat(alice, 'Sam Lee');
  for (const person of [alice, sam]) {
    // Exactly one copy for each person shows that the message got through although its answer was
    // lost, and that nothing sent it twice. Copies that are in the document but not visible do not
    // count.
    await expect(person.getByText('Hello neighbour').filter({ visible: true })).toHaveCount(1);
  }

  // The server has the gift, but Alice can't know.
  await alice.getByTestId('chatx-plus').click();
  await button(alice, 'Gift').click();
  await button(alice, 'Corner Cafe').click();
  await alice.getByRole('radio', { name: CARD }).click();
  await button(alice, 'Next').click();
  await alice.getByTestId('gift-card-amount').fill('12.50');
  await button(alice, 'Send').click();
  await alice.getByTestId('gift-send-confirm').click();
  // The PIN is what sends the payment, so entering it is the act whose answer gets lost.
  await loseAnswer(alice, PAYING, () => enterPin(alice));
  await finishPayment(alice);
  // One row after two attempts: 12.50 has left Alice's wallet once, as 1250 cents.
  await expect.poll(payments).toEqual([[fromAlice, toSam, 1250, 'SUCCEEDED']]);

  // The transfer never gets there.
  await openChat(alice, 'Sam Lee');
  await alice.getByTestId('chatx-plus').click();
  await button(alice, 'Transfer').click();
  await alice.getByTestId('consumer-transfer-card-selector').click();
  await alice.getByRole('radio', { name: CARD }).click();
  await alice.getByTestId('consumer-transfer-amount-input').fill('3');
  await alice.getByTestId('consumer-transfer-action').click();
  await alice.getByRole('dialog').getByRole('button', { name: 'Confirm transfer' }).click();
  await loseAnswer(alice, PAYING, () => enterPin(alice), { work: 'skip' });
  // With the work skipped, the gift is still the only operation. Without this check, a transfer
  // that had gone through at the first attempt would look the same at the end.
  expect(payments()).toHaveLength(1);
  await finishPayment(alice);
  await expect.poll(payments).toEqual([
    [fromAlice, toSam, 1250, 'SUCCEEDED'],
    [fromAlice, toSam, 300, 'SUCCEEDED'],
  ]);

  // Two payments took two attempts each, yet Sam has two bubbles and not four.
  await expect(sam.getByTestId('transfer-bubble-succeeded')).toHaveCount(2);
});

test('mia works in her store’s wallet, lends her phone to bob in between, and returns to her own wallet', async ({
  page: phone,
  startAs,
  switchAccount,
  openFor,
  hold,
  sandbox: { world },
}) => {
  const espresso = (wallet: string) =>
    holdingOf(world, addressOf(wallet), tokenAddress('espresso')).cents;
  // Taken before anything is distributed, as the sums at the end are worked out from here.
  const before = { alice: espresso('account:alice'), cafe: espresso('merchant:cafe') };
  const lendToBob = async () => {
    await switchAccount('mia', 'bob');
    // Bob's own balance shows that the change of account is complete before anything of Mia's is
    // let go.
    await expect(button(phone, 'Ramen Card')).toContainText('90.00');
  };
  /** Whatever was on its way for Mia has arrived meanwhile. */
  const expectNothingOfMia = async () => {
    await openTab(phone, 'Me');
    // Has to come before the loop: a count of zero also holds on a page that has not drawn
    // anything yet.
    await expect(phone.getByTestId('profile-details')).toContainText('@bob');
    for (const words of ['Mia Rossi', 'Alice Morgan', 'Store inventory', 'Distribute', 'Collect']) {
      await expect(phone.getByText(words)).toHaveCount(0);
    }
  };
  await startAs('bob', 'mia');
  await phone.goto('/');
  await openStore(phone, 'Corner Cafe');

  await button(phone, 'Distribute Token').first().click();
  await phone.getByTestId('distribution-recipient').fill('alice');
  await phone.getByTestId('distribution-amount').fill('12.50');
  await button(phone, 'Review distribution').click();
  // Held only now, right before the click that sends it, and let go after Bob has the phone, so
  // the answer reaches a session that did not ask for it.
  const distribution = await hold({ method: 'POST', path: '/tokens/*/distributions' });
  await button(phone, 'Distribute Token').click();
  await distribution.arrived();
  await lendToBob();
  await distribution.letGo();
  await expectNothingOfMia();

  await switchAccount('bob', 'mia');

  // Nobody has seen what became of it, so it is there to be sent again, and counts once.
  await openStore(phone, 'Corner Cafe');
  await button(phone, 'Distribute Token').first().click();
  await expect(phone.getByText('Result awaiting confirmation')).toBeVisible();
  await button(phone, 'Distribute Token').click();
  await expect(phone.getByText('Distributed 12.50 to Alice Morgan')).toBeVisible();
  await button(phone, 'Done').click();

  const alice = await openFor('alice');
  await showPaymentCode(alice, 'Espresso Card');
  await collect(phone, alice, '5');
  // The collection must be under way before the phone changes hands. Alice then approves it while
  // Bob is signed in, which is the second thing that could show up in his session.
  await expect(phone.getByRole('status')).toContainText('Waiting for payer approval');
  await lendToBob();
  await approvePayment(alice);
  await expectNothingOfMia();
  await switchAccount('bob', 'mia');

  await openStore(phone, 'Corner Cafe');
  const { alice: hers, cafe } = before;
  // Alice gets 12.50 and pays 5.00, so she is up by 750 cents and the cafe is down by 750. Had the
  // repeated distribution counted twice, she would be up by 2000.
  expect([espresso('account:alice'), espresso('merchant:cafe')]).toEqual([
    hers + 1250 - 500,
    cafe - 1250 + 500,
  ]);
  await goBack(phone);
  // Back in Mia's personal wallet, neither the distribution nor the collection of the store may
  // appear among her own activity.
  await expect(button(phone, 'Lumen Gift Card')).toContainText('15.00');
  await button(phone, 'Activity').click();
  await expect(phone.getByText('No activity yet')).toBeVisible();
});

test('a post with pictures is liked, commented, shared to a group and opened from there', async ({
  page: alice,
  signIn,
  openFor,
  sandbox: { world },
}) => {
  const text = 'Two views of the lake';
  await signIn('alice');
  await openTab(alice, 'Ledger');
  await alice.getByTestId('ledger-compose-fab').click();
  await alice.getByTestId('compose-input').fill(text);
  // Left without `await` on purpose: the wait must have begun before the click that opens the
  // chooser, and awaiting it here would block that click for good.
  const choosing = alice.waitForEvent('filechooser');
  await alice.getByTestId('compose-add-image').click();
  // The same file twice makes two pictures, which the preview at the end needs for its `2/2`.
  await (await choosing).setFiles([LAKE, LAKE]);
  await expect(alice.getByTestId(/^compose-img-\d$/)).toHaveCount(2);
  await alice.getByTestId('compose-publish').click();
  await expect(alice.getByText(text).filter({ visible: true })).toBeVisible();

  const bob = await openFor('bob');
  await openTab(bob, 'Ledger');
  const post = bob.getByTestId(/^tl-post-[0-9a-f-]{36}$/).filter({ hasText: text });
  await button(post, 'Like 0').click();
  await button(post, 'Comments 0').click();
  await post.getByRole('textbox').fill('Take me with you');
  await button(post, 'Send').click();
  // Bob leaves this page next, so the new count is awaited first. Mia later expects both his like
  // and his comment.
  await expect(button(post, 'Comments 1')).toBeVisible();

  // The panel that shares posts stands on a test page.
  const { id } = world.posts.find((one) => one.text === text)!;
  const content = JSON.stringify({ kind: 'post', id, title: text });
  await bob.goto(`/share?${new URLSearchParams({ content })}`);
  await button(bob, 'Share').click();
  await button(bob, 'Sunday Brunch').click();
  await expect(bob.getByRole('heading', { name: 'Sunday Brunch' })).toBeVisible();

  const mia = await openFor('mia');
  await openChat(mia, 'Sunday Brunch');
  await mia.getByRole('link', { name: id }).click();
  const shared = mia.getByTestId('shared-post-card');
  await expect(shared).toContainText(text);
  await expect(button(shared, 'Like 1')).toBeVisible();
  await button(shared, 'Comments 1').click();
  await expect(shared).toContainText('Bob Tanaka: Take me with you');
  await button(shared, 'View image 2/2').click();
  await expect(mia.getByTestId('ledger-image-preview-backdrop')).toBeVisible();

  // Alice's page has been open since she published and is not reloaded, so Bob's comment has to
  // reach it by itself.
  await openTab(alice, 'Messages');
  await alice.getByTestId('conversation-notice-center').click();
  await button(alice, /Commented on your post.*Bob Tanaka/)
    .first()
    .click();
  await expect(alice.getByText('Bob Tanaka: Take me with you')).toBeVisible();
});
