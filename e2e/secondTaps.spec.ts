/*
 * Taps buttons in quick succession and checks in the sandbox's records that exactly one thing was
 * done. Each `Way` describes a page, its button and perhaps a question; a group of ways shares one
 * test, one sign-in and one world, so earlier ways leave their traces for later ones. For each way
 * the loop takes a snapshot with `watch`, finds the spots to press, freezes the page's clock and
 * taps by coordinates. Tapping a spot and not an element matters, because whatever has moved there
 * in the meantime gets the tap.
 */
import type { Locator, Page } from '@playwright/test';
import { randomUUID } from 'node:crypto';

import type { Sandbox } from '../sandbox/createSandbox';
import { merchantId } from '../sandbox/seed/merchants';
import { accountId } from '../sandbox/seed/people';
import { tokenAddress } from '../sandbox/seed/tokens';
import type { World } from '../sandbox/world/createWorld';
import { createGroup } from '../sandbox/world/groups';
import { addressOf as walletOf, idOf } from '../sandbox/world/ids';
import { routeAddress } from '../src/platform/routes';
import { enterPin, expect, PASSWORD, pinField, test } from './fixtures';
import { CHAT_KEY, chatStore, KEY, store, walletStore } from './interruptedPayments';
import { addressOf, FRIENDS } from './rooms';

/**
 * One button to be tapped too often. Without `answer` the button acts directly, and without
 * `store` the way counts as a payment, measured by `operations`.
 */
type Way = {
  path: string;
  /** What has to be done on the page before the button is there. */
  prepare?: (page: Page) => Promise<unknown>;
  /**
   * Looked up by `find`, which tries it as a test id and as a button's name. The first visible
   * match is taken, so a pattern may fit several.
   */
  button: string | RegExp;
  /** What the button's question offers. */
  answer?: string | RegExp;
  /** It asks on the page itself, not in a window. */
  isInPage?: boolean;
  /** Whoever cancels has to prepare it anew. */
  forgets?: boolean;
  /** Where the sandbox keeps what is done. */
  store?:
    | 'accounts'
    | 'friendships'
    | 'gifts'
    | 'groups'
    | 'paymentSessions'
    | 'reservations'
    | 'ticketOrders'
    | 'tickets';
};

/** By its test id, or by its words. */
const find = (place: Page | Locator, name: string | RegExp) =>
  place
    .getByTestId(name)
    .or(place.getByRole('button', { name, exact: true }))
    .filter({ visible: true });

const CARD = tokenAddress('cafeGift');
const CAFE = `merchant:${idOf('staff:mia:cafe')}`;
/**
 * Chosen up front because the paths below are built when the module loads. `askForPayments` stores
 * the sessions under these ids later.
 */
const requests = { approve: randomUUID(), collect: randomUUID() };
const secondShow = idOf('ticket-session:second show');
/**
 * Both ids are part of a button's test id, and `partings` creates the gifts under them before the
 * sign-in.
 */
const gifts = { decline: randomUUID(), revoke: randomUUID() };

/**
 * Makes a `prepare` step that types one value into one field.
 */
const fill = (testId: string, text: string) => (page: Page) => page.getByTestId(testId).fill(text);

// Before a second payment of the same kind the app would ask about the first: each group has one of a kind.
const payments: Way[] = [
  {
    path: routeAddress('/transfer', { recipient: walletOf('account:dave'), contractAddress: CARD }),
    prepare: fill('consumer-transfer-amount-input', '1'),
    button: 'consumer-transfer-action',
    answer: 'Confirm send',
  },
  {
    path: routeAddress('/transfer', {
      recipient: walletOf('account:bob'),
      contractAddress: CARD,
      fromChatRoomId: FRIENDS.roomId,
      peerUserId: accountId('bob'),
    }),
    prepare: fill('consumer-transfer-amount-input', '1'),
    button: 'consumer-transfer-action',
    answer: 'Confirm transfer',
  },
  {
    path: routeAddress('/discount-purchase', { tokenAddress: CARD }),
    prepare: fill('consumer-discount-purchase-amount', '12'),
    button: 'Purchase with discount',
    answer: 'Purchase now',
    isInPage: true,
  },
  {
    path: routeAddress('/discard', { tokenAddress: CARD }),
    prepare: (page) => page.getByTestId('discard-review').click(),
    button: 'discard-confirm',
  },
  {
    path: routeAddress('/payment-request', { sessionId: requests.approve }),
    button: 'payment-request-approve',
    answer: 'Confirm send',
  },
];

/**
 * The last two ways each use up an unpaid order, one by paying and one by cancelling, which is why
 * the group's `prepare` adds another.
 */
const tickets: Way[] = [
  {
    path: `/event-tickets?sessionId=${idOf('ticket-session:tasting')}`,
    button: 'Claim Guest',
    store: 'tickets',
  },
  {
    path: `/event-tickets?sessionId=${secondShow}`,
    button: /^Reserve Stalls/,
    store: 'ticketOrders',
  },
  {
    path: '/event-tickets',
    prepare: (page) => page.getByRole('tab', { name: /Paid ticket orders/ }).click(),
    button: 'Pay with wallet',
  },
  {
    path: '/event-tickets',
    prepare: (page) => page.getByRole('tab', { name: /Paid ticket orders/ }).click(),
    button: 'Cancel unpaid reservation',
    store: 'ticketOrders',
  },
];

const claims: Way[] = [
  {
    path: routeAddress('/merchant-detail', { id: merchantId('cafe') }),
    button: /^airdrop-claim-/,
  },
  {
    path: routeAddress('/card-detail', { address: tokenAddress('greeting') }),
    button: 'card-airdrop-claim',
  },
  { path: '/dropbox', button: 'Claim now', answer: 'Confirm claim' },
  {
    path: routeAddress('/campaign-detail', { id: idOf('campaign:reading') }),
    button: 'Claim Reward',
  },
  {
    path: routeAddress('/public-claim', { campaignId: idOf('public-claim:open') }),
    button: 'Claim card',
    store: 'reservations',
  },
  { path: addressOf(FRIENDS), button: 'Accept' },
  {
    path: routeAddress('/send-confirm', { walletAddress: walletOf('merchant:cafe') }),
    prepare: (page) => page.getByTestId('consumer-send-confirm-amount-stepper-increment').click(),
    button: 'Submit payment',
    answer: 'Confirm send',
  },
];

/**
 * The page is already open when the unfinished payment is stored, so it has to load again to start
 * with it.
 */
const interrupted = (payment: typeof walletStore | typeof chatStore) => async (page: Page) => {
  await store(page, payment);
  await page.reload();
};

const recovery: Way[] = [
  {
    path: '/wallet-transfer-recovery',
    prepare: interrupted(walletStore),
    button: `wallet-retry-${KEY}`,
    answer: 'wallet-decision-confirm',
  },
];
/**
 * Stands outside `recovery` because the invitations' group runs it, after its own two ways.
 */
const recoveryInChat: Way = {
  path: '/direct-transfer-recovery',
  prepare: interrupted(chatStore),
  button: `direct-recovery-money-${CHAT_KEY}`,
  answer: 'direct-recovery-confirm-money',
};

/** After one is answered, the next one moves up under the finger. */
const invitations: Way[] = [
  { path: '/friend-requests', button: 'Accept', store: 'friendships' },
  { path: '/chat-groups', button: 'Join group', store: 'groups' },
];

/**
 * The ways share one world, so the gifts between Alice and Bob come before the way that deletes
 * him as a friend.
 */
const partings: Way[] = [
  {
    path: addressOf(FRIENDS),
    prepare: async (page) => {
      await page.getByTestId('chatx-plus').click();
      await page.getByTestId('chatx-menu-gift').click();
      await page.getByTestId(`select-gift-card-merchant-${merchantId('cafe')}`).click();
      await page.getByTestId(`select-gift-card-option-${CARD}`).click();
      await page.getByTestId('select-gift-card-next').click();
    },
    button: 'gift-card-send',
    answer: 'gift-send-confirm',
  },
  {
    path: addressOf(FRIENDS),
    button: `gift-decline-${gifts.decline}`,
    answer: 'Decline',
    store: 'gifts',
  },
  {
    path: addressOf(FRIENDS),
    button: `gift-revoke-${gifts.revoke}`,
    answer: 'Recall',
    store: 'gifts',
  },
  { path: '/ledger-privacy', button: 'perm-traceCard', answer: 'Everyone', store: 'accounts' },
  {
    path: routeAddress('/user-profile', { id: accountId('bob') }),
    prepare: (page) => page.getByTestId('profile-menu').click(),
    button: 'Delete friend',
    answer: 'Delete friend',
    forgets: true,
    store: 'friendships',
  },
  {
    path: routeAddress('/chat-groups', { id: idOf('group:Night Owls') }),
    button: 'Leave group',
    answer: 'Confirm',
    store: 'groups',
  },
];

/**
 * Has a group to itself with Dave signed in, so no other way has to go on with a closed account.
 */
const closing: Way[] = [
  {
    path: '/account-info',
    prepare: async (page) => {
      await page.getByTestId('account-danger-toggle').click();
      await page.getByTestId('account-close-password').fill(PASSWORD);
    },
    button: 'Review account deletion',
    answer: 'Delete Account',
    forgets: true,
    store: 'accounts',
  },
];

const trade: Way[] = [
  {
    path: routeAddress('/payment-scan-confirm', {
      sessionId: requests.collect,
      scanSecret: 'secret',
      contextId: CAFE,
    }),
    prepare: fill('merchant-payment-scan-confirm-amount', '2.5'),
    button: 'merchant-payment-scan-confirm-action',
    store: 'paymentSessions',
  },
  {
    path: routeAddress('/merchant-distribute', {
      contextId: CAFE,
      contractAddress: tokenAddress('espresso'),
    }),
    prepare: async (page) => {
      await page.getByTestId('distribution-recipient').fill('alice');
      await page.getByTestId('distribution-amount').fill('12.50');
    },
    button: 'Review distribution',
    answer: 'Distribute Token',
    isInPage: true,
  },
];

/** Counts the records of a store that are new, gone or changed since. */
function watch({ world }: Sandbox, store: NonNullable<Way['store']> | 'operations') {
  // Every sign-in changes the rest of an account.
  const fields = store === 'accounts' ? ['closed', 'ledgerSettings', 'traceCard'] : undefined;
  // Records are kept as text, since the world may change them in place and an object would then
  // equal itself. A list given to `JSON.stringify` filters nested objects as well, so `traceCard`
  // must be named beside `ledgerSettings`; with `undefined` the whole record is written.
  const read = () =>
    new Map(world[store].all().map((record) => [record.id, JSON.stringify(record, fields)]));
  // Taken when `watch` is called, so call it after the preparations and before the first tap.
  const before = read();
  return () => {
    const now = read();
    // Goes through the ids of both snapshots, as a new or a deleted record is missing from one and
    // gives `undefined` there. One changed and one added record make 2; a record that changed
    // twice counts once.
    return [...new Set([...before.keys(), ...now.keys()])].filter(
      (id) => before.get(id) !== now.get(id),
    ).length;
  };
}

/** The middle of a button that takes presses by now. */
async function spotOf(target: Locator) {
  // A trial click waits until the button is visible, still, enabled and not covered, but doesn't
  // press it. Measured earlier, a button that is sliding in would give the wrong place.
  await target.click({ trial: true });
  const { x, y, width, height } = (await target.boundingBox())!;
  // A box at 20, 300 that is 100 wide and 40 high gives 70, 320.
  return [x + width / 2, y + height / 2] as const;
}

/** The page before may be on its way elsewhere by itself, which stops the first try. */
const open = (page: Page, path: string) => expect(() => page.goto(path)).toPass();

/** Lets the page's time go by, and gives it a moment for answers of the server. */
async function pass(page: Page, ms: number) {
  // This wait is real time, in which answers can reach the page. The next line moves the page's
  // own clock, so timers started by those answers can run as well.
  await page.waitForTimeout(30);
  await page.clock.runFor(ms);
}

type Bend = (method: string, path: string, body: object) => Promise<unknown>;
type Group = {
  ways: Way[];
  who?: string;
  /** Puts into the world what the ways need. */
  prepare?: (world: World, bend: Bend) => unknown;
};

/**
 * Each entry becomes one test, named after its key. `prepare` works on the world before anybody
 * signs in.
 */
const groups: Record<string, Group> = {
  payments: { ways: payments, prepare: askForPayments },
  tickets: {
    ways: tickets,
    prepare({ orders, ticketOrders, ticketSessions }) {
      // A copy of the show under the id that the way with `Reserve Stalls` opens.
      const show = ticketSessions.get(idOf('ticket-session:premiere'))!;
      ticketSessions.put({ ...show, id: secondShow });
      const held = ticketOrders.find(({ status }) => status === 'HELD')!;
      // The ticket order and the order it points to are both copied, and the shared `orderId`
      // keeps the copies together.
      const another = { id: randomUUID(), orderId: randomUUID() };
      orders.put({ ...orders.get(held.orderId)!, id: another.orderId });
      ticketOrders.put({ ...held, ...another });
    },
  },
  claims: {
    ways: claims,
    prepare({ dropboxRows }) {
      // A second row to claim. If a late tap reached it after the first had gone, two effects
      // would be counted.
      const row = dropboxRows.get(idOf('dropbox:slice'))!;
      dropboxRows.put({ ...row, id: randomUUID(), airdropId: undefined });
    },
  },
  recovery: { ways: recovery },
  invitations: {
    ways: [...invitations, recoveryInChat],
    prepare(world) {
      // Turns Dave's request into a second one from Erin, so a tap too many on `Accept` has
      // something to hit.
      const request = world.friendships.get(idOf('friendship:dave:alice'))!;
      world.friendships.put({ ...request, id: randomUUID(), requesterId: accountId('erin') });
      const [owner, guest] = ['bob', 'alice'].map((name) => world.accounts.get(accountId(name))!);
      createGroup(world, owner!, { name: 'Hikers', people: [guest!] });
    },
  },
  partings: {
    ways: partings,
    async prepare({ accounts }, bend) {
      // Choosing `Everyone` must change something, or `watch` would count 0 for that way.
      accounts.get(accountId('alice'))!.ledgerSettings.traceCard = 'SELF';
      const [alice, bob] = [accountId('alice'), accountId('bob')];
      const gift = { tokenAddress: CARD, cents: 150 };
      const { decline, revoke } = gifts;
      // Bob's gift to Alice is the one she declines; the next, from her to Bob, is the one she
      // recalls.
      await bend('PUT', `state/gifts/${decline}`, { ...gift, senderId: bob, recipientId: alice });
      await bend('PUT', `state/gifts/${revoke}`, { ...gift, senderId: alice, recipientId: bob });
    },
  },
  closing: { ways: closing, who: 'dave' },
  trade: { ways: trade, who: 'mia', prepare: askForPayments },
};

/** One payment waits for the payer, and one for the shop. */
function askForPayments({ paymentSessions }: World) {
  // Shared by both sessions, which run out 300,000 ms, or five minutes, after they are made.
  const session = {
    scanSecret: 'secret',
    payerId: accountId('alice'),
    tokenAddress: tokenAddress('espresso'),
    createdAt: new Date().toISOString(),
    expiresAt: new Date(Date.now() + 300_000).toISOString(),
  };
  // Just the session that waits for the payer has an amount and a receiver. In the other one the
  // shop types the amount while collecting.
  const asked = {
    cents: 250,
    contextId: CAFE,
    merchantId: merchantId('cafe'),
    receiverWallet: walletOf('merchant:cafe'),
  };
  paymentSessions.put({ ...session, id: requests.collect, status: 'CREATED' });
  paymentSessions.put({ ...session, ...asked, id: requests.approve, status: 'REQUESTED' });
}

for (const [subject, { ways, who = 'alice', prepare }] of Object.entries(groups)) {
  test(`quick taps have one effect or none: ${subject}`, async ({
    page,
    signIn,
    sandbox,
    bend,
    stopSettling,
  }) => {
    test.slow();
    // Installed before the sign-in loads the app, so the app's timers obey this clock from the
    // start.
    await page.clock.install();
    await stopSettling();
    await prepare?.(sandbox.world, bend);
    await signIn(who);
    // Mia has to act for her shop. The card's name shows that the change of wallet has gone
    // through before the first way opens.
    if (who === 'mia') {
      await page.getByRole('button', { name: 'Choose wallet' }).click();
      await page.getByRole('button', { name: 'Corner Cafe' }).click();
      await expect(page.getByText('Espresso Card · ESP')).toBeVisible();
    }

    for (const [index, way] of ways.entries()) {
      await open(page, way.path);
      await way.prepare?.(page);
      const button = find(page, way.button).first();
      // Starts after `prepare`, so whatever that step did isn't counted as an effect of the taps.
      const effects = watch(sandbox, way.store ?? 'operations');
      let spot = await spotOf(button);

      if (way.answer) {
        const question = way.isInPage ? page : page.getByRole('dialog');
        const answer = find(question, way.answer).last();
        // A rehearsal: the question is opened once to learn where its answer will be, then
        // cancelled. This must leave no effect, as the count has already begun.
        await button.click();
        const answerSpot = await spotOf(answer);
        await find(page, 'Cancel').last().click();
        await expect(answer).toBeHidden();
        if (way.forgets) {
          await open(page, way.path);
          await way.prepare?.(page);
        }
        // Measured again because the page was covered, or even opened anew, in between.
        spot = await spotOf(button);

        // From here the page's time moves only through `pass`. The clock can't be paused in its
        // past, so the extra second covers the way from reading the time to stopping it.
        await page.clock.pauseAt((await page.evaluate(() => Date.now())) + 1000);
        await page.touchscreen.tap(...spot);
        // The pause between the two taps changes from way to way: 120, 220, 320, 450 ms, then 120
        // again for the fifth. They meet the question at different moments of its opening.
        await pass(page, [120, 220, 320, 450][index % 4]!);
        await page.touchscreen.tap(...answerSpot);
        await pass(page, 1000);
        // The second tap of a quick pair landed on the answer's place. It must neither do anything
        // nor ask for the PIN, and the question has to stay open for a deliberate answer.
        expect(effects(), way.path).toBe(0);
        await expect(pinField(page), way.path).toBeHidden();
        await expect(answer, way.path).toBeVisible();
        spot = await spotOf(answer);
      } else {
        await page.clock.pauseAt((await page.evaluate(() => Date.now())) + 1000);
      }
      // Ten taps, 150 ms of page time apart, stay on one spot even when something else appears
      // there.
      for (let taps = 0; taps < 10; taps += 1) {
        await page.touchscreen.tap(...spot);
        await pass(page, 150);
      }
      await page.clock.resume();
      const isAsked = async () => (await pinField(page).count()) > 0;
      // Some payments ask for the PIN first and have no effect until then, so either outcome ends
      // the wait.
      await expect
        .poll(async () => effects() > 0 || (await isAsked()), { message: way.path })
        .toBe(true);
      if (await isAsked()) {
        // A way with a `store` is not a payment, so a PIN there means that a tap hit something
        // else.
        expect(way.store, `${way.path} asks for a payment, too`).toBeUndefined();
        await enterPin(page);
      }
      // 0 would mean that the action got lost among the taps, 2 that it was done twice.
      await expect.poll(effects, { message: way.path }).toBe(1);
    }
  });
}
