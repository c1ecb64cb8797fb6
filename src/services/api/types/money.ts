/*
 * Shapes for everything that moves value: background operations, wallet transactions, orders,
 * payment sessions and the discarding of cards. A request that starts chain work is answered with
 * Accepted, whose operationId is then looked up until the AsyncOperation reaches an end. When that
 * answer is lost, WalletOperationVerification tells what became of the payment. Authorization
 * types describe the step before paying, and session types a payment between a payer and a
 * receiver.
 */
import type { TokenType, TransactionType } from '@tavrin/shared-domain';
import type { ContentImage } from './tokens';
import type { Address, Cents, Display, Iso, UUID } from './values';

export type AsyncOperation = {
  id: UUID;
  type: string;
  /**
   * useAsyncOperation goes on polling for QUEUED and PROCESSING and treats the other four as ends.
   * A status added here must also enter its table if it is final, or the polling would not stop on
   * it.
   */
  status:
    'QUEUED' | 'PROCESSING' | 'SUCCEEDED' | 'FAILED' | 'CANCELLED' | 'RECONCILIATION_REQUIRED';
  entityId: string;
  entityType: string;
  errorMessage?: string;
  txHash?: string;
};

/**
 * Means that the work was taken on, not that it is done. The id is called operationId here and id
 * in AsyncOperation; useAsyncOperation maps one to the other.
 */
export type Accepted = {
  operationId: UUID;
  status: string;
  entityId: string;
  entityType: string;
  txHash?: string;
};

export type WalletTransaction = {
  id: string;
  txHash: string;
  type: TransactionType;
  /**
   * Lower case here but 'IN' and 'OUT' in the notices, so the two do not compare equal.
   */
  direction: 'in' | 'out';
  status: 'pending' | 'confirmed' | 'failed';
  businessAction: BusinessAction;
  amount: Display;
  balanceAfter?: Display;
  createdAt: Iso;
  fromAddress: Address;
  fromNickname: string;
  fromAvatarUrl: string;
  toAddress: Address;
  toNickname: string;
  toAvatarUrl: string;
  failureMessage?: string;
  token: {
    name: string;
    symbol: string;
    tokenType: TokenType;
    contractAddress: Address;
  };
  notice?: {
    id: string;
    readAt: Iso | null;
  };
};

export type BusinessAction =
  | 'ISSUANCE'
  | 'RECHARGE'
  | 'DISTRIBUTION'
  | 'TRANSFER'
  | 'REDEMPTION'
  | 'REFUND'
  | 'INTEREST_ACCRUAL';

export type ConsumerOrder = {
  id: UUID;
  userId: UUID;
  merchantId: UUID;
  requestFingerprint: string;
  idempotencyKey: string;
  tokenAddress: Address;
  /**
   * In hundredths, although createConsumerOrder sends a Display: an order sent with "12.50" reads
   * "1250" here.
   */
  amount: Cents;
  targetWalletAddress: Address;
  paymentChannel: 'QR' | 'ORDER';
};

/**
 * Check verified first: the compiler gives access to the other fields only once it is true.
 */
export type WalletOperationVerification =
  | {
      verified: false;
    }
  | {
      verified: true;
      operationId: UUID;
      status: string;
      tokenAddress: Address;
      amountCents: Cents;
      sourceAddress: Address;
      targetAddress: Address;
      orderId?: string;
    };

export type PaymentAuthorizationRequest = {
  kind: 'CHAT_TRANSFER' | 'TRANSFER' | 'ORDER_PAYMENT';
  key: string;
  tokenAddress: Address;
  target: string;
  amount: string;
};

export type PaymentSecurityStatus = {
  pinConfigured: boolean;
  /**
   * Null when there is no lock to wait for.
   */
  pinLockedUntil: Iso | null;
  strongAuthReady: boolean;
  biometricCredentials: BiometricCredential[];
};

export type BiometricCredential = {
  id: string;
  deviceId: string;
  deviceLabel: string;
  platform: 'android' | 'ios';
  status: 'ACTIVE' | 'REVOKED';
};

export type BiometricChallenge = {
  challengeId: string;
  payloadBase64Url: string;
};

export type PaymentSession = {
  sessionId: string;
  status:
    | 'CREATED'
    | 'REQUESTED'
    | 'AUTHORIZED'
    | 'PROCESSING'
    | 'SUCCEEDED'
    | 'REJECTED'
    | 'EXPIRED'
    | 'FAILED';
  token: {
    name: string;
    type: TokenType;
  };
  amount?: Display;
  merchant?: {
    id: string;
    name: string;
  };
  receiver?: {
    walletLabel: string;
  };
  remainingBalancePreview?: Display;
  riskLevel?: 'STRONG_AUTH' | 'NORMAL';
  /**
   * The waiting time between two looks at the session comes with the answer, in milliseconds.
   */
  pollingIntervalMs: number;
  operationId?: UUID;
};

export type PaymentSessionPreview = {
  merchant: {
    id: string;
    name: string;
  };
  token: {
    name: string;
    type: TokenType;
    usagePrice?: Display;
    faceValue?: Display;
  };
  availableBalance: Display;
  payer: {
    walletAddress: Address;
    displayName: string;
  };
  receiver: {
    walletAddress: Address;
    contextId: string;
    accountType: 'MERCHANT_MASTER' | 'MERCHANT_STAFF';
    walletLabel?: string;
  };
};

/**
 * Carries the amount in both notations, one to show and one to calculate with: "12.50" beside
 * "1250".
 */
export type DiscardQuote = {
  card: {
    name: string;
    issuerName: string;
    symbol: string;
    imageUrl: string;
    contentImages: ContentImage[];
  };
  amount: Display;
  amountCents: Cents;
  network: 'Q7X';
  /**
   * Like network above, a literal type: a quote for another chain does not fit until this type is
   * widened.
   */
  chainId: 1142;
  collectorAddress: Address;
  sourceWalletAddress: Address;
  tokenAddress: Address;
};

export type DiscardIntent = {
  id: string;
  operationId: UUID;
  status: string;
  /**
   * Null together with confirmedAt is possible while an intent is open; DiscardHistoryItem
   * requires both.
   */
  txHash: string | null;
  confirmedAt: Iso | null;
  amount: Display;
  tokenAddress: Address;
  collectorAddress: Address;
};

export type DiscardHistoryItem = {
  id: string;
  card: {
    name: string;
    symbol: string;
    imageUrl: string;
    contentImages: ContentImage[];
  };
  amount: Display;
  confirmedAt: Iso;
  network: string;
  remainingBalance: Display;
  collectorAddress: Address;
  txHash: string;
};
