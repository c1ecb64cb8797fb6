import type { ChatGroup, ChatGroupMember } from '@/services/api/types';

import { refuse } from '../http/refuse';
import type { World } from '../world/createWorld';
import { areFriends } from '../world/friendships';
import { createGroup, inviteToGroup, memberOf } from '../world/groups';
import { newId } from '../world/ids';
import { accountByReference } from '../world/people';
import type { Account, Group, GroupMember } from '../world/records';
import { matrixMerchantOf, matrixUserOf } from '../world/rooms';
import { type Call, forAccounts } from './call';
import { REPORT_REASONS } from './chat';
import { choice, flag, text, texts } from './fields';
import { matches } from './lists';

const isRunOut = (world: World, { membership, expiresAt }: GroupMember) =>
  membership === 'INVITED' && world.clock.isPast(expiresAt);

const isManager = ({ role, membership }: GroupMember) =>
  membership === 'JOINED' && (role === 'OWNER' || role === 'ADMIN');

function memberView(world: World, member: GroupMember): ChatGroupMember {
  const person = world.accounts.get(member.id);
  const merchant = world.merchants.get(member.id);
  return {
    key: member.key,
    id: member.id,
    kind: member.kind,
    matrixUserId: merchant ? matrixMerchantOf(merchant) : matrixUserOf(member),
    name: person?.nickname ?? merchant?.name ?? '',
    avatarUrl: person?.avatarUrl ?? merchant?.logoUrl ?? '',
    role: member.role,
    membership: member.membership,
    inviteExpired: isRunOut(world, member),
  };
}

function groupView(group: Group, account: Account): ChatGroup {
  const me = memberOf(group, account)!;
  return {
    id: group.id,
    name: group.name,
    kind: group.kind,
    role: me.role,
    canManage: isManager(me),
    membership: me.membership,
    status: group.status,
    syncing: group.syncing,
    muted: group.muted.includes(account.id),
    roomId: group.roomId,
    memberCount: group.members.filter(({ membership }) => membership === 'JOINED').length,
    announcement: group.announcement,
    ...(me.membership === 'INVITED' && { expiresAt: me.expiresAt }),
  };
}

/** The group and the caller's place in it; to anybody else it does not exist. */
function findGroup({ world, account }: Call, groupId: string) {
  const group = world.groups.get(groupId);
  const me = group && memberOf(group, account);
  return group && me && group.status !== 'DISSOLVED'
    ? { group, me }
    : refuse(404, 'Group not found');
}

/** Does the work of a request once; a repeat gets the first answer. */
function once<T>({ world, account, body }: Call, work: () => T): T {
  const id = `${account.id}:${text(body, 'requestId')}`;
  const earlier = world.answeredRequests.get(id);
  if (earlier) return earlier.answer as T;
  const answer = work();
  world.answeredRequests.put({ id, answer });
  return answer;
}

function readName(call: Call) {
  const name = text(call.body, 'name').trim();
  return name.length <= 80 ? name : refuse(400, 'The name may have 80 characters');
}

const readPeople = ({ world, body }: Call, min: number) =>
  texts(body, 'userIds', { min, max: 20 }).map(
    (id) => accountByReference(world, id) ?? refuse(404, 'USER_NOT_FOUND'),
  );

function targetOf({ body }: Call, group: Group) {
  const key = text(body, 'targetKey');
  return group.members.find((member) => member.key === key) ?? refuse(404, 'Member not found');
}

type Action = (call: Call, place: { group: Group; me: GroupMember }) => void;

const forbidden = () => refuse(403, 'You may not do this in the group');

const actions: Record<string, Action> = {
  EDIT(call, { group, me }) {
    if (!isManager(me)) forbidden();
    const announcement = call.body.announcement ?? '';
    if (typeof announcement !== 'string' || announcement.length > 2000) {
      return refuse(400, 'The announcement may have 2000 characters');
    }
    group.name = readName(call);
    group.announcement = announcement || undefined;
  },
  LEAVE(_, { group, me }) {
    if (me.role === 'OWNER') refuse(409, 'The owner cannot leave the group');
    group.members = group.members.filter((member) => member !== me);
  },
  DISSOLVE(_, { group, me }) {
    if (me.role !== 'OWNER') forbidden();
    group.status = 'DISSOLVED';
  },
  REMOVE(call, { group, me }) {
    const target = targetOf(call, group);
    const mayRemove = me.role === 'OWNER' || (me.role === 'ADMIN' && target.role === 'MEMBER');
    if (!mayRemove || target === me) forbidden();
    group.members = group.members.filter((member) => member !== target);
  },
  CHANGE_ROLE(call, { group, me }) {
    const target = targetOf(call, group);
    if (me.role !== 'OWNER' || target === me) forbidden();
    target.role = choice(call.body, 'role', ['ADMIN', 'MEMBER']);
  },
  TRANSFER_OWNER(call, { group, me }) {
    const target = targetOf(call, group);
    if (me.role !== 'OWNER' || group.kind !== 'PERSONAL') forbidden();
    if (target.membership !== 'JOINED') refuse(409, 'Only a member can own the group');
    me.role = 'ADMIN';
    target.role = 'OWNER';
  },
};

export const groups = forAccounts({
  'GET /chat/groups/capabilities': ({ world }) => ({ enabled: world.settings.groupsEnabled }),

  'GET /chat/groups': ({ world, account }) =>
    world.groups
      .filter((group) => group.status !== 'DISSOLVED' && memberOf(group, account) !== undefined)
      .sort((a, b) => world.rooms.lastEventAt(b) - world.rooms.lastEventAt(a))
      .map((group) => groupView(group, account)),

  'GET /chat/groups/candidates': ({ world, account, query }) =>
    world.accounts
      .filter(
        (person) =>
          areFriends(world, account, person.id) && matches(query.q, person.nickname, person.handle),
      )
      .map(({ id, nickname, handle }) => ({ id, nickname, username: handle })),

  'GET /chat/groups/:groupId': (call, groupId) => {
    const { group } = findGroup(call, groupId);
    const members = group.members.map((member) => memberView(call.world, member));
    return { ...groupView(group, call.account), members };
  },

  'POST /chat/groups': (call) =>
    once(call, () => {
      const { world, account } = call;
      const group = createGroup(world, account, {
        name: readName(call),
        people: readPeople(call, 0),
      });
      return groupView(group, account);
    }),

  'POST /chat/groups/:groupId/invite': (call, groupId) => {
    const { group, me } = findGroup(call, groupId);
    if (!isManager(me)) forbidden();
    inviteToGroup(call.world, group, readPeople(call, 1));
  },

  'POST /chat/groups/:groupId/respond': (call, groupId) =>
    once(call, () => {
      const { group, me } = findGroup(call, groupId);
      if (me.membership !== 'INVITED') refuse(409, 'You are a member already');
      if (flag(call.body, 'accept')) {
        if (isRunOut(call.world, me)) refuse(410, 'This invitation has expired');
        me.membership = 'JOINED';
        delete me.expiresAt;
        call.world.rooms.syncGroupRoom(group);
      } else {
        group.members = group.members.filter((member) => member !== me);
      }
    }),

  'POST /chat/groups/:groupId/actions': (call, groupId) =>
    once(call, () => {
      const place = findGroup(call, groupId);
      if (place.me.membership !== 'JOINED') forbidden();
      const action = choice(call.body, 'action', Object.keys(actions));
      actions[action]!(call, place);
      call.world.rooms.syncGroupRoom(place.group);
    }),

  'PATCH /chat/groups/:groupId/notifications': (call, groupId) => {
    const { group } = findGroup(call, groupId);
    const muted = flag(call.body, 'muted');
    const others = group.muted.filter((id) => id !== call.account.id);
    group.muted = muted ? [...others, call.account.id] : others;
    call.world.rooms.setGroupMuted(call.account, group, muted);
  },

  'POST /chat/groups/:groupId/report': (call, groupId) => {
    const { world, account, body } = call;
    findGroup(call, groupId);
    text(body, 'eventId');
    if (!text(body, 'reason').startsWith('OTHER: ')) choice(body, 'reason', REPORT_REASONS);
    const createdAt = world.clock.isoNow();
    world.reports.put({ id: newId(), accountId: account.id, createdAt, content: body });
  },
});
