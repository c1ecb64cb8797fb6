import type { ChatFriend, EffectiveAsset } from '@/services/api/types';
import type { FinancialSession } from '@/session/types';

import type { DirectTransferIntentService } from '../chatIntents/createDirectTransferIntentService';
import type { DirectTransferInput } from '../chatIntents/normalizeDirectTransferDraft';
import { isSamePayer } from '../intents/isSamePayer';
import type { Payer } from '../intents/openIntentBook';
import type { EqualPayments } from '../ways/createEqualPayments';
import { payFriend, type PayFriendOptions } from '../ways/payFriend';
import type { GiftSendContext } from './createGiftSendContextLoader';
import { effectiveNow, judgeGiftAmount } from './giftAmountRules';
import { GiftSendContextError } from './GiftSendContextError';

/** What a gift is made of; without a Token when it can't be given any more. */
export type GiftMaterial = {
  session: FinancialSession;
  friend: ChatFriend;
  asset: EffectiveAsset | undefined;
};

export function pickToken(
  { session, friend, assets }: GiftSendContext,
  tokenAddress: string | undefined,
): GiftMaterial {
  const address = tokenAddress?.toLowerCase();
  const asset = assets.find(({ token }) => token.contractAddress.toLowerCase() === address);
  return { session, friend, asset };
}

export type GiftEnd =
  /** "untold": the money is on its way, but the chat room doesn't know. */
  | { kind: 'sent' | 'untold'; idempotencyKey: string }
  /** Nothing was paid: an equal gift was made before the person could know of it. */
  | { kind: 'repeated' }
  /** Nothing was paid: the Token isn't what the person has seen. */
  | { kind: 'changed'; material: GiftMaterial };

type Dependencies = {
  loadGiftSendContext(roomId: string, recipientUserId: string): Promise<GiftSendContext>;
  directTransferIntents: Pick<DirectTransferIntentService, 'confirm' | 'takeTurn'>;
  equalPayments: Pick<EqualPayments, 'isWantedBesideWallet'>;
};

export function createGiftSending({
  loadGiftSendContext,
  directTransferIntents: chat,
  equalPayments,
}: Dependencies) {
  /** Holds the gift against what the server says now, and pays if it still can be given. */
  return async function sendGift(
    /** Who has made it up. */
    giver: Payer,
    draft: DirectTransferInput,
    { authorize, ...options }: PayFriendOptions,
  ): Promise<GiftEnd> {
    const turn = chat.takeTurn();
    const context = await loadGiftSendContext(draft.roomId, draft.recipientId);
    const { session } = context;
    if (!isSamePayer(giver, session)) throw new GiftSendContextError('SESSION_CHANGED');
    const material = pickToken(context, draft.tokenAddress);
    const { asset } = material;
    if (!asset || !effectiveNow(asset)) {
      return { kind: 'changed', material: { ...material, asset: undefined } };
    }
    if (!judgeGiftAmount(asset, draft.amount).canSend) return { kind: 'changed', material };

    let isAsked = false;
    const record = await payFriend({ chat, equalPayments }, session, draft, {
      ...options,
      turn,
      authorize(request, payer) {
        isAsked = true;
        return authorize(request, payer);
      },
    });
    const { idempotencyKey, messageState } = record;
    if (messageState !== 'SENT') return { kind: 'untold', idempotencyKey };
    return isAsked ? { kind: 'sent', idempotencyKey } : { kind: 'repeated' };
  };
}
