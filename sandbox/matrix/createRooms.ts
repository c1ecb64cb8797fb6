/*
 * Keeps rooms in step with friendships, merchants and groups by driving the in-memory homeserver
 * that it creates. Room ids follow from the ids of those involved, though a group's own `roomId`
 * goes first, so no table of rooms is needed: a method works out the id, asks `hasRoom` and then
 * creates or adjusts. The homeserver calls back into the world for the time and for blocks.
 */
import type { World } from '../world/createWorld';
import type { Group } from '../world/records';
import {
  directRoomOf,
  groupRoomOf,
  matrixMerchantOf,
  matrixUserOf,
  merchantRoomOf,
  NOTICE_BOT,
  noticeRoomOf,
  type Rooms,
} from '../world/rooms';
import { createHomeserver, type Homeserver } from './createHomeserver';

export type ChatRooms = Rooms & { homeserver: Homeserver };

/** Whether somebody is blocked by the other person of a direct room. */
const isBlocked = ({ blocks }: Pick<World, 'blocks'>, userId: string, roomId: string) =>
  blocks.find(
    ({ accountId, blockedId, blockedType }) =>
      blockedType === 'user' &&
      matrixUserOf({ id: blockedId }) === userId &&
      directRoomOf(accountId, blockedId) === roomId,
  ) !== undefined;

/** Turns what happens between people and merchants into the rooms of a homeserver. */
export function createRooms(world: Pick<World, 'blocks' | 'clock' | 'merchants'>): ChatRooms {
  const homeserver = createHomeserver({
    now: world.clock.now,
    // Looks the blocks up at the moment of sending, so a lifted block counts from the next message
    // on.
    mayPost: (userId, roomId) => !isBlocked(world, userId, roomId),
  });
  homeserver.setProfile(NOTICE_BOT, { displayName: 'Tavrin' });

  /** Everybody who belongs into a group's room now, the owner first. */
  function joinedIdsOf({ status, members }: Group) {
    // With nobody wanted, `syncGroupRoom` lets everybody leave the room.
    if (status === 'DISSOLVED') return [];
    const joined = members.filter(({ membership }) => membership === 'JOINED');
    // `filter` made a new array, so the group's own order stays as it was. An owner in `b` against
    // a member in `a` gives 1 - 0 = 1, which puts the owner first; the others keep their order.
    joined.sort((a, b) => Number(b.role === 'OWNER') - Number(a.role === 'OWNER'));
    return joined.map((member) => {
      if (member.kind === 'USER') return matrixUserOf(member);
      const merchantId = matrixMerchantOf(member);
      const displayName = world.merchants.get(member.id)?.name;
      if (displayName) homeserver.setProfile(merchantId, { displayName });
      return merchantId;
    });
  }

  return {
    homeserver,

    ensureDirectRoom(accepter, requester) {
      const id = directRoomOf(accepter.id, requester.id);
      const [accepterId, requesterId] = [matrixUserOf(accepter), matrixUserOf(requester)];
      if (homeserver.hasRoom(id)) {
        // Either of them may have left earlier, so both join again, and the requester needs no new
        // invitation.
        homeserver.join(id, accepterId);
        homeserver.join(id, requesterId);
      } else {
        homeserver.createRoom({ id, creator: accepterId, isDirect: true });
        homeserver.invite(id, requesterId, accepterId);
      }
    },
    leaveDirectRoom(leaver, other) {
      const id = directRoomOf(leaver.id, other.id);
      if (homeserver.hasRoom(id)) homeserver.leave(id, matrixUserOf(leaver));
    },
    ensureMerchantRoom(account, merchant) {
      const id = merchantRoomOf(account.id, merchant.id);
      const merchantId = matrixMerchantOf(merchant);
      homeserver.setProfile(merchantId, { displayName: merchant.name });
      if (!homeserver.hasRoom(id)) {
        homeserver.createRoom({ id, creator: merchantId, name: merchant.name });
      }
      homeserver.join(id, matrixUserOf(account));
    },
    ensureNoticeRoom(account) {
      const id = noticeRoomOf(account.id);
      homeserver.setProfile(matrixUserOf(account), { displayName: account.nickname });
      // Stops before the invitation, so that an account already in the room isn't set back to
      // merely invited.
      if (homeserver.hasRoom(id)) return;
      homeserver.createRoom({ id, creator: NOTICE_BOT, isDirect: true });
      homeserver.invite(id, matrixUserOf(account), NOTICE_BOT);
    },

    syncGroupRoom(group) {
      const id = group.roomId ?? groupRoomOf(group.id);
      const wanted = joinedIdsOf(group);
      // This is the first joined member, and the owner if there is one among them. It creates the
      // room and signs its name, so a group without joined members gets no new room.
      const [owner] = wanted;
      if (owner && !homeserver.hasRoom(id)) {
        const state = { 'com.tavrin.group': { groupId: group.id } };
        homeserver.createRoom({ id, creator: owner, history: 'joined', state });
      }
      if (!homeserver.hasRoom(id)) return;
      for (const userId of wanted) homeserver.join(id, userId);
      if (owner) {
        const content = { name: group.name };
        homeserver.setState(id, { sender: owner, type: 'm.room.name', content });
      }
      // Runs after the joins and the naming. With Alice and Bob in the room and only Alice wanted,
      // Bob leaves; for a dissolved group both do.
      for (const userId of homeserver.membersOf(id)) {
        if (!wanted.includes(userId)) homeserver.leave(id, userId);
      }
    },
    lastEventAt: (group) => homeserver.lastEventAt(group.roomId ?? groupRoomOf(group.id)),
    setGroupMuted(account, group, muted) {
      const roomId = group.roomId ?? groupRoomOf(group.id);
      homeserver.setMuted({ userId: matrixUserOf(account), roomId, muted });
    },

    postRoomMessage(roomId, sender, content, time) {
      const sentAt = time === undefined ? undefined : Date.parse(time);
      return homeserver.postMessage({ roomId, sender, content, sentAt });
    },
    renameMember(account) {
      homeserver.setProfile(matrixUserOf(account), { displayName: account.nickname });
    },
    sessionOf: (account) => homeserver.ensureSession(matrixUserOf(account)),
    // The notice room is left out, so its messages don't add to the number of unread chats.
    unreadCountOf: (account) =>
      homeserver.totalUnread(matrixUserOf(account), { except: noticeRoomOf(account.id) }),
  };
}
