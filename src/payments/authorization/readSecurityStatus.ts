/*
 * Turns the server's answer about an account's proofs into the state of its PIN and a list of
 * usable keys. The answer must first have the right shape, then agree with itself; failing either
 * throws the same error. The distinction matters because a result of no PIN and no keys lets a
 * payment go out unproven.
 */
import type { BiometricCredential, PaymentSecurityStatus } from '@/services/api/types';

import { DirectPaymentSecurityError } from './DirectPaymentSecurityError';

type PaymentFactors = {
  pin: 'none' | 'ready' | 'locked';
  /** The keys that may pay, of all devices. */
  credentials: readonly BiometricCredential[];
};

const isFilledText = (value: unknown) => typeof value === 'string' && value !== '';

/**
 * A revoked key is still a well-formed one, to be filtered out later; an unknown status makes the
 * whole answer unusable.
 */
const isCredential = (value: Partial<BiometricCredential> | null) =>
  isFilledText(value?.id) &&
  isFilledText(value?.deviceId) &&
  ['ACTIVE', 'REVOKED'].includes(value?.status ?? '');

function isWhole(data: Partial<PaymentSecurityStatus> | null): data is PaymentSecurityStatus {
  return (
    typeof data?.pinConfigured === 'boolean' &&
    typeof data.strongAuthReady === 'boolean' &&
    (data.pinLockedUntil === null || typeof data.pinLockedUntil === 'string') &&
    Array.isArray(data.biometricCredentials) &&
    data.biometricCredentials.every(isCredential)
  );
}

/**
 * How an account can prove a payment. An account without proofs pays without any, so an answer that
 * leaves a doubt stops the payment.
 */
export function readSecurityStatus(data: PaymentSecurityStatus, now = Date.now()): PaymentFactors {
  const unavailable = new DirectPaymentSecurityError('SECURITY_STATUS_UNAVAILABLE');
  if (!isWhole(data)) throw unavailable;

  const { pinConfigured, pinLockedUntil, strongAuthReady } = data;
  // `Date.parse` gives NaN for text that is no date. NaN > now is false, so without the finite
  // check below such a lock would count as over.
  const lockedUntil = pinLockedUntil === null ? null : Date.parse(pinLockedUntil);
  const credentials = data.biometricCredentials.filter(({ status }) => status === 'ACTIVE');
  const hasFactor = pinConfigured || credentials.length > 0;
  const isLockCredible = lockedUntil === null || (pinConfigured && Number.isFinite(lockedUntil));
  // With no PIN and just a revoked key, `hasFactor` is false; if `strongAuthReady` is true, the
  // two contradict each other and the answer is refused.
  if (!isLockCredible || strongAuthReady !== hasFactor) throw unavailable;

  // A lock that ends exactly at `now` is over.
  const isLocked = lockedUntil !== null && lockedUntil > now;
  return { pin: isLocked ? 'locked' : pinConfigured ? 'ready' : 'none', credentials };
}
