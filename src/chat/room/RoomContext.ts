import { createContext, useContext } from 'react';

import type { Translate } from '@/i18n';
import type { AuthUser, ChatGroup, ChatGroupMember, NoticeChannel } from '@/services/api/types';
import type { ChatMessage } from '@/services/matrix';
import type { DialogButton } from '@/ui/AppDialog';

import type { ChatBubbles } from './ChatBubbles';
import type { RoomTimeline } from './createRoomTimeline';
import type { OtherSide } from './useRoomPeople';

/** What everything in a room shares. It changes rarely; the messages stand in `timeline`. */
export type ChatRoom = OtherSide & {
  roomId: string;
  /** Only in the room of a group. */
  groupId: string | undefined;
  /**
   * What the room is called on the chat server; by the page that opened it until the room has loaded and
   * somebody has said whether a friend is in it.
   */
  openedAs: string;
  /** Null until it has loaded. */
  group: ChatGroup | null;
  /** What the viewer calls their friends, by user id: only for the eye, never in a message. */
  remarks: ReadonlyMap<string, string>;
  me: AuthUser | null;
  /** On the chat server. */
  myMatrixUserId: string;
  accessToken: string;
  /** Only in the room where the notice bot tells of this account's wallet, as the server has confirmed. */
  noticeChannel: NoticeChannel | null;
  isReadOnly: boolean;
  timeline: RoomTimeline;
  /** One that is missing gives way to the message's own words. */
  bubbles: Partial<ChatBubbles>;
  showDialog: (title: string, message: string, buttons?: readonly DialogButton[]) => void;
  /** Says why a message was refused, where its row can't. */
  reportSendError: (error: unknown) => void;
  sendPicture: (fromCamera: boolean) => void;
  openPicture: (url: string) => void;
  openMenu: (message: ChatMessage) => void;
  resend: (message: ChatMessage) => void;
};

export const RoomContext = createContext<ChatRoom | null>(null);

export function useRoom(): ChatRoom {
  const room = useContext(RoomContext);
  if (!room) throw new Error('There is no chat room around this.');
  return room;
}

export const memberOf = ({ group }: Pick<ChatRoom, 'group'>, sender: string) =>
  group?.members?.find(({ matrixUserId }) => matrixUserId === sender);

/** The name over what a member says. */
export const memberName = ({ remarks }: Pick<ChatRoom, 'remarks'>, member?: ChatGroupMember) =>
  member && (remarks.get(member.id) || member.name);

export const roomTitle = ({ group, merchant, peer, openedAs }: ChatRoom) =>
  group?.name || merchant?.name || peer?.name || openedAs;

type Speaker = Pick<ChatMessage, 'sender'> & Partial<Pick<ChatMessage, 'isMe'>>;

export function replySenderName(room: ChatRoom, { sender, isMe }: Speaker, t: Translate): string {
  if (isMe || sender === room.myMatrixUserId) return room.me?.nickname || t('chatx.replyMe');
  const { merchant, peer, openedAs } = room;
  return memberName(room, memberOf(room, sender)) || merchant?.name || peer?.name || openedAs;
}
