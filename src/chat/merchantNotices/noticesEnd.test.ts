/*
 * Checks which failures put an end to the notices and which give null because another try may
 * help. The table passes errors in directly, while the last test takes its error from answerOf.
 */
import { answerOf } from '@/loading/answerOf';
import { apiError } from '@/services/api/apiError';
import { createTestSession } from '@/session/session.testing';

import { noticesEndAfter, noticesUnavailable } from './noticesEnd';

test.each([
  ['a right that was taken away', apiError('No', undefined, 403), 'revoked'],
  ['a notice that is gone', apiError('No', undefined, 404), 'revoked'],
  ['a platform without notices for this account', noticesUnavailable(), 'unavailable'],
  ['an outdated cursor', apiError('No', undefined, 409), null],
  ['a lost network', new Error('offline'), null],
  ['no failure', undefined, null],
])('%s', (_, error, end) => expect(noticesEndAfter(error)).toBe(end));

test('without a proven wallet the person is asked to sign in again', async () => {
  // This session never signs in, so answerOf yields an error instead of the text. An answer with
  // data would pass false on, and the test would fail.
  const answer = await answerOf(createTestSession().createFinancialRuns(), async () => 'notices');
  expect(noticesEndAfter(answer && 'error' in answer && answer.error)).toBe('identity');
});
