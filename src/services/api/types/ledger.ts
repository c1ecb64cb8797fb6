/*
 * Shapes of the social ledger: posts, traces and favorites, the timeline that mixes them, and the
 * profiles, settings and interactions around them. Sparse makes the wrapped fields optional and
 * nullable, while fields joined on outside it, such as id, stay required. It reaches one level
 * down, so nested objects are wrapped again where they too may have gaps. A timeline entry names
 * its kind and carries the matching body in post, trace or favorite.
 */
import type { TokenType } from '@tavrin/shared-domain';
import type { FriendshipStatus } from './chat';
import type { ContentImage } from './tokens';
import type { Address, CardVisibility, Cursor, Display, Iso, PostVisibility, UUID } from './values';

/**
 * Entries of the Ledger are made out of what friends and merchants do, and any of these fields may be
 * missing: then the rest is shown.
 */
type Sparse<T> = { [Field in keyof T]?: T[Field] | null };

/**
 * Here even id is inside Sparse, so a summary may name nobody and its id cannot serve as a list
 * key without a check.
 */
export type LedgerUserSummary = Sparse<{
  id: UUID;
  nickname: string;
  username: string;
  remark: string;
  avatarUrl: string;
}>;

export type LedgerStats = Sparse<{
  friendCount: number;
  postCount: number;
  /** Null where the viewer may not know. */
  tokenTypeCount: number;
}>;

export type LedgerPost = { id: string } & Sparse<{
  userId: UUID;
  user: LedgerUserSummary;
  createdAt: Iso;
  text: string;
  /**
   * The list may be missing or null, but the entries of a list that is there are plain strings, as
   * Sparse does not reach into arrays.
   */
  images: string[];
  /**
   * A video can be described by this object or by the flat video fields below; the type allows
   * either, both or neither.
   */
  video: Sparse<{
    status: 'READY' | 'PROCESSING' | 'FAILED';
    playlistUrl: string;
    thumbnailUrl: string;
    durationSec: number;
  }>;
  videoId: string;
  videoUrl: string;
  videoThumbUrl: string;
  videoDurationSec: number;
  linkUrl: string;
  linkTitle: string;
  linkDescription: string;
  linkImageUrl: string;
  /** "MERCHANT", "TOKEN" or "PROFILE". */
  entityKind: string;
  entityId: string;
  entityTitle: string;
  entityImageUrl: string;
  entitySubtitle: string;
  entityStats: LedgerStats;
  visibility: PostVisibility;
  version: number;
  isMine: boolean;
}>;

export type LedgerTrace = { id: string } & Sparse<{
  userId: UUID;
  user: LedgerUserSummary;
  isFriend: boolean;
  createdAt: Iso;
  type:
    | 'TRANSFER_RECEIVED'
    | 'TRANSFER_SENT'
    | 'AIRDROP_CLAIM'
    | 'ISSUER_DISTRIBUTION'
    | 'CONSUME'
    | 'BALANCE_BONUS';
  amount: Display;
  note: string;
  visibility: PostVisibility;
  version: number;
  title: string;
  merchant: Sparse<{ name: string }>;
  counterparty: Sparse<{ kind: 'merchant' | 'user'; name: string }>;
  token: LedgerTraceToken;
  airdrop: Sparse<{ taskId: string; claimedCount: number; remainingCount: number }>;
}>;

export type LedgerTraceToken = Sparse<{
  address: string;
  name: string;
  tokenType: TokenType;
  imageUrl: string;
  coverImageUrl: string;
  contentImages: ContentImage[];
  expiryTime: number;
  linkable: boolean;
  issuer: Sparse<{ id: string; name: string; logoUrl: string }>;
  viewerBalance: Display;
  logicalTokenId: UUID;
}>;

/**
 * Neither side carries a tag, and id is all that both require. The targetType that stands beside a
 * target is what tells a post from the plain title, image and subtitle.
 */
export type LedgerTarget =
  LedgerPost | ({ id: string } & Sparse<{ title: string; imageUrl: string; subtitle: string }>);

export type LedgerFavorite = { id: UUID } & Sparse<{
  targetType: 'POST' | 'MERCHANT' | 'TOKEN' | 'PROFILE';
  targetId: string;
  availability: 'AVAILABLE' | 'UNAVAILABLE';
  target: LedgerTarget;
  createdAt: Iso;
}>;

export type LedgerFavoriteActivity = { id: UUID } & Sparse<{
  createdAt: Iso;
  favorite: { id: string } & Sparse<{
    actor: LedgerUserSummary;
    /**
     * An open string here, while LedgerFavorite limits it to four values, so code that chooses by
     * it needs a branch for the rest.
     */
    targetType: string;
    targetId: string;
    target: LedgerTarget;
  }>;
}>;

/**
 * Kind and id are certain, the body is not: an entry of kind 'post' whose post is null still fits
 * this type.
 */
export type LedgerTimelineEntry = { kind: 'post' | 'trace' | 'favorite'; id: string } & Sparse<{
  createdAt: Iso;
  post: LedgerPost;
  trace: LedgerTrace;
  /**
   * The inner favorite without its activity wrapper, as the entry has an id and a createdAt of its
   * own.
   */
  favorite: LedgerFavoriteActivity['favorite'];
  distributionGroup: LedgerDistributionGroup;
}>;

export type LedgerDistributionGroup = Sparse<{
  names: string[];
  count: number;
  issuer: string;
  activities: LedgerGroupActivity[];
}>;

export type LedgerGroupActivity = Sparse<{ name: string; type: string; createdAt: Iso }>;

export type LedgerComment = { id: string } & Sparse<{
  user: LedgerUserSummary;
  text: string;
  isMine: boolean;
}>;

export type LedgerInteractions = Sparse<{
  likedByMe: boolean;
  likesCount: number;
  commentsCount: number;
  /**
   * Sparse around Cursor makes items optional as well, and lets nextCursor be null; a null cursor
   * has to end the list just as a missing one does.
   */
  comments: Sparse<Cursor<LedgerComment>>;
}>;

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
  /**
   * A single literal, unlike the three card settings above, which also take 'FRIENDS' and 'SELF'.
   */
  feedPageVisibility: 'ALL';
  showFavorites: boolean;
  traceTransfer: boolean;
};

export type LedgerUserProfile = {
  id: UUID;
  /**
   * The key is required and null stands for no value, whereas the fields within Sparse may be left
   * out altogether.
   */
  friendshipId: string | null;
  friendshipStatus: FriendshipStatus;
} & Sparse<{
  relation: 'self' | 'friend' | 'stranger';
  nickname: string;
  username: string;
  remark: string;
  location: string;
  bio: string;
  avatarUrl: string;
  coverUrl: string;
  stats: LedgerStats;
  cards: Sparse<{ feed: boolean; trace: boolean; favorite: boolean }>;
  silentEmpty: boolean;
  heldAssets: ({ tokenAddress: Address } & Sparse<{
    name: string;
    imageUrl: string;
    merchantName: string;
  }>)[];
  blockedByMe: boolean;
  roomId: string;
}>;

/**
 * The answer type of reading, setting up, adding and removing alike, so after a change the caller
 * can replace its whole copy with the answer.
 */
export type RecoveryConfig = {
  enabled: boolean;
  threshold: number;
  contacts: {
    address: string;
    nickname: string;
    addedAt: Iso;
  }[];
};
