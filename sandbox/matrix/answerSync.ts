import type { Call } from './endpoints';
import type { ServerState } from './serverState';
import { changesSince } from './sync';
import { refuseLocked, requireUser, type User } from './users';

const syncToken = ({ startId, position }: ServerState) => `${startId}_${position}`;

/**
 * A token of an earlier start of the server tells nothing: that client begins anew, and has to drop the
 * messages that it shows.
 */
function readSyncToken({ startId }: ServerState, token: string | undefined) {
  const [tokenStartId, position] = token?.split('_') ?? [];
  if (tokenStartId === startId) return { since: Number(position) || 0, isOutdated: false };
  return { since: 0, isOutdated: token !== undefined };
}

type Filter = { room?: { timeline?: { limit?: number } } };

/** The filter comes as JSON, or as the number of one that was stored. */
function readLimit({ filters }: User, filter = '') {
  const wanted = filter.startsWith('{') ? JSON.parse(filter) : filters[Number(filter) - 1];
  return (wanted as Filter | undefined)?.room?.timeline?.limit ?? 10;
}

/** Tells what changed since the last sync; while nothing did, waits for it as long as asked. */
export async function answerSync({ state, user, request }: Call) {
  const { since: token, timeout, filter } = request.query;
  const { since, isOutdated } = readSyncToken(state, token);
  const timeoutMs = Number(timeout) || 0;
  if (since > 0 && user.changedAt <= since && timeoutMs > 0) {
    await state.news.wait(user.id, { timeoutMs, signal: request.signal });
    refuseLocked(requireUser(state, request));
  }
  return {
    next_batch: syncToken(state),
    ...changesSince(state, user, { since, isOutdated, limit: readLimit(user, filter) }),
  };
}
