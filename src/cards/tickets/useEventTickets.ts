import { useFocusEffect } from 'expo-router';
import { useCallback, useState, useSyncExternalStore } from 'react';

import { useDirectPaymentAuthorization } from '@/payments/public/useDirectPaymentAuthorization';
import { foreground } from '@/platform/foreground';
import { random } from '@/platform/random';
import * as server from '@/services/api/tickets';
import { createFinancialRuns } from '@/session';

import { createEventTickets } from './createEventTickets';

/** Goes on evenly whatever the device's date is set to. */
export const readClock = () => performance.now();

export type TicketPageProps = {
  ticketId?: string;
  invitedSessionId?: string;
  /** The session is changing, or broken: nothing can be asked. */
  isPaused: boolean;
};

/** The tickets of one page; another session of the account needs another page. */
export function useEventTickets({ isPaused, ...opened }: TicketPageProps) {
  const authorization = useDirectPaymentAuthorization();
  const { authorize, onPinCancel } = authorization;
  const [service] = useState(() =>
    createEventTickets(opened, {
      runs: createFinancialRuns(),
      server,
      authorize,
      readClock,
      newKey: random.uuid,
    }),
  );
  useFocusEffect(
    useCallback(() => {
      if (isPaused) return;
      const leave = service.show();
      const stopListening = foreground.subscribe((isShown) => isShown && service.wake());
      return () => {
        stopListening();
        leave();
        onPinCancel();
      };
    }, [isPaused, service, onPinCancel]),
  );
  const shown = useSyncExternalStore(service.subscribe, service.getSnapshot);
  return { ...service, ...shown, canAsk: !shown.isBusy && !isPaused, authorization };
}

export type TicketPage = ReturnType<typeof useEventTickets>;
