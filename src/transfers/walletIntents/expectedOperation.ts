import { isUuid } from '@tavrin/shared-domain';

import type { WalletOperation } from '@/services/api/orders';
import type { WalletOperationVerification } from '@/services/api/types';

import { copyOf } from '../intents/copyOf';
import type { WalletTransferIntentRecord } from './walletIntentFormat';

/** The operation that a payment should have become at the server. */
export const expectedOperation = ({
  idempotencyKey,
  draft,
  order,
  operationId,
}: WalletTransferIntentRecord): WalletOperation =>
  copyOf({
    kind: draft.kind,
    idempotencyKey,
    tokenAddress: draft.tokenAddress,
    amountCents: draft.amountCents,
    sourceAddress: draft.sourceAddress,
    targetAddress: order?.targetAddress ?? draft.targetAddress,
    orderId: order?.id,
    operationId,
  });

type Found = Extract<WalletOperationVerification, { verified: true }>;

/** Whether the server has found this very payment, and not another one. */
function isExpected(
  found: WalletOperationVerification | undefined,
  expected: WalletOperation,
): found is Found {
  const isSame = (address: unknown, other: string) =>
    typeof address === 'string' && address.toLowerCase() === other.toLowerCase();
  return (
    found?.verified === true &&
    isUuid(found.operationId) &&
    typeof found.status === 'string' &&
    (expected.operationId === undefined || found.operationId === expected.operationId) &&
    isSame(found.tokenAddress, expected.tokenAddress) &&
    found.amountCents === expected.amountCents &&
    isSame(found.sourceAddress, expected.sourceAddress) &&
    isSame(found.targetAddress, expected.targetAddress) &&
    found.orderId === expected.orderId
  );
}

/** A payment with what the server says became of it; as it was when that says nothing about it. */
export function withOutcome(
  record: WalletTransferIntentRecord,
  found: WalletOperationVerification | undefined,
): WalletTransferIntentRecord {
  if (!isExpected(found, expectedOperation(record))) return record;
  const { operationId, status } = found;
  const accepted = record.stage === 'ACCEPTED' ? record : acceptedAs(record, operationId);
  const isSettled = ['SUCCEEDED', 'FAILED', 'CANCELLED'].includes(status);
  if (!isSettled) return accepted;
  const terminalStatus = status === 'SUCCEEDED' ? 'SUCCEEDED' : 'FAILED';
  return { ...accepted, stage: 'TERMINAL', terminalStatus };
}

/** Taken on by the server, which nobody has been shown so far. */
export const acceptedAs = (
  { attempts: _, ...record }: WalletTransferIntentRecord,
  operationId: string,
): WalletTransferIntentRecord => ({ ...record, stage: 'ACCEPTED', operationId, isUnseen: true });
