/*
 * Shows people their own membership cards, with the merchant's current sessions and offers and the
 * card's history in pages of five. The list of cards includes the first page of history; its
 * historyNext is the value to send back as `before` to the history route.
 */
import type { MembershipCard } from '@/services/api/types';

import { refuse } from '../http/refuse';
import { without } from '../views/without';
import type { World } from '../world/createWorld';
import type { Membership } from '../world/records';
import { forAccounts } from './call';

const PAGE_SIZE = 5;

/** The entries after the one named, and the name of the last one when there are more. */
function historyPage({ history }: Membership, before?: string) {
  // An unknown id gives -1 + 1 = 0, so the history starts again from the top.
  const start = before ? history.findIndex(({ id }) => id === before) + 1 : 0;
  const shown = history.slice(start, start + PAGE_SIZE);
  // With 12 entries, a start of 5 leaves more (12 > 10) but a start of 10 doesn't.
  const hasMore = history.length > start + PAGE_SIZE;
  return { history: shown, ...(hasMore && { historyNext: shown.at(-1)?.id }) };
}

function cardView(world: World, card: Membership): MembershipCard {
  const { merchantId } = card;
  const sessions = world.ticketSessions.filter(
    (one) => one.merchantId === merchantId && !one.cancelledAt && !world.clock.isPast(one.endsAt),
  );
  // Offers without a required membership are left out, since they aren't tied to holding a card.
  const offers = world.publicClaims.filter(
    (one) =>
      one.merchantId === merchantId &&
      one.requiredMembership !== undefined &&
      !world.clock.isPast(one.expiresAt),
  );
  return {
    ...without(card, 'accountId', 'merchantId', 'history'),
    merchant: { name: world.merchants.get(merchantId)!.name },
    ticketSessions: sessions.map(({ id, title, startsAt, timeZone }) => ({
      id,
      title,
      startsAt,
      timeZone,
    })),
    offers: offers.map(({ id, title }) => ({ id, title })),
    ...historyPage(card),
  };
}

export const memberships = forAccounts({
  'GET /memberships/mine': ({ world, account }) =>
    world.memberships
      .filter(({ accountId }) => accountId === account.id)
      .map((card) => cardView(world, card)),

  'GET /memberships/mine/:id/history': ({ world, account, query }, id) => {
    const card = world.memberships.get(id);
    // Somebody else's card gets the same 404 as a missing one.
    return card?.accountId === account.id
      ? historyPage(card, query.before)
      : refuse(404, 'Membership not found');
  },
});
