/*
 * Reports users, blocks and unblocks them, and lists who is blocked. Blocking names the user in
 * the body, unblocking in the path.
 */
import { type Caller, callerOptions } from './caller';
import { apiRequest } from './client';
import { pathSegment } from './pathSegment';
import type { BlockedEntry } from './types';

export const reportContent = (report: { targetType: 'user'; targetId: string }, caller?: Caller) =>
  apiRequest<unknown>('/consumer/moderation/reports', {
    ...callerOptions(caller),
    method: 'POST',
    body: report,
  });

export const blockUser = (blockedId: string, blockedType: 'user', caller?: Caller) =>
  apiRequest<unknown>('/consumer/moderation/blocks', {
    ...callerOptions(caller),
    method: 'POST',
    body: { blockedId, blockedType },
  });

/**
 * The id alone picks the block to lift. An empty one rejects, as the DELETE would otherwise be
 * aimed at the whole list.
 */
export const unblockUser = async (blockedId: string, caller?: Caller) =>
  apiRequest<unknown>(`/consumer/moderation/blocks/${pathSegment(blockedId)}`, {
    ...callerOptions(caller),
    method: 'DELETE',
  });

export const getBlockedList = () => apiRequest<BlockedEntry[]>('/consumer/moderation/blocks');
