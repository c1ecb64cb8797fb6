import type { DiscardHistoryItem, DiscardIntent, DiscardQuote } from '@/services/api/types';

import { refuse } from '../http/refuse';
import { display, movesInWholeUnits, parseAmount } from '../world/amounts';
import type { World } from '../world/createWorld';
import { isSameAddress, newId } from '../world/ids';
import { moveValue } from '../world/moveValue';
import { spendAuthorization } from '../world/paymentAuthorization';
import type { Account, Discard, Token } from '../world/records';
import { isExpired, isTransferable, issuerOf } from '../world/tokens';
import { holdingOf, spendableCents } from '../world/wallets';
import { findToken } from './assets';
import { type Call, forAccounts } from './call';
import { text } from './fields';
import { cursorOf, newestFirst } from './lists';

const NETWORK = 'Q7X';
const CHAIN_ID = 1142;

const faceOf = ({ name, symbol, imageUrl, contentImages }: Token) => ({
  name,
  symbol,
  imageUrl,
  contentImages: contentImages.slice(0, 9),
});

/** Everything of a Token that can be given back to its issuer today. */
function quote(world: World, account: Account, token: Token): DiscardQuote {
  if (isExpired(world, token)) refuse(400, 'DISCARD_TOKEN_EXPIRED');
  if (!isTransferable(world, token)) refuse(400, 'DISCARD_TOKEN_NOT_TRANSFERABLE');
  const spendable = spendableCents(world, holdingOf(world, account.wallet, token.id));
  const cents = movesInWholeUnits(token.type) ? spendable - (spendable % 100) : spendable;
  if (cents === 0) refuse(400, 'DISCARD_NO_BALANCE');
  const issuer = issuerOf(world, token);
  return {
    card: { ...faceOf(token), issuerName: issuer.name },
    amount: display(cents, token.type),
    amountCents: String(cents),
    network: NETWORK,
    chainId: CHAIN_ID,
    collectorAddress: issuer.wallet,
    sourceWalletAddress: account.wallet,
    tokenAddress: token.id,
  };
}

const findDiscard = ({ world, account }: Call, idempotencyKey: string) =>
  world.discards.find(
    (one) => one.accountId === account.id && one.idempotencyKey === idempotencyKey,
  );

function confirm(call: Call) {
  const { world, account, body, request } = call;
  const idempotencyKey = text(body, 'idempotencyKey');
  const earlier = findDiscard(call, idempotencyKey);
  if (earlier) {
    const { id: operationId, status } = world.operations.get(earlier.operationId)!;
    return { operationId, status };
  }
  const token = findToken(world, text(body, 'tokenAddress'));
  const today = quote(world, account, token);
  const cents = parseAmount(body.amount);
  const isSameQuote =
    String(cents) === today.amountCents &&
    isSameAddress(text(body, 'collectorAddress'), today.collectorAddress) &&
    body.network === NETWORK &&
    body.chainId === CHAIN_ID;
  if (!isSameQuote) refuse(409, 'DISCARD_QUOTE_CHANGED');
  spendAuthorization(world, account, {
    text: request.headers['x-payment-authorization'],
    request: {
      kind: 'TRANSFER',
      key: idempotencyKey,
      tokenAddress: token.id,
      target: today.collectorAddress,
      amount: today.amount,
    },
  });

  const operation = moveValue(world, {
    type: 'TOKEN_DISCARD',
    token,
    cents,
    from: account.wallet,
    to: today.collectorAddress,
    actorId: account.id,
    onSucceeded() {
      discard.confirmedAt = world.clock.isoNow();
      discard.remainingCents = holdingOf(world, account.wallet, token.id).cents;
    },
  });
  const discard: Discard = world.discards.put({
    id: newId(),
    accountId: account.id,
    idempotencyKey,
    operationId: operation.id,
    tokenAddress: token.id,
    cents,
    collectorWallet: today.collectorAddress,
  });
  return { operationId: operation.id, status: operation.status };
}

function intentView(world: World, discard: Discard): DiscardIntent {
  const { type } = world.tokens.get(discard.tokenAddress)!;
  const { status, txHash = null } = world.operations.get(discard.operationId)!;
  return {
    id: discard.id,
    operationId: discard.operationId,
    status,
    txHash,
    confirmedAt: discard.confirmedAt ?? null,
    amount: display(discard.cents, type),
    tokenAddress: discard.tokenAddress,
    collectorAddress: discard.collectorWallet,
  };
}

function historyItem(world: World, discard: Discard): DiscardHistoryItem {
  const token = world.tokens.get(discard.tokenAddress)!;
  return {
    id: discard.id,
    card: faceOf(token),
    amount: display(discard.cents, token.type),
    confirmedAt: discard.confirmedAt!,
    network: NETWORK,
    remainingBalance: display(discard.remainingCents ?? 0, token.type),
    collectorAddress: discard.collectorWallet,
    txHash: world.operations.get(discard.operationId)?.txHash ?? '',
  };
}

export const discard = forAccounts({
  'GET /discard/status': ({ world }) => ({ available: world.settings.discardAvailable }),

  'GET /discard/quote/:tokenAddress': ({ world, account }, tokenAddress) =>
    quote(world, account, findToken(world, tokenAddress)),

  'POST /discard/confirm': confirm,

  'GET /discard/intents/:idempotencyKey': (call, idempotencyKey) => {
    const found = findDiscard(call, idempotencyKey);
    return found ? intentView(call.world, found) : null;
  },

  'GET /discard/history': ({ world, account, query }) => {
    const done = world.discards
      .filter(({ accountId, confirmedAt }) => accountId === account.id && confirmedAt !== undefined)
      .map((one) => ({ ...one, createdAt: one.confirmedAt! }));
    return cursorOf(newestFirst(done), query, (one) => historyItem(world, one));
  },
});
