import { isStandardUuid } from '@tavrin/shared-domain';

import { getSendableAssets } from '@/tokens/selectAssets';
import type { getConsumerAssets } from '@/services/api/assets';
import type { getChatFriends } from '@/services/api/friends';
import { listOf } from '@/services/api/listOf';
import type { ApiEnvelope, ChatFriend, EffectiveAsset } from '@/services/api/types';
import type { AuthStore, FinancialSession } from '@/session/types';

import { GiftSendContextError, type GiftSendContextErrorCode } from './GiftSendContextError';

/** Who gives, to whom, and what they could give: all read for the same session. */
export type GiftSendContext = {
  session: FinancialSession;
  friend: ChatFriend;
  assets: EffectiveAsset[];
};

type Dependencies = Pick<AuthStore, 'prepareFinancialSession'> & {
  /** The session as it is now, its token renewed or not; null once another account is signed in. */
  presentSession(session: FinancialSession): Promise<FinancialSession | null>;
  getConsumerAssets: typeof getConsumerAssets;
  getChatFriends: typeof getChatFriends;
};

export function createGiftSendContextLoader({
  prepareFinancialSession,
  presentSession,
  getConsumerAssets,
  getChatFriends,
}: Dependencies) {
  return async function loadGiftSendContext(
    roomId: string | undefined,
    recipientUserId: string | undefined,
  ): Promise<GiftSendContext> {
    // Stricter than the payment itself, which takes any UUID.
    if (!roomId?.trim() || !isStandardUuid(recipientUserId)) {
      throw new GiftSendContextError('INVALID_ROUTE');
    }
    const owner = await prepareFinancialSession();
    if (!owner) throw new GiftSendContextError('SESSION_UNAVAILABLE');
    const answers = await Promise.all([getConsumerAssets(undefined, owner), getChatFriends(owner)]);
    const session = await presentSession(owner);
    if (!session) throw new GiftSendContextError('SESSION_CHANGED');

    const assets = await listIn(answers[0], 'ASSETS_UNAVAILABLE');
    const friends = await listIn(answers[1], 'FRIEND_UNAVAILABLE');
    const friend = friends.find(
      ({ user, ...friendship }) =>
        friendship.roomId === roomId && user.id.toLowerCase() === recipientUserId.toLowerCase(),
    );
    if (!friend) throw new GiftSendContextError('FRIEND_UNAVAILABLE');
    return { session, friend, assets: getSendableAssets(assets) };
  };
}

/** The list of an answer, or a failure that says which one is missing. */
const listIn = <T>(answer: ApiEnvelope<T[]>, failure: GiftSendContextErrorCode): Promise<T[]> =>
  listOf(Promise.resolve(answer)).catch(() => {
    throw new GiftSendContextError(failure);
  });
