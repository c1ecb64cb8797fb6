import type { LedgerTimelineEntry } from '@/services/api/types';

import { entryKey } from '../records/entryKey';
import { groupKey, type ShownEntry, timeOf } from './groupDistributionTraces';

const GROUP_MARK = /^group@(\d+)@(.+)$/;

/**
 * What hides an entry. A group has one mark for all of its parts, also those that aren't loaded yet: only
 * so many keys are kept, and one for each part would push out what was hidden before.
 */
export const hidingKey = ({ members, ...entry }: ShownEntry) =>
  members ? `group@${timeOf(entry)}@${groupKey(members[0]!)}` : entryKey(entry);

/** An entry is hidden by its key, by the id of what it shows, or by a hidden group that it isn't newer than. */
export function withoutHidden(
  entries: readonly LedgerTimelineEntry[],
  hidden: ReadonlySet<string>,
  userId: string,
) {
  const groups = [...hidden].flatMap((mark) => {
    const [, time, key] = GROUP_MARK.exec(mark) ?? [];
    return key ? [{ key, time: Number(time) }] : [];
  });
  const isInHiddenGroup = (entry: LedgerTimelineEntry) => {
    if (groups.length === 0 || entry.trace?.userId === userId) return false;
    const key = groupKey(entry);
    return groups.some((group) => group.key === key && timeOf(entry) <= group.time);
  };
  return entries.filter((entry) => {
    const id = entry.post?.id ?? entry.trace?.id ?? entry.favorite?.id;
    const isHidden = hidden.has(entryKey(entry)) || (id !== undefined && hidden.has(id));
    return !isHidden && !isInHiddenGroup(entry);
  });
}
