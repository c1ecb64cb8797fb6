import { digest } from './ids';
import type { Account, Group, Merchant } from './records';

export const SERVER_NAME = 'tavrin.test';
export const NOTICE_BOT = `@notices:${SERVER_NAME}`;

export const matrixUserOf = (account: Pick<Account, 'id'>) =>
  `@u_${account.id.replaceAll('-', '')}:${SERVER_NAME}`;
export const matrixMerchantOf = (merchant: Pick<Merchant, 'id'>) =>
  `@m_${merchant.id.replaceAll('-', '')}:${SERVER_NAME}`;

const roomNamed = (name: string) => `!${digest(`room:${name}`).slice(0, 18)}:${SERVER_NAME}`;

/** One direct room for two people, whoever asked first and however often they part. */
export const directRoomOf = (one: string, other: string) =>
  roomNamed(`direct:${[one, other].sort().join(':')}`);
export const merchantRoomOf = (accountId: string, merchantId: string) =>
  roomNamed(`merchant:${accountId}:${merchantId}`);
export const groupRoomOf = (groupId: string) => roomNamed(`group:${groupId}`);
export const noticeRoomOf = (accountId: string) => roomNamed(`notices:${accountId}`);

export type MessageContent = { msgtype: string; body: string; [key: string]: unknown };

/**
 * What the rest of the world tells the chat server. The ids of rooms follow from who is in them, so
 * every function takes people and the chat server keeps members, events and counts to itself.
 */
export type Rooms = {
  /** Makes the room of two new friends, or brings both back into it; the accepter invites. */
  ensureDirectRoom(accepter: Account, requester: Account): void;
  leaveDirectRoom(leaver: Account, other: Account): void;
  ensureMerchantRoom(account: Account, merchant: Merchant): void;
  ensureNoticeRoom(account: Account): void;
  /** Members, name and existence of the group's room follow the group. */
  syncGroupRoom(group: Group): void;
  /** When something last happened in the group's room, in milliseconds. */
  lastEventAt(group: Group): number;
  setGroupMuted(account: Account, group: Group, muted: boolean): void;
  /** `senderId` is a Matrix user. Gives the id of the event. */
  postRoomMessage(
    roomId: string,
    senderId: string,
    content: MessageContent,
    sentAt?: string,
  ): string;
  /** Nickname changes show in the rooms of the person. */
  renameMember(account: Account): void;
  /** Always the same device and token for one account. */
  sessionOf(account: Account): { accessToken: string; deviceId: string };
  /** Unread messages of all rooms but the one with notices. */
  unreadCountOf(account: Account): number;
};
