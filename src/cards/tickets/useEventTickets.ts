/*
 * Connects the ticket service to a page on the screen. The service is created once per mounted
 * page and does its work while the page has focus; its snapshot feeds the rendering. Coming back
 * to the foreground, a reload or the end of a payment operation all lead to the same `renew`.
 */
import { useFocusEffect } from 'expo-router';
import { useCallback, useState, useSyncExternalStore } from 'react';

import { usePolling } from '@/loading/usePolling';
import { useReloads } from '@/loading/useReloads';
import { useDirectPaymentAuthorization } from '@/payments/public/useDirectPaymentAuthorization';
import { foreground } from '@/platform/foreground';
import { random } from '@/platform/random';
import { answered } from '@/services/api/answered';
import type { DoubtSince } from '@/services/api/moneyAnswer';
import { payTicketOrder } from '@/services/api/orders';
import * as tickets from '@/services/api/tickets';
import { getAsyncOperation } from '@/services/api/transactions';
import { isOperationOver } from '@/services/api/useAsyncOperation';
import { createFinancialRuns } from '@/session';

import { createEventTickets } from './createEventTickets';
import { orderStatus } from './ticketRules';

/** Goes on evenly whatever the device's date is set to. */
export const readClock = () => performance.now();

/**
 * Both maps live outside the hook, so that a payment in doubt and the key of a reservation outlast
 * the page. Kept in the component, they would be lost when it is left, and a repeated request
 * could pass for a new one. They last as long as the app's process.
 */
const doubts = new Map<string, DoubtSince>();
const requestKeys = new Map<string, string>();

export type TicketPageProps = {
  ticketId?: string;
  invitedSessionId?: string;
};

/** The tickets of one page. */
export function useEventTickets(opened: TicketPageProps) {
  const authorization = useDirectPaymentAuthorization();
  const { authorize, onPinCancel } = authorization;
  // Made in the initial state, so the service keeps the `opened` and `authorize` of the first
  // render; later values don't reach it.
  const [service] = useState(() =>
    createEventTickets(opened, {
      questions: createFinancialRuns(),
      changes: createFinancialRuns(),
      server: { ...tickets, payTicketOrder },
      authorize,
      readClock,
      newKey: random.uuid,
      doubts,
      requestKeys,
    }),
  );
  useFocusEffect(
    useCallback(() => {
      // Runs at each focus, and its cleanup at each blur. The callback is memoized, since a new
      // one on every render would leave and show the page again each time.
      const leave = service.show();
      const stopListening = foreground.subscribe((isShown) => isShown && void service.renew());
      return () => {
        stopListening();
        leave();
        onPinCancel();
      };
    }, [service, onPinCancel]),
  );
  const shown = useSyncExternalStore(service.subscribe, service.getSnapshot);
  useReloads(service.renew, {}, { phase: 'shown', error: shown.readError });

  // Such an order is `HELD` with a payment operation, so its id is there to ask about. Only the
  // first one is followed; once it is over, `renew` fetches the list, and the next one can take
  // its turn.
  const paid = shown.list?.orders.find((order) => orderStatus(order) === 'order_PROCESSING');
  const operationId = paid?.paymentOperationId;
  usePolling(() => (operationId ? answered(getAsyncOperation(operationId)) : null), [operationId], {
    isOver: isOperationOver,
    onEnd: () => void service.renew(),
  });
  // The snapshot comes after the service, so its fields would win over methods of the same name.
  return { ...service, ...shown, canAsk: !shown.isBusy, authorization };
}

export type TicketPage = ReturnType<typeof useEventTickets>;
