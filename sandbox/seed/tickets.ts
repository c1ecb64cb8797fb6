import type { World } from '../world/createWorld';
import { addressOf, idOf } from '../world/ids';
import { addNotice } from '../world/notices';
import type { TicketOrderRow, TicketSessionRow } from '../world/records';
import { issueTicket } from '../world/tickets';
import { merchantId } from './merchants';
import { inDays } from './past';
import { accountId } from './people';
import { tokenAddress } from './tokens';

type Session = Pick<TicketSessionRow, 'title' | 'venue'> & {
  shop: string;
  starts: number;
  tiers: string[];
  priceCents?: number;
} & Partial<TicketSessionRow>;

const sessionId = (name: string) => idOf(`ticket-session:${name}`);
const tierId = (name: string, tier: string) => idOf(`ticket-tier:${name}:${tier}`);

function seedSessions(world: World) {
  const sessions: Record<string, Session | (Omit<Session, 'tiers'> & { tiers: string[] })> = {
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
      priceCents: 1200,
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
      shop: 'books',
      title: 'Concert between the shelves',
      venue: 'City Books',
      starts: 3,
      tiers: ['Seat'],
      cancelledAt: inDays(world, -1),
    },
    finished: {
      shop: 'cinema',
      title: 'Silent film with live piano',
      venue: 'Lumen Cinema, hall 2',
      starts: -7,
      tiers: ['Stalls'],
    },
  };
  for (const [name, { shop, starts, tiers, priceCents, ...given }] of Object.entries(sessions)) {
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
      tiers: tiers.map((tier) => ({
        id: tierId(name, tier),
        name: tier,
        ...(priceCents && { priceCents, paymentToken: tokenAddress('cinemaGift') }),
      })),
      ...given,
    });
  }
}

function seedTickets(world: World) {
  const alice = accountId('alice');
  const ticket = (name: string, tier: string, id: string) =>
    Object.assign(
      issueTicket(world, {
        accountId: alice,
        sessionId: sessionId(name),
        tierId: tierId(name, tier),
        requestKey: idOf(`ticket-request:${id}`),
      }),
      { createdAt: inDays(world, -3) },
    );
  ticket('reading', 'Seat', 'reading');
  Object.assign(ticket('finished', 'Stalls', 'finished'), {
    state: 'REDEEMED',
    redeemedAt: inDays(world, -7),
  });
  const cancelled = Object.assign(ticket('concert', 'Seat', 'concert'), {
    state: 'CANCELLED',
    cancelledAt: inDays(world, -1),
    refundStatus: 'REFUNDED',
  });
  addNotice(world, alice, {
    kind: 'EVENT_TICKET_CANCELLED',
    title: 'Concert between the shelves',
    merchantId: merchantId('books'),
    targetKind: 'EVENT_TICKET',
    targetId: cancelled.id,
    createdAt: inDays(world, -1),
  });
  addNotice(world, alice, {
    kind: 'EVENT_TICKET_INVITED',
    title: 'Coffee tasting for regulars',
    merchantId: merchantId('cafe'),
    targetKind: 'TICKET_SESSION',
    targetId: sessionId('tasting'),
    createdAt: inDays(world, -0.5),
  });
}

function seedTicketOrders(world: World) {
  const order = (
    name: string,
    session: string,
    status: TicketOrderRow['status'],
    tier = 'Seat',
  ) => {
    const requestKey = idOf(`ticket-request:order-${name}`);
    const createdAt = inDays(world, status === 'HELD' ? 0 : -4);
    const { id: orderId } = world.orders.put({
      id: idOf(`order:${name}`),
      userId: accountId('alice'),
      merchantId: merchantId('cinema'),
      requestFingerprint: `v1:${'0'.repeat(64)}`,
      idempotencyKey: requestKey,
      hasOwnKey: true,
      tokenAddress: tokenAddress('cinemaGift'),
      cents: 1200,
      sourceWallet: addressOf('account:alice'),
      targetWallet: addressOf('merchant:cinema'),
      paymentChannel: 'ORDER',
      status: status === 'HELD' ? 'CREATED' : 'PAID',
      createdAt,
    });
    world.ticketOrders.put({
      id: idOf(`ticket-order:${name}`),
      accountId: accountId('alice'),
      sessionId: sessionId(session),
      tierId: tierId(session, tier),
      orderId,
      requestKey,
      status,
      heldUntil: inDays(world, 15 / 24 / 60),
      createdAt,
    });
  };
  order('held', 'premiere', 'HELD', 'Balcony');
  order('issued', 'finished', 'ISSUED', 'Stalls');
  order('refunded', 'concert', 'REFUNDED');
}

export function seedEvents(world: World) {
  seedSessions(world);
  seedTickets(world);
  seedTicketOrders(world);
}
