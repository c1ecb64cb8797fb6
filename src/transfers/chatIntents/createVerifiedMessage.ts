/*
 * Builds the function that puts a payment into its chat room. It has the server verify the stored
 * payment, compares the answer with the record, and sends a bubble only if they agree. Server and
 * session are looked at before and after the verification. It stores nothing: the caller learns
 * from a rejection that the message can't be taken as sent.
 */
import type * as chatMoney from '@/services/api/chatMoney';
import type { MatrixClientBinding, sendDirectTransferBubble } from '@/services/matrix';
import type { FinancialSession } from '@/session/types';

import type { DirectTransferIntentDependencies } from './types';
import { expectedTransfer, isVerified, type KnownIntent } from './verifiedTransfer';

type Dependencies = Pick<
  DirectTransferIntentDependencies,
  'presentSession' | 'isCurrentEnvironment'
> & {
  verifyChatTransfer: typeof chatMoney.verifyChatTransfer;
  sendDirectTransferBubble: typeof sendDirectTransferBubble;
};

/** Tells the chat room of a payment, after the server has confirmed what the message will say. */
export function createVerifiedMessage({
  presentSession,
  isCurrentEnvironment,
  verifyChatTransfer,
  sendDirectTransferBubble: send,
}: Dependencies) {
  return async function sendVerifiedDirectTransferMessage(
    record: KnownIntent,
    session: FinancialSession,
    binding?: MatrixClientBinding,
  ): Promise<void> {
    const { backend, operationId, amountCents, request } = record;
    const { environment } = session;
    // A record without a server gets an error of its own; the comparison below would report a
    // changed server instead.
    if (!backend) throw new Error('INTENT_ENVIRONMENT_UNKNOWN');

    function assertWanted() {
      const isSameServer = isCurrentEnvironment(environment) && backend === environment.baseUrl;
      if (!isSameServer) throw new Error('DIRECT_TRANSFER_ENVIRONMENT_CHANGED');
      if (binding?.isCurrent() === false) throw new Error('DIRECT_TRANSFER_SESSION_CHANGED');
    }
    async function assertCurrent() {
      assertWanted();
      const present = await presentSession(session);
      if (!present) throw new Error('DIRECT_TRANSFER_SESSION_CHANGED');
      // The server may have been switched while the session was read.
      assertWanted();
      return present;
    }

    const answer = await verifyChatTransfer(expectedTransfer(record), await assertCurrent());
    // The verification may have outlasted the session, so the bubble goes out with the one read
    // afterwards.
    const sender = await assertCurrent();
    if (!isVerified(record, answer)) throw new Error('DIRECT_TRANSFER_VERIFY_FAILED');
    await send(
      sender,
      request.roomId,
      {
        operation_id: operationId,
        amount_cents: amountCents,
        token_symbol: answer.data.tokenSymbol?.trim() ?? '',
      },
      // Sent again under the same name, it stays one message.
      { isGift: request.kind === 'GIFT', txnId: `direct-transfer:${operationId}`, binding },
    );
  };
}
