/*
 * Shapes for merchants as a consumer meets them: their profile and opening hours, feed and
 * recommendations, campaigns and airdrops, and the items waiting to be claimed. Feed entries and
 * recommendations name a kind and hold the matching body in an optional field. An airdrop points
 * to its inbox item by id and repeats that item's claim state. Amounts come in two notations,
 * Display ("12.50") and Cents ("1250"), so look at the field's type before calculating or showing.
 */
import type { CampaignType, TokenType } from '@tavrin/shared-domain';
import type { AssetToken, ContentImage, TokenBalance } from './tokens';
import type { Address, Cents, Display, Iso, UUID } from './values';

export type ConsumerMerchant = {
  id: string;
  name: string;
  logoUrl: string;
  coverUrl: string;
  businessType: string;
  /**
   * Three forms: one flat list, lists keyed by day, or null. Test for null and then with
   * Array.isArray, because typeof gives 'object' for all three.
   */
  businessHours:
    | OpeningHour[]
    | {
        [day: string]: OpeningHour[];
      }
    | null;
  timeZone: string;
  address: string;
  website: string;
  contactPhone: string;
  messageEntryVisible: boolean;
  walletAddress: Address;
  street: string;
  city: string;
  province: string;
  postalCode: string;
  tokenBalances: TokenBalance[];
};

export type OpeningHour = {
  day: string;
  open: string;
  close: string;
  /**
   * Open and close are required even on a closed day, so read this flag before showing them.
   */
  closed: boolean;
};

export type DiscoverMerchant = {
  id: string;
  name: string;
  logoUrl: string;
  address: string;
  businessType: string;
  tier: string;
  tokenBalances: TokenBalance[];
};

export type MerchantAirdrop = {
  id: string;
  merchantId: UUID;
  tokenAddress: Address;
  tokenName: string;
  title: string;
  myStatus: 'CLAIMABLE' | 'CLAIMED' | 'EXPIRED';
  /**
   * Kept apart from myStatus, which has no value for a claim under way.
   */
  claimPending: boolean;
  inboxItemId?: string;
  inboxClaimStatus?: DropboxItem['claimStatus'];
  claimedCount: number;
  remainingCount: number;
  amountPerRecipient: Display;
  /**
   * A number, while expiresAt below is ISO text; the two cannot be compared without converting
   * one.
   */
  tokenExpiryTime?: number;
  tokenImageUrl?: string;
  expiresAt?: Iso;
  createdAt: Iso;
};

/**
 * The compiler does not link kind to the optional bodies, so an entry of kind 'AIRDROP' still
 * needs a check that airdrop is there.
 */
export type MerchantFeedEntry = {
  kind: 'AIRDROP' | 'DISTRIBUTION' | 'TOKEN';
  createdAt: Iso;
  logicalTokenId: UUID;
  assetAddress: string;
  airdrop?: MerchantAirdrop;
  distribution?: {
    id: string;
    tokenAddress: Address;
    tokenName: string;
  };
  token?: AssetToken;
};

export type RecommendationItem = {
  kind: 'token' | 'airdrop';
  /**
   * Zero is a valid rank, so test for undefined; a truthiness test would treat rank 0 as no rank.
   */
  rank?: 0 | 1 | 2 | 3;
  tags: ('HOT' | 'NEW_MERCHANT')[];
  merchant?: {
    id: string;
    name: string;
    logoUrl: string;
    address: string;
  };
  token?: {
    contractAddress: Address;
    name: string;
    tokenType: TokenType;
    description: string;
    imageUrl: string;
    contentImages: ContentImage[];
    expiryTime?: number;
    participantCount: number;
  };
  airdrop?: {
    id: string;
    tokenAddress: Address;
    tokenName: string;
    tokenType: TokenType;
    description: string;
    imageUrl: string;
    contentImages: ContentImage[];
    expiryTime?: number;
    claimedCount: number;
  };
};

export type Campaign = {
  id: string;
  name: string;
  type: CampaignType;
  status: 'DRAFT' | 'ACTIVE' | 'PAUSED' | 'ENDED';
  description: string;
  merchant: {
    name: string;
  };
  startTime: Iso;
  endTime: Iso;
  amountPerUser?: Display;
  token: {
    name: string;
    symbol: string;
  };
  tokenAddress?: Address;
};

export type CampaignParticipation = {
  id: string;
  campaignId: UUID;
  claimed: boolean;
  claimedAt: Iso | null;
  createdAt: Iso;
  campaign: Campaign;
};

export type DropboxItem = {
  id: string;
  type: string;
  /** Plain words, or the JSON text of a `key` of ours with its `params`. */
  body?: string;
  /**
   * PROCESSING covers a claim that was accepted but has not arrived yet. The same values filter
   * the list in getDropboxItems, and MerchantAirdrop borrows them for inboxClaimStatus.
   */
  claimStatus: 'UNCLAIMED' | 'PROCESSING' | 'CLAIMED' | 'EXPIRED' | 'FAILED';
  errorMessage?: string;
  claimedAt?: Iso;
  /**
   * Text, so convert before adding: "1250" + "50" gives "125050", not 1300.
   */
  amount?: Cents;
  tokenSymbol: string;
  tokenAddress?: Address;
  /** The Token's own end, in Unix seconds. */
  tokenExpiryTime?: number;
  /** Until when it can be claimed. */
  expiresAt?: Iso;
  createdAt: Iso;
  merchantId?: UUID;
  merchantName?: string;
  merchantLocation?: string;
  merchantLogoUrl?: string;
};

export type PublicClaimCampaign = {
  id: string;
  title: string;
  artworkUrl?: string;
  merchantName: string;
  merchantLogoUrl?: string;
  amountPerClaim: Cents;
  tokenName: string;
  tokenSymbol: string;
  requiredMembership?: 'MEMBER' | 'VIP';
  remaining: number;
  startsAt: Iso;
  expiresAt: Iso;
  status: 'ACTIVE' | 'PAUSED' | 'ENDED';
};

export type PublicClaimProgress = {
  reservationId: string;
  phase:
    | 'RESERVED'
    | 'CREATING'
    | 'READY'
    | 'TRANSFERRING'
    | 'CONFIRMED'
    | 'FAILED'
    | 'RECONCILIATION_REQUIRED';
  /**
   * Says directly whether the claim has come to its end, so a caller that waits need not keep its
   * own list of final phases.
   */
  terminal: boolean;
};
