/*
 * These checks refuse with status 400 and otherwise return nothing, leaving the world as it is.
 * checkMerchantPayment looks at the token and the amount, checkPayer at who is paying, and
 * checkNoMerchant at the receiving wallet.
 */
import { refuse } from '../http/refuse';
import { checkWholeUnits } from './amounts';
import type { ActingFor } from './contexts';
import type { World } from './createWorld';
import type { Token } from './records';
import { isExpired, issuerOf } from './tokens';
import { ownerOfWallet } from './wallets';

/** Tokens with a price or a value of their own are spent in multiples of it. */
function checkUnits({ type, usagePriceCents, faceValueCents }: Token, cents: number) {
  checkWholeUnits(type, cents);
  // A usage price takes precedence, and the face value is then not looked at. At a price of 300,
  // an amount of 900 passes and 1000 is refused.
  if (usagePriceCents) {
    if (cents % usagePriceCents === 0) return;
    refuse(400, "amount must be an exact multiple of this token's required usage unit");
  }
  if (faceValueCents && cents % faceValueCents !== 0) {
    refuse(400, "amount must be an exact multiple of this token's whole-card value");
  }
}

/** What must hold before a merchant is paid with one of its Tokens. */
export function checkMerchantPayment(world: World, token: Token, cents: number) {
  if (!issuerOf(world, token).active) refuse(400, 'token issuer is not active');
  if (!token.redeemable || isExpired(world, token)) refuse(400, 'token cannot be redeemed');
  checkUnits(token, cents);
}

export function checkPayer(payer: ActingFor, merchantId: string) {
  // Any payer acting for a merchant is refused; paying oneself merely gets its own message, so it
  // must be tested first.
  if (payer.merchant?.id === merchantId) {
    refuse(400, 'an issuer-associated merchant context cannot pay itself');
  }
  if (payer.merchant) refuse(400, 'merchant-to-merchant payments are not supported');
}

export function checkNoMerchant(world: World, wallet: string) {
  if (ownerOfWallet(world, wallet)?.kind === 'merchant') {
    refuse(400, 'payments to merchant wallets must use the merchant payment flow');
  }
}
