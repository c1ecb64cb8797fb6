/*
 * Plays a stretch of payments from the oldest to the newest, each on a clock turned back to its
 * day. Two lists of movements are gone through again and again; happened ends what is over, makes
 * the operation and settles it. The tokens must be seeded before, since move looks them up without
 * a check.
 */
import type { World } from '../world/createWorld';
import { endWhatIsOver } from '../world/endings';
import { addressOf } from '../world/ids';
import type { FlowType } from '../world/flows';
import { moveValue, settle } from '../world/moveValue';
import { daysAgo, inDays } from './past';
import { tokenAddress } from './tokens';

type Movement = {
  type: FlowType;
  token: string;
  cents: number;
  /** "account:alice", "merchant:cafe", "sub-wallet:cafe". */
  from?: string;
  to: string;
};

const alice = 'account:alice';
const bob = 'account:bob';
const carol = 'account:carol';
const cafe = 'merchant:cafe';
const books = 'merchant:books';

// Alice's life with her Tokens, over and over; the others keep it company.
const habits: Movement[] = [
  { type: 'ORDER_PAYMENT', token: 'espresso', cents: 250, from: alice, to: cafe },
  { type: 'TOKEN_TRANSFER', token: 'espresso', cents: 1000, from: bob, to: alice },
  { type: 'PAYMENT_SESSION', token: 'cafeGift', cents: 840, from: alice, to: 'sub-wallet:cafe' },
  { type: 'TOKEN_DISTRIBUTION', token: 'bookGift', cents: 1000, from: books, to: alice },
  { type: 'CHAT_TRANSFER', token: 'cafeGift', cents: 1250, from: alice, to: bob },
  { type: 'INTEREST', token: 'cafeGift', cents: 25, to: alice },
  { type: 'ORDER_PAYMENT', token: 'bookGift', cents: 1000, from: alice, to: books },
  { type: 'TOKEN_DISCOUNT_PURCHASE', token: 'cafeGift', cents: 2000, to: alice },
  { type: 'TOKEN_TRANSFER', token: 'greeting', cents: 100, from: carol, to: alice },
  { type: 'ORDER_PAYMENT', token: 'espresso', cents: 500, from: alice, to: cafe },
  { type: 'AIRDROP_CLAIM', token: 'topping', cents: 100, from: 'merchant:noodles', to: alice },
  { type: 'CHAT_GIFT_RETURN', token: 'bookGift', cents: 1000, to: alice },
];

const ofOthers: Movement[] = [
  { type: 'AIRDROP_CLAIM', token: 'topping', cents: 100, from: 'merchant:noodles', to: bob },
  { type: 'ORDER_PAYMENT', token: 'cafeGift', cents: 620, from: bob, to: cafe },
  { type: 'TOKEN_DISTRIBUTION', token: 'cafeGift', cents: 1500, from: cafe, to: carol },
  { type: 'AIRDROP_CLAIM', token: 'greeting', cents: 100, from: 'merchant:flowers', to: carol },
  { type: 'TOKEN_DISTRIBUTION', token: 'cafeGift', cents: 1500, from: cafe, to: bob },
];

const ALICES_MOVEMENTS = 43;
const DAYS = 60;
const UNREAD_DAYS = 8;

/**
 * Turns the short names into a token record and addresses. Without a from, as for INTEREST, the
 * sender stays undefined. Nothing is settled here: that is up to the caller.
 */
function move(world: World, { type, token, cents, from, to }: Movement) {
  return moveValue(world, {
    type,
    token: world.tokens.get(tokenAddress(token))!,
    cents,
    from: from && addressOf(from),
    to: addressOf(to),
  });
}

function happened(world: World, movement: Movement, days: number) {
  daysAgo(world, days, () => {
    // What has run out by that day must end before the payment is made, on the same clock.
    endWhatIsOver(world);
    settle(world, move(world, movement), 'SUCCEEDED');
  });
}

/** People have read what they were told before the last days. */
function readOldNotices(world: World) {
  const unreadSince = inDays(world, -UNREAD_DAYS);
  for (const notice of [...world.notices.all(), ...world.staffNotices.all()]) {
    // Both dates are ISO text of the same form, so comparing the strings compares the times.
    if (notice.createdAt < unreadSince) notice.readAt = notice.createdAt;
  }
}

/** Sixty days of payments, with one that failed and one that is still on its way. */
export function seedHistory(world: World) {
  for (let count = 0; count < ALICES_MOVEMENTS; count += 1) {
    // Whole days and a few hours: nobody buys coffee at three in the morning.
    const day = Math.round(DAYS - (count * (DAYS - 1)) / ALICES_MOVEMENTS);
    // Count 0 gives day 60 and count 42 day 2; count 1 gives round(58.63) = 59 plus 3 × 0.04, so
    // 59.12. Steps of 59 / 43, about 1.37 days, outweigh the largest addition of 0.24, which keeps
    // the payments in order of time.
    happened(world, habits[count % habits.length]!, day + ((count * 3) % 7) * 0.04);
    // Happens 15 times, a little after Alice's own movement; count / 3 runs from 0 to 14 and so
    // goes through the five entries three times.
    if (count % 3 === 0) happened(world, ofOthers[(count / 3) % ofOthers.length]!, day - 0.05);
  }
  readOldNotices(world);
  daysAgo(world, 2.2, () => {
    const failed = move(world, { ...habits[1]!, from: alice, to: carol });
    settle(world, failed, 'FAILED', 'The network refused the transfer');
  });
  // Left unsettled on purpose, so it stays pending; 0.01 days are about 14 minutes.
  daysAgo(world, 0.01, () => move(world, { ...habits[1]!, from: alice, to: bob }));
}
