import type { BiometricCredential } from '@/services/api/types';

import { createDeviceKey } from './createDeviceKey';

const challenge = { code: 0, message: '', data: { challengeId: 'c', payloadBase64Url: 'cGF5' } };

/**
 * `onPrompt` runs inside `sign`, so a test can change something between the challenge and the
 * signature.
 */
function setUp({ onPrompt = () => {} } = {}) {
  const secrets = new Map<string, string>();
  const registered: BiometricCredential[] = [];
  // Numbered ids make a surplus one visible as device-2.
  let idsMade = 0;
  const deviceKey = createDeviceKey({
    secureStore: {
      getItem: async (key) => secrets.get(key) ?? null,
      setItem: async (key, value) => void secrets.set(key, value),
      removeItem: async (key) => void secrets.delete(key),
    },
    random: { uuid: () => `device-${++idsMade}` },
    paymentKey: {
      hasKeyPair: async () => true,
      generateKeyPair: async () => ({ x: 'x', y: 'y' }),
      async sign() {
        onPrompt();
        return 'signature';
      },
    },
    server: {
      createBiometricEnrollmentChallenge: async () => challenge,
      createPaymentAuthChallenge: async () => challenge,
      createBiometricGateChallenge: async () => challenge,
      // The call itself succeeds and only `verified` is false, so the gate has to look at the
      // data.
      verifyBiometricGateChallenge: async () => ({ ...challenge, data: { verified: false } }),
      async submitBiometricCredential({ deviceId, deviceLabel, platform }) {
        const data = { id: 'new', deviceId, deviceLabel, platform, status: 'ACTIVE' as const };
        registered.push(data);
        return { code: 0, message: '', data };
      },
    },
  });
  return { deviceKey, secrets, registered };
}

test('two first uses at once end with one device id, and later ones keep it', async () => {
  const { deviceKey, secrets } = setUp();
  // Both calls look for an id before one is stored. Without the shared promise each would make its
  // own, and the second would be device-2.
  const enrolled = await Promise.all([
    deviceKey.enrollBiometricCredential('Enable'),
    deviceKey.enrollBiometricCredential('Enable'),
  ]);
  const ids = enrolled.map(({ deviceId }) => deviceId);
  expect(ids).toEqual(['device-1', 'device-1']);
  expect([...secrets]).toEqual([['payment_biometric_device_id_v1', 'device-1']]);
  // Has the same device id and comes first in the list, so only the check of the status can pass
  // it over.
  const old = { ...enrolled[0], status: 'REVOKED' as const };
  expect(await deviceKey.findDeviceBiometricCredential([old, enrolled[1]])).toBe(enrolled[1]);
});

test('a key is not registered for an account that was left at the prompt', async () => {
  let isSignedIn = true;
  // The owner is checked three times: at the start, after the key pair is made and after the
  // signature. Only the third sees the change, just before the credential would be submitted.
  const { deviceKey, registered } = setUp({ onPrompt: () => (isSignedIn = false) });
  const enrolment = deviceKey.enrollBiometricCredential('Enable', {
    isCurrent: async () => isSignedIn,
  });
  await expect(enrolment).rejects.toThrow('SESSION_CHANGED');
  expect(registered).toEqual([]);
});

test('a signature that the server does not confirm opens no gate', async () => {
  const gate = setUp().deviceKey.verifyBiometricGate('credential', 'Ready to pay');
  await expect(gate).rejects.toThrow('Failed to verify biometric gate challenge');
});
