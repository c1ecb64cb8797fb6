import { notifyFriendRequestsChanged } from '@/services/push/friendRequestEvents';

import { callerOptions, type Caller } from './caller';
import { apiRequest, CHAIN_TIMEOUT_MS } from './client';
import { pathSegment } from './pathSegment';
import { withQuery } from './query';
import type {
  Accepted,
  Address,
  CardTheme,
  Cents,
  ChatFriend,
  ChatFriendRequest,
  ChatGiftRecord,
  ChatSettings,
  ChatUserProfile,
  ChatUserSearchResult,
  Display,
  FriendRequestSource,
  TransferVerification,
} from './types';

export type ChatSession = {
  homeserverUrl: string;
  matrixUserId: string;
  accessToken: string;
  deviceId?: string;
};

/** The merchant behind a chat room. */
export type ChatRoomMerchant = { id: string; name: string; logoUrl: string };

export const getChatSession = (caller?: Caller) =>
  apiRequest<ChatSession>('/chat/session', { ...callerOptions(caller), method: 'POST' });

export const getChatFriends = (caller?: Caller) =>
  apiRequest<ChatFriend[]>('/chat/friends', callerOptions(caller));

export const getChatFriendRequests = (
  direction: 'incoming' | 'outgoing' = 'incoming',
  { includeHistory = false } = {},
) =>
  apiRequest<ChatFriendRequest[]>(
    withQuery('/chat/friends/requests', {
      direction,
      includeHistory: includeHistory ? 'true' : undefined,
    }),
  );

export const sendChatFriendRequest = (
  addresseeId: string,
  { message, source = 'SEARCH' }: { message?: string; source?: FriendRequestSource } = {},
) =>
  apiRequest<{ status: 'PENDING' | 'ACCEPTED'; friendshipId: string; roomId?: string }>(
    '/chat/friends/requests',
    { method: 'POST', body: { addresseeId, message: message || undefined, source } },
  );

async function answerFriendRequest<T>(friendshipId: string, answer: 'accept' | 'reject') {
  const envelope = await apiRequest<T>(
    `/chat/friends/requests/${pathSegment(friendshipId)}/${answer}`,
    { method: 'POST' },
  );
  notifyFriendRequestsChanged(); // the lists know what became of it, whatever the code
  return envelope;
}

export const acceptChatFriendRequest = (friendshipId: string) =>
  answerFriendRequest<{ roomId: string }>(friendshipId, 'accept');

export const rejectChatFriendRequest = (friendshipId: string) =>
  answerFriendRequest<unknown>(friendshipId, 'reject');

/** A remark is the viewer's own name for somebody; null removes it. */
type Remark = string | null;

export const setChatFriendRemark = async (friendshipId: string, remark: Remark, caller?: Caller) =>
  apiRequest<unknown>(`/chat/friends/${pathSegment(friendshipId)}/remark`, {
    ...callerOptions(caller),
    method: 'PATCH',
    body: { remark },
  });

export const setUserRemark = async (userId: string, remark: Remark, caller?: Caller) =>
  apiRequest<unknown>(`/chat/users/${pathSegment(userId)}/remark`, {
    ...callerOptions(caller),
    method: 'PATCH',
    body: { remark },
  });

export const setChatFriendRemarks = (items: { friendshipId: string; remark: Remark }[]) =>
  apiRequest<unknown>('/chat/friends/remarks', { method: 'PATCH', body: { items } });

export const deleteChatFriend = async (friendshipId: string) =>
  apiRequest<unknown>(`/chat/friends/${pathSegment(friendshipId)}`, { method: 'DELETE' });

export const deleteChatFriends = (friendshipIds: string[]) =>
  apiRequest<unknown>('/chat/friends/batch-delete', { method: 'POST', body: { friendshipIds } });

export const getChatUserProfile = async (userId: string) =>
  apiRequest<ChatUserProfile>(`/chat/users/${pathSegment(userId)}`);

export const searchChatUsers = (text: string) =>
  apiRequest<ChatUserSearchResult[]>(withQuery('/chat/users/search', { q: text }));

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

const giftPath = (giftId: string) => `/chat/gifts/${pathSegment(giftId)}`;

export const getChatGift = async (giftId: string) =>
  apiRequest<ChatGiftRecord | null>(giftPath(giftId));

export const claimChatGift = async (giftId: string) =>
  apiRequest<unknown>(`${giftPath(giftId)}/claim`, { method: 'POST' });

export const declineChatGift = async (giftId: string) =>
  apiRequest<unknown>(`${giftPath(giftId)}/decline`, { method: 'POST' });

export const revokeChatGift = async (giftId: string) =>
  apiRequest<unknown>(`${giftPath(giftId)}/revoke`, { method: 'POST' });

export type ReportReason = 'SPAM' | 'FRAUD' | 'HARASSMENT' | 'EXPLICIT' | 'IMPERSONATION' | 'OTHER';

export const reportChatMessage = (report: {
  reportedUserId: string;
  roomId: string;
  eventId: string;
  contentSnapshot: string;
  reason: ReportReason;
  description?: string;
}) => apiRequest<unknown>('/chat/reports', { method: 'POST', body: report });

export const getChatSettings = (caller?: Caller) =>
  apiRequest<ChatSettings>('/chat/settings', callerOptions(caller));

/** The server takes one setting at a time. */
export const updateChatSettings = (
  change: Pick<ChatSettings, 'friendPermission'> | Pick<ChatSettings, 'chatSearchable'>,
  caller?: Caller,
) =>
  apiRequest<unknown>('/chat/settings', {
    ...callerOptions(caller),
    method: 'PUT',
    body: change,
  });

export const getChatRoomMerchant = async (roomId: string) =>
  apiRequest<ChatRoomMerchant | null>(`/chat/rooms/${pathSegment(roomId)}/merchant`);

export const getChatRoomMerchants = () =>
  apiRequest<{ roomId: string; merchant: ChatRoomMerchant }[]>('/chat/merchant-rooms');

/** The user's one room with a merchant, made when it is missing. */
export const startMerchantMatrixChat = async (merchantId: string, caller?: Caller) =>
  apiRequest<{ roomId: string }>(`/chat/merchants/${pathSegment(merchantId)}/room`, {
    ...callerOptions(caller),
    method: 'POST',
  });
