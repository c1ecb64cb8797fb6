import { isDeepStrictEqual } from 'node:util';

import type { Answer, Incoming } from '../http/messages';
import { Refusal } from '../http/refuse';
import { createRoom, type NewRoom } from './createRoom';
import { answerEndpoint, FileAnswer } from './endpoints';
import type { Content } from './events';
import { renameUser, setMembership } from './members';
import { storeMedia } from './media';
import { type NewMessage, postMessage, takeBack } from './messages';
import { setMuted } from './pushRules';
import { markAllRead, unreadCount } from './receipts';
import { addEvent, findRoom, joinedIds, stateName } from './rooms';
import { createServerState, type Media, type Surroundings } from './serverState';
import { ensureUser, type LockCode, readUser, replaceToken } from './users';

export const matrixRefusal = ({
  status,
  errorCode = 'M_UNKNOWN',
  message = '',
  retryAfterMs,
}: {
  status: number;
  errorCode?: string;
  message?: string;
  retryAfterMs?: number;
}): Answer => ({
  status,
  json: {
    errcode: errorCode,
    error: message,
    ...(retryAfterMs !== undefined && { retry_after_ms: retryAfterMs }),
  },
});

/**
 * A chat server in memory. `handle` answers the requests of chat clients; the other verbs are for
 * the app server, which makes the rooms and decides who is in them.
 */
export function createHomeserver({
  now = Date.now,
  mayPost = () => true,
}: Partial<Surroundings> = {}) {
  const state = createServerState({ now, mayPost });

  return {
    async handle(request: Incoming): Promise<Answer> {
      try {
        const result = await answerEndpoint(state, request);
        return result instanceof FileAnswer ? result.answer : { status: 200, json: result };
      } catch (error) {
        if (error instanceof Refusal) return matrixRefusal(error);
        throw error;
      }
    },
    /** The user whose access token came with a request. */
    whoAsks: (request: Incoming) => readUser(state, request)?.id,

    /** The same token and device for one user, until their session is ended. */
    ensureSession(userId: string) {
      const { accessToken, deviceId } = ensureUser(state, userId);
      return { accessToken, deviceId };
    },
    /** Refuses the user's token from now on. The app server hands out the next one. */
    endSession: (userId: string) => replaceToken(state, ensureUser(state, userId)),
    /** The new name goes to every room that the user is in. */
    setProfile(userId: string, { displayName }: { displayName: string }) {
      renameUser(state, ensureUser(state, userId), displayName);
    },
    /** The user's requests are refused with the code until it is taken away. */
    lockUser(userId: string, lock: LockCode | undefined) {
      const user = ensureUser(state, userId);
      if (user.lock === lock) return;
      user.lock = lock;
      state.advance([userId]);
    },

    hasRoom: (roomId: string) => state.rooms.has(roomId),
    createRoom(about: NewRoom) {
      ensureUser(state, about.creator);
      createRoom(state, about);
    },
    invite(roomId: string, userId: string, by: string) {
      setMembership(state, findRoom(state, roomId), { userId, membership: 'invite', by });
    },
    join(roomId: string, userId: string) {
      setMembership(state, findRoom(state, roomId), { userId, membership: 'join' });
    },
    leave(roomId: string, userId: string, by = userId) {
      setMembership(state, findRoom(state, roomId), { userId, membership: 'leave', by });
    },
    /** Who is in the room now, without those who are only invited. */
    membersOf: (roomId: string) => joinedIds(findRoom(state, roomId)),
    /** When the last event of the room was made; 0 without one. */
    lastEventAt: (roomId: string) =>
      state.rooms.get(roomId)?.log.at(-1)?.event.origin_server_ts ?? 0,
    /** Sets a state event with an empty state key, such as the room's name. */
    setState(roomId: string, wanted: { sender: string; type: string; content: Content }) {
      const room = findRoom(state, roomId);
      const present = room.state.get(stateName(wanted.type))?.event.content;
      if (!isDeepStrictEqual(present, wanted.content)) {
        addEvent(state, room, { ...wanted, stateKey: '' });
      }
    },

    /** Answers the id of the event. Whoever says something has accepted their invitation. */
    postMessage(message: NewMessage) {
      const room = findRoom(state, message.roomId);
      if (room.members.get(message.sender)?.membership === 'invite') {
        setMembership(state, room, { userId: message.sender, membership: 'join' });
      }
      return postMessage(state, message);
    },
    /** As a moderator does it, or the sender in another client. */
    takeBack: (message: { roomId: string; eventId: string; by: string }) =>
      takeBack(state, message),
    markAllRead: (userId: string, roomId: string) =>
      markAllRead(state, findRoom(state, roomId), userId),
    /** Answers the address that messages carry. */
    storeFile: (file: Media) => storeMedia(state, file),
    setMuted: (wish: { userId: string; roomId: string; muted: boolean }) => setMuted(state, wish),
    unreadCount: (userId: string, roomId: string) =>
      unreadCount(state, userId, findRoom(state, roomId)),
    /** Unread messages in all rooms of a user but the excepted one. */
    totalUnread: (userId: string, { except }: { except: string }) =>
      [...ensureUser(state, userId).rooms]
        .filter(({ id }) => id !== except)
        .reduce((sum, room) => sum + unreadCount(state, userId, room), 0),
    /** Ends every request that waits for news. */
    stop: () => state.news.tellAll(),
  };
}

export type Homeserver = ReturnType<typeof createHomeserver>;
