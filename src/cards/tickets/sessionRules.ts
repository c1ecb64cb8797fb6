import type { TextKey } from '@/i18n';
import type { EventTicket, TicketSession } from '@/services/api/types';

import type { Tone } from './ticketRules';

export type Tier = TicketSession['tiers'][number];

export const personLimitOf = ({ personLimit }: TicketSession) => personLimit ?? 1;

export const isPaid = ({ priceCents }: Tier) => Number(priceCents ?? 0) !== 0;

/** Why nobody, or not this person, can take a ticket; nothing when the tiers decide. */
export function obstacleOf(
  session: TicketSession,
  tickets: readonly EventTicket[],
): { text: TextKey; tone: Tone } | undefined {
  if (session.cancelledAt) return { text: 'eventTickets.CANCELLED', tone: 'danger' };
  const limit = personLimitOf(session);
  const availability = session.personalAvailability;
  const issued = availability
    ? availability.issued
    : tickets.filter((ticket) => ticket.session.id === session.id).length;
  if (availability ? availability.remaining === 0 : issued >= limit) {
    return { text: limitText(limit, issued), tone: 'neutral' };
  }
  return session.claimOpen === false
    ? { text: 'eventTickets.TICKET_CLAIM_CLOSED', tone: 'neutral' }
    : undefined;
}

function limitText(limit: number, issued: number): TextKey {
  if (limit > 1) return 'eventTickets.TICKET_PERSON_LIMIT';
  return issued > 0 ? 'eventTickets.alreadyClaimed' : 'eventTickets.alreadyReserved';
}

/** The moments at which the answer of `canTake` may change by itself. */
export const claimWindowOf = ({ claimOpen, opensAt, closesAt, endsAt }: TicketSession) =>
  claimOpen === undefined ? [Date.parse(opensAt), Date.parse(closesAt ?? endsAt)] : [];

export function canTake(session: TicketSession, tier: Tier, now: number): boolean {
  if (tier.memberEligible === false) return false;
  if (isPaid(tier) && tier.paymentEnabled !== true) return false;
  const [opens, closes] = claimWindowOf(session);
  // Written so that a time that can't be read, NaN, forbids nothing.
  return !(now < opens!) && !(now >= closes!);
}
