import type { PaymentSession } from '@/services/api/types';

type Status = PaymentSession['status'];

const UNDER_WAY: readonly unknown[] = ['AUTHORIZED', 'PROCESSING'] satisfies Status[];
const FAILURES: readonly unknown[] = ['REJECTED', 'EXPIRED', 'FAILED'] satisfies Status[];

/** What a status means; one that we don't know is an open session like any other. */
export function readSessionStatus(status: Status | null | undefined) {
  const isSucceeded = status === 'SUCCEEDED';
  const isTerminalFailure = FAILURES.includes(status);
  return {
    isWaitingForPayer: status === 'REQUESTED',
    isAuthorizing: UNDER_WAY.includes(status),
    isSucceeded,
    isTerminalFailure,
    isTerminal: isSucceeded || isTerminalFailure,
  };
}
