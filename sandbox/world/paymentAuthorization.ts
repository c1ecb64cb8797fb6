/*
 * Records that an account's owner has proved who they are, and lets a payment through on the
 * strength of that proof. A proof given for a named payment becomes a stored authorization whose
 * id is handed back; one given without a payment only stamps the account. Spending checks that id
 * against the account, the expiry and the payment's details before marking it used.
 */
import type { PaymentAuthorizationRequest } from '@/services/api/types';

import { refuse } from '../http/refuse';
import { parseAmount } from './amounts';
import type { World } from './createWorld';
import { newSecret } from './ids';
import type { Account } from './records';

const LIFETIME_MS = 5 * 60_000;

export const activeCredentials = (world: World, account: Account) =>
  world.credentials.filter(
    ({ accountId, status }) => accountId === account.id && status === 'ACTIVE',
  );

export const hasPaymentFactor = (world: World, account: Account) =>
  Boolean(account.pin) || activeCredentials(world, account).length > 0;

/**
 * Addresses match in any letter case, so 0xAB equals 0xab, while kind and key must match exactly.
 */
export function isSamePayment(a: PaymentAuthorizationRequest, b: PaymentAuthorizationRequest) {
  const essence = ({ kind, key, tokenAddress, target, amount }: PaymentAuthorizationRequest) =>
    [kind, key, tokenAddress.toLowerCase(), target.toLowerCase(), parseAmount(amount)].join(' ');
  return essence(a) === essence(b);
}

/** Remembers that a person has proved who they are, and for which payment. */
export function grantAuthorization(
  world: World,
  account: Account,
  request: PaymentAuthorizationRequest | undefined,
) {
  if (!request) {
    account.verifiedAt = world.clock.isoNow();
    return { verified: true };
  }
  const { id } = world.authorizations.put({
    id: newSecret(),
    accountId: account.id,
    request,
    expiresAt: world.clock.isoIn(LIFETIME_MS),
  });
  return { verified: true, authorization: id };
}

const wasVerifiedLately = (world: World, { verifiedAt }: Account) =>
  verifiedAt !== undefined && world.clock.now() - Date.parse(verifiedAt) < LIFETIME_MS;

/**
 * Lets a payment pass that its owner has authorized, once. `mayBeUnnamed` is for payments that had no
 * key when the person was asked: a recent proof without a payment is enough there.
 */
export function spendAuthorization(
  world: World,
  account: Account,
  {
    text,
    request,
    mayBeUnnamed = false,
  }: { text: unknown; request: PaymentAuthorizationRequest; mayBeUnnamed?: boolean },
) {
  if (!hasPaymentFactor(world, account)) return;
  const authorization = typeof text === 'string' ? world.authorizations.get(text) : undefined;
  // A recent proof helps only when the text names no stored authorization; one that is found but
  // used or expired is still refused below. A proof 4 minutes old passes, one of exactly 5 does
  // not.
  if (!authorization && mayBeUnnamed && wasVerifiedLately(world, account)) return;
  // An unknown id leaves undefined here, which differs from the account's id, so it is refused as
  // well.
  if (
    authorization?.accountId !== account.id ||
    authorization.usedAt ||
    world.clock.isPast(authorization.expiresAt) ||
    !isSamePayment(authorization.request, request)
  ) {
    return refuse(403, 'PAYMENT_AUTH_REQUIRED');
  }
  authorization.usedAt = world.clock.isoNow();
}
