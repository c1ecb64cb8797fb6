import type { LedgerTimelineEntry } from '@/services/api/types';

import { entryKey } from '../records/entryKey';
import { groupKey, type ShownEntry, timeOf } from './groupDistributionTraces';

const GROUP_MARK = /^group@(\d+)@(.+)$/;

/**
 * What hides an entry: the keys of all that others did in it, and a mark for what belongs to the same
 * group but isn't loaded yet.
 */
export function hidingKeys({ members, ...entry }: ShownEntry, userId: string) {
  if (!members) return [entryKey(entry)];
  const ofOthers = members.filter(({ trace }) => trace?.userId !== userId);
  return [...ofOthers.map(entryKey), `group@${timeOf(entry)}@${groupKey(members[0]!)}`];
}

/** An entry is hidden by its key, by the id of what it shows, or as an older part of a hidden group. */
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
