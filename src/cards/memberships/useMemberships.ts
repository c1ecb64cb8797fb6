/*
 * Loads the membership cards and adds older history to them page by page. The added entries are
 * written into the loaded cards themselves, so the page has one list to read from. One shared
 * action does the loading for all cards, and the card whose load failed is remembered.
 */
import { useState } from 'react';

import { useFinancialAction } from '@/loading/useAction';
import { useLoaded } from '@/loading/useLoaded';
import { getMembershipHistory, listMemberships } from '@/services/api/memberships';
import { accepted } from '@/services/api/accepted';
import type { MembershipCard } from '@/services/api/types';

/** The user's membership cards, with as much of their history as was asked for. */
export function useMemberships() {
  const cards = useLoaded((session) => accepted(listMemberships(session)), [], {
    isFinancial: true,
    onFocus: true,
  });
  const loading = useFinancialAction();
  const [failedCard, setFailedCard] = useState<MembershipCard>();

  function loadHistory(card: MembershipCard) {
    const { id, history = [], historyNext } = card;
    if (!historyNext) return;
    setFailedCard(undefined);
    // The result is merged by identity: if a refresh has put a new object in the card's place, the
    // older page is dropped, since it would continue a history that is no longer shown.
    void loading.run(
      ({ owner }) => accepted(getMembershipHistory(id, historyNext, owner)),
      (older) =>
        cards.update((shown) =>
          // A card that has changed meanwhile starts its history anew.
          shown.map((one) =>
            one === card
              ? {
                  ...card,
                  history: [...history, ...older.history],
                  historyNext: older.historyNext,
                }
              : one,
          ),
        ),
      () => setFailedCard(card),
    );
  }

  return { cards, loadHistory, isLoadingHistory: loading.isBusy, failedCard };
}
