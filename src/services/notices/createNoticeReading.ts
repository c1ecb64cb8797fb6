import { accepted } from '@/services/api/accepted';
import type * as api from '@/services/api/notices';
import type { AuthStore, FinancialSession } from '@/session';
import { createSignal } from '@/store/createSignal';

type Dependencies = Pick<AuthStore, 'isCurrentFinancialSession'> &
  Pick<
    typeof api,
    | 'listPersonalWalletNotices'
    | 'markPersonalNoticesRead'
    | 'markConsumerNoticesRead'
    | 'markAllConsumerNoticesRead'
  >;

const IDS_AT_ONCE = 100;

/**
 * Marks notices read, and tells everybody who shows how many aren't. Nothing more is sent once the session
 * is no longer current, and that is no error; what the server refuses is one.
 */
export function createNoticeReading({ isCurrentFinancialSession, ...server }: Dependencies) {
  const changes = createSignal();

  /** False when the session was over before, and nothing was sent. */
  async function markRead(session: FinancialSession, mark: () => Promise<unknown>) {
    if (!(await isCurrentFinancialSession(session))) return false;
    await mark();
    changes.notify(); // also when the token was renewed meanwhile: the notices are read all the same
    return true;
  }

  async function readPersonalWalletNotices(ids: string[], session: FinancialSession) {
    const unique = [...new Set(ids)];
    for (let start = 0; start < unique.length; start += IDS_AT_ONCE) {
      const some = unique.slice(start, start + IDS_AT_ONCE);
      const isRead = await markRead(session, () =>
        accepted(server.markPersonalNoticesRead(some, session)),
      );
      if (!isRead) return;
    }
  }

  return {
    /** Called when notices were read, here or on the page of what they are about. */
    subscribePersonalNoticeChanges: changes.subscribe,
    notifyPersonalNoticeChanges: changes.notify,

    readPersonalWalletNotices,

    readConsumerNotices: (ids: string[], session: FinancialSession) =>
      markRead(session, () => accepted(server.markConsumerNoticesRead(ids, session))),
    readAllConsumerNotices: (session: FinancialSession) =>
      markRead(session, () => accepted(server.markAllConsumerNoticesRead(session))),

    /** Marks every notice of the personal wallet read, while `isActive`; `onRead` hears of each page. */
    async acknowledgePersonalActivity(
      session: FinancialSession,
      { isActive, onRead }: { isActive: () => boolean; onRead?: (ids: string[]) => void },
    ) {
      const isWanted = async () =>
        isActive() && (await isCurrentFinancialSession(session)) && isActive();
      const cursors = new Set<string>();
      let cursor: string | undefined;
      while (await isWanted()) {
        const page = await accepted(server.listPersonalWalletNotices(cursor, session));
        if (!(await isWanted())) return;
        const unread = page.items.filter(({ readAt }) => !readAt).map(({ id }) => id);
        if (unread.length > 0) {
          await readPersonalWalletNotices(unread, session);
          if (!isActive()) return;
          onRead?.(unread); // also when the token was renewed meanwhile
        }
        cursor = page.nextCursor;
        if (!cursor || cursors.has(cursor)) return;
        cursors.add(cursor);
      }
    },
  };
}
