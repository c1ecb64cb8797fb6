/*
 * Checks which answers about an account's payment factors are read and which are refused. The
 * samples describe an account with a PIN and one with nothing, and the tables vary them by a field
 * or more. The first table expects a reading, the second the refusal that stops a payment.
 */
import type { PaymentSecurityStatus } from '@/services/api/types';

import { readSecurityStatus } from './readSecurityStatus';

/**
 * A fixed present, passed to each reading, so that locks ending one second before or after it give
 * the same result on any day.
 */
const now = Date.parse('2026-05-01T12:00:00Z');
const phone = { id: 'c1', deviceId: 'd1', deviceLabel: '', platform: 'android', status: 'ACTIVE' };
const lostPhone = { ...phone, id: 'c2', status: 'REVOKED' };
const withPin = {
  pinConfigured: true,
  pinLockedUntil: null,
  strongAuthReady: true,
  biometricCredentials: [],
};
const withNothing = { ...withPin, pinConfigured: false, strongAuthReady: false };

/**
 * The cast lets malformed answers, even null, past the compiler to the checks at run time.
 */
const read = (data: unknown) => readSecurityStatus(data as PaymentSecurityStatus, now);

// `toMatchObject` compares just the named fields, so the two lock rows say nothing about
// credentials. Arrays must still match in length, which proves that the revoked phone is dropped.
test.each([
  [withNothing, { pin: 'none', credentials: [] }],
  [withPin, { pin: 'ready', credentials: [] }],
  [{ ...withPin, pinLockedUntil: '2026-05-01T11:59:59Z' }, { pin: 'ready' }],
  [{ ...withPin, pinLockedUntil: '2026-05-01T12:00:01Z' }, { pin: 'locked' }],
  [
    { ...withNothing, strongAuthReady: true, biometricCredentials: [lostPhone, phone] },
    { pin: 'none', credentials: [phone] },
  ],
])('%j can be relied on', (data, factors) => expect(read(data)).toMatchObject(factors));

test.each([
  ['no data', null],
  ['no word about a lock', { ...withPin, pinLockedUntil: undefined }],
  ['a lock until some day', { ...withPin, pinLockedUntil: 'tomorrow' }],
  ['a lock without a PIN', { ...withNothing, pinLockedUntil: '2026-05-01T11:00:00Z' }],
  ['a factor that is none', { ...withNothing, strongAuthReady: true }],
  [
    'only a revoked key',
    { ...withNothing, strongAuthReady: true, biometricCredentials: [lostPhone] },
  ],
  ['factors that it denies', { ...withPin, strongAuthReady: false }],
  ['a nameless device', { ...withPin, biometricCredentials: [{ ...phone, deviceId: '' }] }],
  ['an unknown state', { ...withPin, biometricCredentials: [{ ...phone, status: 'PAUSED' }] }],
])('an answer with %s stops the payment', (_name, data) =>
  expect(() => read(data)).toThrow('SECURITY_STATUS_UNAVAILABLE'),
);
