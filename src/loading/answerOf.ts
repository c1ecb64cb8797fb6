import { apiError } from '@/services/api/apiError';
import type { AccountOwner, Run, Runs } from '@/session';

export type Answer<T> = { data: T } | { error: unknown };

/** Asks for an account; the request itself needn't carry the owner's token. */
export type Ask<T, Owner> = (owner: Owner, run: Run) => Promise<T>;

async function settle<T>(ask: () => Promise<T>): Promise<Answer<T>> {
  try {
    return { data: await ask() };
  } catch (error) {
    return { error };
  }
}

/**
 * Brings an answer home, or null when nobody waits for it any more. A token that was renewed
 * meanwhile has the question asked again, once: work that itself changes the session would go on for
 * ever.
 */
export async function answerOf<T, Owner extends AccountOwner>(
  runs: Runs<Owner>,
  ask: Ask<T, Owner>,
): Promise<Answer<T> | null> {
  for (let isRepeated = false; ; isRepeated = true) {
    const run = await runs.begin();
    const answer = await settle(async () => {
      if (!run.owner) throw apiError('Session expired', undefined, 401);
      return ask(run.owner, run);
    });
    const staleness = await run.getStaleness();
    if (staleness === null || (staleness === 'renewed' && isRepeated)) return answer;
    if (staleness !== 'renewed') return null;
  }
}
