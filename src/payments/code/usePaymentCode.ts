/*
 * Creates a payment session for a Token, follows its status and opens the approval page when the
 * payer is awaited. The created answer feeds the rest: its id and interval drive the status hook,
 * and its payload becomes the code.
 */
import { useCallback, useEffect, useState } from 'react';

import { useAction } from '@/loading/useAction';
import { openRoute } from '@/platform/navigation';
import { answered } from '@/services/api/answered';
import { createPaymentSession } from '@/services/api/paymentSessions';
import type { Address } from '@/services/api/types';
import { pushIntent } from '@/services/push';

import { usePaymentSessionStatus } from '../sessions/usePaymentSessionStatus';

type Created = Awaited<ReturnType<typeof createPaymentSession>>['data'];

/** A payment code for one Token, and what becomes of it. Each code lives as long as the server says. */
export function usePaymentCode(tokenAddress: Address) {
  const [created, setCreated] = useState<Created>();
  const { run, isBusy, error } = useAction();

  // Its identity changes with the address, which makes the effect below create a session for the
  // new Token.
  const create = useCallback(() => {
    void run(() => answered(createPaymentSession(tokenAddress)), setCreated);
  }, [run, tokenAddress]);
  useEffect(create, [create]);

  const sessionId = created?.sessionId;
  const followed = usePaymentSessionStatus({
    sessionId,
    pollIntervalMs: created?.pollingIntervalMs,
  });

  const { isWaitingForPayer } = followed;
  // The claim comes right before opening, so that this and a push message don't both open the page
  // for one session.
  useEffect(() => {
    if (!sessionId || !isWaitingForPayer) return;
    // A push message may have opened the request already.
    if (!pushIntent.claimPaymentRequestNavigation(sessionId)) return;
    openRoute('/payment-request', { sessionId });
  }, [sessionId, isWaitingForPayer]);

  return {
    ...followed,
    qrPayload: created?.qrPayload,
    hasFailedToCreate: !isBusy && error !== undefined,
    // Clearing first removes the old id and payload at once, so the old code isn't shown while the
    // new one is created.
    renew() {
      setCreated(undefined);
      create();
    },
  };
}
