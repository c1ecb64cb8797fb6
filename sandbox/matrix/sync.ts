import { accountDataSince } from './accountData';
import { indexFrom, type LogEntry, type RoomEvent } from './events';
import { pageToken } from './messages';
import { receiptsSince, unreadCount } from './receipts';
import { type Member, type Room, stateName } from './rooms';
import type { ServerState } from './serverState';
import type { User } from './users';

/** A room as one of its people sees it who was last told something at `since`. */
type View = { state: ServerState; user: User; room: Room; member: Member; since: number };

const eventOf = ({ event }: LogEntry) => event;

/**
 * A new event tells its sender the client's own name for it: that is how the client knows its echo.
 * A client that starts anew has no echoes to match.
 */
const newsFor =
  ({ user, since }: View) =>
  ({ event, position, transactionId }: LogEntry): RoomEvent =>
    transactionId !== undefined && event.sender === user.id && since > 0 && position > since
      ? { ...event, unsigned: { ...event.unsigned, transaction_id: transactionId } }
      : event;

function summaryOf(room: Room, userId: string) {
  const members = [...room.members];
  const ids = (membership: string) =>
    members.filter(([, member]) => member.membership === membership).map(([id]) => id);
  const joined = ids('join');
  const invited = ids('invite');
  const others = [...joined, ...invited].filter((id) => id !== userId);
  return {
    'm.heroes': (others.length > 0 ? others : ids('leave')).slice(0, 5),
    'm.joined_member_count': joined.length,
    'm.invited_member_count': invited.length,
  };
}

const roomAccountDataSince = ({ fullyRead }: Member, since: number) =>
  fullyRead && fullyRead.changedAt > since
    ? [{ type: 'm.fully_read', content: { event_id: fullyRead.entry.event.event_id } }]
    : [];

/** What goes with the timeline: receipts, markers and counts. */
const aroundTimeline = ({ state, user, room, member }: View, since: number) => ({
  ephemeral: { events: receiptsSince(room, since) },
  account_data: { events: roomAccountDataSince(member, since) },
  unread_notifications: {
    notification_count: unreadCount(state, user.id, room),
    highlight_count: 0,
  },
  summary: summaryOf(room, user.id),
});

/** A room that the client doesn't know: the latest events, and the whole state before them. */
function wholeRoom(view: View, { limit, isOutdated }: SyncWish) {
  const { room, member } = view;
  const oldest = indexFrom(room.log, member.readsFrom);
  const start = Math.max(oldest, room.log.length - limit);
  const timeline = room.log.slice(start);
  const shown = new Set(timeline);
  // "limited" makes a client forget the messages that it had before these.
  const limited = isOutdated || start > oldest;
  return {
    state: { events: [...room.state.values()].filter((entry) => !shown.has(entry)).map(eventOf) },
    timeline: {
      events: timeline.map(newsFor(view)),
      limited,
      ...(limited && { prev_batch: pageToken(timeline[0]!) }),
    },
    ...aroundTimeline(view, 0),
  };
}

/** Of many new events only the latest, a place to page back from, and the state that was skipped. */
function roomNews(view: View, { limit }: SyncWish) {
  const { room, since } = view;
  const news = room.log.slice(indexFrom(room.log, since + 1));
  const skipped = news.slice(0, -limit);
  const timeline = news.slice(-limit);
  const limited = skipped.length > 0;
  const skippedState = new Map<string, RoomEvent>();
  for (const { event } of skipped) {
    if (event.state_key !== undefined) {
      skippedState.set(stateName(event.type, event.state_key), event);
    }
  }
  return {
    state: { events: [...skippedState.values()] },
    timeline: {
      events: timeline.map(newsFor(view)),
      limited,
      ...(limited && { prev_batch: pageToken(timeline[0]!) }),
    },
    ...aroundTimeline(view, since),
  };
}

/** The user's last events of a room, up to their own leaving. */
function roomLeft({ room: { log }, member, since }: View) {
  const start = indexFrom(log, Math.max(since + 1, member.readsFrom));
  const events = log.slice(start, indexFrom(log, member.since + 1)).map(eventOf);
  return { state: { events: [] }, timeline: { events, limited: false } };
}

function invitation({ room, user }: View) {
  const own = room.state.get(stateName('m.room.member', user.id))!;
  const inviter = room.state.get(stateName('m.room.member', own.event.sender));
  const shown = [own, inviter, room.state.get(stateName('m.room.name'))];
  return {
    invite_state: {
      events: shown.flatMap((entry) => {
        if (!entry) return [];
        const { type, state_key, sender, content } = entry.event;
        return [{ type, state_key, sender, content }];
      }),
    },
  };
}

const hasNews = ({ room, member, since }: View) =>
  room.changedAt > since || member.changedAt > since;

type SyncWish = {
  since: number;
  /** Most events of one room. */
  limit: number;
  /** The client knows the rooms from an earlier start of the server. */
  isOutdated: boolean;
};

/** Everything that a user's client has to learn after a position; 0 stands for a new client. */
export function changesSince(state: ServerState, user: User, wish: SyncWish) {
  const { since } = wish;
  const join: Record<string, object> = {};
  const invite: Record<string, object> = {};
  const leave: Record<string, object> = {};
  for (const room of user.rooms) {
    const member = room.members.get(user.id)!;
    const view = { state, user, room, member, since };
    const isNew = member.since > since;
    if (member.membership === 'join') {
      if (isNew) join[room.id] = wholeRoom(view, wish);
      else if (hasNews(view)) join[room.id] = roomNews(view, wish);
    } else if (member.membership === 'invite') {
      if (isNew) invite[room.id] = invitation(view);
    } else if (isNew && since > 0) {
      leave[room.id] = roomLeft(view);
    }
  }
  return {
    account_data: { events: accountDataSince(user, since) },
    rooms: { join, invite, leave },
  };
}
