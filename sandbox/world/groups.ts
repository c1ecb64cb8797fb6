/*
 * A group carries its own member list, in which an invitation is a member entry with membership
 * INVITED and a deadline. createGroup stores the group with its founder, has inviteToGroup add the
 * others and only then passes it to syncGroupRoom, so the room is synced with the full list.
 */
import { DAY_MS } from './clock';
import type { World } from './createWorld';
import { newId } from './ids';
import type { Account, Group, GroupMember } from './records';
import { groupRoomOf } from './rooms';

const INVITATION_MS = 7 * DAY_MS;

export const memberOf = (group: Group, account: Account) =>
  group.members.find(({ kind, id }) => kind === 'USER' && id === account.id);

const invitation = (world: World, account: Account): GroupMember => ({
  key: `user:${account.id}`,
  id: account.id,
  kind: 'USER',
  role: 'MEMBER',
  membership: 'INVITED',
  expiresAt: world.clock.isoIn(INVITATION_MS),
});

/** Asks people into a group; whoever let an invitation run out gets a new one. */
export function inviteToGroup(world: World, group: Group, people: Account[]) {
  for (const person of people) {
    const present = memberOf(group, person);
    if (present?.membership === 'JOINED') continue;
    // Removing the old entry first keeps one entry per person, even if people names somebody
    // twice. An invitation that is still running is replaced too, and gets a new deadline.
    group.members = group.members.filter((member) => member !== present);
    group.members.push(invitation(world, person));
  }
}

export function createGroup(
  world: World,
  owner: Account,
  given: { id?: string; name: string; people: Account[] },
): Group {
  const id = given.id ?? newId();
  const founder = { ...invitation(world, owner), role: 'OWNER', membership: 'JOINED' } as const;
  const group = world.groups.put({
    id,
    name: given.name,
    kind: 'PERSONAL',
    status: 'ACTIVE',
    syncing: false,
    roomId: groupRoomOf(id),
    members: [founder],
    muted: [],
    createdAt: world.clock.isoNow(),
  });
  // An owner who is also among the people is skipped, having JOINED already.
  inviteToGroup(world, group, given.people);
  world.rooms.syncGroupRoom(group);
  return group;
}
