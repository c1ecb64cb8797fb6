import { check } from './checks';

// Whoever asked what became of these payments had gone before they heard it.
const unheard = new Set<string>();

export const isUnheard = (idempotencyKey: string) => unheard.has(idempotencyKey);

/** Somebody sees the outcome after all: an equal payment from now on is a new one. */
export const markHeard = (idempotencyKey: string) => void unheard.delete(idempotencyKey);

/** Asks what became of a payment, and remembers it as untold until somebody who still looks has the answer. */
export async function hearOutcome<Outcome>(
  idempotencyKey: string,
  isActive: () => boolean,
  ask: () => Promise<Outcome>,
): Promise<Outcome> {
  unheard.add(idempotencyKey);
  const outcome = await ask();
  check(isActive(), 'WORKFLOW_CHANGED');
  markHeard(idempotencyKey);
  return outcome;
}
