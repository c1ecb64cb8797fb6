import { accepted } from '@/services/api/accepted';
import { getDropboxItems } from '@/services/api/wallet';

const PAGE_SIZE = 20;

/** The newest items come without a cursor, which is the number of a page. */
export async function readDropboxPage(cursor = '1') {
  const page = Number(cursor);
  const { total, ...read } = await accepted(getDropboxItems({ page, pageSize: PAGE_SIZE }));
  return { ...read, nextCursor: total > page * PAGE_SIZE ? String(page + 1) : undefined };
}
