/*
 * Manages the payment PIN and the biometric credentials of a device, and verifies either of them.
 * Enrolment and verification by biometrics both take two requests: the first gets a challenge, the
 * second sends the challenge's id with a signature. A payment to be authorized travels inside the
 * caller argument and is copied into the body.
 */
import { type Caller, callerOptions } from './caller';
import { apiRequest } from './client';
import { pathSegment } from './pathSegment';
import type {
  BiometricChallenge,
  BiometricCredential,
  PaymentAuthorizationRequest,
  PaymentSecurityStatus,
} from './types';

/**
 * Sent in both steps of the enrolment. It holds only the public half of the key: x and y are a
 * point on P-256, the curve that ES256 signs with.
 */
export type BiometricEnrollment = {
  deviceId: string;
  deviceLabel: '';
  platform: 'android';
  algorithm: 'ES256';
  publicKeyJwk: { kty: 'EC'; crv: 'P-256'; x: string; y: string };
};

export const createBiometricEnrollmentChallenge = (
  enrollment: BiometricEnrollment,
  caller?: Caller,
) =>
  apiRequest<BiometricChallenge>('/payment-security/biometric-enrollments', {
    ...callerOptions(caller),
    method: 'POST',
    body: enrollment,
  });

export const submitBiometricCredential = (
  credential: BiometricEnrollment & { challengeId: string; signature: string },
  caller?: Caller,
) =>
  apiRequest<BiometricCredential>('/payment-security/biometric-credentials', {
    ...callerOptions(caller),
    method: 'POST',
    body: credential,
  });

export const deletePaymentBiometricCredential = async (credentialId: string, caller?: Caller) =>
  apiRequest<unknown>(`/payment-security/biometric-credentials/${pathSegment(credentialId)}`, {
    ...callerOptions(caller),
    method: 'DELETE',
  });

export const getPaymentSecurityStatus = (caller?: Caller) =>
  apiRequest<PaymentSecurityStatus>('/payment-security', callerOptions(caller));

/**
 * An empty current PIN is treated like none: '' becomes undefined.
 */
export const setPaymentSecurityPin = (newPin: string, currentPin?: string, caller?: Caller) =>
  apiRequest<unknown>('/payment-security/pin', {
    ...callerOptions(caller),
    method: 'PUT',
    body: { newPin, currentPin: currentPin || undefined },
  });

/** With the payment that it is for, a verification answers the authorization to pay with. */
export type Verified = { verified: boolean; authorization?: string };

/**
 * The payment sits beside the caller's own fields, so it must be given in the same object.
 */
type ForPayment = Caller & { paymentRequest?: PaymentAuthorizationRequest };

/**
 * A request that succeeds isn't yet a yes: `verified` has to be looked at too. Without a caller or
 * a payment, paymentRequest is undefined.
 */
export const verifyPaymentSecurityPin = (pin: string, caller?: ForPayment) =>
  apiRequest<Verified>('/payment-security/pin/verify', {
    ...callerOptions(caller),
    method: 'POST',
    body: { pin, paymentRequest: caller?.paymentRequest },
  });

export const createBiometricGateChallenge = (credentialId: string, caller?: ForPayment) =>
  apiRequest<BiometricChallenge>('/payment-security/biometric/gate-challenges', {
    ...callerOptions(caller),
    method: 'POST',
    body: { credentialId, paymentRequest: caller?.paymentRequest },
  });

/**
 * The payment isn't remembered from the challenge, so the caller passes it to both steps.
 */
export const verifyBiometricGateChallenge = (
  answer: { credentialId: string; challengeId: string; signature: string },
  caller?: ForPayment,
) =>
  apiRequest<Verified>('/payment-security/biometric/gate-challenges/verify', {
    ...callerOptions(caller),
    method: 'POST',
    body: { ...answer, paymentRequest: caller?.paymentRequest },
  });
