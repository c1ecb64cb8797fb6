import type { ChatFriend, EffectiveAsset } from '@/services/api/types';
import type { FinancialSession } from '@/session/types';

import type { DirectTransferIntentService } from '../chatIntents/createDirectTransferIntentService';
import type { DirectTransferInput } from '../chatIntents/normalizeDirectTransferDraft';
import type { DirectTransferConfirmOptions } from '../chatIntents/types';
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
  | { kind: 'sent' }
  /** The money is on its way, but the chat room doesn't know. */
  | { kind: 'untold' }
  /** Nothing was paid: an equal gift of before is still on its way. */
  | { kind: 'repeated' }
  /** Nothing was paid: the Token isn't what the person has seen. */
  | { kind: 'changed'; material: GiftMaterial };

type Dependencies = {
  loadGiftSendContext(roomId: string, recipientUserId: string): Promise<GiftSendContext>;
  isCurrentSession(session: FinancialSession): Promise<boolean>;
  directTransferIntents: Pick<DirectTransferIntentService, 'confirm'>;
};

export function createGiftSending({
  loadGiftSendContext,
  isCurrentSession,
  directTransferIntents,
}: Dependencies) {
  /** Holds the gift against what the server says now, and pays if it still can be given. */
  return async function sendGift(
    session: FinancialSession,
    draft: DirectTransferInput,
    { authorize, ...options }: DirectTransferConfirmOptions,
  ): Promise<GiftEnd> {
    const context = await loadGiftSendContext(draft.roomId, draft.recipientId);
    if (!(await isCurrentSession(session))) throw new GiftSendContextError('SESSION_CHANGED');
    const material = pickToken(context, draft.tokenAddress);
    const { asset } = material;
    if (!asset || !effectiveNow(asset)) {
      return { kind: 'changed', material: { ...material, asset: undefined } };
    }
    if (!judgeGiftAmount(asset, draft.amount).canSend) return { kind: 'changed', material };

    let isAsked = false;
    const record = await directTransferIntents.confirm(session, draft, {
      ...options,
      authorize(request, payer) {
        isAsked = true;
        return authorize(request, payer);
      },
    });
    if (record.messageState !== 'SENT') return { kind: 'untold' };
    return { kind: isAsked || record.stage === 'TERMINAL' ? 'sent' : 'repeated' };
  };
}
