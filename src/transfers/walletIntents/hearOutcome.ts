import { check } from './checks';

// What became of these payments is known, but nobody has been told.
const unheard = new Set<string>();

export const isUnheard = (idempotencyKey: string) => unheard.has(idempotencyKey);

export const markUnheard = (idempotencyKey: string) => void unheard.add(idempotencyKey);

/** Somebody sees the outcome after all: an equal payment from now on is a new one. */
export const markHeard = (idempotencyKey: string) => void unheard.delete(idempotencyKey);

/** Asks what became of a payment, and remembers it as untold until somebody who still looks has the answer. */
export async function hearOutcome<Outcome>(
  idempotencyKey: string,
  isActive: () => boolean,
  ask: () => Promise<Outcome>,
): Promise<Outcome> {
  markUnheard(idempotencyKey);
  const outcome = await ask();
  check(isActive(), 'WORKFLOW_CHANGED');
  markHeard(idempotencyKey);
  return outcome;
}
