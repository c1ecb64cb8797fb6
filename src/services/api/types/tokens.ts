/*
 * Shapes for tokens and the balances held in them. AssetToken describes the token itself;
 * EffectiveAsset and TokenBalance put a balance around it, while ConsumerAssetDetail and
 * ConsumerCard spread token fields and balance over one flat object. Source tells which wallet a
 * holding belongs to, and Actions what may be done with it.
 */
import type { TokenType } from '@tavrin/shared-domain';
import type { Address, Display, Iso, UUID } from './values';

export type ContentImage = {
  id: string;
  url: string;
  wideUrl?: string;
  squareUrl?: string;
  sortOrder: number;
};

export type AssetToken = {
  contractAddress: Address;
  name: string;
  symbol: string;
  tokenType: TokenType;
  description: string;
  showDescription?: boolean;
  imageUrl: string;
  contentImages: ContentImage[];
  decimals: number;
  /**
   * Text, because a JavaScript number loses exact digits above 2^53 - 1.
   */
  totalSupply: string;
  transferable: boolean;
  expiryTime?: number;
  /**
   * Given beside expiryTime, which may be missing, so a token can be shown as expired without
   * asking the device's clock.
   */
  isExpired: boolean;
  unlockTime?: number;
  usagePrice?: Display;
  faceValue?: Display;
  interestEnabled: boolean;
  annualRateBps?: number;
  createdAt: Iso;
};

export type Source = {
  /**
   * 'MERCHANT' equals neither of the two merchant types of AuthContext, so match a source to a
   * context by contextId, not by type.
   */
  type: 'PERSONAL' | 'MERCHANT';
  contextId: string;
  walletLabel?: string;
  merchantName?: string;
  merchantId?: UUID;
};

/**
 * Not interchangeable with the capabilities of AuthContext, which have canViewInventory in place
 * of canTransfer.
 */
export type Actions = {
  canRedeem: boolean;
  canTransfer: boolean;
  canDistribute: boolean;
};

export type EffectiveAsset = {
  merchant: {
    id: string;
    name: string;
    businessType: string;
    logoUrl: string;
    walletAddress: Address;
  };
  token: AssetToken;
  balance: Display;
  lastSyncedAt?: Iso;
  lastActivityAt: Iso;
  source: Source;
  allowedActions: Actions;
  cumulativeInterest?: Display;
};

/**
 * The looser relative of EffectiveAsset: source, allowedActions and lastActivityAt are required
 * there and optional here, so a TokenBalance cannot be passed where an EffectiveAsset is expected.
 */
export type TokenBalance = {
  token: AssetToken;
  balance: Display;
  /** Only on the records of merchants: how many users hold the Token. */
  holderCount?: number;
  cumulativeInterest?: Display;
  lastSyncedAt?: Iso;
  lastActivityAt?: Iso;
  source?: Source;
  allowedActions?: Actions;
};

/**
 * Has no decimals, totalSupply or createdAt, so it does not fit where an AssetToken is wanted,
 * even though many fields match.
 */
export type ConsumerAssetDetail = {
  contractAddress: Address;
  name: string;
  symbol: string;
  tokenType: TokenType;
  description: string;
  showDescription?: boolean;
  balance: Display;
  usagePrice?: Display;
  faceValue?: Display;
  annualRateBps?: number;
  interestEnabled: boolean;
  expiryTime?: number;
  isExpired: boolean;
  unlockTime?: number;
  transferable: boolean;
  allowedActions: Actions;
  imageUrl: string;
  contentImages: ContentImage[];
  merchant: {
    id: string;
    name: string;
    logoUrl: string;
  };
  source: Source;
};

export type ConsumerCard = {
  contractAddress: Address;
  name: string;
  symbol: string;
  tokenType: TokenType;
  description: string;
  imageUrl: string;
  totalSupply: string;
  isExpired: boolean;
  expiryTime?: number;
  lastSyncedAt: Iso;
  balance: Display;
  merchant: {
    id: string;
    name: string;
    logoUrl: string;
    walletAddress: Address;
  };
};

export type DiscoverToken = {
  contractAddress: Address;
  name: string;
  symbol: string;
  tokenType: TokenType;
  imageUrl: string;
  merchantName: string;
};

export type InventoryToken = {
  id: string;
  contractAddress: Address;
  name: string;
  symbol: string;
  tokenType: TokenType;
  /**
   * Named walletBalance here, while the other holdings call it balance.
   */
  walletBalance: Display;
  isExpired: boolean;
  merchant: {
    id: string;
    name: string;
  };
  description: string;
  showDescription?: boolean;
  /**
   * The lockDays of a chosen period is what discountPurchase sends along with the amount.
   */
  discountPeriods: {
    lockDays: number;
    discountPercent: number;
  }[];
};
