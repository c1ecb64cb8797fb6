/*
 * Runs provePayer against fakes, with a table of credentials, situations and expected results. The
 * faked PIN question answers false, so false in the table means that the PIN was asked. True means
 * that the key was enough or that there was nothing to prove with, and a text key tells why it
 * can't be done.
 */
import { apiError } from '@/services/api/apiError';

import { provePayer } from './provePayer';

const own = { id: 'own', deviceId: 'this phone', status: 'ACTIVE' };
const foreign = { ...own, id: 'foreign', deviceId: 'another phone' };

const prove = (
  biometricCredentials: object[],
  { pinConfigured = true, isRecognised = true, hasNetwork = true, code = 0 } = {},
) =>
  provePayer({
    getPaymentSecurityStatus: async () => ({
      code,
      message: '',
      data: { pinConfigured, biometricCredentials } as never,
    }),
    deviceKey: {
      // Matches by device alone and doesn't look at the status. A list with just the other phone's
      // key gives null, so the gate isn't tried at all in those cases.
      findDeviceBiometricCredential: async (credentials) =>
        credentials.find(({ deviceId }) => deviceId === own.deviceId) ?? null,
      verifyBiometricGate: async () => {
        // Comes before the question of the finger, so a lost connection is a plain Error without a
        // code. With no PIN to fall back to, the table expects UNCHECKED for it, but
        // 'biometric.failed' for the refusal below.
        if (!hasNetwork) throw new Error('No connection');
        if (!isRecognised) throw apiError('', 'DEVICE_KEY_REFUSED');
      },
    },
    promptText: '',
    askPin: async () => false, // tells the PIN from all other ways
  });

const noPin = { pinConfigured: false };
const UNCHECKED = 'scan.securityCheckUnavailable';

test.each([
  ['the key of this phone is enough', [own], {}, true],
  ['a finger that isn’t known: the PIN', [own], { isRecognised: false }, false],
  ['no key: the PIN', [], {}, false],
  ['the key of another phone: the PIN', [foreign], {}, false],
  ['no PIN to fall back to', [own], { ...noPin, isRecognised: false }, 'biometric.failed'],
  ['a key that nobody could check', [own], { ...noPin, hasNetwork: false }, UNCHECKED],
  ['only the key of another phone', [foreign], noPin, 'biometric.failed'],
  ['only a revoked key', [{ ...foreign, status: 'REVOKED' }], noPin, true],
  ['nothing to prove it with', [], noPin, true],
  ['a refused question', [], { ...noPin, code: 500 }, UNCHECKED],
] as const)('%s', async (_, credentials, situation, expected) => {
  expect(await prove([...credentials], situation)).toBe(expected);
});
