/*
 * Answers what one person may see of another on the ledger: the profile with its counts and cards,
 * and the feed, traces and favourites as cursor pages. The routes turn the path's user id into an
 * account with findPerson, then read the world from the caller's point of view. openCards decides
 * which tabs are open, both for the profile's cards and for checkTab, which guards the traces and
 * favourites. Lists are sorted with newestFirst before cursorOf cuts them, because cursorOf does
 * not sort.
 */
import type { LedgerUserProfile } from '@/services/api/types';

import { refuse } from '../http/refuse';
import { ledgerFavorite, profileEntry, statsOf } from '../views/ledger';
import { relationTo, remarkOf } from '../views/people';
import type { World } from '../world/createWorld';
import { friendshipOf } from '../world/friendships';
import { entriesOf, openCards } from '../world/ledger';
import type { Account } from '../world/records';
import { issuerOf } from '../world/tokens';
import { type Call, forAccounts } from './call';
import { findPerson } from './friends';
import { cursorOf, newestFirst } from './lists';

/**
 * Holdings that have run down to zero cents are left out, so a token that was spent completely no
 * longer shows.
 */
const heldAssets = (world: World, { wallet }: Account) =>
  world.holdings
    .filter((holding) => holding.wallet === wallet && holding.cents > 0)
    .map(({ tokenAddress }) => {
      // The assertion relies on the token of a holding being present in world.tokens.
      const token = world.tokens.get(tokenAddress)!;
      const merchantName = issuerOf(world, token).name;
      return { tokenAddress, name: token.name, imageUrl: token.imageUrl, merchantName };
    });

function profileOf({ world, account }: Call, person: Account): LedgerUserProfile {
  const cards = openCards(world, account, person);
  const relation = relationTo(world, account, person.id);
  // A request that is still pending counts as no friendship here, so both cases come out as
  // 'stranger' below.
  const isFriend = relation.friendshipStatus === 'ACCEPTED';
  const roomId = isFriend ? friendshipOf(world, account, person.id)?.roomId : undefined;
  // 'self' is found by comparing objects, so findPerson must hand back the same record as the
  // call's account. Held assets are added only when the trace card is open, since spreading false
  // adds nothing. The fields of relation come after the others and win over those of the same
  // name, except for roomId.
  return {
    id: person.id,
    relation: person === account ? 'self' : isFriend ? 'friend' : 'stranger',
    nickname: person.nickname,
    username: person.handle,
    remark: remarkOf(world, account, person.id),
    location: person.location || undefined,
    bio: person.bio || undefined,
    avatarUrl: person.avatarUrl || null,
    coverUrl: person.coverUrl || null,
    stats: statsOf(world, account, person),
    cards,
    silentEmpty: person.silentEmpty,
    ...(cards.trace && { heldAssets: heldAssets(world, person) }),
    ...relation,
    roomId: roomId ?? null,
  };
}

/** A tab that is closed to the viewer locks; some people let theirs look empty instead. */
function checkTab({ world, account }: Call, person: Account, tab: 'trace' | 'favorite') {
  if (openCards(world, account, person)[tab]) return true;
  // False means that the caller must answer with an empty list; otherwise the refusal tells the
  // viewer that the tab is locked.
  return person.silentEmpty ? false : refuse(403, 'This list is private');
}

export const ledgerProfiles = forAccounts({
  'GET /ledger/users/:userId/profile': (call, userId) =>
    profileOf(call, findPerson(call.world, userId)),

  'GET /ledger/users/:userId/feed': (call, userId) => {
    const { world, account, query } = call;
    const entries = entriesOf(world, account, [findPerson(call.world, userId)]);
    return cursorOf(newestFirst(entries), query, (entry) => profileEntry(world, account, entry));
  },

  'GET /ledger/users/:userId/traces': (call, userId) => {
    const { world, account, query } = call;
    const person = findPerson(call.world, userId);
    if (!checkTab(call, person, 'trace')) return { items: [] };
    // Filtering comes before paging, so a page is filled with traces and not thinned out
    // afterwards.
    const traces = entriesOf(world, account, [person]).filter(({ kind }) => kind === 'trace');
    return cursorOf(newestFirst(traces), query, (entry) => profileEntry(world, account, entry));
  },

  'GET /ledger/users/:userId/favorites': (call, userId) => {
    const { world, account, query } = call;
    const person = findPerson(call.world, userId);
    if (!checkTab(call, person, 'favorite')) return { items: [] };
    const favorites = world.favorites.filter(({ accountId }) => accountId === person.id);
    // This list lets the client choose its size: limit=50 gives 50, limit=250 gives 100, and a
    // missing limit or limit=0 gives 20.
    return cursorOf(
      newestFirst(favorites),
      query,
      (favorite) => ledgerFavorite(world, account, favorite),
      { size: Math.min(100, Number(query.limit) || 20) },
    );
  },
});
