import type { DirectTransferRequest } from '@/services/api/chatMoney';
import type { ChatFriend } from '@/services/api/types';

/** The friend behind a payment, or their id as long as no name is known. */
export function recipientLabel(
  { roomId, recipientId }: DirectTransferRequest,
  friends: readonly ChatFriend[],
): string {
  const friend = friends.find(
    (one) => one.roomId === roomId && one.user.id.toLowerCase() === recipientId,
  );
  return friend?.remark || friend?.user.nickname || friend?.user.username || recipientId;
}
