/*
 * Value moves in two steps. moveValue checks the amount, takes it from the sender and records a
 * QUEUED operation with pending transaction rows; settle later credits the receiver and confirms
 * the rows, or returns the amount and marks them failed. In between, the amount is in no holding,
 * so an operation has to be ended through settle and not by writing its status. The callers'
 * callbacks run once balances and rows are up to date.
 */
import { refuse } from '../http/refuse';
import { checkWholeUnits } from './amounts';
import type { World } from './createWorld';
import { flows, type FlowType } from './flows';
import { isSameAddress, newId, newTxHash } from './ids';
import { announceTransaction } from './notices';
import type { Operation, Token, Transaction } from './records';
import { leaveTraces } from './traces';
import { holdingOf, spendableCents } from './wallets';

type Movement = {
  type: FlowType;
  token: Token;
  cents: number;
  /** Missing when the amount is newly issued. */
  from?: string;
  /** The sender's wallet gave the amount before, so it isn't taken again. */
  wasSetAside?: true;
  to: string;
  entityId?: string;
  idempotencyKey?: string;
  actorId?: string;
  onSucceeded?: (operation: Operation) => void;
  onFailed?: (operation: Operation) => void;
};

const isEnded = ({ status }: Operation) =>
  status === 'SUCCEEDED' || status === 'FAILED' || status === 'CANCELLED';

/**
 * Not simply the opposite of isEnded: an operation can be neither open nor ended. The timers then
 * leave it alone, while settle still accepts it.
 */
export const isOpen = (operation: Operation) =>
  operation.status === 'QUEUED' || operation.status === 'PROCESSING';

/**
 * One row is written per wallet, each from that wallet's side. Without a sender there is just the
 * incoming row, which names the wallet of the token's merchant as its origin.
 */
function rowsOf(world: World, operation: Operation, token: Token): Transaction[] {
  const { row, action } = flows[operation.type as FlowType];
  const common = {
    operationId: operation.id,
    txHash: '',
    type: row,
    status: 'pending' as const,
    businessAction: action,
    tokenAddress: token.id,
    cents: operation.cents,
    fromWallet: operation.fromWallet ?? world.merchants.get(token.merchantId)!.wallet,
    toWallet: operation.toWallet,
    createdAt: operation.createdAt,
  };
  const incoming = {
    ...common,
    id: newId(),
    wallet: operation.toWallet,
    direction: 'in' as const,
  };
  if (!operation.fromWallet) return [incoming];
  return [{ ...common, id: newId(), wallet: operation.fromWallet, direction: 'out' }, incoming];
}

/**
 * The one way in which value moves. Takes the amount from the sender at once and settles later, as the
 * chain would; the caller answers with the accepted operation.
 */
export function moveValue(world: World, movement: Movement): Operation {
  const { type, token, cents, from, to, onSucceeded, onFailed } = movement;
  const flow = flows[type];
  // The refusals, including the one for a missing balance, come before any balance is changed.
  if (cents <= 0) refuse(400, 'payment amount must be greater than zero');
  checkWholeUnits(token.type, cents);
  if (from) {
    if (isSameAddress(from, to)) refuse(400, 'payer and receiver wallet cannot be the same');
  }
  if (from && !movement.wasSetAside) {
    const holding = holdingOf(world, from, token.id);
    const missing = cents - spendableCents(world, holding);
    // If 500 is asked and 200 is spendable, 300 is missing. An ordinary flow is refused; a
    // fromIssuer flow adds 300 to both the holding and the total supply, after which the full 500
    // is taken.
    if (missing > 0) {
      if (!flow.fromIssuer) {
        refuse(400, 'source wallet balance is insufficient', 'INSUFFICIENT_BALANCE');
      }
      holding.cents += missing;
      token.totalSupplyCents += missing;
    }
    holding.cents -= cents;
  }

  // The callbacks are wrapped so that they can be called without arguments. They read operation
  // only when they run, by which time put has returned it.
  const operation: Operation = world.operations.put({
    id: newId(),
    type,
    status: 'QUEUED',
    entityType: flow.entityType,
    entityId: movement.entityId ?? token.recordId,
    tokenAddress: token.id,
    cents,
    ...(from && { fromWallet: from }),
    toWallet: to.toLowerCase(),
    idempotencyKey: movement.idempotencyKey,
    actorId: movement.actorId,
    createdAt: world.clock.isoNow(),
    onSucceeded: onSucceeded && (() => onSucceeded(operation)),
    onFailed: onFailed && (() => onFailed(operation)),
  });
  for (const row of rowsOf(world, operation, token)) world.transactions.put(row);
  settleLater(world, operation);
  return operation;
}

function settleLater(world: World, operation: Operation) {
  const { settleMs, settleTo } = world.settings;
  // With settleMs null no timer is set, and the operation stays QUEUED until something else calls
  // settle.
  if (settleMs === null) return;
  // With a settleMs of 3000, PROCESSING comes after 1500 and the end after 3000. Each timer looks
  // at the status again, since the operation may have been ended meanwhile. settleTo is the value
  // from when the operation was accepted.
  world.clock.after(settleMs / 2, () => {
    if (operation.status === 'QUEUED') operation.status = 'PROCESSING';
  });
  world.clock.after(settleMs, () => {
    if (isOpen(operation)) settle(world, operation, settleTo);
  });
}

/** Ends an operation, once. One that needs reconciliation keeps the amount until it is ended anew. */
export function settle(
  world: World,
  operation: Operation,
  status: Operation['status'],
  errorMessage?: string,
) {
  // Without this guard, a second call could credit the receiver twice or give the amount back
  // twice.
  if (isEnded(operation)) return;
  operation.status = status;
  if (errorMessage) operation.errorMessage = errorMessage;
  if (status === 'SUCCEEDED') succeed(world, operation);
  if (status === 'FAILED' || status === 'CANCELLED') giveBack(world, operation);
}

const rowsBehind = (world: World, operation: Operation) =>
  world.transactions.filter(({ operationId }) => operationId === operation.id);

function succeed(world: World, operation: Operation) {
  const { fromWallet, toWallet, tokenAddress, cents } = operation;
  const now = world.clock.isoNow();
  // A hash that is already there is kept.
  operation.txHash ??= newTxHash();
  const receiver = holdingOf(world, toWallet, tokenAddress);
  receiver.cents += cents;
  if (operation.type === 'INTEREST') receiver.interestCents += cents;
  for (const wallet of fromWallet ? [fromWallet, toWallet] : [toWallet]) {
    Object.assign(holdingOf(world, wallet, tokenAddress), {
      lastSyncedAt: now,
      lastActivityAt: now,
    });
  }
  const rows = rowsBehind(world, operation);
  for (const row of rows) {
    row.status = 'confirmed';
    row.txHash = operation.txHash;
    // Read after the credit above, so it is the balance at settlement; the sender's share was
    // taken back in moveValue.
    row.balanceAfterCents = holdingOf(world, row.wallet, tokenAddress).cents;
  }
  // Further effects first: what people are told about must be there when they look.
  operation.onSucceeded?.();
  for (const row of rows) announceTransaction(world, row);
  leaveTraces(world, operation);
}

function giveBack(world: World, operation: Operation) {
  const { fromWallet, tokenAddress, cents, errorMessage } = operation;
  // This also applies to an amount that was set aside before the movement. Without a sender nobody
  // is credited here, and only onFailed can react.
  if (fromWallet) holdingOf(world, fromWallet, tokenAddress).cents += cents;
  for (const row of rowsBehind(world, operation)) {
    row.status = 'failed';
    if (errorMessage) row.failureMessage = errorMessage;
  }
  operation.onFailed?.();
}
