/*
 * Seeds events with their tiers, Alice's tickets and invitation, and the orders behind the paid
 * ones. Sessions come first, because tickets are issued for them and the notices take title and
 * shop from them. Ids of sessions, tiers and requests are built from the event's short name, so
 * the parts fit together without being handed around. Tickets go through the world's own functions
 * and are dated back afterwards, while orders are written as plain records.
 */
import type { World } from '../world/createWorld';
import { addressOf, idOf } from '../world/ids';
import { addNotice } from '../world/notices';
import type { Ticket, TicketOrderRow, TicketSessionRow } from '../world/records';
import { inviteToEvent, issueTicket } from '../world/tickets';
import { merchantId } from './merchants';
import { daysAgo, inDays } from './past';
import { accountId } from './people';
import { tokenAddress } from './tokens';

/**
 * An event in short form. Other fields of the session may be given as well and replace the
 * defaults in seedSessions.
 */
type Event = Pick<TicketSessionRow, 'title' | 'venue'> & {
  /**
   * Short name of the shop, as in the merchant seed.
   */
  shop: string;
  /**
   * Days from now; below zero the event is in the past.
   */
  starts: number;
  /**
   * Titles, which are also part of the tier ids. Tickets and orders name them again, so a new
   * title has to be changed there too.
   */
  tiers: string[];
  /** A further tier, for members only. */
  memberTier?: string;
  /**
   * Counts for every tier of the event. Left out, the tiers carry neither price nor payment Token.
   */
  priceCents?: number;
} & Partial<Omit<TicketSessionRow, 'tiers'>>;

const sessionId = (name: string) => idOf(`ticket-session:${name}`);
/**
 * The event is part of the id, so "Seat" at the reading and "Seat" at the concert are two tiers.
 */
const tierId = (name: string, tier: string) => idOf(`ticket-tier:${name}:${tier}`);
/**
 * Used for the tiers and for the orders, so that the amount paid matches the price.
 */
const PRICE = 1200;

function seedSessions(world: World) {
  const events: Record<string, Event> = {
    reading: {
      shop: 'books',
      title: 'An evening of short stories',
      eventName: 'City Reads',
      venue: 'City Books, second floor',
      starts: 6,
      tiers: ['Seat'],
      instructions: 'Doors open half an hour before.',
    },
    premiere: {
      shop: 'cinema',
      title: 'Premiere with the director',
      eventName: 'Friday Premieres',
      venue: 'Lumen Cinema, hall 1',
      starts: 9,
      tiers: ['Stalls', 'Balcony'],
      priceCents: PRICE,
    },
    tasting: {
      shop: 'cafe',
      title: 'Coffee tasting for regulars',
      venue: 'Corner Cafe',
      starts: 12,
      tiers: ['Guest'],
      invited: [accountId('alice')],
    },
    workshop: {
      shop: 'flowers',
      title: 'Wreaths for beginners',
      venue: 'Green Thumb Flowers',
      starts: 15,
      tiers: ['Workbench'],
      memberTier: 'Workbench by the window',
      personLimit: 2,
    },
    yoga: {
      shop: 'gym',
      title: 'Yoga at sunrise',
      venue: 'Pulse Gym, roof',
      starts: 4,
      tiers: ['Mat'],
      capacity: 0,
    },
    concert: {
      shop: 'cinema',
      title: 'Concert in the projection room',
      venue: 'Lumen Cinema, under the roof',
      starts: 3,
      tiers: ['Seat'],
      priceCents: PRICE,
      cancelledAt: inDays(world, -1),
    },
    finished: {
      shop: 'cinema',
      title: 'Silent film with live piano',
      venue: 'Lumen Cinema, hall 2',
      starts: -7,
      tiers: ['Seat'],
      priceCents: PRICE,
    },
  };
  for (const [name, event] of Object.entries(events)) {
    const { shop, starts, tiers, memberTier, priceCents, ...given } = event;
    // Undefined for an event without a price, and spreading that adds nothing to the tier. Paid
    // events all take the cinema's gift card.
    const price = priceCents && { priceCents, paymentToken: tokenAddress('cinemaGift') };
    const tier = (title: string) => ({ id: tierId(name, title), name: title, ...price });
    // By default an event lasts 0.1 days, or 2.4 hours, opened 20 days ago and closes when it
    // starts. A `capacity` of 0, as for `yoga`, replaces the 80 because `given` is spread last.
    // The members' tier follows the open ones.
    world.ticketSessions.put({
      id: sessionId(name),
      merchantId: merchantId(shop),
      startsAt: inDays(world, starts),
      endsAt: inDays(world, starts + 0.1),
      timeZone: 'America/Toronto',
      opensAt: inDays(world, -20),
      closesAt: inDays(world, starts),
      personLimit: 1,
      capacity: 80,
      tiers: [
        ...tiers.map(tier),
        ...(memberTier ? [{ ...tier(memberTier), requiredMembership: 'MEMBER' as const }] : []),
      ],
      ...given,
    });
  }
}

/**
 * A ticket and its order get the same key from the same event name, which is what connects them
 * for `finished` and `concert`.
 */
const requestKey = (name: string) => idOf(`ticket-request:${name}`);

/** Alice has a ticket to come, one that was used, and one for an event that was cancelled. */
function seedTickets(world: World) {
  // The tier is fixed to "Seat", so this suits only events that have one.
  const ticket = (name: string, given: Partial<Ticket> = {}) => {
    const issued = issueTicket(world, {
      accountId: accountId('alice'),
      sessionId: sessionId(name),
      tierId: tierId(name, 'Seat'),
      requestKey: requestKey(name),
    });
    const times = { createdAt: inDays(world, -10), codeExpiresAt: inDays(world, 1) };
    // Changes the issued ticket itself, not a copy, and returns it. The dates are set here because
    // issueTicket ran with today's clock.
    return Object.assign(issued, { ...times, ...given });
  };
  ticket('reading');
  ticket('finished', { state: 'REDEEMED', redeemedAt: inDays(world, -7) });
  // Cancelled a day ago, the same as the concert's own `cancelledAt`.
  const cancelled = ticket('concert', {
    state: 'CANCELLED',
    cancelledAt: inDays(world, -1),
    refundStatus: 'REFUNDED',
  });
  const { title, merchantId: shop } = world.ticketSessions.get(cancelled.sessionId)!;
  addNotice(world, cancelled.accountId, {
    kind: 'EVENT_TICKET_CANCELLED',
    title,
    merchantId: shop,
    targetKind: 'EVENT_TICKET',
    targetId: cancelled.id,
    createdAt: inDays(world, -1),
  });
  // Alice is also in this event's `invited` list; the invitation itself is made half a day ago by
  // the clock.
  const tasting = world.ticketSessions.get(sessionId('tasting'))!;
  daysAgo(world, 0.5, () => inviteToEvent(world, tasting, accountId('alice')));
}

function seedTicketOrders(world: World) {
  // Writes two records: the order for the payment, and the ticket order that points to it by
  // `orderId`. Shop and payment Token are fixed, so the event has to be one of the cinema's.
  const order = (name: string, tier: string, status: TicketOrderRow['status']) => {
    // A held order has to be new, as it is held for just 15 minutes; the others are as old as the
    // tickets, 10 days.
    const createdAt = inDays(world, status === 'HELD' ? 0 : -10);
    const { id: orderId } = world.orders.put({
      id: idOf(`order:${name}`),
      userId: accountId('alice'),
      merchantId: merchantId('cinema'),
      requestFingerprint: `v1:${'0'.repeat(64)}`,
      idempotencyKey: requestKey(name),
      hasOwnKey: true,
      tokenAddress: tokenAddress('cinemaGift'),
      cents: PRICE,
      sourceWallet: addressOf('account:alice'),
      targetWallet: addressOf('merchant:cinema'),
      paymentChannel: 'ORDER',
      status: status === 'HELD' ? 'CREATED' : 'PAID',
      createdAt,
    });
    // `heldUntil` is 15 minutes written in days, and is set whatever the status.
    world.ticketOrders.put({
      id: idOf(`ticket-order:${name}`),
      accountId: accountId('alice'),
      sessionId: sessionId(name),
      tierId: tierId(name, tier),
      orderId,
      requestKey: requestKey(name),
      status,
      heldUntil: inDays(world, 15 / 24 / 60),
      createdAt,
    });
  };
  // Still unpaid, so seedTickets issues no ticket for it.
  order('premiere', 'Balcony', 'HELD');
  order('finished', 'Seat', 'ISSUED');
  order('concert', 'Seat', 'REFUNDED');
}

export function seedEvents(world: World) {
  seedSessions(world);
  seedTickets(world);
  seedTicketOrders(world);
}
