/*
 * One pass over the world's records moves whatever has outlived its deadline, by the world's
 * clock, into an ended status. Each loop passes over records that have ended already. Sessions,
 * orders, tickets and dropbox rows are changed in place, while gifts go through returnGift because
 * their amount has to travel back to the sender.
 */
import type { World } from './createWorld';
import { returnGift } from './gifts';
import { announceExpiry } from './notices';

/** Ends what has run out since the last request: it must read as ended wherever it shows. */
export function endWhatIsOver(world: World) {
  const { clock } = world;
  for (const token of world.tokens.all()) {
    // expiryTime counts seconds and the clock milliseconds: an expiryTime of 1700 is over once
    // now() reaches 1700000.
    const isOver = token.expiryTime !== undefined && token.expiryTime * 1000 <= clock.now();
    if (isOver && !token.expiryAnnounced) announceExpiry(world, token);
  }
  for (const session of world.paymentSessions.all()) {
    const isOpen = session.status === 'CREATED' || session.status === 'REQUESTED';
    if (isOpen && clock.isPast(session.expiresAt)) session.status = 'EXPIRED';
  }
  for (const order of world.ticketOrders.all()) {
    // An order whose payment is under way keeps its hold, even past heldUntil.
    const isPaying = world.orders.get(order.orderId)?.status === 'PAYING';
    if (order.status === 'HELD' && !isPaying && clock.isPast(order.heldUntil)) {
      order.status = 'RELEASED';
    }
  }
  for (const ticket of world.tickets.all()) {
    const isOver = clock.isPast(world.ticketSessions.get(ticket.sessionId)?.endsAt);
    if (ticket.state === 'AVAILABLE' && isOver) ticket.state = 'EXPIRED';
  }
  for (const gift of world.gifts.all()) {
    if (gift.status === 'PENDING' && clock.isPast(gift.expiresAt))
      returnGift(world, gift, 'EXPIRED');
  }
  for (const row of world.dropboxRows.all()) {
    if (row.claimStatus === 'UNCLAIMED' && clock.isPast(row.expiresAt)) row.claimStatus = 'EXPIRED';
  }
}
