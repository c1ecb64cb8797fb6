import type { ChatFriend } from '@/services/api/types';

/** As the giver knows them; empty for somebody without a name. */
export const friendName = ({ remark, user }: ChatFriend): string =>
  remark || user.nickname || user.username || '';

/** Says who gets the gift: somebody without a name goes by their wallet. */
export const verifiedFriendName = (friend: ChatFriend): string =>
  friendName(friend) || friend.user.walletAddress || '';

/** For the card, which the friend will read: the giver's remark is private. */
export const nameOnCard = ({ user }: ChatFriend): string =>
  user.nickname || user.username || user.walletAddress || '';
