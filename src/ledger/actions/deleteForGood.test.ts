/*
 * Feeds `deleteForGood` a row of prepared answers and checks how it ends and how often it asked.
 */
import { apiError } from '@/services/api/apiError';

import { deleteForGood } from './deleteForGood';

const lost = new Error('Timed out');
const gone = apiError('Not found', undefined, 404);
const switched = apiError('Another account', 'SESSION_CHANGED');
const changed = apiError('Version conflict', undefined, 409);
const deleted = { code: 0, message: 'ok', data: null };

test.each([
  ['went through although its answer got lost', [lost, gone], 'fulfilled'],
  ['arrives with the second try', [lost, deleted], 'fulfilled'],
  ['was done by somebody else', [gone], 'fulfilled'],
  ['concerns an older version', [changed], 'rejected'],
  ['finds no server', [lost, lost], 'rejected'],
  ['ends with a switch of the account', [switched], 'rejected'],
] as const)('a deletion that %s', async (_case, answers, outcome) => {
  const ask = jest.fn();
  for (const answer of answers) {
    if (answer instanceof Error) ask.mockRejectedValueOnce(answer);
    else ask.mockResolvedValueOnce(answer);
  }
  const [result] = await Promise.allSettled([deleteForGood(ask)]);
  expect(result.status).toBe(outcome);
  // Each row lists just the answers that should be used up: a lost one is followed by one more
  // request, while a 404, a 409 or a changed session ends the matter at once.
  expect(ask).toHaveBeenCalledTimes(answers.length);
});
