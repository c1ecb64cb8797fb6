/*
 * Lists tokens, finds recipients and moves value in three ways: transfer, distribution by merchant
 * staff and discounted purchase. All three read the request, look for an earlier operation under
 * the same key, check their rules and then hand over to moveValue, whose operation is wrapped by
 * accepted. In transfers and distributions actingFor supplies the paying wallet, while account is
 * recorded as the actor.
 */
import { refuse } from '../http/refuse';
import { accepted } from '../views/money';
import { inventoryToken } from '../views/tokens';
import { parseAmount } from '../world/amounts';
import { DAY_MS } from '../world/clock';
import type { World } from '../world/createWorld';
import { operationByKey } from '../world/findOperation';
import { isSameAddress } from '../world/ids';
import { checkNoMerchant } from '../world/merchantPayments';
import { isOpen, moveValue } from '../world/moveValue';
import { spendAuthorization } from '../world/paymentAuthorization';
import { accountByEmail, accountByReference } from '../world/people';
import type { Operation, Token } from '../world/records';
import { isExpired, isTransferable } from '../world/tokens';
import { holdingOf } from '../world/wallets';
import { findToken } from './assets';
import { type Call, forAccounts } from './call';
import { type Fields, optionalText, text } from './fields';
import { pageOf } from './lists';

function readAddress(body: Fields, name: string) {
  // Lowercasing comes first, so mixed-case addresses pass and are returned in lowercase.
  const address = text(body, name).toLowerCase();
  return /^0x[0-9a-f]{40}$/.test(address) ? address : refuse(400, `${name} must be an address`);
}

/** The first answer to a repeated request, provided that it still asks for the same. */
function repeated(operation: Operation, wanted: { token: Token; cents: number; to: string }) {
  // Token, cents and receiver must all match; reusing a key for a different movement is a
  // conflict, not a second movement.
  const isSame =
    operation.tokenAddress === wanted.token.id &&
    operation.cents === wanted.cents &&
    isSameAddress(operation.toWallet, wanted.to);
  return isSame ? accepted(operation) : refuse(409, 'IDEMPOTENCY_CONFLICT');
}

function transfer({ world, account, actingFor, body, request }: Call, tokenAddress: string) {
  const idempotencyKey = optionalText(body, 'idempotencyKey');
  const wanted = {
    token: findToken(world, tokenAddress),
    cents: parseAmount(body.amount),
    to: readAddress(body, 'toAddress'),
  };
  const earlier = operationByKey(world, account, idempotencyKey);
  // A repeat returns before the checks below and before spendAuthorization, so a retry does not
  // spend an authorization again.
  if (earlier) return repeated(earlier, wanted);

  const from = actingFor.wallet;
  if (isSameAddress(from, wanted.to)) {
    refuse(400, 'payer and receiver wallet cannot be the same');
  }
  checkNoMerchant(world, wanted.to);
  if (!isTransferable(world, wanted.token)) refuse(400, 'token cannot be transferred');
  // The authorization is compared with the token address and amount as they were sent, not with
  // the parsed values in wanted. It comes after the other checks, so a transfer that they refuse
  // does not spend it.
  spendAuthorization(world, account, {
    text: request.headers['x-payment-authorization'],
    request: {
      kind: 'TRANSFER',
      key: idempotencyKey ?? '',
      tokenAddress,
      target: wanted.to,
      amount: String(body.amount),
    },
    mayBeUnnamed: idempotencyKey === undefined,
  });
  return accepted(
    moveValue(world, {
      type: 'TOKEN_TRANSFER',
      ...wanted,
      from,
      idempotencyKey,
      actorId: account.id,
    }),
  );
}

function distribute({ world, account, actingFor, body }: Call, tokenAddress: string) {
  // The context is part of the key, so one key sent from two contexts of the same account stands
  // for two distributions: key k1 from contexts a and b is stored as "a k1" and "b k1".
  const idempotencyKey = `${actingFor.contextId} ${text(body, 'idempotencyKey')}`;
  const wanted = {
    token: findToken(world, tokenAddress),
    cents: parseAmount(body.amount),
    to: readAddress(body, 'targetAddress'),
  };
  const earlier = operationByKey(world, account, idempotencyKey);
  if (earlier) return repeated(earlier, wanted);

  const { staff, wallet } = actingFor;
  const mayDistribute = staff?.capabilities.canDistribute;
  // Without staff the first half is already true, so a personal wallet is refused here. Staff need
  // the capability and can hand out only their own merchant's tokens.
  if (!mayDistribute || wanted.token.merchantId !== staff.merchantId) {
    refuse(403, 'This wallet cannot distribute the Token');
  }
  // Only expiry is tested, not isTransferable as in a transfer, so being non-transferable does not
  // by itself stop a distribution.
  if (isExpired(world, wanted.token)) refuse(422, 'This Token has expired');
  checkNoMerchant(world, wanted.to);
  return accepted(
    moveValue(world, {
      type: 'TOKEN_DISTRIBUTION',
      ...wanted,
      from: wallet,
      idempotencyKey,
      actorId: account.id,
    }),
  );
}

/** Bought cheaper than its worth, and in return locked for a while. */
function buyAtDiscount({ world, account, body }: Call, tokenAddress: string) {
  const token = findToken(world, tokenAddress);
  // Accepts 12, 12.5 and 12.50, but not 12.505, 1e3, -1 or 0.00.
  const isAmount = /^\d+(\.\d{1,2})?$/.test(String(body.amount)) && Number(body.amount) > 0;
  if (!isAmount) refuse(400, 'Enter a valid amount');
  const cents = parseAmount(body.amount);
  const lockDays = Number(body.lockDays);
  // Only a lock period that the token itself offers is accepted; a missing lockDays becomes NaN,
  // which equals none of them.
  if (!token.discountPeriods.some((period) => period.lockDays === lockDays)) {
    refuse(400, 'This lock period is not available');
  }
  // The request has no key of its own, so two taps in a row look like one purchase.
  const idempotencyKey = `discount ${token.id} ${cents} ${lockDays}`;
  // Only an operation that is still open matches, so the same purchase can be made again once the
  // first has finished. Another amount or lock period gives another key and runs alongside.
  const running = world.operations.find(
    (one) => one.idempotencyKey === idempotencyKey && one.actorId === account.id && isOpen(one),
  );
  if (running) return accepted(running);
  return accepted(
    moveValue(world, {
      type: 'TOKEN_DISCOUNT_PURCHASE',
      token,
      cents,
      to: account.wallet,
      idempotencyKey,
      actorId: account.id,
      // The lock is counted from the moment the purchase succeeds, not from the request: with 30
      // lockDays, success on 1 March at 10:00 UTC locks the amount until 31 March at 10:00 UTC.
      // Each purchase adds its own entry, so locks end separately.
      onSucceeded() {
        const until = world.clock.isoIn(lockDays * DAY_MS);
        holdingOf(world, account.wallet, token.id).locked.push({ cents, until });
      },
    }),
  );
}

function resolveRecipient(world: World, identifier: string) {
  const name = identifier.trim().toLowerCase();
  // The first match wins, in the order reference, email, wallet.
  const account =
    accountByReference(world, name) ??
    accountByEmail(world, name) ??
    world.accounts.find(({ wallet }) => wallet === name);
  if (account) {
    return { walletAddress: account.wallet, nickname: account.nickname, username: account.handle };
  }
  // A well-formed address that belongs to no account is still a valid recipient, only without
  // names.
  return /^0x[0-9a-f]{40}$/.test(name)
    ? { walletAddress: name, nickname: '', username: '' }
    : refuse(404, 'Recipient not found');
}

export const tokens = forAccounts({
  'GET /tokens': ({ world, actingFor, query }) => {
    const { staff, wallet } = actingFor;
    if (staff && !staff.capabilities.canViewInventory) refuse(403, 'This wallet has no inventory');
    // Staff see their own merchant's tokens. Without staff the comparison is with undefined, which
    // leaves out tokens that carry a merchantId. Only the exact text true narrows the list to
    // transferable ones.
    const issued = world.tokens.filter(
      ({ merchantId, transferable }) =>
        merchantId === staff?.merchantId && (transferable || query.transferableOnly !== 'true'),
    );
    return pageOf(issued, query, (token) => inventoryToken(world, token, wallet));
  },
  'GET /tokens/:tokenAddress': ({ world, actingFor }, tokenAddress) =>
    inventoryToken(world, findToken(world, tokenAddress), actingFor.wallet),
  'POST /tokens/:tokenAddress/transfer': transfer,
  'POST /tokens/:tokenAddress/distributions': distribute,
  'POST /tokens/:tokenAddress/discount-purchase': buyAtDiscount,
  'POST /tokens/resolve-recipient': ({ world, body }) =>
    resolveRecipient(world, text(body, 'identifier')),
});
