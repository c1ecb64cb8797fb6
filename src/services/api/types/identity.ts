/*
 * Describes who is signed in and in which roles that person can act. LoginResult brings the
 * tokens, the user and the contexts; the contextId of a context is the text by which later
 * requests name the wallet they act for. AddressOwner goes the other way, from a wallet address to
 * its owner.
 */
import type { Address, UUID } from './values';

export type AuthUser = {
  id: UUID;
  publicId: string;
  walletAddress: Address;
  email?: string;
  nickname?: string;
  avatarUrl?: string;
  hasPassword: boolean;
};

export type AuthContext = {
  contextId: string;
  type: 'PERSONAL' | 'MERCHANT_MASTER' | 'MERCHANT_STAFF';
  walletAddress: Address;
  label: string;
  merchantId?: UUID;
  staffId?: string;
  staffRole?: 'MASTER' | 'STAFF';
  subWalletId?: string;
  merchantName?: string;
  walletLabel?: string;
  avatarUrl?: string;
  capabilities?: {
    canRedeem: boolean;
    canDistribute: boolean;
    canViewInventory: boolean;
  };
};

export type LoginResult = {
  role: 'user';
  accessToken: string;
  refreshToken: string;
  user: AuthUser;
  contexts: AuthContext[];
  defaultContextId: 'personal';
  /**
   * Present as true or absent, never false.
   */
  selectedAccountMissing?: true;
};

export type ConsumerProfile = {
  id: string;
  nickname: string;
  avatarUrl: string;
  coverUrl: string;
  bio: string;
  location: string;
  email: string | null;
  locale: string;
  receiveAirdrops: boolean;
  regionCountryCode: string;
  regionProvince: string;
  regionCity: string;
};

/**
 * Not a tagged union: user, merchant and subWallet stay optional whatever type says, so check the
 * object itself before reading from it.
 */
export type AddressOwner = {
  type: 'USER' | 'MERCHANT' | 'SUB_WALLET';
  id: string;
  walletAddress: Address;
  label?: string;
  user?: {
    id: UUID;
    avatarUrl: string;
  };
  merchant?: {
    id: string;
    name: string;
    logoUrl: string;
  };
  subWallet?: {
    label: string;
    merchant: {
      id: string;
      name: string;
      logoUrl: string;
    };
    staff: {
      user: {
        avatarUrl: string;
      };
    }[];
  };
};
