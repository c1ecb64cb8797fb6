/*
 * Turns one wallet operation into at most two ledger entries, one for the sending side and one for
 * the receiving side. The flow table gives each side its trace type, and the same helper runs
 * twice with the two wallets swapped, so each entry names the other side's wallet.
 */
import type { World } from './createWorld';
import { flows, type FlowType } from './flows';
import { newId } from './ids';
import type { Operation, Trace } from './records';
import { ownerOfWallet } from './wallets';

const visibilityOf = { ALL: 'PUBLIC', FRIENDS: 'FRIENDS', SELF: 'PRIVATE' } as const;

/** People's ledgers show what they paid and got, to whom their settings say. */
export function leaveTraces(world: World, operation: Operation) {
  const { senderTrace, receiverTrace } = flows[operation.type as FlowType];
  leaveTrace(world, operation, senderTrace, operation.fromWallet, operation.toWallet);
  leaveTrace(world, operation, receiverTrace, operation.toWallet, operation.fromWallet);
}

function leaveTrace(
  world: World,
  operation: Operation,
  type: Trace['type'] | undefined,
  wallet: string | undefined,
  otherWallet: string | undefined,
) {
  const owner = wallet && ownerOfWallet(world, wallet);
  // Merchants, wallets without a known owner and sides for which the flow has no trace type leave
  // nothing. A payment from a person to a merchant therefore gives one trace at most.
  if (!type || !owner || owner.kind !== 'user') return;
  const { account } = owner;
  world.traces.put({
    id: newId(),
    userId: account.id,
    createdAt: world.clock.isoNow(),
    type,
    note: '',
    title: world.tokens.get(operation.tokenAddress)!.name,
    visibility: visibilityOf[account.ledgerSettings.traceCard],
    version: 1,
    tokenAddress: operation.tokenAddress,
    cents: operation.cents,
    ...(otherWallet && { otherWallet }),
    ...(operation.entityType === 'AIRDROP' && { airdropId: operation.entityId }),
  });
}
