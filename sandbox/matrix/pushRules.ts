import type { ServerState } from './serverState';
import { ensureUser, type User } from './users';

const muteRule = (roomId: string) => ({
  rule_id: `tavrin_group_${roomId}`,
  default: false,
  enabled: true,
  conditions: [{ kind: 'event_match', key: 'room_id', pattern: roomId }],
  actions: [],
});

export const pushRulesOf = ({ mutedRoomIds }: User) => ({
  global: {
    override: [],
    content: [],
    room: [],
    sender: [],
    underride: mutedRoomIds.map(muteRule),
  },
});

/** Messages of a muted room neither notify nor count as unread. */
export function setMuted(
  state: ServerState,
  { userId, roomId, muted }: { userId: string; roomId: string; muted: boolean },
) {
  const user = ensureUser(state, userId);
  if (user.mutedRoomIds.includes(roomId) === muted) return;
  const others = user.mutedRoomIds.filter((id) => id !== roomId);
  user.mutedRoomIds = muted ? [roomId, ...others] : others;
  user.pushRulesChangedAt = state.advance([userId]);
  const member = state.rooms.get(roomId)?.members.get(userId);
  if (member) member.changedAt = user.pushRulesChangedAt; // the room's count changes too
}
