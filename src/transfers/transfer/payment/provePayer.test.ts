import { provePayer } from './provePayer';

const own = { id: 'own', deviceId: 'this phone', status: 'ACTIVE' };
const foreign = { ...own, id: 'foreign', deviceId: 'another phone' };

const prove = (
  biometricCredentials: object[],
  { pinConfigured = true, isRecognised = true, code = 0 } = {},
) =>
  provePayer({
    getPaymentSecurityStatus: async () => ({
      code,
      message: '',
      data: { pinConfigured, biometricCredentials } as never,
    }),
    deviceKey: {
      findDeviceBiometricCredential: async (credentials) =>
        credentials.find(({ deviceId }) => deviceId === own.deviceId) ?? null,
      verifyBiometricGate: async () => {
        if (!isRecognised) throw new Error('');
      },
    },
    promptText: '',
    askPin: async () => false, // tells the PIN from all other ways
  });

const noPin = { pinConfigured: false };

test.each([
  ['the key of this phone is enough', [own], {}, true],
  ['a finger that isn’t known: the PIN', [own], { isRecognised: false }, false],
  ['no key: the PIN', [], {}, false],
  ['the key of another phone: the PIN', [foreign], {}, false],
  ['no PIN to fall back to', [own], { ...noPin, isRecognised: false }, 'biometric.failed'],
  ['only the key of another phone', [foreign], noPin, 'biometric.failed'],
  ['only a revoked key', [{ ...foreign, status: 'REVOKED' }], noPin, true],
  ['nothing to prove it with', [], noPin, true],
  ['a refused question', [], { ...noPin, code: 500 }, 'scan.securityCheckUnavailable'],
] as const)('%s', async (_, credentials, situation, expected) => {
  expect(await prove([...credentials], situation)).toBe(expected);
});
