/*
 * Fills the rooms with talk, cards, gifts and past transfers, each dated back to its day. A room
 * is described as a list of Lines, which talk sorts and posts, while the helpers build the
 * contents. Accounts, merchants, tokens and operations must be in the world first: the lookups
 * don't check for a missing record, and moneyLines can only retell transfers that seedHistory has
 * made. Posting marks the room as read for the sender alone, so what others say afterwards stays
 * unread.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';

import { display } from '../world/amounts';
import { DAY_MS } from '../world/clock';
import type { World } from '../world/createWorld';
import { makeGift } from '../world/gifts';
import { idOf } from '../world/ids';
import type { Account, Operation } from '../world/records';
import {
  directRoomOf,
  groupRoomOf,
  matrixMerchantOf,
  matrixUserOf,
  merchantRoomOf,
  type MessageContent,
} from '../world/rooms';
import { merchantId } from './merchants';
import { daysAgo } from './past';
import { accountId } from './people';
import { longTalk } from './smallTalk';
import { tokenAddress } from './tokens';

/** Something said so many days ago; what it answers decides some messages. */
type Line = {
  /**
   * Fractions set the order and the distance within a day: 0.01 is about 14 minutes.
   */
  days: number;
  by: string;
  /**
   * A function gets the id of the message posted just before in this call of talk, or '' if it is
   * the first.
   */
  say: MessageContent | ((before: string) => MessageContent);
};

const words = (body: string): MessageContent => ({ msgtype: 'm.text', body });

function talk(world: World, roomId: string, lines: Line[]) {
  const { homeserver } = world.rooms;
  let before = '';
  // Oldest first, whatever the order of the list: moneyLines brings days of its own, and before
  // must hold the message that precedes this one in time. Sorting a copy leaves the caller's array
  // as it was.
  for (const { days, by, say } of [...lines].sort((a, b) => b.days - a.days)) {
    const content = typeof say === 'function' ? say(before) : say;
    daysAgo(world, days, () => {
      before = homeserver.postMessage({ roomId, sender: by, content });
      homeserver.markAllRead(by, roomId); // nobody answers what they haven't read
    });
  }
}

/**
 * The id comes last, because it is known only once talk has posted the message being answered.
 * Sender and quote are given by hand and have to fit the line directly before; a line put in
 * between would become the one that is answered.
 */
const answerTo =
  (sender: string, quote: string, body: string) =>
  (eventId: string): MessageContent => ({
    ...words(body),
    'm.relates_to': { 'm.in_reply_to': { event_id: eventId } },
    'com.tavrin.reply': { event_id: eventId, sender, body: quote },
  });

function picture(world: World): MessageContent {
  // The file is stored first, since the message carries its url. Only the size is measured; w and
  // h are fixed, so another picture needs its own numbers.
  const bytes = readFileSync(join(__dirname, '../pictures/lake.jpg'));
  const url = world.rooms.homeserver.storeFile({ type: 'image/jpeg', bytes });
  const info = { mimetype: 'image/jpeg', size: bytes.length, w: 800, h: 600 };
  return { msgtype: 'm.image', body: 'lake.jpg', url, info };
}

/** The cards that people can send each other. */
function cards(world: World, alice: Account): MessageContent[] {
  const books = world.merchants.get(merchantId('books'))!;
  const mia = world.accounts.get(accountId('mia'))!;
  const token = world.tokens.get(tokenAddress('cafeGift'))!;
  const named = { token_name: token.name, token_address: token.id };
  return [
    {
      msgtype: 'com.pexor.merchant_card',
      body: `[商户] ${books.name}`,
      merchant_id: books.id,
    },
    {
      msgtype: 'com.pexor.merchant_identity_card',
      body: `[商户名片] ${books.name}`,
      merchant_id: books.id,
      merchant_name: books.name,
      merchant_address: books.address,
      merchant_logo_url: books.logoUrl,
    },
    { msgtype: 'com.pexor.token_card', body: `[卡券] ${token.name}`, ...named },
    {
      msgtype: 'com.pexor.token_card',
      body: `I would like this Token: ${token.name}\n${token.id}\npexor://card-detail?address=${token.id}`,
      purpose: 'SUBSCRIPTION_REQUEST',
      sender_wallet_address: alice.wallet,
      ...named,
    },
    {
      msgtype: 'com.pexor.contact_card',
      body: `[名片] ${mia.nickname}`,
      user_id: mia.handle,
      nickname: mia.nickname,
      avatar_url: mia.avatarUrl,
    },
    words(`pexor://ledger?post=${idOf('post:guide')}`),
  ];
}

/** Alice's past transfers to Bob went through their room; every second one was a gift. */
function moneyLines(world: World, sender: Account, recipient: Account, roomId: string): Line[] {
  const transfers = world.operations.filter(
    ({ type, fromWallet, toWallet }) =>
      type === 'CHAT_TRANSFER' && fromWallet === sender.wallet && toWallet === recipient.wallet,
  );
  return transfers.map((operation, at) => {
    const isGift = at % 2 === 1;
    // The record takes the id of the operation, and moneyMessage puts the same id into
    // operation_id, so message, record and payment can be matched.
    world.directTransfers.put({
      id: operation.id,
      senderId: sender.id,
      recipientId: recipient.id,
      roomId,
      kind: isGift ? 'GIFT' : 'TRANSFER',
      ...(isGift
        ? { cardTheme: 'thanks', blessingMessage: 'For the ride home' }
        : { note: 'Lunch' }),
    });
    // Turns the date back into an age, so that the message lands at the moment of the payment: one
    // made 5.04 days ago gets 5.04.
    return {
      days: (world.clock.now() - Date.parse(operation.createdAt)) / DAY_MS,
      by: matrixUserOf(sender),
      say: moneyMessage(world, operation, isGift),
    };
  });
}

function moneyMessage(world: World, operation: Operation, isGift: boolean): MessageContent {
  const token = world.tokens.get(operation.tokenAddress)!;
  // This text is for people and depends on the type of the token; amount_cents below keeps the
  // plain number as a string, such as "1250".
  const amount = `${display(operation.cents, token.type)} ${token.symbol}`;
  return {
    msgtype: isGift ? 'com.pexor.card_gift' : 'com.pexor.transfer',
    body: `${isGift ? '[赠卡]' : '[转账]'} ${amount}`,
    operation_id: operation.id,
    token_symbol: token.symbol,
    amount_cents: String(operation.cents),
  };
}

export function seedConversations(world: World) {
  const person = (handle: string) => world.accounts.get(accountId(handle))!;
  // map gives an array whose length TypeScript doesn't know. The cast promises four entries, so
  // handles and names must stay in step.
  const [alice, bob, mia, sam] = ['alice', 'bob', 'mia', 'sam'].map(person) as [
    Account,
    Account,
    Account,
    Account,
  ];
  const [aliceId, bobId, miaId, samId] = [alice, bob, mia, sam].map(matrixUserOf) as [
    string,
    string,
    string,
    string,
  ];

  const withBob = directRoomOf(alice.id, bob.id);
  // The reply at 2 days answers the picture at 2.1 only because nothing else falls between them.
  // The six cards follow at 1.5, 1.4 and so on down to 1.0, before Bob's last line at 0.3.
  talk(world, withBob, [
    { days: 58.9, by: bobId, say: words('So this is where you keep your coffee cards.') },
    { days: 58.8, by: aliceId, say: words('All of them. Don’t tell anybody.') },
    ...moneyLines(world, alice, bob, withBob),
    { days: 2.1, by: bobId, say: picture(world) },
    {
      days: 2,
      by: aliceId,
      say: answerTo(bobId, 'lake.jpg', 'Is that the lake behind the station?'),
    },
    ...cards(world, alice).map((say, at) => ({ days: 1.5 - at / 10, by: aliceId, say })),
    { days: 0.3, by: bobId, say: words('Found something for you, have a look.') },
  ]);
  const toClaim = { senderId: bob.id, recipientId: alice.id, roomId: withBob };
  // Later than the line at 0.3 days in which Bob announces something.
  daysAgo(world, 0.2, () => {
    makeGift(world, {
      ...toClaim,
      id: idOf('gift:book'),
      kind: 'GIFT',
      tokenAddress: tokenAddress('bookGift'),
      cents: 1000,
      cardTheme: 'birthday',
      blessingMessage: 'Happy birthday! Read something silly.',
      recipientDisplayName: 'Alice',
    });
    // An espresso payment in the history is 250 cents, so 500 make the two coffees of the note.
    makeGift(world, {
      ...toClaim,
      id: idOf('gift:coffee'),
      kind: 'TRANSFER',
      tokenAddress: tokenAddress('espresso'),
      cents: 500,
      note: 'The two coffees that I owe you',
    });
  });

  // Mia has the even positions and Alice the odd ones, 0.7 days apart. Position 71 falls at 50 -
  // 49.7 = 0.3 days and 72 would lie in the future, so longTalk has room for 72 lines at most.
  talk(
    world,
    directRoomOf(alice.id, mia.id),
    longTalk.map((line, at) => ({
      days: 50 - at * 0.7,
      by: at % 2 === 0 ? miaId : aliceId,
      say: words(line),
    })),
  );

  talk(world, groupRoomOf(idOf('group:Sunday Brunch')), [
    { days: 20, by: miaId, say: words('The big table is ours at eleven.') },
    { days: 19.9, by: samId, say: words('I work until noon, save me a waffle.') },
    { days: 0.4, by: bobId, say: words('Same place this Sunday?') },
  ]);
  talk(world, groupRoomOf(idOf('group:Night Owls')), [
    { days: 1.1, by: bobId, say: words('Who is still up?') },
    { days: 1.09, by: samId, say: words('Me. The dishwasher and me.') },
    { days: 1.08, by: bobId, say: words('Noodles in ten minutes?') },
  ]);
  talk(world, directRoomOf(bob.id, sam.id), [
    { days: 4, by: samId, say: words('Can you feed my fish on Friday?') },
    { days: 3.9, by: bobId, say: words('Only if they promise not to jump again.') },
  ]);
  talk(world, groupRoomOf(idOf('group:Corner Cafe Regulars')), [
    {
      days: 3,
      by: matrixMerchantOf({ id: merchantId('cafe') }),
      say: words('The new beans are here. They taste of plums.'),
    },
    { days: 2.9, by: bobId, say: words('Keep a bag for me, please.') },
  ]);
  talk(world, merchantRoomOf(alice.id, merchantId('cafe')), [
    { days: 6, by: aliceId, say: words('Hello, do you have oat milk?') },
    {
      days: 5.9,
      by: matrixMerchantOf({ id: merchantId('cafe') }),
      say: words('We do, and almond too.'),
    },
  ]);
}
