import { random } from '@/platform/random';

import { getApiErrorStatus } from './apiError';
import { apiRequest } from './client';
import type { ApiRequestOptions } from './createApiClient';
import { pathSegment } from './pathSegment';
import type { ChatGroup, GroupCandidate } from './types';

/** Names one change of a group: sent again with the same id, it still happens only once. */
export const createRequestId = () => random.uuid();

export type GroupAction =
  | { action: 'EDIT'; name: string; announcement: string }
  | { action: 'LEAVE' | 'DISSOLVE' }
  | { action: 'REMOVE' | 'TRANSFER_OWNER'; targetKey: string }
  | { action: 'CHANGE_ROLE'; targetKey: string; role: 'ADMIN' | 'MEMBER' };

export type GroupActionRequest = GroupAction & { requestId: string };

const send = (method: ApiRequestOptions['method'], path: string, body: object) =>
  apiRequest<unknown>(path, { method, body });

const groupPath = (groupId: string) => `/chat/groups/${pathSegment(groupId)}`;

/** Of an error of `groupApi.detail`: the group has ended, or the user isn't in it any more. */
export const isNoGroupOfUser = (error: unknown) =>
  [403, 404].includes(getApiErrorStatus(error) ?? 0);

/** Group chats, which the app server keeps; it makes their rooms and lets people in and out. */
export const groupApi = {
  /** `reason` is one of `ReportReason`; "OTHER" goes on with ": " and the user's own words. */
  report: async (groupId: string, eventId: string, reason: string) =>
    send('POST', `${groupPath(groupId)}/report`, { eventId, reason }),

  /** Whether this account is offered group chats at all. */
  capabilities: () => apiRequest<{ enabled: boolean }>('/chat/groups/capabilities'),

  /** Groups and invitations, without members. */
  list: () => apiRequest<ChatGroup[]>('/chat/groups'),

  candidates: (search = '') =>
    apiRequest<GroupCandidate[]>(`/chat/groups/candidates?q=${encodeURIComponent(search)}`),

  /** One group with its members. */
  detail: async (groupId: string) => apiRequest<ChatGroup>(groupPath(groupId)),

  create: (group: { name: string; userIds: string[]; requestId: string }) =>
    send('POST', '/chat/groups', group),

  invite: async (groupId: string, userIds: string[]) =>
    send('POST', `${groupPath(groupId)}/invite`, { userIds }),

  /** Joins, declines an invitation, or dismisses one that has run out. */
  respond: async (groupId: string, accept: boolean, requestId: string) =>
    send('POST', `${groupPath(groupId)}/respond`, { accept, requestId }),

  change: async (groupId: string, request: GroupActionRequest) =>
    send('POST', `${groupPath(groupId)}/actions`, request),

  mute: async (groupId: string, muted: boolean) =>
    send('PATCH', `${groupPath(groupId)}/notifications`, { muted }),
};
