/*
 * Polls every 15 seconds for payment requests waiting for the payer, and refreshes at once on a
 * push or a return to the foreground.
 */
import { useEffect } from 'react';

import { usePolling } from '@/loading/usePolling';
import { foreground } from '@/platform/foreground';
import { accepted } from '@/services/api/accepted';
import { getPendingPaymentSessions } from '@/services/api/paymentSessions';
import { onPaymentRequestPush } from '@/services/push';

const EVERY_MS = 15_000;

async function loadRequests() {
  const requests = await accepted(getPendingPaymentSessions());
  // Throwing turns any other answer into a failed poll, so `requests` stays an array that callers
  // can iterate over.
  if (!Array.isArray(requests)) throw new TypeError('The answer is no list.');
  return requests;
}

/** The merchants' requests that wait for the signed-in payer; after a failure the last ones known. */
export function usePendingPaymentRequests({ enabled = true } = {}) {
  const { answer: requests = [], refresh } = usePolling(
    () => (enabled ? loadRequests() : null),
    [enabled],
    { everyMs: EVERY_MS },
  );
  useEffect(() => {
    // Both triggers share `ask`; the effect's cleanup calls each returned unsubscribe function.
    const ask = () => void refresh();
    const subscriptions = [
      onPaymentRequestPush(ask),
      foreground.subscribe((isForeground) => isForeground && ask()),
    ];
    return () => subscriptions.forEach((unsubscribe) => unsubscribe());
  }, [refresh]);
  return { requests, refresh };
}
