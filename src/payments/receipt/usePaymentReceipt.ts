import { useEffect } from 'react';

import { useTextParameters } from '@/platform/useTextParameters';
import { useAsyncOperation } from '@/services/api/useAsyncOperation';

import { useOperationOutcome } from '../public/useOperationOutcome';

export type ReceiptState = 'pending' | 'unconfirmed' | 'failed' | 'complete';

/** The payment that the route names, followed to its end. Without an operation it has ended already. */
export function usePaymentReceipt() {
  const { operationId, operationStatus, txHash, ...payment } =
    useTextParameters<'/payment-receipt'>();
  const firstStatus = operationStatus || 'QUEUED';
  const { operation, track } = useAsyncOperation();
  useEffect(() => {
    if (operationId) track({ operationId, status: firstStatus });
  }, [operationId, firstStatus, track]);

  // Until it is followed, the first frame knows only what the route says.
  const followed = operation?.id === operationId ? operation : null;
  const known = followed ?? (operationId ? { status: firstStatus } : null);
  const { stillWorking, isAmbiguous, isFailed } = useOperationOutcome(known);
  const ending = isAmbiguous ? 'unconfirmed' : isFailed ? 'failed' : 'complete';
  const state: ReceiptState = stillWorking ? 'pending' : ending;
  return {
    ...payment,
    state,
    errorMessage: followed?.errorMessage,
    txHash: followed?.txHash || txHash,
  };
}
