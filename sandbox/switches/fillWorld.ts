/*
 * Adds records in bulk: `fillWorld` takes kinds with amounts and calls the matching maker in
 * `crowds` once for each record, one kind after another. The makers share one crowd, whose
 * `issuers` list lets `tokens` use the merchants that `merchants` added earlier in the same
 * request. A kind is checked only when its turn comes, so a refusal leaves the kinds before it in
 * the world.
 */
import { type Fields, optionalText } from '../api/fields';
import { refuse } from '../http/refuse';
import { without } from '../views/without';
import type { World } from '../world/createWorld';
import { acceptFriendship } from '../world/friendships';
import { newAddress, newId } from '../world/ids';
import { accountByReference, addAccount } from '../world/people';
import { mediaUrl } from '../world/publicOrigin';
import type { Account, Merchant } from '../world/records';
import { directRoomOf, matrixUserOf } from '../world/rooms';
import { holdingOf } from '../world/wallets';
import { addRecord } from './newRecords';

const MINUTE_MS = 60_000;
/**
 * Tokens go round the issuers: 500 of them give the first 20 issuers seven each and the other 60
 * six.
 */
const ISSUERS = 80;
/**
 * Four types divide 80 evenly, so the tokens that one request gives an issuer all have the same
 * type.
 */
const TOKEN_TYPES = ['GIFT_CARD', 'STORED_VALUE', 'COUPON', 'TICKET'] as const;
const FIRST =
  'Ada Ben Chloé Dora Émile Fay Gus Hana Ivo Jun Kim Lea Max Noa Oli Pia Quin 王 李 张'.split(' ');
/**
 * 13 last names against 20 first names repeat a pair only after 260 people; `count` 20 gives 'Ada
 * Hale 21'.
 */
const LAST = 'Adler Brook Cruz Dean Ellis Frost Grant Hale Ito Jones Klein Lund Moss'.split(' ');
const SHOPS = 'Bakery Books Cafe Cinema Florist Gallery Garage Noodles Optics Pharmacy Tea'.split(
  ' ',
);

/** Turns over the names, so that they spread over the alphabet. */
const nameAt = (count: number, ends: string[]) =>
  `${FIRST[count % FIRST.length]} ${ends[count % ends.length]} ${count + 1}`;

/** How each kind of record is made; `count` runs from 0. */
type Crowd = { world: World; account: Account; friend: Account; issuers: Merchant[] };
const crowds: Record<string, (crowd: Crowd, count: number) => unknown> = {
  merchants: ({ world, issuers }, count) =>
    issuers.push(addRecord(world, 'merchants', { id: newId(), name: nameAt(count, SHOPS) })),

  /** Tokens of 80 merchants; the account holds some of each. */
  tokens({ world, account, issuers }, count) {
    // After 60 filled merchants, tokens 0 to 59 use those, 60 to 79 make one each, and token 80
    // returns to the first.
    const issuer = (issuers[count % ISSUERS] ??= addRecord(world, 'merchants', {
      id: newId(),
      name: nameAt(count, SHOPS),
    }));
    const { id } = addRecord(world, 'tokens', {
      id: newAddress(),
      merchantId: issuer.id,
      name: `${issuer.name} card ${count + 1}`,
      type: TOKEN_TYPES[count % TOKEN_TYPES.length],
    });
    // Runs from 100 to 9000 cents and starts over at `count` 90, so no holding is empty.
    holdingOf(world, account.wallet, id).cents = (1 + (count % 90)) * 100;
  },

  contacts({ world, account }, count) {
    // Taken from a new id because `count` starts at 0 in every request; nicknames may repeat,
    // handles shouldn't.
    const handle = `contact_${newId().slice(0, 8)}`;
    const nickname = nameAt(count, LAST);
    const person = addAccount(world, {
      handle,
      nickname,
      avatarUrl: mediaUrl(`avatar-${handle}.svg`),
    });
    // The new person asks, so that `account` is the one who can accept.
    const friendship = addRecord(world, 'friendships', {
      id: newId(),
      requesterId: person.id,
      addresseeId: account.id,
    });
    acceptFriendship(world, friendship, account);
  },

  /** In the room with the friend, from both of them. */
  messages({ world, account, friend }, count) {
    const roomId = directRoomOf(account.id, friend.id);
    const sender = matrixUserOf(count % 2 === 0 ? friend : account);
    world.rooms.postRoomMessage(roomId, sender, {
      msgtype: 'm.text',
      body: `Message ${count + 1}`,
    });
    // Marks the room read for the sender alone, so the last message stays new to the other side.
    world.rooms.homeserver.markAllRead(sender, roomId);
  },

  posts({ world, account, friend }, count) {
    const id = newId();
    const url = mediaUrl(`still-${id}-0-star.svg`);
    addRecord(world, 'posts', {
      id,
      userId: count % 2 === 0 ? account.id : friend.id,
      createdAt: world.clock.isoIn(-count * MINUTE_MS),
      text: `Post ${count + 1}`,
      images: count % 3 === 0 ? [url] : [],
    });
  },

  campaigns({ world }, count) {
    // All campaigns share the first token, so a world without any needs `tokens` filled before
    // them.
    const [token] = world.tokens.all();
    if (!token) refuse(400, 'Campaigns need a Token');
    const name = `Campaign ${count + 1}`;
    addRecord(world, 'campaigns', { id: newId(), tokenAddress: token!.id, name });
  },

  dropboxItems({ world, account }, count) {
    const [token] = world.tokens.all();
    if (!token) refuse(400, 'Dropbox items need a Token');
    const body = `Gift ${count + 1}`;
    // Each item is a minute older than the one before; `count` 0 is the newest.
    const createdAt = world.clock.isoIn(-count * MINUTE_MS);
    const names = { accountId: account.id, tokenAddress: token!.id };
    addRecord(world, 'dropboxRows', { id: newId(), ...names, body, createdAt });
  },
};

/**
 * Adds many records at once: `{ tokens: 500, contacts: 1000 }`. They belong to `account` (alice) and to
 * `friend` (bob).
 */
export function fillWorld(world: World, wish: Fields) {
  // Left in, these two would be refused as unknown kinds.
  const amounts = without(wish, 'account', 'friend');
  const find = (handle: string) =>
    accountByReference(world, handle) ?? refuse(404, `No such account: ${handle}`);
  const account = find(optionalText(wish, 'account') ?? 'alice');
  const friend = find(optionalText(wish, 'friend') ?? 'bob');
  const crowd = { world, account, friend, issuers: [] };
  for (const [kind, amount] of Object.entries(amounts)) {
    const add = crowds[kind] ?? refuse(400, `No such kind; there are ${Object.keys(crowds)}`);
    if (typeof amount !== 'number') refuse(400, `${kind} must be a number`);
    // Zero or less adds nothing, and 2.5 adds three.
    for (let count = 0; count < Number(amount); count += 1) add(crowd, count);
  }
}
