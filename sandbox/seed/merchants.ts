/*
 * Puts the shops into the world, then the people who work there and their tills. A shop lists what
 * is special about it, and seedMerchants adds defaults that fit Toronto. Its short name is the
 * root of its id, wallet and picture addresses, which is how other seeds reach it without a
 * lookup.
 */
import type { OpeningHour } from '@/services/api/types';

import type { World } from '../world/createWorld';
import { addressOf, idOf } from '../world/ids';
import { mediaUrl } from '../world/publicOrigin';
import type { Merchant } from '../world/records';
import { accountId } from './people';

/**
 * Starts on Monday, so that `slice(0, 5)` gives the working days.
 */
const DAYS = ['monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday', 'sunday'];

/**
 * Nothing is checked or sorted here: `to` may be earlier than `from`, as with 17:00 to 03:00 at
 * the noodle shop, and a day may have two entries, as Saturday has at the cafe.
 */
const open = (day: string, from: string, to: string): OpeningHour => ({
  day,
  open: from,
  close: to,
  closed: false,
});
/**
 * A closed day still has an entry; `closed` marks it, and the times stay empty.
 */
const closed = (day: string): OpeningHour => ({ day, open: '', close: '', closed: true });

/**
 * `mark` is no field of Merchant. It goes into the file names of the logo and the cover.
 */
type Shop = Pick<Merchant, 'name' | 'businessType' | 'street'> &
  Partial<Merchant> & { mark: string };

/** The shops by short name; between them they have every form of opening hours. */
const shops: Record<string, Shop> = {
  cafe: {
    name: 'Corner Cafe',
    mark: 'cup',
    businessType: 'food_cafe',
    street: '12 King Street West',
    businessHours: [
      ...DAYS.slice(0, 5).map((day) => open(day, '07:30', '18:00')),
      open('saturday', '09:00', '12:00'),
      open('saturday', '13:00', '17:00'),
      closed('sunday'),
    ],
    website: 'https://cafe.example',
    contactPhone: '+1 416 555 0112',
    tier: 'GOLD',
  },
  books: {
    name: 'City Books',
    mark: 'book',
    businessType: 'retail_brand',
    street: '240 Queen Street West',
    businessHours: Object.fromEntries(DAYS.map((day) => [day, [open(day, '10:00', '20:00')]])),
    website: 'https://books.example',
  },
  noodles: {
    name: 'Night Owl Noodles',
    mark: 'noodles',
    businessType: 'food_chain',
    street: '88 Main Street',
    city: 'Vancouver',
    province: 'British Columbia',
    postalCode: 'V5T 3A1',
    timeZone: 'America/Vancouver',
    businessHours: DAYS.map((day) => open(day, '17:00', '03:00')),
    contactPhone: '+1 604 555 0188',
  },
  flowers: {
    name: 'Green Thumb Flowers',
    mark: 'flower',
    businessType: 'retail_self',
    street: '5 Market Lane',
    city: 'Ottawa',
    postalCode: 'K1N 7A2',
    tier: 'NEW',
  },
  gym: {
    name: 'Pulse Gym',
    mark: 'dumbbell',
    businessType: 'leisure_sports',
    street: '301 Front Street',
    logoUrl: '',
    businessHours: DAYS.map((day) => open(day.slice(0, 3), '06:00', '23:00')),
  },
  cinema: {
    name: 'Lumen Cinema',
    mark: 'film',
    businessType: 'leisure_cinema',
    street: '17 Harbour Square',
    city: 'New York',
    province: 'New York',
    postalCode: '10004',
    countryCode: 'US',
    timeZone: 'America/New_York',
    businessHours: DAYS.map((day) => open(day, '12:00', '00:30')),
  },
  hair: {
    name: 'Clip & Co',
    mark: 'scissors',
    businessType: 'service_beauty',
    street: '9 Dundas Street',
    messageEntryVisible: false,
  },
  bakery: {
    name: 'Old Mill Bakery',
    mark: 'moon',
    businessType: 'food_bakery',
    street: '1 Mill Road',
    active: false,
  },
};

/**
 * Works from the name alone and doesn't look into `shops`, so a misspelt name isn't noticed here.
 */
export const merchantId = (shop: string) => idOf(`merchant:${shop}`);

function seedStaff(world: World) {
  const all = { canRedeem: true, canDistribute: true, canViewInventory: true };
  // Puts in a sub-wallet and hands back its id for the staff record. seedTokens fills the wallets
  // `sub-wallet:cafe` and `sub-wallet:books`, so the names used here have to stay the same as
  // there.
  const till = (name: string, shop: string, label: string) =>
    world.subWallets.put({
      id: idOf(`sub-wallet:${name}`),
      merchantId: merchantId(shop),
      label,
      wallet: addressOf(`sub-wallet:${name}`),
    }).id;
  const staff = (handle: string, shop: string) => ({
    id: idOf(`staff:${handle}:${shop}`),
    accountId: accountId(handle),
    merchantId: merchantId(shop),
  });
  // The MASTER has every capability and no sub-wallet.
  world.staff.put({ ...staff('mia', 'cafe'), role: 'MASTER', capabilities: all });
  // Both STAFF records have a till and lack one capability: Mia can't redeem at the books shop,
  // Sam can't distribute at the cafe. The `false` has to follow `...all`, or it would be
  // overwritten.
  world.staff.put({
    ...staff('mia', 'books'),
    role: 'STAFF',
    subWalletId: till('books', 'books', 'Second floor'),
    capabilities: { ...all, canRedeem: false },
  });
  world.staff.put({
    ...staff('sam', 'cafe'),
    role: 'STAFF',
    subWalletId: till('cafe', 'cafe', 'Terrace till'),
    capabilities: { ...all, canDistribute: false },
  });
}

export function seedMerchants(world: World) {
  for (const [shop, { mark, ...given }] of Object.entries(shops)) {
    // Read with defaults for the address line, but left in `given`. The flower shop names just its
    // city and becomes "5 Market Lane, Ottawa, Ontario".
    const { street, city = 'Toronto', province = 'Ontario' } = given;
    // `given` comes last, so even an empty value wins: the gym's `logoUrl` of '' replaces the
    // built address. A shop elsewhere has to bring its own postal code, country and time zone, or
    // it keeps those of Toronto. Without `businessHours` a shop has null.
    world.merchants.put({
      id: merchantId(shop),
      wallet: addressOf(`merchant:${shop}`),
      logoUrl: mediaUrl(`logo-${shop}-${mark}.svg`),
      coverUrl: mediaUrl(`shop-${shop}-${mark}.svg`),
      businessHours: null,
      timeZone: 'America/Toronto',
      address: `${street}, ${city}, ${province}`,
      city,
      province,
      postalCode: 'M5V 2T6',
      countryCode: 'CA',
      website: '',
      contactPhone: '',
      messageEntryVisible: true,
      tier: 'STANDARD',
      active: true,
      ...given,
    });
  }
  seedStaff(world);
}
