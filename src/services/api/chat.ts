/*
 * Opens the chat session, reads and changes chat settings, finds the merchants behind rooms and
 * reports messages. Functions that take a caller pass on its token and environment; with no token
 * the request is bound to the account screens and fails when they change.
 */
import { type Caller, callerOptions } from './caller';
import { apiRequest } from './client';
import { pathSegment } from './pathSegment';
import type { ChatSettings } from './types';

export type ChatSession = {
  homeserverUrl: string;
  matrixUserId: string;
  accessToken: string;
  deviceId?: string;
};

/** The merchant behind a chat room. */
export type ChatRoomMerchant = { id: string; name: string; logoUrl: string };

/**
 * callerOptions picks token and environment alone, so a larger object can be passed as caller
 * without its other fields reaching the request options.
 */
export const getChatSession = (caller?: Caller) =>
  apiRequest<ChatSession>('/chat/session', { ...callerOptions(caller), method: 'POST' });

export type ReportReason = 'SPAM' | 'FRAUD' | 'HARASSMENT' | 'EXPLICIT' | 'IMPERSONATION' | 'OTHER';

/**
 * The report is sent whole as the body; a missing description is left out of the JSON.
 */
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

/**
 * The data may be null, so callers must handle a room without a merchant.
 */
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
