/*
 * Builds the push rules that a client reads for its user, and mutes rooms. The user's list of
 * muted room ids is the one source: it becomes rules here, while the unread count looks at the
 * list itself. Each change of the list takes a new position, which marks both the rules and the
 * user's membership in that room as changed.
 */
import type { ServerState } from './serverState';
import { ensureUser, type User } from './users';

const muteRule = (roomId: string) => ({
  rule_id: `tavrin_group_${roomId}`,
  default: false,
  enabled: true,
  conditions: [{ kind: 'event_match', key: 'room_id', pattern: roomId }],
  actions: [],
});

/** Clients complain about each that is missing. This server sends no push messages by them. */
const standardRules = (...names: string[]) =>
  names.map((name) => ({
    rule_id: name,
    default: true,
    enabled: false,
    conditions: [],
    actions: [],
  }));

const OVERRIDE = standardRules(
  '.m.rule.master',
  '.m.rule.suppress_notices',
  '.m.rule.invite_for_me',
  '.m.rule.member_event',
  '.m.rule.is_user_mention',
  '.m.rule.contains_display_name',
  '.m.rule.is_room_mention',
  '.m.rule.roomnotif',
  '.m.rule.tombstone',
  '.m.rule.reaction',
  '.m.rule.room.server_acl',
  '.org.matrix.msc3786.rule.room.server_acl',
  '.m.rule.suppress_edits',
);
const UNDERRIDE = standardRules(
  '.m.rule.call',
  '.org.matrix.msc3914.rule.room.call',
  '.m.rule.encrypted_room_one_to_one',
  '.m.rule.room_one_to_one',
  '.m.rule.message',
  '.m.rule.encrypted',
);

/**
 * Clients take the first rule that matches, so mute rules stand before the general ones; having no
 * actions, they end the search silently.
 */
export const pushRulesOf = ({ mutedRoomIds }: User) => ({
  global: {
    override: OVERRIDE,
    content: [],
    room: [],
    sender: [],
    underride: [...mutedRoomIds.map(muteRule), ...UNDERRIDE],
  },
});

/** Messages of a muted room neither notify nor count as unread. */
export function setMuted(
  state: ServerState,
  { userId, roomId, muted }: { userId: string; roomId: string; muted: boolean },
) {
  const user = ensureUser(state, userId);
  // Nothing would change, so no position is taken and no client wakes.
  if (user.mutedRoomIds.includes(roomId) === muted) return;
  const others = user.mutedRoomIds.filter((id) => id !== roomId);
  user.mutedRoomIds = muted ? [roomId, ...others] : others;
  user.pushRulesChangedAt = state.advance([userId]);
  const member = state.rooms.get(roomId)?.members.get(userId);
  if (member) member.changedAt = user.pushRulesChangedAt; // the room's count changes too
}
