import type { World } from './createWorld';
import type { Account, Operation } from './records';

/** What this person asked for under this key, so that a repeat moves nothing twice. */
export const operationByKey = (
  world: World,
  account: Account,
  idempotencyKey: string | undefined,
): Operation | undefined =>
  idempotencyKey === undefined
    ? undefined
    : world.operations.find(
        (one) => one.idempotencyKey === idempotencyKey && one.actorId === account.id,
      );
