import type { LedgerTimelineEntry } from '@/services/api/types';

/** Names an entry in the list, among the hidden ones and for its pictures. */
export const entryKey = ({ kind, id, post, trace, createdAt }: LedgerTimelineEntry) =>
  `${kind}:${id ?? post?.id ?? trace?.id ?? createdAt}`;
