import type { ApiEnvelope, TransferVerification } from '@/services/api/types';

import type { DirectTransferIntentRecord } from './directIntentFormat';
import { type DirectTransferDraft, trimmedText } from './normalizeDirectTransferDraft';

/** A payment that the server has taken on. */
export type KnownIntent = DirectTransferIntentRecord & { operationId: string };

export const isKnown = (record: DirectTransferIntentRecord): record is KnownIntent =>
  Boolean(record.operationId);

/** What the server is asked about a payment. */
export const expectedTransfer = ({ operationId, amountCents, request }: KnownIntent) => ({
  operationId,
  expectedAmountCents: amountCents,
  peerUserId: request.recipientId,
  expectedRoomId: request.roomId,
});

/** All that the chat shows of a payment beside Token, amount and kind. */
type Decoration = Exclude<
  keyof DirectTransferDraft,
  'recipientId' | 'roomId' | 'tokenAddress' | 'amount' | 'kind'
>;
const DECORATIONS = Object.keys({
  note: true,
  blessingMessage: true,
  recipientDisplayName: true,
  cardTheme: true,
} satisfies Record<Decoration, true>) as Decoration[];

/** Whether the server knows the payment exactly as it is stored here. Its status is another matter. */
export function isVerified(
  { request, amountCents }: KnownIntent,
  { code, data }: ApiEnvelope<TransferVerification | null>,
): boolean {
  return (
    code === 0 &&
    data?.verified === true &&
    data.amountCents === amountCents &&
    data.tokenAddress?.toLowerCase() === request.tokenAddress &&
    data.presentation?.kind === request.kind &&
    DECORATIONS.every((name) => trimmedText(data.presentation[name]) === request[name])
  );
}
