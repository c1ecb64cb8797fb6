/*
 * Shapes accounts and friendships for chat, from the viewer's side. otherSideOf picks the person
 * opposite the viewer, and remarkOf adds the viewer's remark on them. relationTo reduces a
 * friendship and a block to one state, userHit joins that to the person's fields, and userProfile
 * builds on userHit.
 */
import type {
  ChatFriend,
  ChatFriendRequest,
  ChatFriendUser,
  ChatUserProfile,
  ChatUserSearchResult,
  FriendshipStatus,
} from '@/services/api/types';

import type { World } from '../world/createWorld';
import { friendshipOf, isBlocked, otherSideOf } from '../world/friendships';
import type { Account, Friendship } from '../world/records';

const friendUser = (account: Account): ChatFriendUser => ({
  id: account.id,
  username: account.handle,
  nickname: account.nickname,
  avatarUrl: account.avatarUrl,
  walletAddress: account.wallet,
});

/**
 * The key has a direction: "a:b" holds the remark of a on b, and b's remark on a is a separate
 * record.
 */
export const remarkOf = (world: World, viewer: Account, targetId: string) =>
  world.remarks.get(`${viewer.id}:${targetId}`)?.remark ?? null;

export const chatFriend = (world: World, viewer: Account, friendship: Friendship): ChatFriend => {
  // The other account must exist, or reading its id below throws.
  const friend = world.accounts.get(otherSideOf(friendship, viewer))!;
  return {
    friendshipId: friendship.id,
    roomId: friendship.roomId,
    remark: remarkOf(world, viewer, friend.id),
    user: friendUser(friend),
  };
};

/**
 * A friendship that was removed later still counts as an accepted request here, while relationTo
 * reports NONE for it.
 */
export const friendRequest = (
  world: World,
  viewer: Account,
  friendship: Friendship,
): ChatFriendRequest => ({
  friendshipId: friendship.id,
  status: friendship.status === 'REMOVED' ? 'ACCEPTED' : friendship.status,
  message: friendship.message,
  user: friendUser(world.accounts.get(otherSideOf(friendship, viewer))!),
});

/** What is between the viewer and somebody else, as their buttons need it. */
export function relationTo(
  world: World,
  viewer: Account,
  otherId: string,
): { friendshipStatus: FriendshipStatus; friendshipId: string | null; blockedByMe: boolean } {
  const friendship = friendshipOf(world, viewer, otherId);
  const isOutgoing = friendship?.requesterId === viewer.id;
  const statuses = {
    PENDING: isOutgoing ? 'PENDING_OUTGOING' : 'PENDING_INCOMING',
    ACCEPTED: 'ACCEPTED',
    REJECTED: 'NONE',
    REMOVED: 'NONE',
  } as const;
  const friendshipStatus = friendship ? statuses[friendship.status] : 'NONE';
  // A rejected or removed friendship gives NONE and a null id, just like no friendship. The block
  // is looked up apart from the friendship, so it is reported in those cases too.
  return {
    friendshipStatus,
    friendshipId: friendship && friendshipStatus !== 'NONE' ? friendship.id : null,
    blockedByMe: isBlocked(world, viewer.id, otherId),
  };
}

export const userHit = (world: World, viewer: Account, person: Account): ChatUserSearchResult => ({
  id: person.id,
  username: person.handle,
  nickname: person.nickname,
  avatarUrl: person.avatarUrl,
  ...relationTo(world, viewer, person.id),
});

/**
 * isSelf compares the records, not their ids, so both arguments must be the same object; a copy
 * would give false.
 */
export const userProfile = (world: World, viewer: Account, person: Account): ChatUserProfile => ({
  ...userHit(world, viewer, person),
  nickname: person.nickname,
  bio: person.bio,
  location: person.location,
  remark: remarkOf(world, viewer, person.id),
  isSelf: person === viewer,
});
