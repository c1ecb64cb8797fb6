/*
 * Puts the Tokens into the world and then deals out balances to shops, people and tills. A balance
 * is set by asking holdingOf for the record of a wallet and a Token and writing the amount on it.
 * Wallets are named by strings such as `account:alice`, which have to be the same as in the seeds
 * for people and shops. Amounts are in cents, and expiry and unlock times in seconds, unlike the
 * ISO dates elsewhere.
 */
import type { TokenType } from '@tavrin/shared-domain';

import type { World } from '../world/createWorld';
import { addressOf, idOf } from '../world/ids';
import { mediaUrl } from '../world/publicOrigin';
import type { Token } from '../world/records';
import { holdingOf } from '../world/wallets';
import { merchantId } from './merchants';

/**
 * For the expiry and unlock times, which count in seconds.
 */
const DAY_SECONDS = 24 * 60 * 60;

/**
 * A Token in short form. The fields that Token doesn't have are taken out again in seedTokens; the
 * others replace its defaults.
 */
type Given = {
  /**
   * Short name of the shop that issues it. It leads to the merchant id and to the wallet that gets
   * the stock.
   */
  shop: string;
  /**
   * Part of the picture file names.
   */
  mark: string;
  name: string;
  symbol: string;
  type: TokenType;
} & Partial<Omit<Token, 'type'>> & {
    /**
     * May be negative: `festival` ran out 12 days ago. Left out, the Token has no expiry.
     */
    expiresInDays?: number;
    /**
     * Days until it can be used; `dayPass` opens tomorrow.
     */
    unlocksInDays?: number;
    /**
     * How many content images to make, numbered from 0; none if left out.
     */
    pictures?: number;
  };

/** The Tokens by short name; between them they have every rule that a Token can have. */
const tokens: Record<string, Given> = {
  espresso: {
    shop: 'cafe',
    mark: 'cup',
    name: 'Espresso Card',
    symbol: 'ESP',
    type: 'STORED_VALUE',
    description: 'Good for any drink at the counter. Each cup takes 2.50.',
    usagePriceCents: 250,
  },
  cafeGift: {
    shop: 'cafe',
    mark: 'gift',
    name: 'Corner Cafe Gift Card',
    symbol: 'CAFE',
    type: 'GIFT_CARD',
    description: 'Breakfast, lunch or a slice of cake: whatever you like, whenever you like.',
    showDescription: true,
    interestEnabled: true,
    annualRateBps: 350,
    pictures: 3,
    discountPeriods: [
      { lockDays: 30, discountPercent: 3 },
      { lockDays: 90, discountPercent: 6 },
      { lockDays: 180, discountPercent: 10 },
    ],
  },
  bookGift: {
    shop: 'books',
    mark: 'book',
    name: 'Reader Gift Card',
    symbol: 'READ',
    type: 'GIFT_CARD',
    description: 'Paper and audio books. Redeemed in whole cards of 10.',
    faceValueCents: 1000,
    pictures: 1,
  },
  topping: {
    shop: 'noodles',
    mark: 'noodles',
    name: 'Free Topping',
    symbol: 'TOP',
    type: 'COUPON',
    description: 'One extra topping with any large bowl.',
    expiresInDays: 20,
  },
  ramen: {
    shop: 'noodles',
    mark: 'noodles',
    name: 'Ramen Card',
    symbol: 'RAMEN',
    type: 'STORED_VALUE',
    description: 'Ten bowls, paid ahead. The eleventh is on the house.',
    pictures: 2,
  },
  greeting: {
    shop: 'flowers',
    mark: 'flower',
    name: 'Spring Greeting',
    symbol: 'SPRING',
    type: 'GREETING',
    description: 'A small bunch of the flowers of the week.',
    pictures: 10,
  },
  member: {
    shop: 'gym',
    mark: 'heart',
    name: 'Pulse Membership',
    symbol: 'PULSE',
    type: 'MEMBERSHIP',
    description: 'Weights, classes and sauna. Made out to one person.',
    transferable: false,
  },
  dayPass: {
    shop: 'gym',
    mark: 'dumbbell',
    name: 'Summer Day Pass',
    symbol: 'DAY',
    type: 'TICKET',
    description: 'One whole day at the gym, from tomorrow on.',
    unlocksInDays: 1,
  },
  premiere: {
    shop: 'cinema',
    mark: 'ticket',
    name: 'Friday Premiere',
    symbol: 'FRI',
    type: 'TICKET',
    description: 'One seat at the Friday premiere, popcorn included.',
    expiresInDays: 9,
    pictures: 2,
  },
  festival: {
    shop: 'cinema',
    mark: 'star',
    name: 'Winter Festival',
    symbol: 'FEST',
    type: 'TICKET',
    description: 'Three evenings of short films.',
    expiresInDays: -12,
  },
  cinemaGift: {
    shop: 'cinema',
    mark: 'film',
    name: 'Lumen Gift Card',
    symbol: 'LUMEN',
    type: 'GIFT_CARD',
    description: 'For tickets and for the bar.',
  },
  trim: {
    shop: 'hair',
    mark: 'scissors',
    name: 'Trim Voucher',
    symbol: 'TRIM',
    type: 'COUPON',
    description: 'A thank-you to collect. It cannot be redeemed yet.',
    redeemable: false,
  },
  bread: {
    shop: 'bakery',
    mark: 'moon',
    name: 'Bread Account',
    symbol: 'BREAD',
    type: 'STORED_VALUE',
    description: 'The bakery is closed for the season.',
  },
  sauna: {
    shop: 'gym', // without a logo, too
    mark: 'heart',
    name: 'Sauna Card',
    symbol: 'SAUNA',
    type: 'STORED_VALUE',
    description: 'An hour of warmth. This card has no picture.',
    imageUrl: '',
  },
};

/**
 * Depends on the short name alone, so offers, tickets and posts can name a Token without a lookup.
 */
export const tokenAddress = (name: string) => addressOf(`token:${name}`);

/** What people hold, in cents. */
const holdings: Record<string, Record<string, number>> = {
  alice: {
    espresso: 4250,
    cafeGift: 12875,
    bookGift: 6000,
    topping: 300,
    greeting: 200,
    member: 100,
    dayPass: 200,
    premiere: 200,
    cinemaGift: 3600,
    festival: 100,
    trim: 100,
    bread: 1800,
    sauna: 2400,
  },
  bob: {
    ramen: 9000,
    espresso: 6000,
    cafeGift: 1000,
    bookGift: 3000,
    topping: 100,
    cinemaGift: 2500,
  },
  carol: { cafeGift: 5000, greeting: 400 },
  erin: { cinemaGift: 4000 },
  mia: { cinemaGift: 1500 },
  sam: { bookGift: 2000, topping: 200 },
};

export function seedTokens(world: World) {
  // The clock counts in milliseconds; this is cut down to whole seconds.
  const now = Math.floor(world.clock.now() / 1000);
  // Not the `inDays` of the other seeds, which gives a date as text. Undefined stays undefined, so
  // no limit is set by accident; the 20 days of `topping` become now + 1,728,000 seconds.
  const inDays = (days: number | undefined) =>
    days === undefined ? undefined : now + days * DAY_SECONDS;

  // The outer `entries()` adds the position, which decides how old a Token is.
  for (const [at, [name, given]] of Object.entries(tokens).entries()) {
    const { shop, mark, expiresInDays, unlocksInDays, pictures = 0, ...token } = given;
    const id = tokenAddress(name);
    // `espresso`, at position 0, is 90 days old, and each one after it a day younger, so a new
    // entry in the middle shifts the dates of those behind it. File names are in lower case:
    // `cafeGift` gives token-cafegift-gift.svg. `token` is spread last, which lets the empty
    // `imageUrl` of `sauna` stand. The supply is written with the cents set off, 1,000,000.00.
    world.tokens.put({
      id,
      recordId: idOf(`token:${name}`),
      logicalTokenId: idOf(`logical-token:${name}`),
      merchantId: merchantId(shop),
      description: '',
      imageUrl: mediaUrl(`token-${name.toLowerCase()}-${mark}.svg`),
      contentImages: Array.from({ length: pictures }, (_, number) => ({
        id: idOf(`picture:${name}:${number}`),
        url: mediaUrl(`still-${name.toLowerCase()}-${number}-${mark}.svg`),
        sortOrder: number,
      })),
      totalSupplyCents: 1_000_000_00,
      transferable: true,
      redeemable: true,
      expiryTime: inDays(expiresInDays),
      unlockTime: inDays(unlocksInDays),
      interestEnabled: false,
      discountPeriods: [],
      createdAt: world.clock.isoIn((at - 90) * DAY_SECONDS * 1000),
      ...token,
    });
    // The shop's own wallet starts with 900,000.00 of each of its Tokens.
    holdingOf(world, addressOf(`merchant:${shop}`), id).cents = 900_000_00;
  }
  for (const [handle, amounts] of Object.entries(holdings)) {
    for (const [name, cents] of Object.entries(amounts)) {
      // Sets the balance and doesn't add to it. Alice's 4250 on the Espresso Card is 42.50, or 17
      // cups at 2.50.
      holdingOf(world, addressOf(`account:${handle}`), tokenAddress(name)).cents = cents;
    }
  }
  // Kept beside the balance, not in it: 3.75 on top of 128.75. `cafeGift` is the one Token with
  // `interestEnabled`.
  holdingOf(world, addressOf('account:alice'), tokenAddress('cafeGift')).interestCents = 375;
  // Here a till has the same name as its shop, so one word serves for both the wallet and the
  // comparison below.
  for (const till of ['cafe', 'books']) {
    for (const [name, { shop }] of Object.entries(tokens)) {
      // A till holds only Tokens of its own shop, 500.00 of each: `espresso` and `cafeGift` at the
      // cafe, `bookGift` at the books shop.
      if (shop !== till) continue;
      holdingOf(world, addressOf(`sub-wallet:${till}`), tokenAddress(name)).cents = 500_00;
    }
  }
}
