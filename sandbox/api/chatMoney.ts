/*
 * Sends tokens between friends in their chat room, lets both sides verify such a transfer, and
 * settles gifts. A transfer is checked, authorized and moved, and its chat wording is then stored
 * under the operation's id, by which verifyTransfer joins the two records again. Gift decisions
 * pass openGift, which demands a pending gift and the right side, before claimGift or returnGift
 * is called. While a claim is running, decline and revoke are refused.
 */
import type { ChatGiftRecord, TransferVerification } from '@/services/api/types';

import { WholeAnswer } from '../http/messages';
import { refuse } from '../http/refuse';
import { accepted } from '../views/money';
import { parseAmount } from '../world/amounts';
import { DAY_MS } from '../world/clock';
import { operationByKey } from '../world/findOperation';
import { friendshipOf } from '../world/friendships';
import { claimGift, isBeingClaimed, returnGift } from '../world/gifts';
import { moveValue } from '../world/moveValue';
import { spendAuthorization } from '../world/paymentAuthorization';
import { accountByReference } from '../world/people';
import type { DirectTransfer, Operation } from '../world/records';
import { isTransferable, issuerOf } from '../world/tokens';
import { holdingOf, spendableCents } from '../world/wallets';
import { type Call, forAccounts } from './call';
import { choice, type Fields, optionalText, text } from './fields';

const CARD_THEMES = [
  'thanks',
  'birthday',
  'newyear',
  'christmas',
  'holiday',
  'anniversary',
  'mothersday',
  'fathersday',
] as const;

/**
 * The result is spread into the stored transfer, so a field added here is stored too, but it
 * reaches the verifying side only if presentationOf also names it.
 */
const readPresentation = (body: Fields) => ({
  kind: choice(body, 'kind', ['TRANSFER', 'GIFT']),
  note: optionalText(body, 'note'),
  blessingMessage: optionalText(body, 'blessingMessage'),
  recipientDisplayName: optionalText(body, 'recipientDisplayName'),
  cardTheme: body.cardTheme ? choice(body, 'cardTheme', CARD_THEMES) : undefined,
});

function sendDirectTransfer({ world, account, body, request }: Call) {
  const idempotencyKey = text(body, 'idempotencyKey');
  // This comes before the checks so that a retry with the same key gets the first operation back,
  // and is not refused for a balance or authorization that the first attempt already used.
  const earlier = operationByKey(world, account, idempotencyKey);
  if (earlier) return accepted(earlier);

  const presentation = readPresentation(body);
  const roomId = text(body, 'roomId');
  const recipient =
    accountByReference(world, text(body, 'recipientId')) ?? refuse(404, 'GIFT_USER_NOT_FOUND');
  if (recipient === account) refuse(400, 'GIFT_SELF_NOT_ALLOWED');
  const friendship = friendshipOf(world, account, recipient.id);
  // Having no friendship record also lands here. An accepted friend is not enough: the room must
  // be the one that belongs to this friendship.
  if (friendship?.status !== 'ACCEPTED' || friendship.roomId !== roomId) {
    refuse(403, 'GIFT_NOT_FRIENDS');
  }
  const token =
    world.tokens.get(text(body, 'tokenAddress').toLowerCase()) ??
    refuse(404, 'GIFT_TOKEN_NOT_FOUND');
  // expiryTime is in seconds and the clock in milliseconds: an expiry of 1,700,003,600 at clock
  // time 1,700,000,000,000 leaves 3,600,000 ms, one hour, too short for a GIFT but no obstacle to
  // a TRANSFER. A token without expiry gives Infinity and passes.
  const expiresInMs = (token.expiryTime ?? Infinity) * 1000 - world.clock.now();
  if (!isTransferable(world, token)) refuse(400, 'GIFT_TOKEN_NOT_TRANSFERABLE');
  if (presentation.kind === 'GIFT' && expiresInMs < DAY_MS) {
    refuse(400, 'GIFT_TOKEN_EXPIRES_TOO_SOON');
  }
  const cents = parseAmount(body.amount);
  // The whole balance may be sent: with 500 spendable cents, 500 passes and 501 is refused.
  if (cents > spendableCents(world, holdingOf(world, account.wallet, token.id))) {
    refuse(400, 'GIFT_INSUFFICIENT_BALANCE');
  }
  // Stands after the other checks, so a transfer they refuse does not spend the authorization. The
  // request is rebuilt from this very transfer, with the amount as the body gave it, not in cents.
  spendAuthorization(world, account, {
    text: request.headers['x-payment-authorization'],
    request: {
      kind: 'CHAT_TRANSFER',
      key: idempotencyKey,
      tokenAddress: token.id,
      target: recipient.id,
      amount: String(body.amount),
    },
  });

  const operation = moveValue(world, {
    type: 'CHAT_TRANSFER',
    token,
    cents,
    from: account.wallet,
    to: recipient.wallet,
    idempotencyKey,
    actorId: account.id,
  });
  // Sharing the operation's id is what lets verifyTransfer find both records with one key.
  world.directTransfers.put({
    id: operation.id,
    senderId: account.id,
    recipientId: recipient.id,
    roomId,
    ...presentation,
  });
  return accepted(operation);
}

/**
 * Any state other than success, failure or cancellation counts as PENDING.
 */
const verificationStatus = ({ status }: Operation) => {
  if (status === 'SUCCEEDED') return 'SUCCEEDED';
  return status === 'FAILED' || status === 'CANCELLED' ? 'FAILED' : 'PENDING';
};

const presentationOf = ({
  kind,
  note,
  blessingMessage,
  recipientDisplayName,
  cardTheme,
}: DirectTransfer) => ({ kind, note, blessingMessage, recipientDisplayName, cardTheme });

/** Whether a money message in a room tells the truth; both sides ask, each naming the other. */
function verifyTransfer(
  { world, account, query }: Call,
  operationId: string,
): TransferVerification {
  const operation = world.operations.get(operationId);
  const transfer = world.directTransfers.get(operationId);
  // An operation that was not sent as a direct transfer has no record in directTransfers and is
  // reported as not found.
  if (!operation || !transfer) return refuse(404, 'Transfer not found');
  const { senderId, recipientId, roomId } = transfer;
  const people = [senderId, recipientId];
  const token = world.tokens.get(operation.tokenAddress)!;
  // A mismatch gives verified false rather than a refusal. Caller and peer must be the two
  // different sides, so naming oneself fails. Amounts are compared as text: 1250 cents match
  // "1250" but not "1250.0". The room counts only if the query names one.
  return {
    verified:
      people.includes(account.id) &&
      people.includes(query.peerUserId ?? '') &&
      query.peerUserId !== account.id &&
      query.expectedAmountCents === String(operation.cents) &&
      (!query.expectedRoomId || query.expectedRoomId === roomId),
    status: verificationStatus(operation),
    amountCents: String(operation.cents),
    tokenAddress: token.id,
    tokenSymbol: token.symbol,
    tokenName: token.name,
    merchantName: issuerOf(world, token).name,
    presentation: presentationOf(transfer),
  };
}

/**
 * A gift between other people looks the same as one that does not exist.
 */
function findGift({ world, account }: Call, giftId: string) {
  const gift = world.gifts.get(giftId);
  return gift && [gift.senderId, gift.recipientId].includes(account.id) ? gift : undefined;
}

/** A gift that this side may still decide about. */
function openGift(call: Call, giftId: string, side: 'senderId' | 'recipientId') {
  const gift = findGift(call, giftId) ?? refuse(404, 'Gift not found');
  // Reached only by the two sides of the gift, so this stops a sender from claiming or a recipient
  // from revoking.
  if (gift[side] !== call.account.id) refuse(403, 'This gift is not yours to decide');
  return gift.status === 'PENDING' ? gift : refuse(409, 'GIFT_INVALID_STATUS');
}

function giftView(call: Call, giftId: string): ChatGiftRecord | undefined {
  const gift = findGift(call, giftId);
  if (!gift) return undefined;
  const token = call.world.tokens.get(gift.tokenAddress)!;
  // senderCanRevoke repeats the two conditions that the revoke endpoint enforces; change them
  // together.
  return {
    kind: gift.kind,
    status: gift.status,
    failureReason: gift.failureReason,
    senderId: gift.senderId,
    recipientId: gift.recipientId,
    senderCanRevoke: gift.status === 'PENDING' && !isBeingClaimed(gift),
    amountCents: String(gift.cents),
    tokenSymbol: token.symbol,
    tokenName: token.name,
    merchantName: issuerOf(call.world, token).name,
    note: gift.note,
    blessingMessage: gift.blessingMessage,
    recipientDisplayName: gift.recipientDisplayName,
    cardTheme: gift.cardTheme,
  };
}

export const chatMoney = forAccounts({
  'POST /chat/direct-transfers': sendDirectTransfer,
  'GET /chat/transfers/:operationId/verify': verifyTransfer,

  // The bubble would ask again after a refusal; this answer tells it that there is nothing.
  'GET /chat/gifts/:giftId': (call, giftId) =>
    giftView(call, giftId) ??
    new WholeAnswer({ status: 200, json: { code: 404, message: 'Gift not found', data: null } }),

  'POST /chat/gifts/:giftId/claim': (call, giftId) => {
    const gift = openGift(call, giftId, 'recipientId');
    // A repeated claim while the first is running succeeds quietly without starting another; once
    // the gift is no longer PENDING, openGift refuses it.
    if (!isBeingClaimed(gift)) claimGift(call.world, gift);
  },
  'POST /chat/gifts/:giftId/decline': (call, giftId) => {
    const gift = openGift(call, giftId, 'recipientId');
    // A gift stays PENDING while its claim runs, so openGift alone would let it be returned in the
    // middle of the claim.
    if (isBeingClaimed(gift)) refuse(409, 'GIFT_INVALID_STATUS');
    returnGift(call.world, gift, 'DECLINED');
  },
  'POST /chat/gifts/:giftId/revoke': (call, giftId) => {
    const gift = openGift(call, giftId, 'senderId');
    if (isBeingClaimed(gift)) refuse(409, 'GIFT_INVALID_STATUS');
    returnGift(call.world, gift, 'REVOKED');
  },
});
