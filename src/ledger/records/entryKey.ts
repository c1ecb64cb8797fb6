import type { LedgerTimelineEntry } from '@/services/api/types';

type Keyed = Pick<LedgerTimelineEntry, 'kind'> & {
  id?: string;
  createdAt?: string;
  post?: { id: string };
  trace?: { id: string };
};

/** Names an entry in the list, among the hidden ones and for its pictures. */
export const entryKey = ({ kind, id, post, trace, createdAt }: Keyed) =>
  `${kind}:${id ?? post?.id ?? trace?.id ?? createdAt}`;
