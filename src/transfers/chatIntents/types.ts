import type { ServerEnvironmentSnapshot } from '@/environment';
import type * as chatMoney from '@/services/api/chatMoney';
import type { PaymentAuthorizationRequest } from '@/services/api/types';
import type { MatrixClientBinding } from '@/services/matrix';
import type { FinancialSession } from '@/session/types';

import type { IntentStorage } from '../intents/openIntentBook';
import type { DirectTransferIntentRecord } from './directIntentFormat';
import type { KnownIntent } from './verifiedTransfer';

export type DirectTransferIntentDependencies = {
  storage: IntentStorage;
  /** The session as it is now, its token renewed or not; null once another account is signed in. */
  presentSession(session: FinancialSession): Promise<FinancialSession | null>;
  isCurrentEnvironment(environment: ServerEnvironmentSnapshot): boolean;
  randomKey(): string;
  submit: typeof chatMoney.sendDirectChatTransfer;
  verify: typeof chatMoney.verifyChatTransfer;
  sendMessage(
    record: KnownIntent,
    session: FinancialSession,
    binding?: MatrixClientBinding,
  ): Promise<void>;
};

/**
 * What the engine asks of the screen that pays. It waits for the answers with the account's payments
 * locked: a screen that goes away must answer false, or nothing can be paid any more.
 */
export type DirectTransferConfirmOptions = {
  /** Gives what `useDirectPaymentAuthorization` gives, for the session as it is now. */
  authorize(
    request: PaymentAuthorizationRequest,
    session: FinancialSession,
  ): Promise<string | boolean>;
  /** Whether to pay although the outcome of these is still open. Without it: no. */
  acknowledgeUnresolved?(records: DirectTransferIntentRecord[]): Promise<boolean>;
  /** What `takeTurn` gave when the person asked for this payment. Without it they ask now. */
  turn?: number;
};
