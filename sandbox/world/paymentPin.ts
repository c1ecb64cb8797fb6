/*
 * Compares a PIN with the account's own, keeping the failure count and the lock's end on the
 * account.
 */
import { refuse } from '../http/refuse';
import type { World } from './createWorld';
import type { Account } from './records';

const ATTEMPTS_ALLOWED = 5;
const LOCK_MS = 15 * 60_000;

/** Refuses a wrong PIN; several in a row lock the PIN for a while. */
export function checkPin(world: World, account: Account, pin: unknown) {
  const { clock } = world;
  if (!account.pin) refuse(403, 'PAYMENT_AUTH_NOT_CONFIGURED');
  // Comes before the comparison, so even the right PIN is refused during a lock.
  if (account.pinLockedUntil && !clock.isPast(account.pinLockedUntil)) {
    refuse(403, 'PAYMENT_PIN_LOCKED');
  }
  if (account.pin === pin) {
    account.pinFailures = 0;
    delete account.pinLockedUntil;
    return;
  }
  account.pinFailures += 1;
  // Relies on refuse throwing: failures 1 to 4 stop here, the fifth goes on to lock.
  if (account.pinFailures < ATTEMPTS_ALLOWED) refuse(403, 'PAYMENT_PIN_INVALID');
  account.pinFailures = 0;
  account.pinLockedUntil = clock.isoIn(LOCK_MS);
  refuse(403, 'PAYMENT_PIN_LOCKED');
}
