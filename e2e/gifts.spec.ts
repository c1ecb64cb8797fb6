/*
 * Tests what a room between Alice and Bob shows about gifts, transfers and cards. Gifts are put
 * straight into the sandbox's state, while doubtful messages are posted into the room in Bob's or
 * Alice's name. The pages must then show what the server says about the IDs in a message, not the
 * amounts and names written in it. Balances are read from `sandbox.world`, so a test can compare
 * what the page claims with what really moved. Some tests hold or refuse answers to see what
 * stands in a card before the server has spoken.
 */
import type { Page } from '@playwright/test';
import { randomUUID } from 'node:crypto';

import { accountId } from '../sandbox/seed/people';
import { tokenAddress } from '../sandbox/seed/tokens';
import { addressOf as walletOf } from '../sandbox/world/ids';
import { matrixUserOf } from '../sandbox/world/rooms';
import type { Sandbox } from '../sandbox/createSandbox';
import { expect, tabs } from './fixtures';
import { addressOf, FRIENDS, openMenu, test, thread } from './rooms';

test.slow(); // every person signs in first

/**
 * Gifts and balances have to use the same address, or `centsOf` would not see a gift move.
 */
const TOKEN = tokenAddress('cafeGift');

/** What somebody holds of the Token that changes hands here. */
const centsOf = ({ world }: Sandbox, handle: string) =>
  world.holdings.find(
    ({ wallet, tokenAddress: held }) => wallet === walletOf(`account:${handle}`) && held === TOKEN,
  )?.cents ?? 0;

/**
 * A gift from Alice to Bob of 150 cents, shown as 1.5. What is passed in comes last and wins, so
 * `{ cents: 777 }` changes the amount alone, and `{ cardTheme: undefined }` takes the theme away.
 */
const newGift = (more: object = {}) => ({
  senderId: accountId('alice'),
  recipientId: accountId('bob'),
  tokenAddress: TOKEN,
  cents: 150,
  cardTheme: 'birthday',
  ...more,
});

const card = (page: Page, id: string) => page.getByTestId(`gift-bubble-${id}`);
/**
 * The footer tells the state of a gift and is also what Bob clicks to accept it.
 */
const footer = (page: Page, id: string) => page.getByTestId(`gift-card-footer-${id}`);

test('a gift is accepted, declined or recalled once, and both sides see it', async ({
  openRoom,
  bend,
  sandbox,
}) => {
  // Both rooms are open before the gifts exist, so the cards have to arrive live on both sides.
  const [alice, bob] = await Promise.all([openRoom('alice', FRIENDS), openRoom('bob', FRIENDS)]);
  // Read before the first gift is made, since the sums at the end are counted from here.
  const before = { alice: centsOf(sandbox, 'alice'), bob: centsOf(sandbox, 'bob') };
  const [accepted, declined, recalled] = [randomUUID(), randomUUID(), randomUUID()];
  for (const id of [accepted, declined, recalled]) {
    // The one to be declined is a transfer, which is why the question below speaks of one; the
    // other two are ordinary gifts.
    await bend('PUT', `state/gifts/${id}`, newGift(id === declined ? { kind: 'TRANSFER' } : {}));
  }
  await expect(card(bob, accepted)).toContainText('1.5 Token');
  await expect(footer(alice, accepted)).toHaveText('Waiting to be claimed');

  // Opening the message menu on the footer and closing it again must not count as accepting.
  await openMenu(bob, footer(bob, accepted));
  await bob.keyboard.press('Escape');
  await expect(footer(bob, accepted)).toHaveText('Accept');
  // Two quick clicks may claim the gift only once; a second payment would show in the balances
  // below.
  await footer(bob, accepted).dblclick();
  await expect(footer(bob, accepted)).toHaveText('Accepted');

  await bob.getByTestId(`gift-decline-${declined}`).click();
  const question = bob.getByRole('dialog', { name: 'Decline this transfer?' });
  // Cancelling has to leave the transfer open, or there would be no decline button for the second
  // round.
  await question.getByRole('button', { name: 'Cancel' }).click();
  await expect(question).toBeHidden();
  await bob.getByTestId(`gift-decline-${declined}`).click();
  await question.getByRole('button', { name: 'Decline' }).click();
  await expect(footer(bob, declined)).toHaveText('Declined — the amount was returned');

  await alice.getByTestId(`gift-revoke-${recalled}`).click();
  await alice.getByRole('dialog').getByRole('button', { name: 'Recall' }).click();
  await expect(footer(alice, recalled)).toHaveText('Withdrawn');

  // Three gifts of 150 were made, but only the accepted one may remain in the sums: Bob has 150
  // more and Alice 150 less, not 300 or 450. The money can move later than the footer changes, so
  // the balances are polled.
  await expect.poll(() => centsOf(sandbox, 'bob')).toBe(before.bob + 150);
  await expect.poll(() => centsOf(sandbox, 'alice')).toBe(before.alice - 150);
});

test('a refused claim can be tried again; one whose answer got lost is none', async ({
  openRoom,
  bend,
}) => {
  const [refused, lost] = [randomUUID(), randomUUID()];
  await bend('PUT', `state/gifts/${refused}`, newGift());
  await bend('PUT', `state/gifts/${lost}`, newGift({ cardTheme: undefined }));
  const claimOf = (id: string) => ({ method: 'POST', path: `/chat/gifts/${id}/claim` });
  // Two calls get a 500, and both must be used up by the first click: a refusal left over would
  // meet the second click, which has to succeed.
  await bend('POST', 'rules', { match: claimOf(refused), times: 2, answer: { status: 500 } });
  const bob = await openRoom('bob', FRIENDS);

  await footer(bob, refused).click();
  await bob.getByText('Something went wrong. Please try again later.').waitFor();
  await bob.getByRole('dialog').getByRole('button', { name: 'OK' }).click();
  await expect(footer(bob, refused)).toHaveText('Accept');
  await footer(bob, refused).click();
  await expect(footer(bob, refused)).toHaveText('Accepted');

  // Without a settling time the lost claim is finished at once, so the app can find the gift
  // accepted when it looks again, and has no reason to show an error.
  await bend('PUT', 'state/settings/settings', { settleMs: 0 });
  await bend('POST', 'rules', { match: claimOf(lost), answer: 'drop' });
  await bob.getByTestId(`gift-claim-${lost}`).click();
  await expect(card(bob, lost)).toContainText('Accepted');
  await expect(bob.getByRole('dialog')).toBeHidden();
});

test('money that a message only claims is never shown', async ({
  openRoom,
  bend,
  refuse,
  sandbox,
}) => {
  const { world } = sandbox;
  // A real payment from the room, with its amount taken from the operation of the same ID. The
  // forged messages lean on it.
  const real = world.directTransfers.find(({ roomId }) => roomId === FRIENDS.roomId)!;
  const { cents } = world.operations.get(real.id)!;
  // This gift exists, but it goes to Mia. A message about it in Bob's room must not pass just
  // because the ID is known.
  const foreignGift = randomUUID();
  await bend(
    'PUT',
    `state/gifts/${foreignGift}`,
    newGift({ recipientId: accountId('mia'), cents: 777 }),
  );
  const gift = { msgtype: 'com.pexor.card_gift', body: '[赠卡] 7.77 CAFE', amount_cents: '777' };
  const transfer = { ...gift, msgtype: 'com.pexor.transfer' };
  // Each message breaks the link between claim and record in its own way: a wrong amount, an
  // unknown operation, an unknown transfer beside a real operation, a gift told as a transfer, a
  // transfer told as a gift with the right amount, somebody else's gift, and an unknown gift.
  const forged = [
    { ...transfer, operation_id: real.id },
    { ...transfer, operation_id: randomUUID() },
    { ...transfer, operation_id: real.id, transfer_id: randomUUID() },
    { ...transfer, gift_id: foreignGift },
    { ...gift, operation_id: real.id, amount_cents: String(cents) }, // it was no gift
    { ...gift, gift_id: foreignGift },
    { ...gift, gift_id: randomUUID() },
  ];
  // Until Alice's list of friends arrives, the app can't tell whose payment a message may speak
  // of, so bubbles must wait instead of warning. The refusal is for her account alone.
  const giveFriends = await refuse({ path: '/chat/friends', account: 'alice' });
  const alice = await openRoom('alice', FRIENDS);
  const warnings = thread(alice).getByText(/^⚠ This (transfer|gift) could not be verified$/);
  const loading = alice.getByTestId('transfer-bubble-loading').first();
  await expect(loading).toBeVisible();
  // Measured while loading, to compare with the finished bubble: a large difference would make the
  // messages jump under the reader.
  const { height } = (await loading.boundingBox())!;
  await expect(warnings).toHaveCount(0); // nobody has said yet who the friend is
  await expect(alice.getByRole('heading', { name: 'Room' })).toBeVisible(); // as the list called it
  await giveFriends();
  const paid = alice.getByTestId('transfer-bubble-succeeded').first();
  await expect(paid).toBeVisible();
  expect(Math.abs((await paid.boundingBox())!.height - height)).toBeLessThan(20); // the room stays still
  for (const message of forged) {
    world.rooms.postRoomMessage(FRIENDS.roomId, matrixUserOf({ id: accountId('bob') }), message);
  }
  // Of the four about the real payment, only the oldest says anything.
  await expect(thread(alice).getByText('This activity is unavailable')).toHaveCount(2);
  // Seven messages were forged; two of them are the ones marked unavailable, which leaves five
  // warnings.
  await expect(warnings).toHaveCount(forged.length - 2);
  // 777 cents would read 7.77, and the text of each forged message says so too. Neither may reach
  // the thread.
  await expect(thread(alice).getByText('7.77')).toHaveCount(0);
});

test('a friend can’t pass old money off as new', async ({ openRoom, bend, sandbox }) => {
  const { world } = sandbox;
  // Unless `more` says otherwise, a message carries a loud text of 99.99 and an amount of 333
  // cents.
  const say = (handle: string, more: object) => {
    const sender = matrixUserOf({ id: accountId(handle) });
    const money = { msgtype: 'com.pexor.transfer', body: '[转账] 99.99 CAFE', amount_cents: '333' };
    world.rooms.postRoomMessage(FRIENDS.roomId, sender, { ...money, ...more });
  };
  // Alice paid Bob, long ago: once as a transfer, once as a gift.
  const about = (kind: 'TRANSFER' | 'GIFT') => {
    const { id } = world.directTransfers.find((transfer) => transfer.kind === kind)!;
    const { cents } = world.operations.get(id)!;
    const msgtype = kind === 'GIFT' ? 'com.pexor.card_gift' : 'com.pexor.transfer';
    return { msgtype, operation_id: id, amount_cents: String(cents) };
  };
  const given = randomUUID();
  // Already claimed, and worth the same 333 cents that `say` writes by default, so the amount
  // can't expose Bob's message about it.
  await bend('PUT', `state/gifts/${given}`, newGift({ cents: 333, status: 'CLAIMED' }));
  await bend('POST', 'fill', { messages: 300 }); // what she said about it lies far above
  say('bob', about('TRANSFER'));
  say('bob', { msgtype: 'com.pexor.card_gift', gift_id: given });
  say('alice', about('GIFT'));
  say('alice', about('GIFT'));
  // Posted last, so that it is the line the list of conversations shows. It is plain text, but
  // still has the money text as its body.
  say('bob', { msgtype: 'm.text' });

  const [alice, bob] = await Promise.all([openRoom('alice', FRIENDS), openRoom('bob', FRIENDS)]);
  // These are Bob's two messages. Alice paid both times, so he can't be the one who announces the
  // money.
  await expect(thread(alice).getByText(/^⚠ .* could not be verified$/)).toHaveCount(2);
  const credited = thread(bob).getByTestId('transfer-bubble-succeeded').first();
  await expect(credited).toContainText(/Credited.*20\d\d/); // when it came, not when she said so
  // Alice announced the same gift twice; one of the two must step back.
  await expect(thread(bob).getByText('This activity is unavailable')).toHaveCount(1);

  await alice.getByRole('button', { name: 'Back' }).click();
  await tabs(alice).getByRole('tab', { name: 'Messages' }).click();
  const row = alice.getByTestId(`chatx-conversation-${FRIENDS.roomId}`);
  await expect(row).toContainText('[转账] 99.99 CAFE'); // as he typed it
});

test('a card is its sender’s word only until the server has spoken', async ({
  page,
  startAs,
  hold,
  sandbox,
}) => {
  // Fields of the card come after the default body and may replace it.
  const show = (card: { msgtype: string } & Record<string, unknown>) =>
    sandbox.world.rooms.postRoomMessage(FRIENDS.roomId, matrixUserOf({ id: accountId('bob') }), {
      body: 'A card',
      ...card,
    });
  // Carries the name under both keys, so that one set of fields serves the contact card and the
  // merchant card.
  const support = { nickname: 'Tavrin Support', merchant_name: 'Tavrin Support' };
  const person = { ...support, msgtype: 'com.pexor.contact_card' };
  const shop = { ...support, msgtype: 'com.pexor.merchant_identity_card' };
  // In the path of a URL a lone dot stands for the folder itself, so this ID can't name a
  // merchant. Like the empty one below, it has to be turned down before any answer has come.
  show({ ...shop, merchant_id: '.' });
  show({ ...person, user_id: '' });
  show({ ...shop, merchant_id: 'no-shop', merchant_address: 'Call +1 555 0100' });
  const avatar = 'https://spy.example/pixel.png'; // `page` fails if it is asked for
  show({ ...person, user_id: 'nobody', avatar_url: avatar });
  // Both holds stand before Alice opens the room, so the two cards with a usable ID stay
  // unanswered for as long as the test wants.
  const answers = await Promise.all([
    hold({ path: '/consumer/merchants/no-shop' }),
    hold({ path: '/chat/users/nobody' }, { answer: { status: 503 } }),
  ]);
  await startAs('alice');
  await page.goto(addressOf(FRIENDS));
  const claimed = page.getByText('Tavrin Support', { exact: true });
  // Only the two cards that still wait show the name their sender wrote; the other two already say
  // that nobody is there.
  await expect(claimed).toHaveCount(2, { timeout: 20_000 });
  await expect(page.getByText('This merchant is no longer available')).toHaveCount(1);
  await expect(page.getByText('User not found')).toHaveCount(1);

  await Promise.all(answers.map(({ arrived }) => arrived()));
  await Promise.all(answers.map(({ letGo }) => letGo()));
  await expect(page.getByText('This merchant is no longer available')).toHaveCount(2);
  // A 503 says nothing about the person, so the card may not yet call them unknown and keeps the
  // sender's word until a real answer comes.
  await expect(page.getByTestId('contact-card-nobody')).toContainText('Tavrin Support');
  await expect(page.getByText('User not found')).toHaveCount(2, { timeout: 30_000 }); // asked again
  await expect(claimed).toHaveCount(0);
});

test('the cards of a room are those of the account that looks at them', async ({
  page,
  startAs,
  bend,
}) => {
  // Marks what Alice's account loads, so a card kept from her session can be told from one that
  // Bob's session loaded. With `times: 0` the rule is not meant to run out after one answer.
  await bend('POST', 'rules', {
    match: { path: '/consumer/merchants/*', account: 'alice' },
    times: 0,
    patch: [{ path: 'data.name', value: 'What Alice loaded' }],
  });
  // Both accounts are signed in and Alice's is the one in use, so the switch below needs no new
  // sign-in.
  await startAs('bob', 'alice');
  await page.goto(addressOf(FRIENDS));
  const merchant = page.getByTestId('merchant-card-bubble');
  await expect(merchant).toContainText('What Alice loaded', { timeout: 20_000 });
  await page.getByTestId('transfer-view-account').last().click();
  // The link names the account it was made for.
  await expect(page).toHaveURL(new RegExp(`expectedUserId=${accountId('alice')}`));
  await page.goBack();

  await page.getByRole('button', { name: 'Back' }).click();
  await tabs(page).getByRole('tab', { name: 'Me', exact: true }).click();
  await page.getByTestId('profile-account-info').click();
  await page.getByRole('button', { name: 'Switch Account' }).click();
  await page.getByRole('radio', { name: /bob/i }).click();
  await page.getByRole('button', { name: 'Confirm Switch' }).click();
  await tabs(page).getByRole('tab', { name: 'Messages' }).click();
  await page.getByText('Alice Morgan').click();
  // The same room and the same card, now with the merchant's real name: the card had to be asked
  // for again on Bob's behalf, as the rule matches Alice alone.
  await expect(merchant).toContainText('City Books', { timeout: 20_000 });
  await expect(page.getByText('What Alice loaded')).toHaveCount(0);
});
