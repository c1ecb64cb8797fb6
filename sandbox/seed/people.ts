/*
 * Creates the demo accounts, and the identities for signing in through a provider. The table holds
 * what is special about a person; email, wallet and pictures are made from the handle, and
 * addAccount does the rest. Other seeds reach a person through accountId, which gives the same id
 * for a handle each time.
 */
import type { World } from '../world/createWorld';
import { addressOf, idOf } from '../world/ids';
import { addAccount, type NewAccount } from '../world/people';
import { mediaUrl } from '../world/publicOrigin';

/**
 * Shared by the accounts below, except where an entry sets its own `password`.
 */
export const PASSWORD = 'Passw0rd';

/** The demo accounts, by handle, as `npm start` introduces them. */
export const introductions = {
  alice: 'Tokens of every shop, friends, groups and a long timeline',
  bob: 'a friend of Alice, without a payment PIN',
  carol: 'a friend whose chat room is still being made',
  dave: 'a stranger who asked Alice to be friends',
  erin: 'a stranger who takes no friend requests',
  frank: 'signs in through a provider (choose "Frank Silva") and has no password yet',
  mia: 'owns the Corner Cafe and works at City Books',
  sam: 'works at the Corner Cafe',
};

/**
 * The key type ties this table to `introductions`: a handle missing from either one doesn't
 * compile. Frank's `password: undefined` has to be written out, because without it he would get
 * the shared default.
 */
const people: Record<keyof typeof introductions, Omit<NewAccount, 'handle'>> = {
  alice: {
    nickname: 'Alice Morgan',
    bio: 'Coffee, books and long walks.',
    location: 'Toronto, Canada',
    regionCountryCode: 'CA',
    regionProvince: 'Ontario',
    regionCity: 'Toronto',
    pin: '123456',
  },
  bob: {
    nickname: 'Bob Tanaka',
    bio: 'Mostly here for the noodles.',
    location: 'Vancouver, Canada',
  },
  carol: {
    nickname: 'Carol Jensen',
    ledgerSettings: { feedCard: 'FRIENDS', traceCard: 'FRIENDS', favoriteCard: 'FRIENDS' },
  },
  dave: {
    nickname: 'Dave Okafor',
    ledgerSettings: { feedCard: 'SELF', traceCard: 'SELF', favoriteCard: 'SELF' },
    silentEmpty: true,
  },
  erin: {
    nickname: 'Erin Dubois',
    ledgerSettings: { traceCard: 'SELF' },
    chatSettings: { friendPermission: 'CLOSED', chatSearchable: true },
  },
  frank: {
    nickname: 'Frank Silva',
    password: undefined,
  },
  mia: {
    nickname: 'Mia Rossi',
    location: 'Toronto, Canada',
  },
  sam: { nickname: 'Sam Lee' },
};

/**
 * Built from the handle alone, so it can be used before the account exists.
 */
export const accountId = (handle: string) => idOf(`account:${handle}`);

export function seedPeople(world: World) {
  for (const [handle, person] of Object.entries(people)) {
    // `person` is spread last and so replaces defaults, even with undefined.
    addAccount(world, {
      id: accountId(handle),
      handle,
      email: `${handle}@example.test`,
      password: PASSWORD,
      wallet: addressOf(`account:${handle}`),
      avatarUrl: mediaUrl(`avatar-${handle}.svg`),
      coverUrl: mediaUrl(`cover-${handle}.svg`),
      ...person,
    });
  }
  // The id is a plain word here, not one made by idOf.
  const identity = (id: string, name: string, more: { email?: string; accountId?: string } = {}) =>
    world.socialIdentities.put({ id, name, ...more });
  // Tied to Alice's account by its id.
  identity('known', 'Alice Morgan', { accountId: accountId('alice') });
  // Carries no account id, only an email. It has to stay equal to the one that Bob's handle gives
  // above.
  identity('linked', 'Bob Tanaka', { email: 'bob@example.test' });
  identity('frank', 'Frank Silva', { accountId: accountId('frank') });
  // No account seeded here has this email, so this is somebody new.
  identity('new', 'Nora Newcomer', { email: 'nora@example.test' });
}
