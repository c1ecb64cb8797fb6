import type { Answer, Incoming } from '../http/messages';
import { Refusal } from '../http/refuse';
import { answerEndpoint, FileAnswer, readUser } from './endpoints';
import type { Content } from './events';
import { type NewMessage, postMessage } from './messages';
import { setMuted } from './pushRules';
import { unreadCount } from './receipts';
import { addEvent, createRoom, findRoom, type NewRoom, setMembership } from './rooms';
import { createServerState, type Surroundings } from './serverState';
import { ensureUser, type LockCode } from './users';

export const matrixRefusal = ({
  status,
  errorCode = 'M_UNKNOWN',
  message = '',
}: {
  status: number;
  errorCode?: string;
  message?: string;
}): Answer => ({ status, json: { errcode: errorCode, error: message } });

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

    ensureUser(userId: string, displayName?: string) {
      const user = ensureUser(state, userId);
      if (displayName !== undefined) user.displayName = displayName;
    },
    /** Always the same token and device for one user. */
    ensureSession(userId: string) {
      const { accessToken, deviceId } = ensureUser(state, userId);
      return { accessToken, deviceId };
    },
    /** The new name goes to every room that the user is in. */
    setProfile(userId: string, { displayName }: { displayName: string }) {
      const user = ensureUser(state, userId);
      if (user.displayName === displayName) return;
      user.displayName = displayName;
      const content = { membership: 'join', displayname: displayName };
      for (const room of user.rooms) {
        if (room.members.get(userId)?.membership !== 'join') continue;
        addEvent(state, room, {
          type: 'm.room.member',
          sender: userId,
          stateKey: userId,
          content,
        });
      }
    },
    /** The user's requests are refused with the code until it is taken away. */
    lockUser(userId: string, lock: LockCode | undefined) {
      ensureUser(state, userId).lock = lock;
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
    membersOf: (roomId: string) =>
      new Map([...findRoom(state, roomId).members].map(([id, { membership }]) => [id, membership])),
    setState(
      roomId: string,
      { sender, type, content }: { sender: string; type: string; content: Content },
    ) {
      addEvent(state, findRoom(state, roomId), { type, sender, stateKey: '', content });
    },

    /** Answers the id of the event. */
    postMessage: (message: NewMessage) => postMessage(state, message),
    setMuted: (wish: { userId: string; roomId: string; muted: boolean }) => setMuted(state, wish),
    unreadCount: (userId: string, roomId: string) =>
      unreadCount(state, userId, findRoom(state, roomId)),
    /** Ends every request that waits for news. */
    stop: () => state.news.tellAll(),
  };
}

export type Homeserver = ReturnType<typeof createHomeserver>;
