import { useCallback, useState } from 'react';

import { isClaimTaken } from '@/tokens/airdropClaims';
import { usePages } from '@/loading/usePages';
import type { DropboxItem } from '@/services/api/types';

import { readDropboxPage } from './readDropboxPage';
import { type ReadSnapshot, useReadMarker } from './useReadMarker';

const idOf = ({ id }: DropboxItem) => id;

/** What has been claimed here reads so at once, wherever that was. */
const withClaim = (item: DropboxItem): DropboxItem =>
  item.claimStatus === 'PROCESSING' && isClaimTaken(item.id)
    ? { ...item, claimStatus: 'CLAIMED' }
    : item;

/** The airdrops that were sent to the user. Whoever sees the first page counts as having seen them all. */
export function useDropboxItems() {
  const [readSnapshot, setReadSnapshot] = useState<ReadSnapshot>();

  const pages = usePages<DropboxItem>(
    async (cursor, { revision }) => {
      const { items, nextCursor, readThrough } = await readDropboxPage(cursor);
      if (!cursor) {
        setReadSnapshot(readThrough == null ? undefined : { through: readThrough, revision });
      }
      return { items: items.map(withClaim), nextCursor };
    },
    [],
    // An item can be claimed on the pages of its merchant and its Token, too.
    { idOf, onFocus: true },
  );
  const { update, reload } = pages;
  useReadMarker(readSnapshot, reload);

  const updateItem = useCallback(
    (id: string, patch: Partial<DropboxItem>) =>
      update((items) => items.map((item) => (item.id === id ? { ...item, ...patch } : item))),
    [update],
  );
  return { pages, updateItem };
}
