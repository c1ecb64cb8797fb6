import type { ChatFriend } from '@/services/api/types';

/** Empty for somebody who has none. */
export const friendName = ({ remark, user }: ChatFriend): string =>
  remark || user.nickname || user.username || '';

/** Says who gets the gift: somebody without a name goes by their wallet. */
export const verifiedFriendName = (friend: ChatFriend): string =>
  friendName(friend) || friend.user.walletAddress || '';
