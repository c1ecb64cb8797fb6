/*
 * Binds one discard service to the life of a page. The service is created on the first render,
 * started by an effect and read through its snapshot, so the page renders again when the service
 * announces a change. Payment authorization stays outside the service and is handed in with each
 * confirmation.
 */
import { useFocusEffect } from 'expo-router';
import { useCallback, useEffect, useState, useSyncExternalStore } from 'react';

import { useReloads } from '@/loading/useReloads';
import { useVisit } from '@/loading/useVisit';
import { useDirectPaymentAuthorization } from '@/payments/public/useDirectPaymentAuthorization';
import { plainStore } from '@/platform/plainStore';
import { random } from '@/platform/random';
import * as server from '@/services/api/discard';
import { createFinancialRuns } from '@/session';

import { createDiscard } from './createDiscard';

const UNANSWERED_EVERY_MS = 10_000;

/** The way back of one Token for one page; another Token needs another page. */
export function useDiscard(tokenAddress: string) {
  // The initializer runs once per mount, so a later tokenAddress would not reach this service.
  const [service] = useState(() =>
    createDiscard(tokenAddress, {
      questions: createFinancialRuns(),
      payments: createFinancialRuns(),
      // Not the storage of one environment: that one is erased when a staging server changes.
      storage: plainStore,
      server,
      newKey: random.uuid,
    }),
  );
  useEffect(() => service.start(), [service]);
  const discard = useSyncExternalStore(service.subscribe, service.getSnapshot);
  // A hindrance without hasFailed gets no ten-second interval.
  const isUnanswered = discard.phase === 'hindered' && discard.hasFailed;
  useReloads(service.lookAgain, isUnanswered ? { everyMs: UNANSWERED_EVERY_MS } : {});

  const authorization = useDirectPaymentAuthorization();
  const { authorize, onPinCancel } = authorization;
  const beginVisit = useVisit();
  // Nothing happens on focus; onPinCancel is the cleanup and runs when the page loses focus or
  // unmounts.
  useFocusEffect(useCallback(() => onPinCancel, [onPinCancel]));

  const { reload, review, startNew } = service;
  // Each press begins its own visit, whose isActive goes with the payment.
  const confirm = () => service.confirm({ authorize, isActive: beginVisit() });
  return { discard, authorization, reload, review, confirm, startNew };
}
