import type { Translate } from '@/i18n';
import type { ChatRoomMerchant } from '@/services/api/chat';
import type { ChatFriend } from '@/services/api/types';
import type { ConversationSummary } from '@/services/matrix';
import { conversationPreview } from '@/services/matrix/conversationPreview';

/** The notice room first, then the newest. */
export const orderConversations = (conversations: readonly ConversationSummary[]) =>
  [...conversations].sort(
    (a, b) => Number(b.isSystem) - Number(a.isSystem) || b.lastTimestamp - a.lastTimestamp,
  );

/** The friend on the other side of a room. */
export type RoomFriend = {
  /** Empty when the friend has no name of their own. */
  title: string;
  avatarUrl?: string | null;
  userId: string;
  names: readonly string[];
};

/** Whose rooms these are, as the app server knows it. */
export type RoomDirectory = {
  friends: ReadonlyMap<string, RoomFriend>;
  /** Every merchant's room is here, with an empty text when the merchant has no logo. */
  merchantLogos: ReadonlyMap<string, string>;
};

export const roomDirectory = (
  friends: readonly ChatFriend[],
  merchants: readonly { roomId: string; merchant: ChatRoomMerchant }[],
): RoomDirectory => ({
  friends: new Map(
    friends.flatMap(({ roomId, remark, user }) => {
      if (!roomId || !user) return []; // such a room shows its own name
      const { id: userId, nickname, username, avatarUrl } = user;
      const names = [remark, nickname, username].flatMap((name) => name || []);
      return [[roomId, { title: remark || nickname?.trim() || '', avatarUrl, userId, names }]];
    }),
  ),
  merchantLogos: new Map(
    merchants.map(({ roomId, merchant }) => [roomId, merchant?.logoUrl || '']),
  ),
});

export const displayTitle = ({ title }: ConversationSummary, friend?: RoomFriend) =>
  friend?.title || title;

/** The two lines of a row. */
export function rowWords(
  conversation: ConversationSummary,
  friend: RoomFriend | undefined,
  t: Translate,
) {
  const title = displayTitle(conversation, friend);
  const preview = conversationPreview(conversation, t);
  return {
    title: conversation.groupId ? `${t('groups.title')} · ${title}` : title,
    preview: conversation.hasFailed ? `${t('chatx.sendFailed')} · ${preview}` : preview,
  };
}

type Search = {
  /** Trimmed and in lower case; empty when nobody searches. */
  query: string;
  /** Rooms with a message that the chat server has found. */
  found: ReadonlyMap<string, string>;
  friends: RoomDirectory['friends'];
};

/** The rows of the list: without the notice bot's rooms, and while searching only what fits. */
export function listedConversations(
  conversations: readonly ConversationSummary[],
  noticeRoomId: string | undefined,
  { query, found, friends }: Search,
  t: Translate,
): readonly ConversationSummary[] {
  return conversations.filter((conversation) => {
    const { roomId, title, lastMessage, isSystem, isNoticeMirror } = conversation;
    if (isNoticeMirror || (isSystem && roomId === noticeRoomId)) return false;
    if (!query || found.has(roomId)) return true;
    const friend = friends.get(roomId);
    const shown = rowWords(conversation, friend, t);
    const texts = [shown.title, shown.preview, title, lastMessage, ...(friend?.names ?? [])];
    return texts.some((text) => text.toLowerCase().includes(query));
  });
}
