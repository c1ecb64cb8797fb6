import { accepted } from '@/services/api/accepted';
import type { Caller } from '@/services/api/caller';
import type { ApiEnvelope, ChatFriend, NoticeChannel } from '@/services/api/types';

/** Whose invitations are followed without asking the user. */
export type InviteAllowList = {
  readonly friendRoomIds: ReadonlySet<string>;
  /** The room where the notice bot tells what happened to the wallet. */
  readonly systemRoomId?: string;
  readonly botUserId?: string;
};

export const EMPTY_INVITE_ALLOW_LIST: InviteAllowList = { friendRoomIds: new Set() };

type InviteTrustDependencies = {
  getChatFriends(): Promise<ApiEnvelope<ChatFriend[]>>;
  getPersonalNoticeChannel(caller: Caller): Promise<ApiEnvelope<NoticeChannel>>;
};

/**
 * Never fails: an answer that doesn't come vouches for nobody. It asks for whoever is signed in, since the
 * token that a client began with may run out long before the client.
 */
export async function loadInviteAllowList({
  getChatFriends,
  getPersonalNoticeChannel,
}: InviteTrustDependencies): Promise<InviteAllowList> {
  const [friends, channel] = await Promise.all([
    accepted(getChatFriends()).catch(() => undefined),
    accepted(getPersonalNoticeChannel({})).catch(() => undefined),
  ]);
  const roomIds = Array.isArray(friends) ? friends.flatMap(({ roomId }) => roomId || []) : [];
  return {
    friendRoomIds: new Set(roomIds),
    systemRoomId: channel?.systemRoomId || undefined,
    botUserId: channel?.botUserId || undefined,
  };
}

export const isInviteAllowed = (
  { friendRoomIds, systemRoomId, botUserId }: InviteAllowList,
  roomId: string,
  inviter: string | undefined,
): boolean =>
  friendRoomIds.has(roomId) ||
  (systemRoomId !== undefined &&
    botUserId !== undefined &&
    roomId === systemRoomId &&
    inviter === botUserId);
