/*
 * One record holds what is between two people, whichever of them asked, and its status moves
 * between PENDING, ACCEPTED and REMOVED. friendshipOf finds that record from either side, and
 * requestFriendship decides from it whether to refuse, accept, revive or create. Whatever leads to
 * a friendship ends in acceptFriendship, which also sets up the direct room. endFriendship undoes
 * this, keeping the record only if there was a friendship.
 */
import { refuse } from '../http/refuse';
import type { World } from './createWorld';
import { newId } from './ids';
import { addNotice } from './notices';
import type { Account, Friendship } from './records';
import { directRoomOf } from './rooms';
import { sendPush } from './sendPush';

/**
 * The account must be one of the two: for an outsider this returns the requester.
 */
export const otherSideOf = ({ requesterId, addresseeId }: Friendship, account: Account) =>
  requesterId === account.id ? addresseeId : requesterId;

export const isPartOf = (account: Account) => (friendship: Friendship) =>
  friendship.requesterId === account.id || friendship.addresseeId === account.id;

/** What is between two people now; refused requests of the past don't count. */
export const friendshipOf = (world: World, account: Account, otherId: string) =>
  world.friendships.find(
    (one) =>
      isPartOf(account)(one) && otherSideOf(one, account) === otherId && one.status !== 'REJECTED',
  );

export const areFriends = (world: World, account: Account, otherId: string) =>
  friendshipOf(world, account, otherId)?.status === 'ACCEPTED';

export const friendsOf = (world: World, account: Account) =>
  world.friendships.filter((one) => one.status === 'ACCEPTED' && isPartOf(account)(one));

export const isBlocked = (world: World, by: string, blockedId: string) =>
  world.blocks.find((one) => one.accountId === by && one.blockedId === blockedId) !== undefined;

export function acceptFriendship(world: World, friendship: Friendship, accepter: Account) {
  const requester = world.accounts.get(otherSideOf(friendship, accepter))!;
  friendship.status = 'ACCEPTED';
  // Devices accept only invitations into rooms that their list of friends names: the list comes first.
  friendship.roomId = directRoomOf(accepter.id, requester.id);
  world.rooms.ensureDirectRoom(accepter, requester);
  return friendship;
}

/**
 * Each way of finding somebody is matched to the switch in the addressee's ledgerSettings that
 * permits it. SEARCH has no switch of its own and falls under addByOther.
 */
const channelSettings = {
  QR: 'addByQr',
  CARD: 'addByCard',
  LEDGER: 'addByLedger',
  GROUP: 'addByGroup',
  SEARCH: 'addByOther',
} as const;

export const friendRequestSources = ['QR', 'CARD', 'LEDGER', 'GROUP', 'SEARCH'] as const;

export function requestFriendship(
  world: World,
  account: Account,
  addressee: Account,
  { source, message }: { source: keyof typeof channelSettings; message?: string },
): Friendship {
  if (addressee === account) refuse(400, 'You cannot add yourself');
  const present = friendshipOf(world, account, addressee.id);
  if (present?.status === 'ACCEPTED') refuse(409, 'ALREADY_FRIENDS');
  // Asking back counts as accepting: if A has asked B and B now asks A, they become friends on A's
  // record. If A merely asks again, the pending request is returned as it is, with its old message
  // and no second notice.
  if (present?.status === 'PENDING') {
    const wasAsked = present.addresseeId === account.id;
    return wasAsked ? acceptFriendship(world, present, account) : present;
  }
  const { friendPermission } = addressee.chatSettings;
  // A block by the addressee gives the same answer as closed settings, so the requester can't tell
  // the two apart.
  if (friendPermission === 'CLOSED' || isBlocked(world, addressee.id, account.id)) {
    refuse(403, 'FRIEND_REQUESTS_CLOSED');
  }
  // An ended friendship is revived at once on its old record, without a new request and whatever
  // the source. This stands after the check above, so a block or closed settings still prevent it.
  if (present) return acceptFriendship(world, present, addressee); // friends before
  if (!addressee.ledgerSettings[channelSettings[source]]) refuse(403, 'FRIEND_CHANNEL_DISABLED');

  const friendship = world.friendships.put({
    id: newId(),
    requesterId: account.id,
    addresseeId: addressee.id,
    status: 'PENDING',
    message,
    source,
    createdAt: world.clock.isoNow(),
  });
  // An OPEN addressee is never asked, so no request is announced.
  if (friendPermission === 'OPEN') return acceptFriendship(world, friendship, addressee);
  announceFriendRequest(world, friendship);
  return friendship;
}

export function announceFriendRequest(
  world: World,
  { requesterId, addresseeId, message = 'would like to be your friend' }: Friendship,
) {
  addNotice(world, addresseeId, {
    kind: 'FRIEND_REQUEST',
    actorId: requesterId,
    targetKind: 'PROFILE',
    targetId: requesterId,
  });
  sendPush(world, addresseeId, {
    data: { deepLink: '/friend-requests' },
    notification: { title: world.accounts.get(requesterId)!.nickname, body: message },
  });
}

/** Ends a friendship, or takes a request away that never became one. */
export function endFriendship(world: World, friendship: Friendship, leaver: Account) {
  if (friendship.status === 'PENDING' || friendship.status === 'REJECTED') {
    world.friendships.remove(friendship.id);
    return;
  }
  // The record stays, so that a later request between the two finds it and revives it.
  friendship.status = 'REMOVED';
  const other = world.accounts.get(otherSideOf(friendship, leaver));
  if (friendship.roomId && other) world.rooms.leaveDirectRoom(leaver, other);
}
