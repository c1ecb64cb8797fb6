import type { ServerEnvironmentSnapshot } from '@/environment';
import type { WalletOperation } from '@/services/api/orders';
import type {
  Accepted,
  ConsumerOrder,
  PaymentAuthorizationRequest,
  WalletOperationVerification,
} from '@/services/api/types';
import type { FinancialSession } from '@/session/types';

import type { IntentStorage } from '../intents/openIntentBook';
import type { WalletTransferDraft } from './normalizeWalletTransferDraft';
import type { WalletTransferIntentRecord } from './walletIntentFormat';
import type { WalletTransferScope } from './walletTransferScope';

export type KeyedDraft = WalletTransferDraft & { idempotencyKey: string };
export type PaymentAnswer = Pick<Accepted, 'operationId' | 'status'>;

export type WalletTransferIntentDependencies = {
  storage: IntentStorage;
  /** The session as it is now, its token renewed or not; null once another account is signed in. */
  presentSession(session: FinancialSession): Promise<FinancialSession | null>;
  isCurrentEnvironment(environment: ServerEnvironmentSnapshot): boolean;
  randomKey(): string;
  createOrder(draft: KeyedDraft, scope: WalletTransferScope): Promise<ConsumerOrder>;
  submitTransfer(
    draft: KeyedDraft,
    scope: WalletTransferScope,
    authorization?: string,
  ): Promise<PaymentAnswer>;
  payOrder(
    orderId: string,
    scope: WalletTransferScope,
    authorization?: string,
  ): Promise<PaymentAnswer>;
  verify(
    operation: WalletOperation,
    scope: WalletTransferScope,
  ): Promise<WalletOperationVerification>;
};

/**
 * What the engine asks of the screen that pays. It waits for the answers with the account's payments
 * locked: a screen that goes away must answer false, or nothing can be paid any more.
 */
export type WalletTransferOptions = {
  tokenName?: string;
  /** False once the screen has given up; nothing is sent after that. */
  isActive?(): boolean;
  /** Gives what `useDirectPaymentAuthorization` gives. */
  authorize(
    scope: WalletTransferScope,
    request: PaymentAuthorizationRequest,
  ): Promise<string | boolean>;
  /** Whether to pay although the outcome of these is still open. Without it: no. */
  acknowledgeUnresolved?(records: WalletTransferIntentRecord[]): Promise<boolean>;
  /** Whether the order may go to a wallet that the server has chosen. Without it: no. */
  reconfirmReceiver?(record: WalletTransferIntentRecord): Promise<boolean>;
};
