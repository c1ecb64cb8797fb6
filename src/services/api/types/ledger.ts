import type { TokenType } from '@tavrin/shared-domain';
import type { FriendshipStatus } from './chat';
import type { ContentImage } from './tokens';
import type { Address, CardVisibility, Cursor, Display, Iso, PostVisibility, UUID } from './values';

export type LedgerUserSummary = {
  id: UUID;
  nickname: string;
  username: string;
  remark?: string;
  avatarUrl: string;
};

export type LedgerPost = {
  id: string;
  userId: UUID;
  user?: LedgerUserSummary;
  createdAt: Iso;
  text: string;
  images: string[];
  video?: {
    status: 'READY' | 'PROCESSING' | 'FAILED';
    playlistUrl: string;
    thumbnailUrl: string;
    durationSec: number;
  };
  videoId?: string;
  videoUrl?: string;
  videoThumbUrl?: string;
  videoDurationSec?: number;
  linkUrl?: string;
  linkTitle?: string;
  linkDescription?: string;
  linkImageUrl?: string;
  /** "MERCHANT", "TOKEN" or "PROFILE". */
  entityKind?: string;
  entityId?: string;
  entityTitle?: string;
  entityImageUrl?: string | null;
  entitySubtitle?: string | null;
  entityStats?: {
    friendCount: number;
    postCount: number;
    tokenTypeCount: number | null;
  };
  visibility: PostVisibility;
  version: number;
  isMine: boolean;
};

export type LedgerTrace = {
  id: string;
  userId: UUID;
  user?: LedgerUserSummary;
  isFriend: boolean;
  createdAt: Iso;
  type:
    | 'TRANSFER_RECEIVED'
    | 'TRANSFER_SENT'
    | 'AIRDROP_CLAIM'
    | 'ISSUER_DISTRIBUTION'
    | 'CONSUME'
    | 'BALANCE_BONUS';
  amount: Display | null;
  note: string;
  visibility: PostVisibility;
  version: number;
  title: string;
  merchant: {
    name: string;
  };
  counterparty?: {
    kind: 'merchant' | 'user';
    name: string;
  };
  token: {
    address: string;
    name: string;
    tokenType: TokenType;
    imageUrl: string;
    coverImageUrl: string;
    contentImages: ContentImage[];
    expiryTime?: number;
    linkable: boolean;
    issuer: {
      id: string;
      name: string;
      logoUrl: string;
    };
    viewerBalance: Display;
    logicalTokenId: UUID;
  };
  airdrop?: {
    taskId: string;
    claimedCount: number;
    remainingCount: number;
  };
};

export type LedgerTarget =
  | LedgerPost
  | {
      id: string;
      title: string;
      imageUrl: string;
      subtitle: string;
    };

export type LedgerFavorite = {
  id: UUID;
  targetType: 'POST' | 'MERCHANT' | 'TOKEN' | 'PROFILE';
  targetId: string;
  availability: 'AVAILABLE' | 'UNAVAILABLE';
  target: LedgerTarget;
  createdAt: Iso;
};

export type LedgerFavoriteActivity = {
  id: UUID;
  createdAt: Iso;
  favorite: {
    id: string;
    actor: LedgerUserSummary;
    targetType: string;
    targetId: string;
    target: LedgerTarget;
  };
};

export type LedgerTimelineEntry = {
  kind: 'post' | 'trace' | 'favorite';
  id: string;
  createdAt: Iso;
  post?: LedgerPost;
  trace?: LedgerTrace;
  favorite?: LedgerFavoriteActivity['favorite'];
  distributionGroup?: {
    names: string[];
    count: number;
    issuer: string;
    activities?: {
      name: string;
      type: string;
      createdAt: Iso;
    }[];
  };
};

export type LedgerComment = {
  id: string;
  user: {
    id: string;
    nickname: string;
    username: string;
  };
  text: string;
  isMine: boolean;
};

export type LedgerInteractions = {
  likedByMe: boolean;
  likesCount: number;
  commentsCount: number;
  comments: Cursor<LedgerComment>;
};

export type LedgerSettings = {
  feedCard: CardVisibility;
  traceCard: CardVisibility;
  favoriteCard: CardVisibility;
  findById: boolean;
  findByName: boolean;
  findByEmail: boolean;
  addByQr: boolean;
  addByCard: boolean;
  addByLedger: boolean;
  addByGroup: boolean;
  addByOther: boolean;
  feedPageVisibility: 'ALL';
  showFavorites: boolean;
  traceTransfer: boolean;
};

export type LedgerUserProfile = {
  id: UUID;
  relation: 'self' | 'friend' | 'stranger';
  nickname: string;
  username: string;
  remark: string | null;
  location?: string;
  bio?: string;
  avatarUrl: string | null;
  coverUrl: string | null;
  stats: {
    friendCount: number;
    postCount: number;
    tokenTypeCount: number | null;
  };
  cards: {
    feed: boolean;
    trace: boolean;
    favorite: boolean;
  };
  silentEmpty: boolean;
  heldAssets?: {
    tokenAddress: Address;
    name: string;
    imageUrl: string;
    merchantName: string;
  }[];
  friendshipId: string | null;
  friendshipStatus: FriendshipStatus;
  blockedByMe: boolean;
  roomId: string | null;
};

export type RecoveryConfig = {
  enabled: boolean;
  threshold: number;
  contacts: {
    address: string;
    nickname: string;
    addedAt: Iso;
  }[];
};
