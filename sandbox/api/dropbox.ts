import { refuse } from '../http/refuse';
import { dropboxItem } from '../views/merchants';
import { claimDropboxRow } from '../world/claims';
import { forAccounts } from './call';
import { newestFirst, pageOf } from './lists';

export const dropbox = forAccounts({
  'GET /dropbox': ({ world, account, query }) => {
    const rows = newestFirst(world.dropboxRows.filter(({ accountId }) => accountId === account.id));
    const shown = rows.filter(({ claimStatus }) => !query.status || claimStatus === query.status);
    return {
      ...pageOf(shown, query, (row) => dropboxItem(world, row)),
      readThrough: rows[0]?.createdAt,
    };
  },

  'POST /dropbox/:itemId/claim': ({ world, account }, itemId) => {
    const row = world.dropboxRows.get(itemId);
    if (row?.accountId !== account.id) return refuse(404, 'Item not found');
    if (row.claimStatus === 'CLAIMED') refuse(409, 'already claimed');
    if (row.claimStatus === 'EXPIRED') refuse(410, 'expired');
    if (row.claimStatus !== 'PROCESSING') claimDropboxRow(world, account, row);
  },
});
