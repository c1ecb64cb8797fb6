/*
 * Derives from a group and its members what the user is shown and may do. The functions only read
 * the records they are given and hand back a yes or no, a room, a text key or a list of choices. A
 * group that is syncing or isn't ACTIVE is unsettled: it neither has an open invitation nor gives
 * out its room.
 */
import type { TextKey } from '@/i18n';
import type { GroupAction } from '@/services/api/groups';
import type { ChatGroup, ChatGroupMember } from '@/services/api/types';

export const isOpenInvitation = ({ membership, status, syncing }: ChatGroup) =>
  membership === 'INVITED' && status === 'ACTIVE' && !syncing;

/** The room to talk in; none while the server is still at work on the group. */
export const openRoomOf = ({ membership, status, syncing, roomId }: ChatGroup) =>
  membership === 'JOINED' && status === 'ACTIVE' && !syncing ? roomId : undefined;

export const isUnsettled = ({ status, syncing }: ChatGroup) => syncing || status !== 'ACTIVE';

export const kindText = ({ kind }: ChatGroup): TextKey =>
  kind === 'PERSONAL' ? 'groups.personalGroup' : 'groups.merchantGroup';

const roleTexts: Record<ChatGroupMember['role'], TextKey> = {
  OWNER: 'groups.owner',
  ADMIN: 'groups.admin',
  MEMBER: 'groups.member',
};

export function standingText({ role, membership, inviteExpired }: ChatGroupMember): TextKey {
  // Expiry comes first: a late guest may still have the membership INVITED and would otherwise
  // read as merely invited.
  if (inviteExpired) return 'groups.inviteExpired';
  return membership === 'INVITED' ? 'groups.invited' : roleTexts[role];
}

export const hasMemberMenu = (group: ChatGroup, member: ChatGroupMember, myUserId?: string) =>
  group.canManage && member.id !== myUserId && member.role !== 'OWNER';

/**
 * REINVITE is a bare word and no GroupAction, so the caller must tell it apart before sending the
 * others as they are.
 */
type MemberChoice = { text: TextKey; action: GroupAction | 'REINVITE' };

/** What the user may do with a member; the server has the last word. */
export function memberChoices(group: ChatGroup, member: ChatGroupMember): MemberChoice[] {
  const { key: targetKey, role } = member;
  const isOwner = group.role === 'OWNER';
  const hasJoined = member.membership === 'JOINED';
  const isAdmin = role === 'ADMIN';
  // A condition that fails leaves a false behind, which the filter below removes. An ADMIN looking
  // at another ADMIN whose invitation hasn't expired fails all four and gets an empty list.
  const choices: (MemberChoice | false)[] = [
    member.inviteExpired &&
      member.kind === 'USER' &&
      group.role !== 'MEMBER' && { text: 'groups.reinvite', action: 'REINVITE' },
    group.canManage &&
      (isOwner || role === 'MEMBER') && {
        text: 'groups.remove',
        action: { action: 'REMOVE', targetKey },
      },
    isOwner &&
      hasJoined && {
        text: isAdmin ? 'groups.demote' : 'groups.promote',
        action: { action: 'CHANGE_ROLE', targetKey, role: isAdmin ? 'MEMBER' : 'ADMIN' },
      },
    isOwner &&
      hasJoined &&
      group.kind === 'PERSONAL' && {
        text: 'groups.transfer',
        action: { action: 'TRANSFER_OWNER', targetKey },
      },
  ];
  return choices.filter((choice) => !!choice);
}
