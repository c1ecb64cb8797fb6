/*
 * Settles whether a payment may go on, by the key of this phone first and the PIN second. The
 * factors are read once at the start, and a reading that fails ends it before anybody is asked
 * anything. An error of the key is kept until it is clear that there is no PIN, as it then decides
 * which reason is given.
 */
import type { TextKey } from '@/i18n';
import type { deviceKey } from '@/payments/public/deviceKey';
import { accepted } from '@/services/api/accepted';
import { isUnjudged } from '@/services/api/apiError';
import type { getPaymentSecurityStatus } from '@/services/api/paymentSecurity';

type Dependencies = {
  getPaymentSecurityStatus: typeof getPaymentSecurityStatus;
  deviceKey: Pick<typeof deviceKey, 'findDeviceBiometricCredential' | 'verifyBiometricGate'>;
  promptText: string;
  askPin: () => Promise<boolean>;
};

/**
 * Has the person prove who they are, for a payment that the proof doesn't name. Gives true, false when
 * they gave up, or why they can't.
 */
export async function provePayer(dependencies: Dependencies): Promise<boolean | TextKey> {
  const { deviceKey: key, promptText, askPin } = dependencies;
  // Catches a failed status as well as a failed search for the key. Taken for an empty list
  // instead, it would look like an account with no factors, which gives true at the end.
  const factors = await readFactors(dependencies).catch(() => null);
  if (!factors) return 'scan.securityCheckUnavailable';

  const { ownCredential, hasPin, hasCredential } = factors;
  let failure: unknown;
  if (ownCredential) {
    try {
      await key.verifyBiometricGate(ownCredential.id, promptText);
      return true;
    } catch (error) {
      failure = error; // the PIN can still prove it
    }
  }
  if (hasPin) return askPin();
  // Stays undefined when this phone has no key. Another phone's active key then leads to
  // 'biometric.failed' below.
  if (isUnjudged(failure)) return 'scan.securityCheckUnavailable';
  return hasCredential ? 'biometric.failed' : true;
}

async function readFactors({ getPaymentSecurityStatus, deviceKey: key }: Dependencies) {
  // A missing list counts as empty, so the two searches below still work.
  const { pinConfigured, biometricCredentials = [] } = await accepted(getPaymentSecurityStatus());
  return {
    hasPin: pinConfigured === true,
    hasCredential: biometricCredentials.some(({ status }) => status === 'ACTIVE'),
    ownCredential: await key.findDeviceBiometricCredential(biometricCredentials),
  };
}
