import { numberedPages } from '@/loading/numberedPages';
import { accepted } from '@/services/api/accepted';
import { getDropboxItems } from '@/services/api/dropbox';

const PAGE_SIZE = 20;

/** The newest items come without a cursor. */
export const readDropboxPage = numberedPages(
  PAGE_SIZE,
  (page) => accepted(getDropboxItems({ page, pageSize: PAGE_SIZE })),
  { mayBeShort: true },
);
