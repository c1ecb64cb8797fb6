import type { Address, Cents, Iso, UUID } from './values';

export type ChatFriendUser = {
  id: UUID;
  username: string;
  nickname: string;
  avatarUrl: string;
  walletAddress: Address;
};

export type ChatFriend = {
  friendshipId: string;
  roomId?: string;
  remark: string | null;
  user: ChatFriendUser;
};

export type ChatFriendRequest = {
  friendshipId: string;
  status: 'PENDING' | 'ACCEPTED' | 'REJECTED';
  message?: string;
  user: ChatFriendUser;
};

export type FriendshipStatus = 'NONE' | 'PENDING_OUTGOING' | 'PENDING_INCOMING' | 'ACCEPTED';

export type ChatUserProfile = {
  id: UUID;
  username: string;
  nickname: string;
  avatarUrl: string;
  bio: string;
  location: string;
  remark: string | null;
  friendshipStatus: FriendshipStatus;
  friendshipId: string | null;
  blockedByMe: boolean;
  isSelf: boolean;
};

export type ChatUserHit = {
  id: string;
  username: string;
  nickname: string;
  avatarUrl: string;
  friendshipStatus: FriendshipStatus;
  friendshipId: string | null;
  blockedByMe: boolean;
};

export type BlockedEntry = {
  blockedId: string;
  blockedType: 'user' | 'merchant';
  matrixUserId: string;
  roomId?: string;
  createdAt: Iso;
  user: {
    nickname: string;
    username: string;
    avatarUrl: string;
  };
};

export type ChatSettings = {
  friendPermission: 'REQUIRE_APPROVAL' | 'OPEN' | 'CLOSED';
  chatSearchable: boolean;
};

export type ChatGroup = {
  id: string;
  name: string;
  kind: 'PERSONAL' | 'MERCHANT';
  role: 'OWNER' | 'ADMIN' | 'MEMBER';
  canManage: boolean;
  membership: 'JOINED' | 'INVITED';
  status: 'ACTIVE' | 'DISSOLVED' | 'CREATING';
  syncing: boolean;
  muted: boolean;
  roomId?: string;
  memberCount: number;
  announcement?: string;
  expiresAt?: Iso;
  members?: ChatGroupMember[];
};

export type ChatGroupMember = {
  key: string;
  id: string;
  kind: 'USER' | 'MERCHANT';
  matrixUserId: string;
  name: string;
  avatarUrl: string;
  role: string;
  membership: 'JOINED' | 'INVITED';
  inviteExpired: boolean;
};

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

export type CardTheme =
  | 'thanks'
  | 'birthday'
  | 'newyear'
  | 'christmas'
  | 'holiday'
  | 'anniversary'
  | 'mothersday'
  | 'fathersday';
