import type { Incoming } from '../http/messages';
import { refuse } from '../http/refuse';
import { digest } from '../world/ids';
import type { Content } from './events';
import type { Room } from './rooms';
import type { ServerState } from './serverState';

export type LockCode = 'M_USER_LOCKED' | 'M_USER_DEACTIVATED';

export type User = {
  id: string;
  displayName: string;
  accessToken: string;
  deviceId: string;
  lock?: LockCode;
  /** Every room that they were ever asked into. */
  rooms: Set<Room>;
  accountData: Map<string, { content: Content; changedAt: number }>;
  /** Last muted first. */
  mutedRoomIds: string[];
  pushRulesChangedAt: number;
  filters: unknown[];
  /** Event ids by token, room and transaction: a message that is sent again is not a second one. */
  sentEventIds: Map<string, string>;
  /** Each join puts this on by what one costs; who is too far ahead of the time has to wait. */
  joinsPaidUntil: number;
  /** Position of the last change that their next sync has to tell. */
  changedAt: number;
};

/** Token and device follow from the id, so that a restart signs nobody out. */
export function ensureUser(state: ServerState, id: string): User {
  const known = state.users.get(id);
  if (known) return known;
  const user: User = {
    id,
    displayName: id.slice(1).split(':')[0]!,
    accessToken: digest(`matrix:${id}`),
    deviceId: digest(`device:${id}`).slice(0, 10).toUpperCase(),
    rooms: new Set(),
    accountData: new Map(),
    mutedRoomIds: [],
    pushRulesChangedAt: 0,
    filters: [],
    sentEventIds: new Map(),
    joinsPaidUntil: 0,
    changedAt: 0,
  };
  state.users.set(id, user);
  state.usersByToken.set(user.accessToken, user);
  return user;
}

/** The present token is refused from now on; the app server gives out the next one. */
export function replaceToken(state: ServerState, user: User) {
  state.usersByToken.delete(user.accessToken);
  user.accessToken = digest(`matrix:${user.accessToken}`);
  state.usersByToken.set(user.accessToken, user);
  state.advance([user.id]); // ends the requests that wait
}

/** Whoever the request's token belongs to. */
export function readUser(state: ServerState, { headers }: Incoming) {
  const [, token] = /^Bearer (.+)$/.exec(headers.authorization ?? '') ?? [];
  return token === undefined ? undefined : state.usersByToken.get(token);
}

export function requireUser(state: ServerState, request: Incoming) {
  if (!request.headers.authorization) refuse(401, 'Missing access token', 'M_MISSING_TOKEN');
  const user = readUser(state, request);
  return user ?? refuse(401, 'Unknown access token', 'M_UNKNOWN_TOKEN');
}

export function refuseLocked({ lock }: User) {
  if (lock) refuse(403, 'This account is locked', lock);
}
