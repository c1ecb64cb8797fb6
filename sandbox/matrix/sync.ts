import { accountDataSince } from './accountData';
import { indexAfter, type LogEntry, type RoomEvent } from './events';
import { pageToken } from './messages';
import { receiptsSince, unreadCount } from './receipts';
import { type Member, type Room, stateName } from './rooms';
import type { ServerState } from './serverState';
import type { User } from './users';

const eventOf = ({ event }: LogEntry) => event;

type View = { state: ServerState; user: User; room: Room; member: Member };

/** Whoever sent an event finds the client's own name for it, and so knows the echo. */
const echoFor = ({ event, transactionId }: LogEntry, user: User): RoomEvent =>
  transactionId === undefined || event.sender !== user.id
    ? event
    : { ...event, unsigned: { ...event.unsigned, transaction_id: transactionId } };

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
function wholeRoom(view: View, limit: number) {
  const { room, member } = view;
  const oldest = indexAfter(room.log, member.readsFrom - 1);
  const start = Math.max(oldest, room.log.length - limit);
  const timeline = room.log.slice(start);
  const shown = new Set(timeline);
  const hasOlder = start > oldest;
  return {
    state: { events: [...room.state.values()].filter((entry) => !shown.has(entry)).map(eventOf) },
    timeline: {
      events: timeline.map(eventOf),
      limited: hasOlder,
      ...(hasOlder && { prev_batch: pageToken(timeline[0]!) }),
    },
    ...aroundTimeline(view, 0),
  };
}

function roomNews(view: View, since: number) {
  const { room, user } = view;
  const events = room.log.slice(indexAfter(room.log, since)).map((entry) => echoFor(entry, user));
  return {
    state: { events: [] },
    timeline: { events, limited: false },
    ...aroundTimeline(view, since),
  };
}

/** The user's last events of a room, up to their own leaving. */
function roomLeft({ room, member }: View, since: number) {
  const from = Math.max(since, member.readsFrom - 1);
  const events = room.log.slice(indexAfter(room.log, from), indexAfter(room.log, member.since));
  return { state: { events: [] }, timeline: { events: events.map(eventOf), limited: false } };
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

const hasNews = ({ room, member }: View, since: number) =>
  room.changedAt > since || member.changedAt > since;

export type SyncWish = {
  since: number;
  /** Most events of a room that is new to the client. */
  limit: number;
};

/** Everything that a user's client has to learn after a position; 0 stands for a new client. */
export function changesSince(state: ServerState, user: User, { since, limit }: SyncWish) {
  const join: Record<string, object> = {};
  const invite: Record<string, object> = {};
  const leave: Record<string, object> = {};
  for (const room of user.rooms) {
    const member = room.members.get(user.id)!;
    const view = { state, user, room, member };
    const isNew = member.since > since;
    if (member.membership === 'join') {
      if (isNew) join[room.id] = wholeRoom(view, limit);
      else if (hasNews(view, since)) join[room.id] = roomNews(view, since);
    } else if (member.membership === 'invite') {
      if (isNew) invite[room.id] = invitation(view);
    } else if (isNew && since > 0) {
      leave[room.id] = roomLeft(view, since);
    }
  }
  return {
    account_data: { events: accountDataSince(user, since) },
    rooms: { join, invite, leave },
  };
}
