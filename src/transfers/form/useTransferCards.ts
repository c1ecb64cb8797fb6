/*
 * Derives the cards of the paying screen in two steps, first the list for the recipient, then its
 * groups for the search text. Beside them it gives the merchant who would be paid, found from the
 * same lookup.
 */
import { useMemo } from 'react';

import { groupPayableCards, listTransferCards, type TransferCardsInput } from './listTransferCards';
import { resolveRecipientMerchant } from './recipientRules';

/** The cards to choose from, for a recipient who may still change. */
export function useTransferCards({
  assets,
  recipientInfo,
  fromChatRoomId,
  recipientOrigin,
  recipient,
  cardSearch,
}: TransferCardsInput & { cardSearch: string }) {
  const recipientMerchant = useMemo(() => resolveRecipientMerchant(recipientInfo), [recipientInfo]);
  // Listing depends on the single fields, not on the props object, which may be new at every
  // render.
  const cards = useMemo(
    () => listTransferCards({ assets, recipientInfo, fromChatRoomId, recipientOrigin, recipient }),
    [assets, recipientInfo, fromChatRoomId, recipientOrigin, recipient],
  );
  // Typing in the search repeats just the grouping.
  const groupedPayableCards = useMemo(
    () => groupPayableCards(cards, cardSearch),
    [cards, cardSearch],
  );

  return { recipientMerchant, cards, groupedPayableCards };
}
