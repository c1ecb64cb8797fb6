/*
 * Shapes for event tickets and memberships. A TicketSession offers tiers, a TicketOrder holds and
 * pays for a place, and an EventTicket is what gets redeemed. Tiers can require a membership
 * level, and MembershipCard shows the level a person has, the progress towards the threshold and
 * the history of changes.
 */
import type { Address, Cents, Iso, UUID } from './values';

export type TicketSession = {
  id: UUID;
  event?: {
    name: string;
  };
  title: string;
  merchant: {
    name: string;
  };
  venue: string;
  startsAt: Iso;
  endsAt: Iso;
  /**
   * The times around it are in UTC, so format them in this zone; the device's own zone could show
   * a wrong hour to someone who is travelling.
   */
  timeZone: string;
  opensAt: Iso;
  closesAt?: Iso;
  instructions?: string;
  /** One when it is missing. */
  personLimit?: number;
  personalAvailability?: {
    issued: number;
    remaining: number;
  };
  cancelledAt?: Iso;
  /** Only when it is missing does the device decide by its own clock. */
  claimOpen?: boolean | null;
  tiers: {
    id: string;
    name: string;
    requiredMembership?: 'MEMBER' | 'VIP';
    /**
     * Missing is not the same as false: only false says that the person is not eligible.
     */
    memberEligible?: boolean;
    priceCents?: Cents;
    paymentSymbol?: string;
    paymentEnabled?: boolean;
  }[];
};

export type EventTicket = {
  id: UUID;
  code?: string;
  /** How long the code stays valid, from the moment of the answer. */
  remainingMs?: number | null;
  state: 'AVAILABLE' | 'REDEEMED' | 'EXPIRED' | 'CANCELLED';
  /**
   * Stands beside state rather than in it, so a cancelled ticket can also tell how far its refund
   * is.
   */
  refundStatus?: 'REFUND_REQUIRED' | 'REFUNDED';
  redeemedAt?: Iso;
  cancelledAt?: Iso;
  session: {
    id: string;
    event?: { name: string };
    title: string;
    venue: string;
    startsAt: Iso;
    endsAt: Iso;
    timeZone: string;
    instructions?: string;
  };
  tier: {
    name: string;
  };
};

export type TicketOrder = {
  id: string;
  title: string;
  merchantName: string;
  status: 'HELD' | 'PROCESSING' | 'ISSUED' | 'RELEASED' | 'REFUND_REQUIRED' | 'REFUNDED';
  paymentOperationId?: string;
  amountCents: Cents;
  sessionId?: string;
  /**
   * Payable and releasable come ready from the server, so a screen need not work them out from
   * status.
   */
  payable: boolean;
  releasable: boolean;
  tavrinOrderId: UUID;
  tavrinOrder: {
    orderNo?: string;
    token: {
      symbol: string;
    };
    tokenAddress: Address;
    targetWalletAddress: Address;
  };
};

export type MembershipCard = {
  id: string;
  merchant: {
    name: string;
  };
  state: 'ACTIVE' | 'SUSPENDED' | 'EXPIRED' | 'REVOKED';
  level: 'MEMBER' | 'VIP';
  validUntil: Iso;
  revokedAt?: Iso;
  progress?: {
    /**
     * Both sums are text, so convert them before comparing: as strings, "900" is greater than
     * "1250".
     */
    netCents: Cents;
    thresholdCents: Cents;
    ruleVersion: number;
  };
  credential?: {
    status: 'PENDING' | 'CONFIRMED' | 'REVOKED';
    chainId?: number;
    contract?: string;
    tokenId?: string;
    txHash?: string;
  };
  ticketSessions?: {
    id: string;
    title: string;
    startsAt: Iso;
    timeZone: string;
  }[];
  offers?: {
    id: string;
    title: string;
  }[];
  history?: MembershipEntry[];
  historyNext?: string;
};

export type MembershipEntry = {
  id: string;
  createdAt: Iso;
  action: MembershipAction;
  lifecycleAction?: MembershipAction;
  fromLevel?: string;
  toLevel?: string;
  rule?: {
    version: number;
  };
  netCents?: Cents;
};

export type MembershipAction =
  | 'ACTIVATE'
  | 'RENEW'
  | 'SET_LEVEL'
  | 'SUSPEND'
  | 'RESUME'
  | 'REVOKE'
  | 'REOPEN'
  | 'SET_AUTOMATIC'
  | 'AUTO_LEVEL';
