/*
 * Checks in two tables which address a notice opens and which title it gets. Each case holds just
 * the fields that matter to it and is cast to a whole notice, so the rest are undefined.
 */
import type { Translate } from '@/i18n';
import type { ConsumerNotice } from '@/services/api/types';

import { noticeTarget, personalNoticeTitle } from './personalNotices';

/**
 * Answers with the key itself, so titles are compared by key and no translations are needed.
 */
const keyOf = ((key: string) => key) as Translate;
/**
 * The slash in the id proves the escaping: `a/1` has to arrive as `a%2F1`.
 */
const actor = { id: 'a/1', nickname: 'Ada', username: 'ada', avatarUrl: '' };

test.each<[Partial<ConsumerNotice>, string]>([
  [{ targetKind: 'EVENT_TICKET', targetId: 't 1' }, '/event-tickets?ticketId=t%201'],
  [{ targetKind: 'TICKET_SESSION', targetId: 's' }, '/event-tickets?sessionId=s'],
  [{ targetKind: 'PROFILE', targetId: 'p', actor }, '/user-profile?id=a%2F1'],
  [{ targetKind: 'PROFILE', targetId: 'p' }, '/ledger-post?post=p&comments=1'],
  [{ targetKind: 'PROFILE' }, '/transaction-history'],
  [{ targetKind: 'FAVORITE', targetId: 'f', actor }, '/ledger-post?favorite=f&comments=1'],
  [{ targetKind: 'EVENT_TICKET', actor }, '/transaction-history'],
])('%j opens %s', (notice, address) =>
  expect(noticeTarget(notice as ConsumerNotice)).toBe(address),
);

// The last case casts a kind that the type doesn't know, to reach the default title.
test.each<[Partial<ConsumerNotice>, string]>([
  [{ kind: 'ACTIVITY', businessAction: 'TRANSFER', direction: 'OUT' }, 'noticeCenter.transfer'],
  [{ kind: 'ACTIVITY', businessAction: 'REDEMPTION', direction: 'OUT' }, 'noticeCenter.expense'],
  [{ kind: 'ACTIVITY' }, 'noticeCenter.income'],
  [{ kind: 'OF_A_NEWER_SERVER' as 'COMMENT' }, 'noticeCenter.comment'],
])('%j is titled %s', (notice, title) =>
  expect(personalNoticeTitle(notice as ConsumerNotice, keyOf)).toBe(title),
);
