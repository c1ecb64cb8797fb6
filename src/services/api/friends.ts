/*
 * Sends the requests about a user's chat friends: their lists, friend requests and the answers to
 * them, remarks, removal and the search for people. Sending and answering a friend request keep
 * one order: the request is awaited, then the change is announced, then the envelope goes back.
 * When apiRequest rejects, nothing is announced and the caller gets the error. Functions that put
 * an identifier into a path are async, so an identifier that is refused becomes a rejected
 * promise.
 */
import { notifyFriendRequestsChanged } from '@/services/push/friendRequestEvents';

import { type Caller, callerOptions } from './caller';
import { apiRequest } from './client';
import { pathSegment } from './pathSegment';
import { withQuery } from './query';
import type {
  ChatFriend,
  ChatFriendRequest,
  ChatUserProfile,
  ChatUserSearchResult,
  FriendRequestSource,
} from './types';

export const getChatFriends = (caller?: Caller) =>
  apiRequest<ChatFriend[]>('/chat/friends', callerOptions(caller));

/**
 * The history flag is either the text 'true' or undefined; 'false' is never passed on.
 */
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

/**
 * An empty message counts as none: '' becomes undefined in the body.
 */
export async function sendChatFriendRequest(
  addresseeId: string,
  { message, source = 'SEARCH' }: { message?: string; source?: FriendRequestSource } = {},
) {
  const envelope = await apiRequest<{
    status: 'PENDING' | 'ACCEPTED';
    friendshipId: string;
    roomId?: string;
  }>('/chat/friends/requests', {
    method: 'POST',
    body: { addresseeId, message: message || undefined, source },
  });
  notifyFriendRequestsChanged(); // it answers one that came from the other side
  return envelope;
}

/**
 * Both answers differ only in the last part of the path: 'a/b' with 'accept' gives
 * /chat/friends/requests/a%2Fb/accept.
 */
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

/**
 * The caller's options are spread first, so the method and body written after them win.
 */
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

/**
 * An empty id rejects before anything is sent; otherwise the DELETE would be aimed at the path of
 * the whole list.
 */
export const deleteChatFriend = async (friendshipId: string) =>
  apiRequest<unknown>(`/chat/friends/${pathSegment(friendshipId)}`, { method: 'DELETE' });

export const deleteChatFriends = (friendshipIds: string[]) =>
  apiRequest<unknown>('/chat/friends/batch-delete', { method: 'POST', body: { friendshipIds } });

export const getChatUserProfile = async (userId: string) =>
  apiRequest<ChatUserProfile>(`/chat/users/${pathSegment(userId)}`);

export const searchChatUsers = (text: string) =>
  apiRequest<ChatUserSearchResult[]>(withQuery('/chat/users/search', { q: text }));
