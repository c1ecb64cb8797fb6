import { useCallback, useState } from 'react';

import { usePages } from '@/loading/usePages';
import type { DropboxItem } from '@/services/api/types';

import { readDropboxPage } from './readDropboxPage';
import { type ReadSnapshot, useReadMarker } from './useReadMarker';

const idOf = ({ id }: DropboxItem) => id;

/** The airdrops that were sent to the user. Whoever sees the first page counts as having seen them all. */
export function useDropboxItems() {
  const [readSnapshot, setReadSnapshot] = useState<ReadSnapshot>();
  const [claimedIds] = useState(() => new Set<string>());

  const pages = usePages<DropboxItem>(
    async (cursor, { revision }) => {
      const { items, nextCursor, readThrough } = await readDropboxPage(cursor);
      if (!cursor) {
        setReadSnapshot(readThrough == null ? undefined : { through: readThrough, revision });
      }
      // The server says "processing" for a while after it has taken a claim.
      const isClaimed = ({ id, claimStatus }: DropboxItem) =>
        claimStatus === 'PROCESSING' && claimedIds.has(id);
      return {
        items: items.map((item) => (isClaimed(item) ? { ...item, claimStatus: 'CLAIMED' } : item)),
        nextCursor,
      };
    },
    [claimedIds],
    // An item can be claimed on the pages of its merchant and its Token, too.
    { idOf, onFocus: true },
  );
  const { update, reload } = pages;
  useReadMarker(readSnapshot, reload);

  const updateItem = useCallback(
    (id: string, patch: Partial<DropboxItem>) => {
      if (patch.claimStatus === 'CLAIMED') claimedIds.add(id);
      update((items) => items.map((item) => (item.id === id ? { ...item, ...patch } : item)));
    },
    [update, claimedIds],
  );
  return { pages, updateItem };
}
