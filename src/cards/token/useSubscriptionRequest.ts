/*
 * Sends the merchant a chat message with the Token's card and opens the room once that is done.
 * The press begins a visit, and its check goes along with the whole request: it tells the sending
 * whether it is still wanted, and keeps the room or an alert from appearing after the user has
 * left.
 */
import { useTranslation } from '@/i18n';
import { useAction } from '@/loading/useAction';
import { useVisit } from '@/loading/useVisit';
import { openRoute } from '@/platform/navigation';
import { systemAlert } from '@/platform/systemAlert';
import { startMerchantMatrixChat } from '@/services/api/chat';
import { accepted } from '@/services/api/accepted';
import type { ConsumerAssetDetail } from '@/services/api/types';
import { getMatrixClient, sendTokenCard, waitForRoom } from '@/services/matrix';
import { deepLinkFor } from '@/social/public/shareContent';

import { cardHasExpired } from './tokenRules';

/** Asks the merchant for the Token: a card in their chat room, which then opens. */
export function useSubscriptionRequest(card: ConsumerAssetDetail, walletAddress: string) {
  const { t } = useTranslation();
  const beginVisit = useVisit();
  const { isBusy, run } = useAction();
  const { contractAddress: address, name, merchant } = card;

  // The order matters: the room must be there before a card can go into it. A missing room id, a
  // room that doesn't turn up or a failed call rejects, so the id is returned only after the card
  // was sent.
  async function send(isWanted: () => boolean) {
    const { roomId } = await accepted(startMerchantMatrixChat(merchant.id));
    const client = await getMatrixClient();
    if (!roomId || !(await waitForRoom(roomId))) throw new Error('The room is not there');
    const link = deepLinkFor({ kind: 'token', id: address });
    await sendTokenCard(
      roomId,
      { address, name },
      {
        text: [`${t('card.subscribe')}: ${name}`, address, link].join('\n'),
        senderWalletAddress: walletAddress,
        binding: { client, isCurrent: isWanted },
      },
    );
    return roomId;
  }

  // Expiry is checked against the time of the press, since the Token may have run out after it was
  // drawn. In that case nothing is sent and nothing is said.
  function ask() {
    if (cardHasExpired(card)) return;
    const isLooking = beginVisit();
    void run(
      () => send(isLooking),
      (roomId) => isLooking() && openRoute('/chatx', { roomId, title: merchant.name }),
      () => isLooking() && systemAlert(t('card.subscribeFailed')),
    );
  }

  return { isBusy, ask };
}
