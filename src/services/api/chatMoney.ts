/*
 * Sends money to a chat partner, checks the transfer a message speaks of, and reads, claims,
 * declines or revokes gifts. Transfers and their checks can act for a given caller, while gift
 * calls are always bound to the account screens.
 */
import { type Caller, callerOptions } from './caller';
import { apiRequest, CHAIN_TIMEOUT_MS } from './client';
import { pathSegment } from './pathSegment';
import { withQuery } from './query';
import type {
  Accepted,
  Address,
  CardTheme,
  Cents,
  ChatGiftRecord,
  Display,
  TransferVerification,
} from './types';

/** Both sides ask whether a money message tells the truth, each naming the other. */
export const verifyChatTransfer = async (
  transfer: {
    operationId: string;
    expectedAmountCents: Cents;
    peerUserId: string;
    expectedRoomId?: string;
  },
  caller?: Caller,
) =>
  apiRequest<TransferVerification>(
    withQuery(`/chat/transfers/${pathSegment(transfer.operationId)}/verify`, {
      expectedAmountCents: transfer.expectedAmountCents,
      peerUserId: transfer.peerUserId,
      expectedRoomId: transfer.expectedRoomId,
    }),
    callerOptions(caller),
  );

/**
 * The idempotencyKey travels in the body, so when apiRequest sends again after a refused token,
 * the second request carries the same key.
 */
export type DirectTransferRequest = {
  recipientId: string;
  roomId: string;
  tokenAddress: Address;
  amount: Display;
  kind: 'TRANSFER' | 'GIFT';
  note?: string;
  blessingMessage?: string;
  recipientDisplayName?: string;
  cardTheme?: CardTheme;
  idempotencyKey: string;
};

/**
 * The authorization isn't part of the body: it goes out as the X-Payment-Authorization header, and
 * an empty or missing one adds no header.
 */
export const sendDirectChatTransfer = (
  request: DirectTransferRequest,
  authorization?: string,
  caller?: Caller,
) =>
  apiRequest<Accepted>('/chat/direct-transfers', {
    ...callerOptions(caller),
    method: 'POST',
    body: request,
    paymentAuthorization: authorization,
    timeout: CHAIN_TIMEOUT_MS,
  });

/**
 * The gift calls are async, so anything thrown while this path is built reaches their callers as a
 * rejection.
 */
const giftPath = (giftId: string) => `/chat/gifts/${pathSegment(giftId)}`;

export const getChatGift = async (giftId: string) =>
  apiRequest<ChatGiftRecord | null>(giftPath(giftId));

export const claimChatGift = async (giftId: string) =>
  apiRequest<unknown>(`${giftPath(giftId)}/claim`, { method: 'POST' });

export const declineChatGift = async (giftId: string) =>
  apiRequest<unknown>(`${giftPath(giftId)}/decline`, { method: 'POST' });

export const revokeChatGift = async (giftId: string) =>
  apiRequest<unknown>(`${giftPath(giftId)}/revoke`, { method: 'POST' });
