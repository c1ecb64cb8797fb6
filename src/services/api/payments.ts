/*
 * Holds the requests for payment sessions and for the means by which a person proves a payment: a
 * PIN or a biometric credential. Sessions go from creation through preview and requested amount to
 * approval or rejection. A credential is enrolled in two steps, a challenge and then its signed
 * answer, and the gate check later follows the same pattern. No state is kept here; ids,
 * challenges and authorizations pass through the calling code.
 */
import type { PaymentSessionQrPayload } from '@tavrin/shared-domain';

import { callerOptions, type Caller, type ContextCaller, contextOptions } from './caller';
import { apiRequest } from './client';
import { pathSegment, sessionPathSegment } from './pathSegment';
import type {
  Address,
  BiometricChallenge,
  BiometricCredential,
  Display,
  PaymentAuthorizationRequest,
  PaymentSecurityStatus,
  PaymentSession,
  PaymentSessionPreview,
} from './types';

/**
 * Both the plain session and its actions are built here, so that each id goes through the same
 * segment check. The action needs its own leading slash.
 */
const sessionPath = (sessionId: string, action = '') =>
  `/payment-sessions/${sessionPathSegment(sessionId)}${action}`;

/** A payment code for one Token, to be shown to a merchant. */
export const createPaymentSession = (tokenAddress: Address) =>
  apiRequest<
    Pick<PaymentSession, 'sessionId' | 'status' | 'token' | 'pollingIntervalMs'> & {
      qrPayload: PaymentSessionQrPayload;
    }
  >('/payment-sessions', { method: 'POST', body: { tokenAddress } });

/**
 * Takes the secret next to the session id, because the id alone is not what the preview sends. The
 * method and body stand after the spread and so win over options of the same name.
 */
export const previewPaymentSession = async (
  sessionId: string,
  scanSecret: string,
  caller: ContextCaller,
) =>
  apiRequest<PaymentSessionPreview>(sessionPath(sessionId, '/preview'), {
    ...contextOptions(caller),
    method: 'POST',
    body: { scanSecret },
  });

/**
 * The status tells how far the session is; an operation id is there to follow when the payment has
 * already begun.
 */
export type PaymentRequestAnswer = Pick<PaymentSession, 'status' | 'operationId'> & {
  amount?: Display;
  pollingIntervalMs?: number | null;
};

/** The merchant asks for an amount; some sessions pay at once and name the operation to follow. */
export const requestPaymentSession = async (
  sessionId: string,
  request: { scanSecret: string; amount: string },
  caller: ContextCaller,
) =>
  apiRequest<PaymentRequestAnswer>(sessionPath(sessionId, '/request'), {
    ...contextOptions(caller),
    method: 'POST',
    body: { scanSecret: request.scanSecret, amount: request.amount },
  });

/**
 * Three ways to approve, told apart by the method: a bare confirmation, a PIN, or a signed
 * challenge. TypeScript refuses a mixture that lacks a field, such as PIN without a pin.
 */
export type PaymentApproval =
  | { method: 'CONFIRM' }
  | { method: 'PIN'; pin: string }
  | { method: 'BIOMETRIC'; credentialId: string; challengeId: string; signature: string };

export const approvePaymentSession = async (
  sessionId: string,
  approval: PaymentApproval,
  caller?: Caller,
) =>
  apiRequest<PaymentSession>(sessionPath(sessionId, '/approve'), {
    ...callerOptions(caller),
    method: 'POST',
    body: approval,
  });

/**
 * Sends no body: the path says everything. The answer is the session as it stands afterwards.
 */
export const rejectPaymentSession = async (sessionId: string, caller?: Caller) =>
  apiRequest<PaymentSession>(sessionPath(sessionId, '/reject'), {
    ...callerOptions(caller),
    method: 'POST',
  });

/**
 * The one session call here that reads by id; it takes the context options, where approval and
 * rejection take the plain caller options.
 */
export const getPaymentSession = async (sessionId: string, caller?: ContextCaller) =>
  apiRequest<PaymentSession>(sessionPath(sessionId), contextOptions(caller));

export const getPendingPaymentSessions = () =>
  apiRequest<PaymentSession[]>('/payment-sessions/pending');

/**
 * The credential named here should be the one that signs, since the approval sends its id again
 * beside the challenge id and the signature.
 */
export const createPaymentAuthChallenge = async (
  sessionId: string,
  credentialId: string,
  caller?: Caller,
) =>
  apiRequest<BiometricChallenge>(sessionPath(sessionId, '/auth-challenges'), {
    ...callerOptions(caller),
    method: 'POST',
    body: { credentialId },
  });

/**
 * Sent twice during enrolment, first to get a challenge and then together with its answer, so keep
 * the same object for both steps.
 */
export type BiometricEnrollment = {
  deviceId: string;
  deviceLabel: '';
  platform: 'android';
  algorithm: 'ES256';
  /**
   * Only the public half of the key: x and y are the point on the curve. ES256 is defined on
   * P-256, so the curve and the algorithm must change together.
   */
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

/**
 * The second step: the enrolment again, now with the challenge id and the signature made for it.
 */
export const submitBiometricCredential = (
  credential: BiometricEnrollment & { challengeId: string; signature: string },
  caller?: Caller,
) =>
  apiRequest<BiometricCredential>('/payment-security/biometric-credentials', {
    ...callerOptions(caller),
    method: 'POST',
    body: credential,
  });

/**
 * The id becomes a single path segment. The answer is typed unknown, so success shows only in the
 * promise being fulfilled.
 */
export const deletePaymentBiometricCredential = async (credentialId: string, caller?: Caller) =>
  apiRequest<unknown>(`/payment-security/biometric-credentials/${pathSegment(credentialId)}`, {
    ...callerOptions(caller),
    method: 'DELETE',
  });

export const getPaymentSecurityStatus = (caller?: Caller) =>
  apiRequest<PaymentSecurityStatus>('/payment-security', callerOptions(caller));

/**
 * An empty current PIN becomes undefined, which JSON leaves out, as when a first PIN is set. A PIN
 * of "0000" is a non-empty string and is kept.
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
 * The payment rides along with the caller options but belongs in the body, which is why the
 * functions below pick it out themselves.
 */
type ForPayment = Caller & { paymentRequest?: PaymentAuthorizationRequest };

/**
 * A fulfilled promise is not yet a yes: the answer may say verified false. Without a payment
 * request the field is undefined, and no authorization should be counted on.
 */
export const verifyPaymentSecurityPin = (pin: string, caller?: ForPayment) =>
  apiRequest<Verified>('/payment-security/pin/verify', {
    ...callerOptions(caller),
    method: 'POST',
    body: { pin, paymentRequest: caller?.paymentRequest },
  });

/**
 * First step of the biometric check. Give the same payment request here and in the verification
 * that follows, as both send it.
 */
export const createBiometricGateChallenge = (credentialId: string, caller?: ForPayment) =>
  apiRequest<BiometricChallenge>('/payment-security/biometric/gate-challenges', {
    ...callerOptions(caller),
    method: 'POST',
    body: { credentialId, paymentRequest: caller?.paymentRequest },
  });

/**
 * Second step: the three fields of the answer are spread into the body, next to the payment that
 * they are for.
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
