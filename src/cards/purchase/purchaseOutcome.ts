import { wordsOf } from '@/i18n/apiErrors';

import type { LockPeriodDiscount } from './discountRules';

/** A purchase as the person has confirmed it. */
export type Purchase = { amount: string; period: LockPeriodDiscount; price: string };

/** What came of the last press. */
export type PurchaseOutcome =
  | { kind: 'submitted' }
  | { kind: 'bought'; purchase: Purchase }
  | { kind: 'refused'; message?: string }
  /** The Token may have been bought all the same. */
  | { kind: 'unknown' };

/** Where the server gave no reason, the screen has its own words. */
export const refusalOf = (error: unknown): PurchaseOutcome => ({
  kind: 'refused',
  message: wordsOf(error),
});
