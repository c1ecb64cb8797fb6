/*
 * Serves three inboxes: movements of the personal wallet, everything a person is told, and what
 * staff of merchants read. Each has a function that gathers the caller's notices, newest first,
 * and its routes build on that list for pages, counts and marking as read, which keeps foreign
 * notices out of reach. The personal and consumer inboxes draw on the same stored notices, so
 * reading one in the first also marks it as read in the second.
 */
import { refuse } from '../http/refuse';
import { consumerNotice, isWalletNotice, personalNotice, staffNotice } from '../views/notices';
import type { World } from '../world/createWorld';
import type { Notice, StaffNotice } from '../world/records';
import { NOTICE_BOT, noticeRoomOf } from '../world/rooms';
import { type Call, forAccounts } from './call';
import { texts } from './fields';
import { cursorOf, newestFirst } from './lists';

const isUnread = ({ readAt }: { readAt?: string }) => !readAt;

/**
 * Writes readAt into the stored notices themselves, so it must be given the records and not views
 * of them; newestFirst copies the list but keeps its objects. Notices read before keep their time
 * and aren't counted: of five notices with two already read, the result is 3.
 */
function markRead(world: World, notices: { readAt?: string }[]) {
  const unread = notices.filter(isUnread);
  for (const notice of unread) notice.readAt = world.clock.isoNow();
  return unread.length;
}

/**
 * limit=30 gives 30, limit=500 is cut to 100, and a missing or non-numeric limit gives 20.
 */
const sizeOf = ({ query }: Call) => ({ size: Math.min(100, Number(query.limit) || 20) });

/** The notices named in the body; foreign ids among them count for nothing. */
function named<T extends { id: string }>({ body }: Call, notices: T[]) {
  const ids = texts(body, 'ids', { min: 1, max: 100 });
  return notices.filter(({ id }) => ids.includes(id));
}

const personalNotices = ({ world, account }: Call) =>
  newestFirst(
    world.notices.filter((notice) => notice.accountId === account.id && isWalletNotice(notice)),
  );

/**
 * Searches the caller's own list, so somebody else's notice, or one that isn't about the wallet,
 * is a 404.
 */
const findPersonal = (call: Call, id: string) =>
  personalNotices(call).find((notice) => notice.id === id) ?? refuse(404, 'Notice not found');

/** Movements of the personal wallet. */
const personal = forAccounts({
  'GET /wallet-notices/personal/channel': ({ account }) => ({
    systemRoomId: noticeRoomOf(account.id),
    botUserId: NOTICE_BOT,
  }),
  'GET /wallet-notices/personal/summary': (call) => ({
    available: true,
    unreadCount: personalNotices(call).filter(isUnread).length,
  }),
  'GET /wallet-notices/personal': (call) =>
    cursorOf(
      personalNotices(call),
      call.query,
      (notice) => personalNotice(call.world, call.account, notice),
      sizeOf(call),
    ),
  'GET /wallet-notices/personal/:id': (call, id) =>
    personalNotice(call.world, call.account, findPersonal(call, id)),
  'POST /wallet-notices/personal/:id/read': (call, id) => {
    // The braces drop the count, so this route answers with nothing, unlike the staff route that
    // reports updatedCount.
    markRead(call.world, [findPersonal(call, id)]);
  },
  'POST /wallet-notices/personal/read': (call) => {
    markRead(call.world, named(call, personalNotices(call)));
  },
});

/**
 * These kinds are held back from apps that don't send ticketNotices=1.
 */
const isAboutTicket = ({ kind }: Notice) =>
  kind === 'EVENT_TICKET_CANCELLED' || kind === 'EVENT_TICKET_INVITED';

/** Everything that a person is told; apps that know no tickets don't hear of them. */
const consumerNotices = ({ world, account, query }: Call) =>
  newestFirst(
    world.notices.filter(
      (notice) =>
        notice.accountId === account.id && (query.ticketNotices === '1' || !isAboutTicket(notice)),
    ),
  );

const consumer = forAccounts({
  'GET /wallet-notices/consumer': (call) =>
    cursorOf(
      consumerNotices(call),
      call.query,
      (notice) => consumerNotice(call.world, notice),
      sizeOf(call),
    ),
  'GET /wallet-notices/consumer/summary': (call) => {
    const notices = consumerNotices(call);
    // The list is sorted newest first, so its first element is the last notice; an empty inbox
    // leaves it undefined.
    const [last] = notices;
    return {
      available: true,
      unreadCount: notices.filter(isUnread).length,
      lastNotice: last && consumerNotice(call.world, last),
    };
  },
  'POST /wallet-notices/consumer/read': (call) => {
    markRead(call.world, named(call, consumerNotices(call)));
  },
  'POST /wallet-notices/consumer/read-all': (call) => {
    // Goes by the same query flag as the list: without ticketNotices=1, ticket notices stay
    // unread, since the app was not shown them.
    markRead(call.world, consumerNotices(call));
  },
});

/** What the caller reads as a member of merchants' staff. */
function staffNotices({ world, account }: Call): StaffNotice[] {
  // One account can be on the staff of several merchants. Staff notices belong to such a role and
  // not to the account, so the roles have to be found first.
  const roles = world.staff.filter(({ accountId }) => accountId === account.id);
  // Without this, somebody who works for no merchant would get an empty inbox where a 404 is
  // wanted.
  if (roles.length === 0) refuse(404, 'No merchant wallet');
  return newestFirst(
    world.staffNotices.filter(({ staffId }) => roles.some(({ id }) => id === staffId)),
  );
}

const staff = forAccounts({
  'GET /wallet-notices/vusk/summary': (call) => {
    const notices = staffNotices(call);
    const [last] = notices;
    return {
      available: true,
      unreadCount: notices.filter(isUnread).length,
      lastNotice: last && staffNotice(call.world, last),
    };
  },
  'GET /wallet-notices/vusk': (call) => {
    const page = cursorOf(
      staffNotices(call),
      call.query,
      (notice) => staffNotice(call.world, notice),
      sizeOf(call),
    );
    // The end of the list is sent as an explicit null here, while the other inboxes leave
    // nextCursor out.
    return { available: true, items: page.items, nextCursor: page.nextCursor ?? null };
  },
  'GET /wallet-notices/vusk/:id': (call, id) =>
    staffNotice(
      call.world,
      staffNotices(call).find((notice) => notice.id === id) ?? refuse(404, 'Notice not found'),
    ),
  'POST /wallet-notices/vusk/read': (call) => ({
    updatedCount: markRead(call.world, named(call, staffNotices(call))),
  }),
  'POST /wallet-notices/vusk/read-all': (call) => {
    markRead(call.world, staffNotices(call));
  },
});

/**
 * The path prefixes differ, so no route replaces another when the three sets are merged.
 */
export const notices = { ...personal, ...consumer, ...staff };
