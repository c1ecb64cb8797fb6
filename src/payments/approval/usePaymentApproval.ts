/*
 * Ties the approval store to a React screen: the store is started and stopped with the mount, and
 * its snapshots rerender the caller, who gets them together with the payer's presses.
 */
import { useEffect, useState, useSyncExternalStore } from 'react';

import { t } from '@/i18n';
import { useReloads } from '@/loading/useReloads';
import * as paymentSecurity from '@/services/api/paymentSecurity';
import * as paymentSessions from '@/services/api/paymentSessions';
import { createRuns } from '@/session';

import { deviceKey } from '../public/deviceKey';
import { createPaymentApproval } from './createPaymentApproval';

/** One payment request for one screen; another request needs another screen. */
export function usePaymentApproval(sessionId: string) {
  // State keeps the first service, so a later `sessionId` would not reach it.
  const [service] = useState(() =>
    createPaymentApproval(sessionId, {
      runs: createRuns(),
      deviceKey,
      server: { ...paymentSecurity, ...paymentSessions },
      getPromptText: () => t('biometric.paymentPrompt'),
    }),
  );
  // `start` returns its own stop function, which becomes the effect's cleanup.
  useEffect(() => service.start(), [service]);

  const approval = useSyncExternalStore(service.subscribe, service.getSnapshot);
  useReloads(service.reload, {}, approval);
  const { refresh, approve, confirm, submitPin, reject, stopAsking } = service;
  return { approval, refresh, approve, confirm, submitPin, reject, stopAsking };
}
