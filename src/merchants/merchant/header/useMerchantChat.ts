/*
 * Gives a screen a function that asks the server for a chat room and then opens it, with a flag
 * for the time this takes.
 */
import { useTranslation } from '@/i18n';
import { useAction } from '@/loading/useAction';
import { useVisit } from '@/loading/useVisit';
import { openRoute } from '@/platform/navigation';
import { systemAlert } from '@/platform/systemAlert';
import { accepted } from '@/services/api/accepted';
import { startMerchantMatrixChat } from '@/services/api/chat';
import type { ConsumerMerchant } from '@/services/api/types';

export type MerchantChat = ReturnType<typeof useMerchantChat>;

/** Opens the user's chat room with the merchant; the server makes it when there is none yet. */
export function useMerchantChat({ id, name }: ConsumerMerchant) {
  const { t } = useTranslation();
  const beginVisit = useVisit();
  const { isBusy, run } = useAction();

  function open() {
    // Begun before the request. Both callbacks ask it first, so a late answer neither opens a room
    // nor alerts once it says no.
    const isLooking = beginVisit();
    void run(
      async ({ owner }) => {
        const { roomId } = await accepted(startMerchantMatrixChat(id, owner));
        // Thrown inside the action, so an answer without a room ends in the same alert as a failed
        // request.
        if (!roomId) throw new Error('The answer names no room');
        return roomId;
      },
      (roomId) => isLooking() && openRoute('/chatx', { roomId, title: name }),
      () => isLooking() && systemAlert(t('merchantDetail.chatFailed')),
    );
  }
  return { isOpening: isBusy, open };
}
