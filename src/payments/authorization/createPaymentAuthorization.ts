import { accepted } from '@/services/api/accepted';
import { getApiErrorCode } from '@/services/api/apiError';
import type * as paymentSecurity from '@/services/api/paymentSecurity';
import type { PaymentAuthorizationRequest } from '@/services/api/types';
import type { AuthStore, FinancialSession } from '@/session/types';

import type { DeviceKey } from '../deviceKey/createDeviceKey';
import { DirectPaymentSecurityError } from './DirectPaymentSecurityError';
import { readSecurityStatus } from './readSecurityStatus';
import { securityStatusFrom } from './securityStatusFrom';

/**
 * What a paying request needs: a text goes with it, once, as `paymentAuthorization`; `true` lets it go
 * without one; after `false` nothing is paid and nothing needs saying.
 */
export type PaymentAuthorization = string | boolean;

type AuthorizationOptions = {
  /** Stands in the device's own prompt. */
  promptText: string;
  /** Null when the person has given up. */
  requestPin: (last: { wasWrong: boolean }) => Promise<string | null>;
  isCancelled: () => boolean;
  /** The one payment that the proof shall be good for. */
  paymentRequest?: PaymentAuthorizationRequest;
};

type Dependencies = {
  authStore: Pick<AuthStore, 'isCurrentFinancialSession'>;
  deviceKey: Pick<DeviceKey, 'findDeviceBiometricCredential' | 'signWithBiometricKey'>;
  server: Pick<
    typeof paymentSecurity,
    | 'getPaymentSecurityStatus'
    | 'createBiometricGateChallenge'
    | 'verifyBiometricGateChallenge'
    | 'verifyPaymentSecurityPin'
  >;
};

export function createPaymentAuthorization({ authStore, deviceKey, server }: Dependencies) {
  /** Has the person prove that it is them who pays: with this device's key, or else with their PIN. */
  return async function authorizeDirectPayment(
    session: FinancialSession,
    { promptText, requestPin, isCancelled, paymentRequest }: AuthorizationOptions,
  ): Promise<PaymentAuthorization> {
    const payer = { token: session.token, environment: session.environment, paymentRequest };

    async function assertCurrent() {
      const assertWanted = () => {
        if (isCancelled()) throw new DirectPaymentSecurityError('AUTHORIZATION_CANCELLED');
      };
      assertWanted();
      const isSameAccount = await authStore.isCurrentFinancialSession(session);
      if (!isSameAccount) throw new DirectPaymentSecurityError('SESSION_CHANGED');
      assertWanted();
    }

    /** No answer counts for another account or a payment given up, and no failure either. */
    async function current<T>(answer: Promise<T>): Promise<T> {
      try {
        return await answer;
      } finally {
        await assertCurrent();
      }
    }

    function authorizationOf({ authorization }: paymentSecurity.Verified): PaymentAuthorization {
      if (authorization) return authorization;
      // A payment whose proof got lost must not go out as one that needs none.
      if (paymentRequest) throw new DirectPaymentSecurityError('SECURITY_VERIFY_UNAVAILABLE');
      return true;
    }

    async function proveWithKey(credentialId: string) {
      const unavailable = new DirectPaymentSecurityError('BIOMETRIC_UNAVAILABLE');
      const challenge = await current(
        accepted(server.createBiometricGateChallenge(credentialId, payer)),
      );
      const { challengeId, payloadBase64Url } = challenge ?? {};
      if (!challengeId || !payloadBase64Url) throw unavailable;
      const signature = await current(deviceKey.signWithBiometricKey(promptText, payloadBase64Url));
      const proof = { credentialId, challengeId, signature };
      const answer = await current(accepted(server.verifyBiometricGateChallenge(proof, payer)));
      if (answer?.verified !== true) throw unavailable;
      return authorizationOf(answer);
    }

    /** Null for a wrong PIN. */
    async function checkPin(pin: string) {
      if (!/^\d{6}$/.test(pin)) return null;
      try {
        const answer = await current(accepted(server.verifyPaymentSecurityPin(pin, payer)));
        if (typeof answer?.verified !== 'boolean') {
          throw new DirectPaymentSecurityError('SECURITY_VERIFY_UNAVAILABLE');
        }
        return answer.verified ? authorizationOf(answer) : null;
      } catch (error) {
        if (getApiErrorCode(error) === 'PAYMENT_PIN_INVALID') return null;
        throw error;
      }
    }

    await assertCurrent();
    const { pin, credentials } = readSecurityStatus(
      await current(securityStatusFrom(server.getPaymentSecurityStatus(payer))),
    );
    if (credentials.length > 0) {
      try {
        const own = await current(deviceKey.findDeviceBiometricCredential(credentials));
        if (!own) throw new DirectPaymentSecurityError('BIOMETRIC_UNAVAILABLE');
        return await proveWithKey(own.id);
      } catch (error) {
        await assertCurrent();
        if (pin === 'none') throw error;
      }
    }
    if (pin === 'none') return true;
    if (pin === 'locked') throw new DirectPaymentSecurityError('PAYMENT_PIN_LOCKED');

    // The server ends this loop, with a lock after too many wrong ones.
    for (let wasWrong = false; ; wasWrong = true) {
      const typed = await current(requestPin({ wasWrong }));
      if (typed === null) return false;
      const authorization = await checkPin(typed);
      if (authorization !== null) return authorization;
    }
  };
}

export type AuthorizeDirectPayment = ReturnType<typeof createPaymentAuthorization>;
