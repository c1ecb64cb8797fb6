import type { GiftCardTheme } from '@tavrin/shared-domain';

import type { Address, Cents, Iso, UUID } from './values';

/** Somebody's own words and picture may be missing or null everywhere in the chat. */
export type ChatFriendUser = {
  id: UUID;
  /** The public handle, which most requests take in place of the id. */
  username?: string | null;
  nickname?: string | null;
  avatarUrl?: string | null;
  walletAddress?: Address | null;
};

export type ChatFriend = {
  friendshipId: string;
  /** Missing until the server has made the room. */
  roomId?: string;
  remark: string | null;
  user: ChatFriendUser;
};

export type FriendRequestStatus = 'PENDING' | 'ACCEPTED' | 'REJECTED';

/** Where somebody asked to be friends; people can close each of these ways. */
export type FriendRequestSource = 'SEARCH' | 'QR' | 'CARD' | 'LEDGER' | 'GROUP';

export type ChatFriendRequest = {
  friendshipId: string;
  status: FriendRequestStatus;
  message?: string;
  user: ChatFriendUser;
};

export type FriendshipStatus = 'NONE' | 'PENDING_OUTGOING' | 'PENDING_INCOMING' | 'ACCEPTED';

export type ChatUserProfile = {
  id: UUID;
  username?: string | null;
  nickname: string;
  avatarUrl?: string | null;
  bio?: string | null;
  location?: string | null;
  remark: string | null;
  friendshipStatus: FriendshipStatus;
  friendshipId: string | null;
  blockedByMe: boolean;
  isSelf: boolean;
};

export type ChatUserSearchResult = {
  id: UUID;
  username?: string | null;
  nickname?: string | null;
  avatarUrl?: string | null;
  friendshipStatus: FriendshipStatus;
  friendshipId: string | null;
  blockedByMe: boolean;
};

export type BlockedEntry = {
  blockedId: string;
  blockedType: 'user' | 'merchant';
  matrixUserId?: string | null;
  /** The direct room with a blocked user. */
  roomId?: string | null;
  createdAt: Iso;
  /** Missing when the user's account is gone. */
  user?: {
    nickname?: string | null;
    username?: string | null;
    avatarUrl?: string | null;
  } | null;
};

export type ChatSettings = {
  friendPermission: 'REQUIRE_APPROVAL' | 'OPEN' | 'CLOSED';
  chatSearchable: boolean;
};

type GroupRole = 'OWNER' | 'ADMIN' | 'MEMBER';
type GroupMembership = 'JOINED' | 'INVITED';

export type ChatGroup = {
  id: string;
  name: string;
  /** A group of friends, or a merchant with customers. */
  kind: 'PERSONAL' | 'MERCHANT';
  role: GroupRole;
  /** May change name and announcement, and remove members. */
  canManage: boolean;
  membership: GroupMembership;
  /** Anything but the first two: the server is still at work on the group. */
  status: 'ACTIVE' | 'DISSOLVED' | 'CREATING';
  /** A change is still on its way to the chat room. */
  syncing: boolean;
  muted: boolean;
  /** Missing until the room exists. */
  roomId?: string | null;
  memberCount: number;
  announcement?: string | null;
  /** When an invitation runs out. */
  expiresAt?: Iso | null;
  /** Only in the details of one group; invited people are among them. */
  members?: ChatGroupMember[];
};

export type ChatGroupMember = {
  /** Names the member in actions. */
  key: string;
  /** Of the user or merchant. */
  id: string;
  kind: 'USER' | 'MERCHANT';
  matrixUserId?: string | null;
  name: string;
  avatarUrl?: string | null;
  role: GroupRole;
  membership: GroupMembership;
  inviteExpired: boolean;
};

export type GroupCandidate = { id: string; nickname?: string | null; username?: string | null };

export type TransferVerification = {
  verified: boolean;
  status: 'PENDING' | 'SUCCEEDED' | 'FAILED';
  amountCents: Cents;
  tokenAddress: Address;
  tokenSymbol: string;
  tokenName: string;
  merchantName: string;
  presentation: {
    kind: 'TRANSFER' | 'GIFT';
    note?: string;
    blessingMessage?: string;
    recipientDisplayName?: string;
    cardTheme?: CardTheme;
  };
};

export type ChatGiftRecord = {
  kind: 'GIFT' | 'TRANSFER';
  status: 'APPROVING' | 'PENDING' | 'CLAIMED' | 'DECLINED' | 'REVOKED' | 'EXPIRED' | 'FAILED';
  failureReason?: string;
  senderId: string;
  recipientId: string;
  senderCanRevoke: boolean;
  amountCents: Cents;
  tokenSymbol: string;
  tokenName: string;
  merchantName: string;
  note?: string;
  blessingMessage?: string;
  recipientDisplayName?: string;
  cardTheme?: CardTheme;
};

export type CardTheme = GiftCardTheme['id'];
