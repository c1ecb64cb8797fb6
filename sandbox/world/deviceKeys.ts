/*
 * Lets a device prove that it holds a key by signing a random challenge. issueChallenge stores the
 * payload with an account, a purpose and perhaps a payment request. The device signs the payload,
 * and checkSignature compares the stored values with what comes back before it verifies the
 * signature. The purpose functions build the text that has to match on both sides, so a challenge
 * for one credential, key or session does not serve another.
 */
import { createPublicKey, randomBytes, verify } from 'node:crypto';

import type { PaymentAuthorizationRequest } from '@/services/api/types';

import { refuse } from '../http/refuse';
import type { World } from './createWorld';
import { newId } from './ids';
import { activeCredentials, isSamePayment } from './paymentAuthorization';
import type { Account, Credential } from './records';

const LIFETIME_MS = 2 * 60_000;

type Key = Credential['publicKeyJwk'];

export const credentialPurpose = (credentialId: string) => `credential ${credentialId}`;
export const enrolmentPurpose = ({ x, y }: Key) => `enrolment ${x} ${y}`;
export const sessionPurpose = (sessionId: string, credentialId: string) =>
  `session ${sessionId} ${credentialId}`;

/**
 * A credential that is not among the account's active ones gets the same refusal as an id that
 * does not exist.
 */
export const findCredential = (world: World, account: Account, credentialId: unknown) =>
  activeCredentials(world, account).find(({ id }) => id === credentialId) ??
  refuse(403, 'PAYMENT_BIOMETRIC_CREDENTIAL_INVALID');

/** Something random for the device to sign; good for one purpose. */
export function issueChallenge(
  world: World,
  account: Account,
  purpose: string,
  request?: PaymentAuthorizationRequest,
) {
  const { id, payload } = world.challenges.put({
    id: newId(),
    accountId: account.id,
    purpose,
    payload: randomBytes(32).toString('base64url'),
    request,
    expiresAt: world.clock.isoIn(LIFETIME_MS),
  });
  return { challengeId: id, payloadBase64Url: payload };
}

export function isPublicKey(key: Key) {
  try {
    return createPublicKey({ key, format: 'jwk' }).type === 'public';
  } catch {
    return false; // numbers that are no point of the curve
  }
}

/** Devices differ in how they write a signature: both numbers one after the other, or as DER. */
function isSignedBy(key: Key, payload: string, signature: string) {
  const publicKey = createPublicKey({ key, format: 'jwk' });
  const data = Buffer.from(payload, 'base64url');
  const bytes = Buffer.from(signature, 'base64'); // reads the URL-safe form too
  // The wrong encoding may throw or give false; either way the next one is tried.
  return (['ieee-p1363', 'der'] as const).some((dsaEncoding) => {
    try {
      return verify('sha256', data, { key: publicKey, dsaEncoding }, bytes);
    } catch {
      return false; // not in this form
    }
  });
}

export function checkSignature(
  world: World,
  account: Account,
  signed: {
    key: Key;
    purpose: string;
    challengeId: string;
    signature: string;
    request?: PaymentAuthorizationRequest;
  },
) {
  const challenge = world.challenges.get(signed.challengeId);
  // A missing challenge, one of another account and one for another purpose are refused with the
  // same code as an expired one.
  const isOwn = challenge?.accountId === account.id && challenge.purpose === signed.purpose;
  if (!isOwn || world.clock.isPast(challenge.expiresAt)) {
    return refuse(403, 'PAYMENT_AUTH_CHALLENGE_EXPIRED');
  }
  if (challenge.usedAt) refuse(403, 'PAYMENT_AUTH_CHALLENGE_REPLAYED');
  // Marked before the request and the signature are checked, so a failed attempt uses the
  // challenge up and the device needs a new one.
  challenge.usedAt = world.clock.isoNow();
  const { request } = challenge;
  // With a request on just one side the comparison falls to ===, which is false; with none on
  // either side it is true.
  const isSameRequest =
    request && signed.request ? isSamePayment(request, signed.request) : request === signed.request;
  if (!isSameRequest) refuse(403, 'PAYMENT_REQUEST_MISMATCH');
  if (!isSignedBy(signed.key, challenge.payload, signed.signature)) {
    refuse(403, 'PAYMENT_SIGNATURE_INVALID');
  }
}
