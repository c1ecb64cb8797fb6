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
  /** Event ids by room and transaction: a message that is sent again is not a second one. */
  sentEventIds: Map<string, string>;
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
    changedAt: 0,
  };
  state.users.set(id, user);
  state.usersByToken.set(user.accessToken, user);
  return user;
}

export function refuseLocked({ lock }: User) {
  if (lock) refuse(403, 'This account is locked', lock);
}
