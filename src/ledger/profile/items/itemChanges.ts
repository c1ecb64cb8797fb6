/*
 * Pure edits of a loaded list, which return a new array and leave the given items as they were.
 */
import type { LedgerTrace } from '@/services/api/types';

import type { ProfileItem } from './readProfileItem';

type Items = readonly ProfileItem[];

/**
 * Kind and id must both match: removing post 7 leaves trace 7.
 */
export const withoutItem = (items: Items, kind: ProfileItem['kind'], id: string): Items =>
  items.filter((item) => item.kind !== kind || item.record.id !== id);

export const withTrace = (items: Items, id: string, changes: Partial<LedgerTrace>): Items =>
  items.map((item) =>
    item.kind === 'trace' && item.record.id === id
      ? { kind: 'trace', record: { ...item.record, ...changes } }
      : item,
  );
