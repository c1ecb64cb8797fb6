/*
 * A gift's amount leaves the sender's holding when the gift is made and is in no wallet until it
 * is claimed or returned. Both ways out go through moveValue, which settles later, so the final
 * status of a claim is set by its callbacks and not by claimGift itself. operationId marks the
 * time in between.
 */
import { refuse } from '../http/refuse';
import { display } from './amounts';
import { DAY_MS } from './clock';
import type { World } from './createWorld';
import { moveValue } from './moveValue';
import type { Gift } from './records';
import { matrixUserOf } from './rooms';
import { holdingOf, spendableCents } from './wallets';

const partsOf = (world: World, gift: Gift) => ({
  token: world.tokens.get(gift.tokenAddress)!,
  sender: world.accounts.get(gift.senderId)!,
  recipient: world.accounts.get(gift.recipientId)!,
});

type NewGift = Omit<Gift, 'status' | 'createdAt' | 'expiresAt'> & Partial<Gift>;

/** Sets the amount aside and shows the gift in their room, where the other side claims it. */
export function makeGift(world: World, given: NewGift) {
  // given is spread last, so a caller can replace the status and both dates.
  const gift: Gift = {
    status: 'PENDING',
    createdAt: world.clock.isoNow(),
    expiresAt: world.clock.isoIn(DAY_MS),
    ...given,
  };
  const { token, sender } = partsOf(world, gift);
  const holding = holdingOf(world, sender.wallet, token.id);
  // The check comes before the message and the deduction, so a refused gift leaves neither behind.
  if (gift.cents > spendableCents(world, holding)) refuse(400, 'GIFT_INSUFFICIENT_BALANCE');
  const isTransfer = gift.kind === 'TRANSFER';
  world.rooms.postRoomMessage(gift.roomId, matrixUserOf(sender), {
    msgtype: isTransfer ? 'com.pexor.transfer' : 'com.pexor.card_gift',
    body: `[${isTransfer ? '转账' : '赠卡'}] ${display(gift.cents, token.type)} ${token.symbol}`,
    [isTransfer ? 'transfer_id' : 'gift_id']: gift.id,
    token_symbol: token.symbol,
    amount_cents: String(gift.cents),
    ...(isTransfer && gift.note && { note: gift.note }),
    merchant_name: world.merchants.get(token.merchantId)!.name,
    ...(!isTransfer && { card_name: token.name }),
  });
  holding.cents -= gift.cents;
  return world.gifts.put(gift);
}

export const isBeingClaimed = ({ status, operationId }: Gift) =>
  status === 'PENDING' && operationId !== undefined;

/**
 * The sender is named as from although the amount has left that wallet: wasSetAside prevents a
 * second deduction, and if settling fails, the amount goes back there.
 */
export function claimGift(world: World, gift: Gift) {
  const { token, sender, recipient } = partsOf(world, gift);
  gift.operationId = moveValue(world, {
    type: 'CHAT_GIFT',
    token,
    cents: gift.cents,
    from: sender.wallet,
    wasSetAside: true,
    to: recipient.wallet,
    entityId: gift.id,
    actorId: recipient.id,
    onSucceeded: () => void (gift.status = 'CLAIMED'),
    onFailed() {
      gift.status = 'FAILED';
      gift.failureReason = 'GIFT_SETTLE_REVERTED';
    },
  }).id;
}

/** Gives the amount back to the sender of a gift that nobody claimed. */
export function returnGift(world: World, gift: Gift, status: Gift['status']) {
  // While a claim settles, the amount is already on its way to the recipient. Returning it too
  // would pay it out twice.
  if (isBeingClaimed(gift)) return;
  const { token, sender } = partsOf(world, gift);
  gift.status = status;
  // Without a from, nothing is deducted: the amount set aside earlier is credited to the sender on
  // settlement.
  moveValue(world, {
    type: 'CHAT_GIFT_RETURN',
    token,
    cents: gift.cents,
    to: sender.wallet,
    entityId: gift.id,
    // The amount is still set aside: the gift stays open until a return arrives.
    onFailed: () => void (gift.status = 'PENDING'),
  });
}
