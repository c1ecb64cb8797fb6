/*
 * Gives people their friendships, groups and a room with a shop, dated back over as much as 59
 * days. Accounts and merchants must exist already, since they are looked up without a check.
 * Friendships are either accepted through acceptFriendship or written directly in the state they
 * should show. Groups get their members first and are then passed on to their rooms with
 * syncGroupRoom.
 */
import type { World } from '../world/createWorld';
import { acceptFriendship } from '../world/friendships';
import { createGroup, memberOf } from '../world/groups';
import { idOf } from '../world/ids';
import { addNotice } from '../world/notices';
import type { Account, Friendship } from '../world/records';
import { groupRoomOf, merchantRoomOf } from '../world/rooms';
import { merchantId } from './merchants';
import { daysAgo, inDays } from './past';
import { accountId } from './people';

export function seedFriends(world: World) {
  const person = (handle: string) => world.accounts.get(accountId(handle))!;
  // days counts back from the world's clock, which daysAgo has already turned back for its
  // callback. So the 0 in there means 59 days ago, and a 59 would count twice. given comes last
  // and can replace the status.
  const ask = (from: string, to: string, days: number, given: Partial<Friendship> = {}) =>
    world.friendships.put({
      id: idOf(`friendship:${from}:${to}`),
      requesterId: accountId(from),
      addresseeId: accountId(to),
      status: 'PENDING',
      source: 'SEARCH',
      createdAt: inDays(world, -days),
      ...given,
    });

  daysAgo(world, 59, () => {
    acceptFriendship(world, ask('alice', 'bob', 0), person('bob'));
    acceptFriendship(world, ask('mia', 'alice', 0), person('alice'));
    acceptFriendship(world, ask('sam', 'bob', 0), person('bob'));
  });
  ask('alice', 'carol', 30, { status: 'ACCEPTED' }); // the room is still to come
  ask('frank', 'alice', 25, { status: 'REJECTED', message: 'We met at the cinema.' });
  ask('dave', 'alice', 1, { message: 'Hi Alice, it’s Dave from the book club.' });
  // ask writes only the record, so the notice is added by hand, with the same age as Dave's
  // request.
  addNotice(world, accountId('alice'), {
    kind: 'FRIEND_REQUEST',
    actorId: accountId('dave'),
    targetKind: 'PROFILE',
    targetId: accountId('dave'),
    createdAt: inDays(world, -1),
  });
  world.remarks.put({
    id: `${accountId('alice')}:${accountId('bob')}`,
    accountId: accountId('alice'),
    targetId: accountId('bob'),
    remark: 'Bobby',
  });
  seedGroups(world, person);

  const roomId = merchantRoomOf(accountId('alice'), merchantId('cafe'));
  world.merchantRooms.put({
    id: roomId,
    accountId: accountId('alice'),
    merchantId: merchantId('cafe'),
  });
  world.rooms.ensureMerchantRoom(person('alice'), world.merchants.get(merchantId('cafe'))!);
}

/** A shop's own group for its customers. */
function seedRegulars(world: World, people: Account[]) {
  const id = idOf('group:Corner Cafe Regulars');
  const shop = merchantId('cafe');
  // Spread into every member; the shop names its role after the spread, so OWNER replaces MEMBER.
  const joined = { role: 'MEMBER', membership: 'JOINED' } as const;
  const group = world.groups.put({
    id,
    name: 'Corner Cafe Regulars',
    kind: 'MERCHANT',
    announcement: 'New beans every first Monday of the month.',
    status: 'ACTIVE',
    syncing: false,
    roomId: groupRoomOf(id),
    members: [
      { key: `merchant:${shop}`, id: shop, kind: 'MERCHANT', ...joined, role: 'OWNER' },
      ...people.map((one) => ({
        key: `user:${one.id}`,
        id: one.id,
        kind: 'USER' as const,
        ...joined,
      })),
    ],
    muted: [],
    createdAt: world.clock.isoNow(),
  });
  world.rooms.syncGroupRoom(group);
}

function seedGroups(world: World, person: (handle: string) => Account) {
  const group = (name: string, owner: string, handles: string[], joined: string[]) => {
    const made = createGroup(world, person(owner), {
      id: idOf(`group:${name}`),
      name,
      people: handles.map(person),
    });
    // Everybody in joined must also be in handles, or memberOf finds nobody and the next line
    // throws. Those who have joined lose the end date of their invitation; those left out stay
    // invited, like Alice in the Book Club.
    for (const handle of joined) {
      const member = memberOf(made, person(handle))!;
      member.membership = 'JOINED';
      delete member.expiresAt;
    }
    // Has to follow the loop, so that the room gets the memberships as they are now.
    world.rooms.syncGroupRoom(made);
    return made;
  };
  daysAgo(world, 40, () => {
    const club = group(
      'Sunday Brunch',
      'alice',
      ['bob', 'carol', 'mia', 'sam'],
      ['bob', 'carol', 'mia', 'sam'],
    );
    club.announcement = 'Every first Sunday at the Corner Cafe, eleven o’clock.';
    const loud = group('Night Owls', 'bob', ['alice', 'sam'], ['alice', 'sam']);
    loud.muted = [accountId('alice')];
    // The mute is set twice, in the group's own list and for the room, so change both together.
    world.rooms.setGroupMuted(person('alice'), loud, true);
  });
  daysAgo(world, 20, () => seedRegulars(world, [person('alice'), person('bob')]));
  daysAgo(world, 12, () => group('Film Nerds', 'sam', ['alice'], [])); // ran out by now
  daysAgo(world, 1, () => group('Book Club', 'mia', ['alice', 'bob'], ['bob']));
}
