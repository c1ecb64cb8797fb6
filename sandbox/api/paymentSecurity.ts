/*
 * Lets an account set its payment PIN, enrol device keys, and turn either kind of proof into a
 * grant for a payment. Enrolment takes two calls: the first issues a challenge for the key, the
 * second checks the signature and stores the credential. Proof by device key also takes two, a
 * challenge for a stored credential and then its verification, while a PIN needs one. Both ways
 * end in grantAuthorization with the payment read from the body.
 */
import type { BiometricCredential, PaymentAuthorizationRequest } from '@/services/api/types';

import { refuse } from '../http/refuse';
import {
  checkSignature,
  credentialPurpose,
  enrolmentPurpose,
  findCredential,
  isPublicKey,
  issueChallenge,
} from '../world/deviceKeys';
import { newId } from '../world/ids';
import { grantAuthorization, hasPaymentFactor } from '../world/paymentAuthorization';
import { checkPin } from '../world/paymentPin';
import type { Credential } from '../world/records';
import { without } from '../views/without';
import { forAccounts } from './call';
import { choice, type Fields, fieldsOf, optionalText, text } from './fields';

const credentialView = (credential: Credential): BiometricCredential =>
  without(credential, 'accountId', 'publicKeyJwk');

/** The payment that a proof is for, if the app names one. */
function readPayment(body: Fields): PaymentAuthorizationRequest | undefined {
  if (body.paymentRequest === undefined) return undefined;
  const request = fieldsOf(body.paymentRequest);
  return {
    kind: choice(request, 'kind', ['CHAT_TRANSFER', 'TRANSFER', 'ORDER_PAYMENT']),
    key: text(request, 'key'),
    tokenAddress: text(request, 'tokenAddress'),
    target: text(request, 'target'),
    amount: text(request, 'amount'),
  };
}

/**
 * Both enrolment calls parse the body here, so each must carry the device fields, although the
 * first uses just the key.
 */
function readEnrolment(body: Fields) {
  choice(body, 'algorithm', ['ES256']);
  const jwk = fieldsOf(body.publicKeyJwk);
  const publicKeyJwk = {
    kty: choice(jwk, 'kty', ['EC']),
    crv: choice(jwk, 'crv', ['P-256']),
    x: text(jwk, 'x'),
    y: text(jwk, 'y'),
  };
  if (!isPublicKey(publicKeyJwk)) refuse(400, 'publicKeyJwk is no key of the curve P-256');
  return {
    deviceId: text(body, 'deviceId'),
    deviceLabel: optionalText(body, 'deviceLabel') ?? '',
    platform: choice(body, 'platform', ['android', 'ios']),
    publicKeyJwk,
  };
}

export const paymentSecurity = forAccounts({
  'GET /payment-security': ({ world, account }) => {
    const { pin, pinLockedUntil } = account;
    // A lock time that has passed is reported as null, so the app sees a lock only while it holds.
    const isLocked = pinLockedUntil && !world.clock.isPast(pinLockedUntil);
    // Revoked credentials are listed too, since the filter looks at the account alone; their
    // status tells them apart.
    return {
      pinConfigured: Boolean(pin),
      pinLockedUntil: isLocked ? pinLockedUntil : null,
      strongAuthReady: hasPaymentFactor(world, account),
      biometricCredentials: world.credentials
        .filter(({ accountId }) => accountId === account.id)
        .map(credentialView),
    };
  },

  'PUT /payment-security/pin': ({ world, account, body }) => {
    const newPin = text(body, 'newPin');
    if (!/^\d{6}$/.test(newPin)) refuse(400, 'Payment PIN must have six digits');
    // A first PIN needs no proof. A later one is stored only after checkPin has accepted the
    // current PIN.
    if (account.pin) checkPin(world, account, body.currentPin);
    account.pin = newPin;
  },

  'POST /payment-security/pin/verify': ({ world, account, body }) => {
    const payment = readPayment(body);
    checkPin(world, account, body.pin);
    return grantAuthorization(world, account, payment);
  },

  'POST /payment-security/biometric-enrollments': ({ world, account, body }) =>
    issueChallenge(world, account, enrolmentPurpose(readEnrolment(body).publicKeyJwk)),

  'POST /payment-security/biometric-credentials': ({ world, account, body }) => {
    const enrolment = readEnrolment(body);
    const { publicKeyJwk, deviceId } = enrolment;
    // The purpose is built from the submitted key, as in the first call, which ties the challenge
    // to this key.
    checkSignature(world, account, {
      key: publicKeyJwk,
      purpose: enrolmentPurpose(publicKeyJwk),
      challengeId: text(body, 'challengeId'),
      signature: text(body, 'signature'),
    });
    // A device keeps one active credential per account. This runs after the signature check, so a
    // failed enrolment revokes nothing, and before the put below, or the loop would revoke the new
    // credential as well.
    for (const earlier of world.credentials.all()) {
      const isReplaced = earlier.accountId === account.id && earlier.deviceId === deviceId;
      if (isReplaced) earlier.status = 'REVOKED';
    }
    const credential = {
      id: newId(),
      accountId: account.id,
      status: 'ACTIVE' as const,
      ...enrolment,
    };
    return credentialView(world.credentials.put(credential));
  },

  'DELETE /payment-security/biometric-credentials/:credentialId': (call, credentialId) => {
    const credential = call.world.credentials.get(credentialId);
    // An unknown id gives undefined here and gets the same 403 as a credential of another account.
    if (credential?.accountId !== call.account.id) {
      return refuse(403, 'PAYMENT_BIOMETRIC_CREDENTIAL_INVALID');
    }
    credential.status = 'REVOKED';
  },

  'POST /payment-security/biometric/gate-challenges': ({ world, account, body }) => {
    const { id } = findCredential(world, account, body.credentialId);
    return issueChallenge(world, account, credentialPurpose(id), readPayment(body));
  },

  'POST /payment-security/biometric/gate-challenges/verify': ({ world, account, body }) => {
    // The same payment goes to checkSignature and to the grant, so the proof and what it allows
    // concern one request.
    const payment = readPayment(body);
    const credential = findCredential(world, account, body.credentialId);
    checkSignature(world, account, {
      key: credential.publicKeyJwk,
      purpose: credentialPurpose(credential.id),
      challengeId: text(body, 'challengeId'),
      signature: text(body, 'signature'),
      request: payment,
    });
    return grantAuthorization(world, account, payment);
  },
});
