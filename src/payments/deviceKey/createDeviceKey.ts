import type { PaymentKey } from '@/platform/paymentKey/types';
import type { Random } from '@/platform/random/types';
import type { SecureStore } from '@/platform/secureStore/types';
import { answered } from '@/services/api/answered';
import { apiError } from '@/services/api/apiError';
import type { Caller } from '@/services/api/caller';
import type * as paymentSecurity from '@/services/api/paymentSecurity';
import type * as paymentSessions from '@/services/api/paymentSessions';
import type { BiometricCredential } from '@/services/api/types';

/** For whom a proof is made. Without one, the stored token counts and the API client guards it. */
export type ProofOwner = Caller & { isCurrent: () => Promise<boolean> };

type Dependencies = {
  /** Of the device itself: all accounts and both servers know it by the same id. */
  secureStore: SecureStore;
  paymentKey: PaymentKey;
  random: Pick<Random, 'uuid'>;
  server: Pick<
    typeof paymentSecurity & typeof paymentSessions,
    | 'createBiometricEnrollmentChallenge'
    | 'submitBiometricCredential'
    | 'createPaymentAuthChallenge'
    | 'createBiometricGateChallenge'
    | 'verifyBiometricGateChallenge'
  >;
};

const DEVICE_ID = 'payment_biometric_device_id_v1';

/** What the server would answer to another key; its text sends people to enrol again. */
const KEY_ENDED = 'PAYMENT_BIOMETRIC_CREDENTIAL_INVALID';

/** Tells a person whom the device didn't recognise from a server that is out of reach. */
const KEY_REFUSED = 'DEVICE_KEY_REFUSED';

async function assertOwnerCurrent(owner?: ProofOwner) {
  if (owner && !(await owner.isCurrent())) throw new Error('SESSION_CHANGED');
}

/** The payment key of this device as the server knows it: a credential of each account that enrolled it. */
export function createDeviceKey({ secureStore, paymentKey, random, server }: Dependencies) {
  let pendingId: Promise<string> | undefined;

  async function readOrMakeId() {
    const known = await secureStore.getItem(DEVICE_ID);
    if (known) return known;
    const id = random.uuid();
    await secureStore.setItem(DEVICE_ID, id);
    return id;
  }

  /** Callers at the same moment share one answer, so that the first use ends with one id. */
  function getOrCreateDeviceId() {
    pendingId ??= readOrMakeId().finally(() => {
      pendingId = undefined;
    });
    return pendingId;
  }

  async function signWithBiometricKey(promptText: string, payloadBase64Url: string) {
    const deviceId = await getOrCreateDeviceId();
    if (!(await paymentKey.hasKeyPair(deviceId))) throw apiError(KEY_ENDED, KEY_ENDED);
    return paymentKey.sign(deviceId, promptText, payloadBase64Url).catch((error: Error) => {
      throw apiError(error.message, KEY_REFUSED);
    });
  }

  async function findDeviceBiometricCredential(credentials: readonly BiometricCredential[]) {
    const deviceId = await getOrCreateDeviceId();
    const isOwn = (credential: BiometricCredential) =>
      credential.deviceId === deviceId && credential.status === 'ACTIVE';
    return credentials.find(isOwn) ?? null;
  }

  return {
    signWithBiometricKey,
    findDeviceBiometricCredential,

    /** False as well when the server knows this device, but the device has lost its key. */
    async isEnrolled(credentials: readonly BiometricCredential[]) {
      const own = await findDeviceBiometricCredential(credentials);
      return own !== null && (await paymentKey.hasKeyPair(own.deviceId));
    },

    async enrollBiometricCredential(promptText: string, owner?: ProofOwner) {
      await assertOwnerCurrent(owner);
      const deviceId = await getOrCreateDeviceId();
      const point = await paymentKey.generateKeyPair(deviceId);
      await assertOwnerCurrent(owner);
      const enrollment: paymentSecurity.BiometricEnrollment = {
        deviceId,
        deviceLabel: '',
        platform: 'android',
        algorithm: 'ES256',
        publicKeyJwk: { kty: 'EC', crv: 'P-256', ...point },
      };
      const { challengeId, payloadBase64Url } = await answered(
        server.createBiometricEnrollmentChallenge(enrollment, owner),
      );
      const signature = await signWithBiometricKey(promptText, payloadBase64Url);
      await assertOwnerCurrent(owner);
      return answered(
        server.submitBiometricCredential({ ...enrollment, challengeId, signature }, owner),
      );
    },

    /** The proof that approves a merchant's request for a payment. */
    async approveSessionWithBiometric(
      sessionId: string,
      { credentialId, promptText }: { credentialId: string; promptText: string },
      owner?: ProofOwner,
    ): Promise<paymentSessions.PaymentApproval> {
      await assertOwnerCurrent(owner);
      const { challengeId, payloadBase64Url } = await answered(
        server.createPaymentAuthChallenge(sessionId, credentialId, owner),
      );
      const signature = await signWithBiometricKey(promptText, payloadBase64Url);
      await assertOwnerCurrent(owner);
      return { method: 'BIOMETRIC', credentialId, challengeId, signature };
    },

    /** Completes once the person was recognised, and the server with it. No payment is named. */
    async verifyBiometricGate(credentialId: string, promptText: string) {
      const { challengeId, payloadBase64Url } = await answered(
        server.createBiometricGateChallenge(credentialId),
      );
      const signature = await signWithBiometricKey(promptText, payloadBase64Url);
      const { verified } = await answered(
        server.verifyBiometricGateChallenge({ credentialId, challengeId, signature }),
      );
      if (verified !== true) throw new Error('Failed to verify biometric gate challenge');
    },
  };
}

export type DeviceKey = ReturnType<typeof createDeviceKey>;
