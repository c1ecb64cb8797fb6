/*
 * Reads the viewer's membership cards and the history of a single card. Only the history puts an
 * id into its path, so it is async: an empty card id then rejects like a failed request.
 */
import { type Caller, callerOptions } from './caller';
import { apiRequest } from './client';
import { pathSegment } from './pathSegment';
import { withQuery } from './query';
import type { MembershipCard, MembershipEntry } from './types';

export const listMemberships = (caller?: Caller) =>
  apiRequest<MembershipCard[]>('/memberships/mine', callerOptions(caller));

type MembershipHistoryPage = { history: MembershipEntry[]; historyNext?: string };

/** What happened to a card before the entries that `before` stands for. */
export const getMembershipHistory = async (cardId: string, before: string, caller?: Caller) =>
  apiRequest<MembershipHistoryPage>(
    withQuery(`/memberships/mine/${pathSegment(cardId)}/history`, { before }),
    callerOptions(caller),
  );
