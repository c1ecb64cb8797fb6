/*
 * Fetches notices and marks them as read, for three separate groups: the personal wallet, the
 * notice centre and the staff of merchants. Every function needs a caller, and lists start with an
 * undefined cursor. Requests that mark something go through `post`, except the one whose answer is
 * a count. Functions with a notice id in the path are async, so that a refused id rejects.
 */
import { type Caller, callerOptions } from './caller';
import { apiRequest } from './client';
import { pathSegment } from './pathSegment';
import { withQuery } from './query';
import type {
  ConsumerNotice,
  Cursor,
  NoticeSummary,
  PersonalWalletNotice,
  VuskNotice,
} from './types';

/**
 * Sent as the limit of the personal and the Vusk list. The consumer list sends no limit, so a
 * change here leaves it as it is.
 */
const PAGE_SIZE = 20;

/** Without this the server takes the app for one that can't show tickets, and leaves their notices out. */
const withTickets = { ticketNotices: 1 };

/**
 * The answer is typed unknown, so this suits only requests whose data nobody reads. The body is
 * left out where the path already says everything, as with a single notice or all of them.
 */
const post = (path: string, caller: Caller, body?: object) =>
  apiRequest<unknown>(path, { ...callerOptions(caller), method: 'POST', body });

// What happened to the personal wallet.

export const getPersonalWalletNotice = async (noticeId: string, caller: Caller) =>
  apiRequest<PersonalWalletNotice>(
    `/wallet-notices/personal/${pathSegment(noticeId)}`,
    callerOptions(caller),
  );

/**
 * The id is in the path, so this marks one notice and needs no body; several at once go through
 * markPersonalNoticesRead.
 */
export const markPersonalIncomingNoticeRead = async (noticeId: string, caller: Caller) =>
  post(`/wallet-notices/personal/${pathSegment(noticeId)}/read`, caller);

export const listPersonalWalletNotices = (cursor: string | undefined, caller: Caller) =>
  apiRequest<Cursor<PersonalWalletNotice>>(
    withQuery('/wallet-notices/personal', { limit: PAGE_SIZE, cursor }),
    callerOptions(caller),
  );

/** At most 100 at once. Screens call `readPersonalWalletNotices`, which tells the others. */
export const markPersonalNoticesRead = (ids: string[], caller: Caller) =>
  post('/wallet-notices/personal/read', caller, { ids });

export const getPersonalNoticeSummary = (caller: Caller) =>
  apiRequest<NoticeSummary>('/wallet-notices/personal/summary', callerOptions(caller));

// Everything that a person is told: the notice centre.

export const listConsumerNotices = (cursor: string | undefined, caller: Caller) =>
  apiRequest<Cursor<ConsumerNotice>>(
    withQuery('/wallet-notices/consumer', { ...withTickets, cursor }),
    callerOptions(caller),
  );

/** Screens call `readConsumerNotices` and `readAllConsumerNotices`, which tell the others. */
export const markConsumerNoticesRead = (ids: string[], caller: Caller) =>
  post('/wallet-notices/consumer/read', caller, { ids });

/**
 * Carries the same flag as the list and the summary, so that all three speak of the same notices.
 * markConsumerNoticesRead does without it, as it names its notices by id.
 */
export const markAllConsumerNoticesRead = (caller: Caller) =>
  post(withQuery('/wallet-notices/consumer/read-all', withTickets), caller);

export const getConsumerNoticeSummary = (caller: Caller) =>
  apiRequest<NoticeSummary>(
    withQuery('/wallet-notices/consumer/summary', withTickets),
    callerOptions(caller),
  );

// What the merchants' platform tells their staff.

export const getVuskNoticeSummary = (caller: Caller) =>
  apiRequest<NoticeSummary<VuskNotice>>('/wallet-notices/vusk/summary', callerOptions(caller));

export const listVuskNotices = (cursor: string | undefined, caller: Caller) =>
  apiRequest<Cursor<VuskNotice> & { available: boolean }>(
    withQuery('/wallet-notices/vusk', { limit: PAGE_SIZE, cursor }),
    callerOptions(caller),
  );

export const getVuskNotice = async (noticeId: string, caller: Caller) =>
  apiRequest<VuskNotice>(`/wallet-notices/vusk/${pathSegment(noticeId)}`, callerOptions(caller));

/**
 * Calls apiRequest itself, because `post` would hide the type of updatedCount.
 */
export const markVuskNoticesRead = (ids: string[], caller: Caller) =>
  apiRequest<{ updatedCount: number }>('/wallet-notices/vusk/read', {
    ...callerOptions(caller),
    method: 'POST',
    body: { ids },
  });

export const markAllVuskNoticesRead = (caller: Caller) =>
  post('/wallet-notices/vusk/read-all', caller);
