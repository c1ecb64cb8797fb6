import { usePolling } from '@/loading/usePolling';
import { answered } from '@/services/api/answered';
import { getPaymentSession } from '@/services/api/paymentSessions';
import type { PaymentSession } from '@/services/api/types';

import { readSessionStatus } from './readSessionStatus';

type Options = {
  /** Nothing is followed without one. */
  sessionId: string | null | undefined;
  /** The merchant's wallet that collects; the payer needs none. */
  contextId?: string;
  /** As the server gives it. */
  pollIntervalMs?: number | null;
  enabled?: boolean;
  /** Told once for each session. */
  onTerminal?: (session: PaymentSession) => void;
};

/** Follows one payment between a payer and a merchant until it ends. */
export function usePaymentSessionStatus({
  sessionId,
  contextId,
  pollIntervalMs,
  enabled = true,
  onTerminal,
}: Options) {
  const { answer, error, refresh } = usePolling(
    () => (enabled && sessionId ? answered(getPaymentSession(sessionId, { contextId })) : null),
    [sessionId, contextId, enabled],
    {
      isOver: ({ status }) => readSessionStatus(status).isTerminal,
      everyMs: pollIntervalMs,
      onEnd: onTerminal,
    },
  );
  const session = answer ?? null;
  const status = session?.status ?? null;
  const pollError = error instanceof Error ? error.message : null;
  return { session, status, ...readSessionStatus(status), pollError, refresh };
}
