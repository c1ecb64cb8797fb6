import { useCallback, useState } from 'react';

import { usePages } from '@/loading/usePages';
import { dataOf } from '@/services/api/dataOf';
import type { DropboxItem } from '@/services/api/types';
import { getDropboxItems } from '@/services/api/wallet';

import { type ReadSnapshot, useReadMarker } from './useReadMarker';

const PAGE_SIZE = 20;

const idOf = ({ id }: DropboxItem) => id;

/** The airdrops that were sent to the user. Whoever sees the first page counts as having seen them all. */
export function useDropboxItems() {
  const [readSnapshot, setReadSnapshot] = useState<ReadSnapshot>();
  useReadMarker(readSnapshot);

  const pages = usePages<DropboxItem>(
    async (cursor = '1', { revision }) => {
      const page = Number(cursor);
      const { items, total, readThrough } = await dataOf(
        getDropboxItems({ page, pageSize: PAGE_SIZE }),
      );
      if (page === 1) {
        setReadSnapshot(readThrough == null ? undefined : { through: readThrough, revision });
      }
      return { items, nextCursor: total > page * PAGE_SIZE ? String(page + 1) : undefined };
    },
    [],
    { idOf },
  );

  const { update } = pages;
  const updateItem = useCallback(
    (id: string, patch: Partial<DropboxItem>) =>
      update((items) => items.map((item) => (item.id === id ? { ...item, ...patch } : item))),
    [update],
  );
  return { pages, updateItem };
}
