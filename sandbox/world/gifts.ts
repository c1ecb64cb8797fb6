import { display } from './amounts';
import type { World } from './createWorld';
import { moveValue } from './moveValue';
import type { Gift } from './records';
import { matrixUserOf } from './rooms';
import { holdingOf } from './wallets';

const LIFETIME_MS = 24 * 60 * 60_000;

const partsOf = (world: World, gift: Gift) => ({
  token: world.tokens.get(gift.tokenAddress)!,
  sender: world.accounts.get(gift.senderId)!,
  recipient: world.accounts.get(gift.recipientId)!,
});

/** Takes the amount from the sender and shows the gift in their room, where the other side claims it. */
export function makeGift(world: World, given: Omit<Gift, 'status' | 'createdAt' | 'expiresAt'>) {
  const gift = world.gifts.put({
    status: 'PENDING',
    createdAt: world.clock.isoNow(),
    expiresAt: world.clock.isoIn(LIFETIME_MS),
    ...given,
  });
  const { token, sender } = partsOf(world, gift);
  holdingOf(world, sender.wallet, token.id).cents -= gift.cents;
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
  return gift;
}

export const isBeingClaimed = ({ status, operationId }: Gift) =>
  status === 'PENDING' && operationId !== undefined;

export function claimGift(world: World, gift: Gift) {
  const { token, sender, recipient } = partsOf(world, gift);
  // It was set aside when the gift was made; now it moves like any other amount.
  holdingOf(world, sender.wallet, token.id).cents += gift.cents;
  gift.operationId = moveValue(world, {
    type: 'CHAT_GIFT',
    token,
    cents: gift.cents,
    from: sender.wallet,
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
  if (isBeingClaimed(gift)) return;
  const { token, sender } = partsOf(world, gift);
  gift.status = status;
  moveValue(world, {
    type: 'CHAT_GIFT_RETURN',
    token,
    cents: gift.cents,
    to: sender.wallet,
    entityId: gift.id,
  });
}
