/*
 * Reads the inventory of a store in numbered pages of 100 and keeps the total beside them.
 */
import { useState } from 'react';

import { numberedPages } from '@/loading/numberedPages';
import { usePages } from '@/loading/usePages';
import { accepted } from '@/services/api/accepted';
import { listMerchantTokens } from '@/services/api/tokens';
import type { InventoryToken } from '@/services/api/types';

const PAGE_SIZE = 100;
const REFRESH_MS = 10_000;

const idOf = ({ id }: InventoryToken) => id;

/** The Tokens that lie in the wallet of a store, and how many there are in all. */
export function useStoreInventory(contextId: string) {
  const [total, setTotal] = useState(0);
  // The pages depend on contextId, so another store gets its own list. They are also set to
  // refresh on focus and every 10 seconds.
  const inventory = usePages(
    (cursor) => {
      const readPage = numberedPages(PAGE_SIZE, async (page) => {
        const range = { page, pageSize: PAGE_SIZE };
        const tokens = await accepted(listMerchantTokens(range, { contextId }));
        // Each page brings the total, so the latest answer counts.
        setTotal(tokens.total);
        return tokens;
      });
      return readPage(cursor);
    },
    [contextId],
    { idOf, onFocus: true, everyMs: REFRESH_MS },
  );
  return { inventory, total };
}
