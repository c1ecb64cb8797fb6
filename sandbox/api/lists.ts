import type { Cursor, Page } from '@/services/api/types';

import { refuse } from '../http/refuse';

type Dated = { id: string; createdAt: string };
type Query = Record<string, string>;

const wholeNumber = (text: string | undefined, otherwise: number) => {
  const value = Number(text ?? otherwise);
  return Number.isSafeInteger(value) && value > 0 ? value : refuse(400, 'Malformed page');
};

/** One page of a list that is numbered from 1. */
export function pageOf<T, View>(items: T[], query: Query, view: (item: T) => View): Page<View> {
  const page = wholeNumber(query.page, 1);
  const pageSize = Math.min(100, wholeNumber(query.pageSize, 20));
  const start = (page - 1) * pageSize;
  return { items: items.slice(start, start + pageSize).map(view), total: items.length };
}

const isNewer = (a: Dated, b: Dated) =>
  a.createdAt === b.createdAt ? a.id > b.id : a.createdAt > b.createdAt;

export const newestFirst = <T extends Dated>(items: T[]) =>
  [...items].sort((a, b) => (isNewer(a, b) ? -1 : 1));

const writeCursor = ({ createdAt, id }: Dated) =>
  Buffer.from(`${createdAt} ${id}`).toString('base64url');

function readCursor(cursor: string): Dated {
  const [createdAt = '', id = ''] = Buffer.from(cursor, 'base64url').toString().split(' ');
  return { createdAt, id };
}

/**
 * The part of an ordered list that follows the cursor. A cursor names the last item that was sent, so
 * it stays good when new items arrive at the other end.
 */
export function cursorOf<T extends Dated, View>(
  items: T[],
  query: Query,
  view: (item: T) => View,
  { size = 20, order = 'newest' }: { size?: number; order?: 'newest' | 'oldest' } = {},
): Cursor<View> {
  const last = query.cursor ? readCursor(query.cursor) : undefined;
  const isBehind = (item: T) =>
    !last || (order === 'newest' ? isNewer(last, item) : isNewer(item, last));
  const rest = items.filter(isBehind);
  const shown = rest.slice(0, size);
  const end = shown.at(-1);
  return {
    items: shown.map(view),
    ...(end && rest.length > size && { nextCursor: writeCursor(end) }),
  };
}

/** Whether any of the texts holds what was searched for; an empty search finds everything. */
export const matches = (search: string | undefined, ...texts: (string | undefined)[]) => {
  const wanted = search?.trim().toLowerCase() ?? '';
  return texts.some((text) => text?.toLowerCase().includes(wanted));
};
