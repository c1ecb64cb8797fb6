/*
 * Joins rooms to which the user is invited once the allow list vouches for them. An invitation,
 * whether already there at the start or arriving later, is checked against the list; a trusted one
 * is joined and recorded as a direct room, any other goes into `waiting`. One shared timer looks
 * at the waiting rooms again at growing intervals, and failed joins return there too. The returned
 * function ends it all.
 */
import type { MatrixClient, Room } from 'matrix-js-sdk';

import { type InviteAllowList, isInviteAllowed } from './inviteTrust';
import { OWN_MEMBERSHIP } from '../libraryNames';
import { recordDirectRoom } from './recordDirectRoom';
import { namedPauseMs, pause } from '../serverFailures';

/** The app server may list a friend a little later than the invitation to their room arrives. */
const RECHECK_DELAYS_MS = [2000, 5000, 15_000, 30_000];
/** An older list may vouch for an invitation, but not refuse it. */
const FRESH_MS = 1500;

const isInvited = (room: Room) => room.getMyMembership() === 'invite';

/** Follows the invitations of friends and of the notice bot; all others stay open. */
export function autoJoinInvites(
  client: MatrixClient,
  loadAllowList: () => Promise<InviteAllowList>,
): () => void {
  const waiting = new Map<string, Room>();
  const joining = new Set<string>();
  let known: { list: InviteAllowList; at: number } | undefined;
  let loading: Promise<InviteAllowList> | undefined;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let rechecks = 0;
  let isStopped = false;
  /** Who joins too many rooms at once has to wait; each further room waits behind the others. */
  let lastTurn = Promise.resolve();

  async function joinInTurn(roomId: string): Promise<void> {
    try {
      await client.joinRoom(roomId);
    } catch (refusal) {
      const pauseMs = namedPauseMs(refusal);
      if (pauseMs === null) throw refusal;
      // Pauses are chained, not run side by side: three rooms refused at once with 10 seconds each
      // try again after 10, 20 and 30 seconds.
      lastTurn = lastTurn.then(() => pause(pauseMs));
      await lastTurn;
      if (!isStopped) await joinInTurn(roomId);
    }
  }

  async function load() {
    const list = await loadAllowList();
    known = { list, at: Date.now() };
    loading = undefined;
    return list;
  }
  const freshList = async () =>
    known && Date.now() - known.at < FRESH_MS ? known.list : (loading ??= load());

  const isAllowed = (list: InviteAllowList, room: Room) =>
    isInviteAllowed(list, room.roomId, room.getDMInviter());

  function schedule() {
    const delay = RECHECK_DELAYS_MS[rechecks];
    // One timer serves all waiting rooms. After the fourth look there is no delay left, and the
    // rooms stay put until a new arrival starts another round.
    if (isStopped || timer !== undefined || waiting.size === 0 || delay === undefined) return;
    timer = setTimeout(recheck, delay);
  }

  function lookAgainLater(room: Room, { isRepeat = false } = {}) {
    if (isStopped) return;
    waiting.set(room.roomId, room);
    // A new arrival starts the delays afresh unless a look is already planned. A repeated failure
    // must not, or a room that can't be joined would be tried every two seconds for ever.
    if (timer === undefined && !isRepeat) rechecks = 0;
    schedule();
  }

  async function join(room: Room, { isRepeat = false } = {}) {
    const { roomId } = room;
    // A membership event and a recheck may both pick the same room while its join is under way or
    // waits its turn.
    if (joining.has(roomId)) return;
    joining.add(roomId);
    waiting.delete(roomId);
    // Read before the join, while the membership is still an invitation.
    const inviter = room.getDMInviter();
    try {
      await joinInTurn(roomId);
      if (!isStopped) void recordDirectRoom(client, roomId, inviter);
    } catch {
      lookAgainLater(room, { isRepeat });
    } finally {
      joining.delete(roomId);
    }
  }

  async function consider(room: Room) {
    const isTrusted = (known && isAllowed(known.list, room)) || isAllowed(await freshList(), room);
    // Loading the list takes time; meanwhile the invitation may have been answered on another
    // device.
    if (isStopped || !isInvited(room)) return;
    if (isTrusted) await join(room);
    else lookAgainLater(room);
  }

  async function recheck() {
    timer = undefined;
    rechecks += 1;
    const list = await freshList();
    if (isStopped) return;
    for (const room of [...waiting.values()]) {
      if (!isInvited(room)) waiting.delete(room.roomId);
      else if (isAllowed(list, room)) void join(room, { isRepeat: true });
    }
    // Rooms being joined have left `waiting` by now. If one fails, it plans the next look itself.
    schedule();
  }

  const onMembership = (room: Room) => {
    if (isInvited(room)) void consider(room);
  };
  client.on(OWN_MEMBERSHIP, onMembership);
  // Invitations that were there before the listener fire no event, so the known rooms go through
  // the same check.
  client.getRooms().forEach(onMembership);

  return () => {
    // Lists and joins already on their way can't be called back; they check this flag when they
    // return.
    isStopped = true;
    clearTimeout(timer);
    client.off(OWN_MEMBERSHIP, onMembership);
  };
}
