import type { ChatMessage, MatrixClientBinding } from '@/services/matrix';
import { type CustomMessage, readMoneyMessage } from '@/services/matrix/readCustomMessage';
import type { FinancialSession } from '@/session/types';

import type { RoomVisit } from './createRoomTimeline';

/** A payment that this device has made, as far as its message in the room depends on it. */
type StoredTransfer = {
  idempotencyKey: string;
  operationId?: string | null;
  request: { roomId: string; recipientId: string; kind: 'TRANSFER' | 'GIFT' };
  amountCents: string;
  stage: string;
};

/** The engine that pays friends. It alone may tell a room of money that has moved. */
export type DirectTransferIntents = {
  list(session: FinancialSession): Promise<readonly StoredTransfer[]>;
  /** Has the server verify the payment, then sends its message unless the room has it already. */
  retryMessage(
    session: FinancialSession,
    idempotencyKey: string,
    binding: MatrixClientBinding,
  ): Promise<unknown>;
};

type Dependencies = {
  /** Null for an account without a proven wallet. */
  getFinancialSession: () => Promise<FinancialSession | null>;
  resendFailedEvent: (typeof import('@/services/matrix'))['resendFailedEvent'];
  directTransferIntents?: DirectTransferIntents;
};

type Resend = {
  visit: RoomVisit;
  peerUserId: string | undefined;
  /** Whether the same person still looks at the room. */
  isCurrent: () => boolean;
  isWanted: () => Promise<boolean>;
};

export function createResending(dependencies: Dependencies) {
  const { getFinancialSession, resendFailedEvent, directTransferIntents } = dependencies;

  async function resendMoney(
    { content, msgtype }: CustomMessage,
    { visit, peerUserId, isCurrent, isWanted }: Resend,
  ) {
    const session = await getFinancialSession();
    if (!session || !(await isWanted())) return;
    const transfers = (await directTransferIntents?.list(session)) ?? [];
    if (!(await isWanted())) return;

    const kind = msgtype === 'com.pexor.card_gift' ? 'GIFT' : 'TRANSFER';
    const [transfer, ...others] = transfers.filter(
      ({ operationId, request, amountCents, stage }) =>
        Boolean(operationId) &&
        operationId === content.operation_id &&
        request.roomId === visit.room.roomId &&
        request.recipientId === peerUserId &&
        request.kind === kind &&
        amountCents === content.amount_cents &&
        stage !== 'PREPARED',
    );
    if (!transfer || others.length > 0) return;
    const { client } = visit;
    await directTransferIntents?.retryMessage(session, transfer.idempotencyKey, {
      client,
      isCurrent,
    });
  }

  /** Sends a failed message again. Money goes through its engine, or not at all. */
  return async function resendMessage(message: ChatMessage, resend: Resend): Promise<void> {
    const { visit, isWanted } = resend;
    const { custom } = message;
    const money = custom && readMoneyMessage(custom);
    if (money?.kind === 'ambiguous') return;
    if (money && 'operation_id' in custom.content) return resendMoney(custom, resend);
    await resendFailedEvent(visit.client, visit.room, message.eventId, isWanted);
  };
}
