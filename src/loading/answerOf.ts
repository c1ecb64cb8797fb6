import { apiError, getApiErrorCode } from '@/services/api/apiError';
import type { AccountOwner, Run, Runs } from '@/session';

import { beginQuestion } from './firstScreen';

export type Answer<T> = { data: T } | { error: unknown };

/** Asks for an account; the request itself needn't carry the owner's token. */
export type Ask<T, Owner> = (owner: Owner, run: Run) => Promise<T>;

export async function settle<T>(ask: () => Promise<T>): Promise<Answer<T>> {
  try {
    return { data: await ask() };
  } catch (error) {
    return { error };
  }
}

const SESSION_MISSING = 'SESSION_MISSING';

/** Whether nobody was asked, because nobody is signed in or (for money and notices) no wallet is proven. */
export const isSessionMissing = (error: unknown) => getApiErrorCode(error) === SESSION_MISSING;

function ownerOf<Owner extends AccountOwner>({ owner }: Run<Owner>): Owner {
  if (!owner) throw apiError('Session expired', SESSION_MISSING, 401);
  return owner;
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
  const endQuestion = beginQuestion();
  try {
    for (let isRepeated = false; ; isRepeated = true) {
      const run = await runs.begin();
      const answer = await settle(async () => ask(ownerOf(run), run));
      const staleness = await run.getStaleness();
      if (staleness === null || (staleness === 'renewed' && isRepeated)) return answer;
      if (staleness !== 'renewed') return null;
    }
  } finally {
    endQuestion();
  }
}

/** Work that changes something. Between its steps it can ask whether to go on. */
export type Act<T, Owner> = (run: { owner: Owner; isWanted: () => Promise<boolean> }) => Promise<T>;

/** As `answerOf` for work that must not be repeated: under a renewed token its outcome counts as well. */
export async function outcomeOf<T, Owner extends AccountOwner>(
  runs: Runs<Owner>,
  act: Act<T, Owner>,
): Promise<Answer<T> | null> {
  const run = await runs.begin();
  const isWanted = async () => {
    const staleness = await run.getStaleness();
    return staleness === null || staleness === 'renewed';
  };
  if (!(await isWanted())) return null; // the account has changed since the press
  const outcome = await settle(async () => act({ owner: ownerOf(run), isWanted }));
  return (await isWanted()) ? outcome : null;
}
