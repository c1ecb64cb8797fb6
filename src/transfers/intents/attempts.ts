import { type DoubtSince, doubtAfter } from '@/services/api/moneyAnswer';

/**
 * What became of the requests to pay, stored with a payment as long as the server hasn't taken one on.
 * REFUSED: nothing has moved, and nothing will. A time: since then one may have arrived that nobody has
 * a clear answer to. Missing in what earlier versions have stored.
 */
export type Attempts = 'UNSENT' | 'REFUSED' | number;

/** What a failed request leaves behind. `earlier` is the doubt from before it was sent. */
export const attemptsAfter = (error: unknown, sentAt: number, earlier: DoubtSince): Attempts =>
  doubtAfter(error, sentAt, earlier) ?? 'REFUSED';
