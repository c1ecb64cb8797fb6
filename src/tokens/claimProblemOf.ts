import { isOutcomeUnknown, isUnanswered } from '@/services/api/apiError';

/** Why nobody can say that the server has taken a claim. */
export type ClaimProblem = 'failed' | 'unknown' | 'unanswered';

/** For a claim of which nothing is known but its error. */
export function claimProblemOf(error: unknown): ClaimProblem {
  if (isUnanswered(error)) return 'unanswered';
  return isOutcomeUnknown(error) ? 'unknown' : 'failed';
}
