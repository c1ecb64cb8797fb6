/*
 * Turns the untyped payload of a tapped notification into one typed target, or undefined when it
 * leads nowhere. The type is checked before the link: a payment request first, then a cancelled
 * ticket, and deepLink counts when neither applies.
 */
import { isUuid } from '@tavrin/shared-domain';

/** What a push message carries; the server fills in what the message needs. */
export type PushData = { type?: unknown; entityId?: unknown; deepLink?: unknown };

type NotificationTarget =
  | { kind: 'payment-request'; sessionId: string }
  | { kind: 'dropbox-item'; focusItemId: string }
  | { kind: 'route'; route: string };

export function resolvePaymentRequestIntent(data: PushData | null | undefined) {
  const { type, entityId } = data ?? {};
  return type === 'PAYMENT_REQUEST' && typeof entityId === 'string'
    ? { sessionId: entityId }
    : null;
}

function readQuery(query: string) {
  const values = new Map<string, string>();
  for (const piece of query.split('&')) {
    const [name = '', value = ''] = piece.split('=');
    if (name !== '') values.set(decodeURIComponent(name), decodeURIComponent(value));
  }
  return values;
}

/** Where a tapped notification leads, if anywhere. */
export function routeFromNotification(
  data: PushData | null | undefined,
): NotificationTarget | undefined {
  if (!data) return undefined;
  const payment = resolvePaymentRequestIntent(data);
  if (payment) return { kind: 'payment-request', ...payment };

  const { type, entityId, deepLink } = data;
  if (type === 'EVENT_TICKET_CANCELLED') {
    // The id goes into the route unescaped, so anything but a UUID ends here, without falling back
    // to deepLink.
    if (!isUuid(entityId)) return undefined;
    return { kind: 'route', route: `/event-tickets?ticketId=${entityId}` };
  }

  if (typeof deepLink !== 'string') return undefined;
  const [path = '', query = ''] = deepLink.split('?');
  // decodeURIComponent throws on a malformed escape in any name or value, so reading the whole
  // query stands inside the try. "/dropbox?focusItemId=a%20b" gives the item "a b".
  try {
    const focusItemId = readQuery(query).get('focusItemId');
    if (path === '/dropbox' && focusItemId) return { kind: 'dropbox-item', focusItemId };
  } catch {
    return undefined; // a broken percent escape: the link was mangled on its way
  }
  return { kind: 'route', route: path };
}
