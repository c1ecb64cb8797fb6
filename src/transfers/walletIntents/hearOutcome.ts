import { check } from './checks';

// Whoever asked what became of these payments had gone before they heard it.
const unheard = new Set<string>();

export const isUnheard = (idempotencyKey: string) => unheard.has(idempotencyKey);

/** Asks what became of a payment, and remembers it as untold until somebody who still looks has the answer. */
export async function hearOutcome<Outcome>(
  idempotencyKey: string,
  isActive: () => boolean,
  ask: () => Promise<Outcome>,
): Promise<Outcome> {
  unheard.add(idempotencyKey);
  const outcome = await ask();
  check(isActive(), 'WORKFLOW_CHANGED');
  unheard.delete(idempotencyKey);
  return outcome;
}
