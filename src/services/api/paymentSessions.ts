/*
 * Covers a payment session from its creation to its end, for both sides of the counter. The paying
 * side creates it and gets a session id and a QR payload; the merchant's side previews it and asks
 * for an amount with the scan secret; the paying side then approves or rejects. Nothing is
 * remembered here between calls, so the session id, the secret and any challenge must be handed on
 * by the code that uses these functions.
 */
import type { PaymentSessionQrPayload } from '@tavrin/shared-domain';

import { type Caller, callerOptions, type ContextCaller, contextOptions } from './caller';
import { apiRequest } from './client';
import { sessionPathSegment } from './pathSegment';
import type {
  Address,
  BiometricChallenge,
  Display,
  PaymentSession,
  PaymentSessionPreview,
} from './types';

/**
 * The action is appended as it stands, so it must bring its own leading slash: "/approve" gives a
 * path ending in the encoded id and "/approve", none gives the session itself.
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
 * The secret travels in the body, not in the path. Being async, the function turns an error thrown
 * while the path is built into a rejected promise.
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
 * Amount and polling interval may both be missing, and the interval may also be null, so check
 * before starting a timer with it.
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
 * The method decides which other fields must be there. The whole object becomes the request body,
 * so a field added here is sent too.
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

export const rejectPaymentSession = async (sessionId: string, caller?: Caller) =>
  apiRequest<PaymentSession>(sessionPath(sessionId, '/reject'), {
    ...callerOptions(caller),
    method: 'POST',
  });

export const getPaymentSession = async (sessionId: string, caller?: ContextCaller) =>
  apiRequest<PaymentSession>(sessionPath(sessionId), contextOptions(caller));

export const getPendingPaymentSessions = () =>
  apiRequest<PaymentSession[]>('/payment-sessions/pending');

/**
 * Comes before an approval with BIOMETRIC, which has to carry a challenge id and a signature.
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
