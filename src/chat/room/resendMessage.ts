import type { ChatMessage, MatrixClientBinding } from '@/services/matrix';
import { type CustomMessage, readMoneyMessage } from '@/services/matrix/readCustomMessage';
import type { AccountOwner, AuthStore, FinancialSession } from '@/session/types';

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
  session: Pick<
    AuthStore,
    | 'getAccountOwner'
    | 'isCurrentAccountOwner'
    | 'prepareFinancialSession'
    | 'isCurrentFinancialSession'
  >;
  resendFailedEvent: (typeof import('@/services/matrix'))['resendFailedEvent'];
  directTransferIntents?: DirectTransferIntents;
};

type Resend = { visit: RoomVisit; peerUserId: string | undefined; isCurrent: () => boolean };

export function createResending(dependencies: Dependencies) {
  const { session, resendFailedEvent, directTransferIntents } = dependencies;

  async function resendMoney(
    { content, msgtype }: CustomMessage,
    owner: AccountOwner,
    { visit, peerUserId, isCurrent }: Resend,
  ) {
    const financial = await session.prepareFinancialSession();
    if (!isCurrent() || !financial || financial.token !== owner.token) return;
    if (!(await session.isCurrentFinancialSession(financial)) || !isCurrent()) return;
    const transfers = (await directTransferIntents?.list(financial)) ?? [];
    if (!isCurrent() || !(await session.isCurrentAccountOwner(owner))) return;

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
    await directTransferIntents?.retryMessage(financial, transfer.idempotencyKey, {
      client,
      isCurrent,
    });
  }

  /** Sends a failed message again. Money goes through its engine, or not at all. */
  return async function resendMessage(message: ChatMessage, resend: Resend): Promise<void> {
    const { visit, isCurrent } = resend;
    const owner = await session.getAccountOwner();
    if (!owner) return;
    const owns = async () =>
      isCurrent() && (await session.isCurrentAccountOwner(owner)) && isCurrent();
    if (!(await owns())) return;

    const { custom } = message;
    const money = custom && readMoneyMessage(custom);
    if (money?.kind === 'ambiguous') return;
    if (money && 'operation_id' in custom.content) return resendMoney(custom, owner, resend);
    await resendFailedEvent(visit.client, visit.room, message.eventId, owns);
  };
}
