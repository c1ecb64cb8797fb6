import { getApiErrorCode, getApiErrorStatus, isOutcomeUnknown } from './apiError';

/** No request is on its way for longer, whatever became of its answer. */
export const REQUEST_LIFETIME_MS = 5 * 60_000;

/**
 * What failed answers say about money, over all requests that carried the same key or order:
 * - refused: each of them got a no. Nothing moved, and all can be tried anew.
 * - unknown: one got no answer, or none that is understood. The same key or order is used again until
 *   somebody has heard what became of it, however clearly a repetition is refused.
 */
export type MoneyFailure = 'refused' | 'unknown';

/**
 * When the last request was sent that nobody has a clear answer to; undefined when there is none. It is
 * stored with the payment before a request leaves, as the app may be stopped before the answer.
 */
export type DoubtSince = number | undefined;

/** The doubt that remains after a request failed. `earlier` is the one from before it was sent. */
export const doubtAfter = (error: unknown, sentAt: number, earlier: DoubtSince): DoubtSince =>
  isOutcomeUnknown(error) ? sentAt : earlier;

export const failureOf = (doubt: DoubtSince): MoneyFailure =>
  doubt === undefined ? 'refused' : 'unknown';

/**
 * Where the server can't be asked about a key, it looks the key up before it judges a payment. So once
 * no earlier request can still be on its way, a no to the payment itself is a no to all of them.
 */
export function endsDoubt(error: unknown, earlier: DoubtSince, now = Date.now()): boolean {
  if (isOutcomeUnknown(error) || earlier === undefined) return false;
  const judgesPayment =
    [400, 404, 422].includes(getApiErrorStatus(error) ?? 0) ||
    /^GIFT_/.test(getApiErrorCode(error) ?? '');
  return judgesPayment && now - earlier > REQUEST_LIFETIME_MS;
}
