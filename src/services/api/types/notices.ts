/*
 * Shapes for notices and their counters. The three notice types overlap but differ in what they
 * promise: the personal and Vusk ones always name a token, while ConsumerNotice also covers social
 * and ticket events and leaves such details optional. In all three, readAt is null until the
 * notice has been read. NoticeSummary wraps whichever type is passed to it.
 */
import type { BusinessAction } from './money';
import type { Address, Cents, Iso, UUID } from './values';

export type PersonalWalletNotice = {
  id: UUID;
  contextId: 'personal';
  walletAddress: Address;
  kind: 'ACTIVITY' | 'TOKEN_EXPIRED';
  businessAction?: BusinessAction;
  direction?: 'IN' | 'OUT';
  /**
   * Required but nullable here, optional in ConsumerNotice; comparing with == null covers both.
   */
  amountCents: Cents | null;
  tokenName: string;
  tokenSymbol: string;
  tokenAddress: Address;
  occurredAt: Iso;
  /**
   * Seconds, while JavaScript's Date counts milliseconds: multiply by 1000 first.
   */
  expiryEpochSeconds?: number;
  readAt: Iso | null;
};

export type ConsumerNotice = {
  id: string;
  kind:
    | 'ACTIVITY'
    | 'TOKEN_EXPIRED'
    | 'EVENT_TICKET_CANCELLED'
    | 'EVENT_TICKET_INVITED'
    | 'FRIEND_REQUEST'
    | 'LIKE'
    | 'COMMENT';
  businessAction?: BusinessAction;
  direction?: 'IN' | 'OUT';
  amountCents?: Cents;
  tokenName?: string;
  tokenSymbol?: string;
  occurredAt: Iso;
  expiryEpochSeconds?: number;
  readAt: Iso | null;
  /**
   * Neither actor, merchant nor transaction is tied to a kind by the type, so check each one
   * before use.
   */
  actor?: {
    id: string;
    nickname: string;
    username: string;
    avatarUrl: string;
  };
  merchant?: {
    id: string;
    name: string;
    logoUrl: string;
  };
  targetKind?: 'EVENT_TICKET' | 'TICKET_SESSION' | 'PROFILE' | 'FAVORITE' | 'POST';
  targetId?: string;
  transaction?: {
    id: string;
    txHash: string;
  };
};

export type VuskNotice = {
  id: string;
  readAt: Iso | null;
  createdAt: Iso;
  occurredAt: Iso;
  kind: 'ACTIVITY' | 'TOKEN_EXPIRED';
  businessAction?: BusinessAction;
  amountCents: Cents | null;
  direction?: 'IN' | 'OUT';
  tokenName: string;
  tokenSymbol: string;
  tokenAddress: Address;
  merchantName: string;
  walletLabel: string;
  walletAddress: Address;
  transaction?: {
    txHash: string;
  };
};

export type NoticeSummary<Notice = ConsumerNotice> = {
  /** False when this account gets no such notices; the rest then means nothing. */
  available: boolean;
  unreadCount: number;
  lastNotice?: Notice;
};

export type NoticeChannel = {
  systemRoomId: string;
  botUserId: string;
};

export type BadgeSummary = {
  total: number;
  notices: number;
  chat: number;
  dropbox: number;
};
