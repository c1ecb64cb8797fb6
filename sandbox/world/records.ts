import type { CampaignType, TokenType, TransactionType } from '@tavrin/shared-domain';

import type {
  AsyncOperation,
  BiometricCredential,
  BusinessAction,
  CardTheme,
  ChatGiftRecord,
  ChatSettings,
  ConsumerMerchant,
  ContentImage,
  DropboxItem,
  LedgerPost,
  LedgerSettings,
  LedgerTimelineEntry,
  LedgerTrace,
  MembershipCard,
  MembershipEntry,
  PaymentAuthorizationRequest,
  PaymentSession,
  PublicClaimProgress,
  RecoveryConfig,
  TicketOrder,
} from '@/services/api/types';

// What the world remembers. Amounts are whole cents, addresses lower case, times ISO texts. Where a
// record is sent, a function of `views/` writes it in the form that the app reads.

export type Account = {
  id: string;
  handle: string;
  email?: string;
  password?: string;
  nickname: string;
  avatarUrl: string;
  coverUrl: string;
  bio: string;
  location: string;
  locale: string;
  regionCountryCode: string;
  regionProvince: string;
  regionCity: string;
  receiveAirdrops: boolean;
  wallet: string;
  ledgerSettings: LedgerSettings;
  /** Locked tabs of the profile answer an empty list instead of a refusal. */
  silentEmpty: boolean;
  chatSettings: ChatSettings;
  pin?: string;
  pinFailures: number;
  pinLockedUntil?: string;
  /** When the person last proved who they are without naming a payment. */
  verifiedAt?: string;
  recovery: RecoveryConfig;
  dropboxReadThrough?: string;
  /** What the device counted last; the chat server's own count until it did. */
  chatUnread?: number;
  closed: boolean;
};

export type Credential = BiometricCredential & {
  accountId: string;
  publicKeyJwk: { kty: string; crv: string; x: string; y: string };
};

export type Challenge = {
  id: string;
  accountId: string;
  /** The credential, enrolment key or payment session that it was made for. */
  purpose: string;
  payload: string;
  request?: PaymentAuthorizationRequest;
  expiresAt: string;
  usedAt?: string;
};

export type Authorization = {
  id: string;
  accountId: string;
  request: PaymentAuthorizationRequest;
  expiresAt: string;
  usedAt?: string;
};

export type SocialIdentity = {
  /** The subject at the provider. */
  id: string;
  name: string;
  email?: string;
  accountId?: string;
};

export type SocialFlow = {
  /** The state that goes with it through the browser. */
  id: string;
  provider: string;
  challenge: string;
  identityId?: string;
  ticket?: string;
  expiresAt: string;
};

/** One signed-in device; the id is its access token. */
export type Session = {
  id: string;
  refreshToken: string;
  accountId: string;
  alive: boolean;
  /** The access token has run out; the refresh token still brings a new one. */
  expired?: true;
};

/** Wrong passwords in a row for one address; the id is the address. */
export type SignInFailures = { id: string; count: number; firstAt: string };

export type MailCode = {
  id: string;
  email: string;
  purpose: 'REGISTER' | 'RESET' | 'CHANGE_EMAIL_OLD' | 'CHANGE_EMAIL_NEW';
  code: string;
  createdAt: string;
  expiresAt: string;
  usedAt?: string;
};

/** The id is the token that the app holds until the new address is confirmed. */
export type EmailChange = { id: string; accountId: string; oldEmail: string; newEmail: string };

type Approval = {
  id: string;
  scanSecret: string;
  status: 'WAITING' | 'SCANNED' | 'APPROVED' | 'REJECTED';
  scannedBy?: string;
  ipHint: string;
  expiresAt: string;
};

export type WebLogin = Approval & { origin: string; deviceName: string; contextId?: string };

export type AccountAction = Approval & {
  contextId: string;
  action:
    | 'SET_PASSWORD'
    | 'UNBIND_WALLET'
    | 'TRANSFER_WALLET_BINDING'
    | 'CHANGE_EMAIL'
    | 'CHANGE_PHONE'
    | 'CHANGE_PASSWORD';
  merchantName: string;
  summary: {
    originalAccount?: string;
    replacementAccount?: string;
    replacementWallet?: string;
    accountEmail?: string;
    newEmail?: string;
    newPhone?: string;
  };
  newPassword?: string;
};

export type Merchant = Omit<ConsumerMerchant, 'walletAddress' | 'tokenBalances'> & {
  tier: string;
  countryCode: string;
  wallet: string;
  active: boolean;
};

export type SubWallet = { id: string; merchantId: string; label: string; wallet: string };

export type Staff = {
  id: string;
  accountId: string;
  merchantId: string;
  role: 'MASTER' | 'STAFF';
  subWalletId?: string;
  capabilities: { canRedeem: boolean; canDistribute: boolean; canViewInventory: boolean };
};

export type Token = {
  /** The contract address. */
  id: string;
  recordId: string;
  logicalTokenId: string;
  merchantId: string;
  name: string;
  symbol: string;
  type: TokenType;
  description: string;
  showDescription?: boolean;
  imageUrl: string;
  contentImages: ContentImage[];
  totalSupplyCents: number;
  transferable: boolean;
  redeemable: boolean;
  /** Unix seconds, like `unlockTime`. */
  expiryTime?: number;
  /** Its holders have been told. */
  expiryAnnounced?: true;
  unlockTime?: number;
  usagePriceCents?: number;
  faceValueCents?: number;
  interestEnabled: boolean;
  annualRateBps?: number;
  discountPeriods: { lockDays: number; discountPercent: number }[];
  createdAt: string;
};

export type Holding = {
  id: string;
  wallet: string;
  tokenAddress: string;
  cents: number;
  locked: { cents: number; until: string }[];
  interestCents: number;
  lastSyncedAt: string;
  lastActivityAt: string;
};

export type Operation = {
  id: string;
  type: string;
  status: AsyncOperation['status'];
  entityType: string;
  entityId: string;
  errorMessage?: string;
  txHash?: string;
  tokenAddress: string;
  cents: number;
  /** Missing when the amount is newly issued. */
  fromWallet?: string;
  toWallet: string;
  idempotencyKey?: string;
  actorId?: string;
  createdAt: string;
  /** What else follows when the value has arrived, or has come back. */
  onSucceeded?: () => void;
  onFailed?: () => void;
};

/** One row for each side of an operation. */
export type Transaction = {
  id: string;
  operationId: string;
  wallet: string;
  txHash: string;
  type: TransactionType;
  direction: 'in' | 'out';
  status: 'pending' | 'confirmed' | 'failed';
  businessAction: BusinessAction;
  tokenAddress: string;
  cents: number;
  balanceAfterCents?: number;
  fromWallet: string;
  toWallet: string;
  failureMessage?: string;
  /** What the owner of a personal wallet was told about it. */
  noticeId?: string;
  createdAt: string;
};

export type Order = {
  id: string;
  userId: string;
  merchantId: string;
  requestFingerprint: string;
  idempotencyKey: string;
  /** The app sent the key itself; a payment of such an order needs an authorization of its own. */
  hasOwnKey: boolean;
  tokenAddress: string;
  cents: number;
  sourceWallet: string;
  targetWallet: string;
  paymentChannel: 'QR' | 'ORDER';
  status: 'CREATED' | 'PAYING' | 'PAID' | 'FAILED';
  operationId?: string;
  createdAt: string;
};

export type Notice = {
  id: string;
  accountId: string;
  kind:
    | 'ACTIVITY'
    | 'TOKEN_EXPIRED'
    | 'EVENT_TICKET_CANCELLED'
    | 'EVENT_TICKET_INVITED'
    | 'FRIEND_REQUEST'
    | 'LIKE'
    | 'COMMENT';
  createdAt: string;
  readAt?: string;
  transactionId?: string;
  tokenAddress?: string;
  /** For notices that name something other than a Token, such as a ticket. */
  title?: string;
  merchantId?: string;
  actorId?: string;
  targetKind?: 'EVENT_TICKET' | 'TICKET_SESSION' | 'PROFILE' | 'FAVORITE' | 'POST';
  targetId?: string;
};

/** What one member of a merchant's staff reads about the wallet they act for. */
export type StaffNotice = {
  id: string;
  staffId: string;
  transactionId: string;
  createdAt: string;
  readAt?: string;
};

/** An uploaded file. */
export type Media = { id: string; type: string; bytes: Buffer };

export type PushDevice = {
  /** The push service's token for the device. */
  id: string;
  accountId: string;
  locale: string;
  appBundle: string;
};

export type PaymentSessionRecord = {
  id: string;
  scanSecret: string;
  status: PaymentSession['status'];
  payerId: string;
  tokenAddress: string;
  cents?: number;
  contextId?: string;
  merchantId?: string;
  receiverWallet?: string;
  operationId?: string;
  createdAt: string;
  expiresAt: string;
};

type Presentation = {
  note?: string;
  blessingMessage?: string;
  recipientDisplayName?: string;
  cardTheme?: CardTheme;
};

/** Value sent in a chat; the id is its operation's. */
export type DirectTransfer = Presentation & {
  id: string;
  senderId: string;
  recipientId: string;
  roomId: string;
  kind: 'TRANSFER' | 'GIFT';
};

/** Value in a chat that the other side has to claim. */
export type Gift = Presentation & {
  id: string;
  kind: 'GIFT' | 'TRANSFER';
  status: ChatGiftRecord['status'];
  failureReason?: string;
  senderId: string;
  recipientId: string;
  roomId: string;
  tokenAddress: string;
  cents: number;
  operationId?: string;
  createdAt: string;
  expiresAt: string;
};

export type Friendship = {
  id: string;
  requesterId: string;
  addresseeId: string;
  status: 'PENDING' | 'ACCEPTED' | 'REJECTED' | 'REMOVED';
  message?: string;
  source: string;
  roomId?: string;
  createdAt: string;
};

export type Remark = { id: string; accountId: string; targetId: string; remark: string };

export type Block = {
  id: string;
  accountId: string;
  blockedId: string;
  blockedType: 'user' | 'merchant';
  createdAt: string;
};

export type Report = { id: string; accountId: string; createdAt: string; content: unknown };

export type GroupMember = {
  key: string;
  id: string;
  kind: 'USER' | 'MERCHANT';
  role: 'OWNER' | 'ADMIN' | 'MEMBER';
  membership: 'JOINED' | 'INVITED';
  expiresAt?: string;
};

export type Group = {
  id: string;
  name: string;
  kind: 'PERSONAL' | 'MERCHANT';
  announcement?: string;
  status: 'ACTIVE' | 'DISSOLVED' | 'CREATING';
  syncing: boolean;
  roomId?: string;
  members: GroupMember[];
  /** Accounts that muted it. */
  muted: string[];
  createdAt: string;
};

/** What a request that may come twice was answered; the id names its sender and its key. */
export type AnsweredRequest = { id: string; answer: unknown };

export type MerchantRoom = { id: string; accountId: string; merchantId: string };

/** Here nothing is missing; the app has to do with less. */
type Whole<T> = { [Field in keyof T]-?: NonNullable<T[Field]> };

export type Post = Whole<
  Pick<LedgerPost, 'id' | 'userId' | 'createdAt' | 'text' | 'images' | 'visibility' | 'version'>
> & {
  video?: Whole<NonNullable<LedgerPost['video']>> & { id: string; url: string };
  link?: { url: string; title: string; description: string; imageUrl: string };
  entity?: { kind: 'MERCHANT' | 'TOKEN' | 'PROFILE'; id: string };
};

export type Trace = Whole<
  Pick<
    LedgerTrace,
    'id' | 'userId' | 'createdAt' | 'type' | 'note' | 'visibility' | 'version' | 'title'
  >
> & {
  tokenAddress: string;
  cents: number | null;
  otherWallet?: string;
  airdropId?: string;
  distributionGroup?: LedgerTimelineEntry['distributionGroup'];
};

export type Favorite = {
  id: string;
  accountId: string;
  targetType: 'POST' | 'MERCHANT' | 'TOKEN' | 'PROFILE';
  targetId: string;
  createdAt: string;
};

/** On a post or on a saved favourite. */
export type Comment = {
  id: string;
  subjectId: string;
  userId: string;
  text: string;
  createdAt: string;
};
export type Like = { id: string; subjectId: string; userId: string };

export type Airdrop = {
  id: string;
  merchantId: string;
  tokenAddress: string;
  title: string;
  cents: number;
  quota: number;
  claimedBy: string[];
  /** Claims of people who are no accounts of this world. */
  claimedByOthers: number;
  expiresAt?: string;
  createdAt: string;
};

export type DropboxRow = {
  id: string;
  accountId: string;
  airdropId?: string;
  type: string;
  body?: string;
  claimStatus: DropboxItem['claimStatus'];
  errorMessage?: string;
  claimedAt?: string;
  tokenAddress: string;
  cents: number;
  expiresAt?: string;
  createdAt: string;
};

export type CampaignRecord = {
  id: string;
  merchantId: string;
  tokenAddress: string;
  name: string;
  type: CampaignType;
  status: 'DRAFT' | 'ACTIVE' | 'PAUSED' | 'ENDED';
  description: string;
  startTime: string;
  endTime: string;
  cents: number;
};

export type Participation = {
  id: string;
  campaignId: string;
  accountId: string;
  createdAt: string;
  operationId?: string;
  claimedAt?: string;
};

export type PublicClaim = {
  id: string;
  merchantId: string;
  tokenAddress: string;
  title: string;
  artworkUrl?: string;
  cents: number;
  remaining: number;
  requiredMembership?: 'MEMBER' | 'VIP';
  status: 'ACTIVE' | 'PAUSED' | 'ENDED';
  startsAt: string;
  expiresAt: string;
  /** The gift that a merchant's own link opens. */
  welcome: boolean;
};

export type Reservation = {
  id: string;
  claimId: string;
  accountId: string;
  phase: PublicClaimProgress['phase'];
};

export type Discard = {
  id: string;
  accountId: string;
  idempotencyKey: string;
  operationId: string;
  tokenAddress: string;
  cents: number;
  collectorWallet: string;
  confirmedAt?: string;
  remainingCents?: number;
};

export type TicketSessionRow = {
  /** Also the code that is scanned. */
  id: string;
  merchantId: string;
  eventName?: string;
  title: string;
  venue: string;
  startsAt: string;
  endsAt: string;
  timeZone: string;
  opensAt: string;
  closesAt?: string;
  instructions?: string;
  personLimit: number;
  capacity: number;
  /** Only these accounts may see it. */
  invited?: string[];
  cancelledAt?: string;
  tiers: {
    id: string;
    name: string;
    requiredMembership?: 'MEMBER' | 'VIP';
    priceCents?: number;
    paymentToken?: string;
  }[];
};

export type Ticket = {
  id: string;
  accountId: string;
  sessionId: string;
  tierId: string;
  code: string;
  codeExpiresAt?: string;
  state: 'AVAILABLE' | 'REDEEMED' | 'EXPIRED' | 'CANCELLED';
  refundStatus?: 'REFUND_REQUIRED' | 'REFUNDED';
  redeemedAt?: string;
  cancelledAt?: string;
  requestKey?: string;
  createdAt: string;
};

export type TicketOrderRow = {
  id: string;
  accountId: string;
  sessionId: string;
  tierId: string;
  orderId: string;
  requestKey: string;
  status: TicketOrder['status'];
  heldUntil: string;
  createdAt: string;
};

export type Membership = Pick<
  MembershipCard,
  'id' | 'state' | 'level' | 'validUntil' | 'revokedAt' | 'progress' | 'credential'
> & { accountId: string; merchantId: string; history: MembershipEntry[] };

/** How the world behaves as a whole; tests change it. */
export type Settings = {
  id: 'settings';
  /** How long the chain takes; null leaves operations open until somebody settles them. */
  settleMs: number | null;
  settleTo: AsyncOperation['status'];
  strongAuthFromCents: number;
  /** A merchant's request is paid at once, without asking the payer. */
  directCollect: boolean;
  groupsEnabled: boolean;
  discardAvailable: boolean;
  clockOffsetMs: number;
};
