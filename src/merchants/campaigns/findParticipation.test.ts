/*
 * Checks how findParticipation walks through the pages and when it stops. Each case lists the
 * server's answers in order; `look` serves them one by one and reports the reads and the result.
 */
import type { CampaignParticipation } from '@/services/api/types';

import { findParticipation } from './findParticipation';

type Answer = { found?: true; total?: number; pageSize?: number; code?: number };

/** Looks through pages that answer like this, and tells how many it read. */
async function look(answers: Answer[]) {
  let read = 0;
  const participation = await findParticipation('reading', async () => {
    // `read` is both the index of the next answer and the count. A read beyond the listed answers
    // finds undefined and throws, so reading too far fails the test.
    const { found, total = 0, pageSize, code = 0 } = answers[read]!;
    read += 1;
    const joined = { campaignId: found ? 'reading' : 'other' } as CampaignParticipation;
    return { code, message: '', data: { items: [joined], total, pageSize } };
  });
  return { read, hasJoined: participation !== null };
}

// With 50 to a page, a total of 120 makes three pages and 51 makes two; 40 at 20 a page makes two.
// In the shrinking list 40 would make one page, but the three found earlier still stand.
test.each<[string, Answer[], { read: number; hasJoined: boolean }]>([
  [
    'on the third page',
    [{ total: 120 }, { total: 120 }, { total: 120, found: true }],
    { read: 3, hasJoined: true },
  ],
  ['on no page', [{ total: 51 }, { total: 51 }], { read: 2, hasJoined: false }],
  ['on no page of an empty list', [{ total: 0 }], { read: 1, hasJoined: false }],
  [
    'on pages that the server keeps shorter',
    [
      { total: 40, pageSize: 20 },
      { total: 40, pageSize: 20, found: true },
    ],
    { read: 2, hasJoined: true },
  ],
  [
    'in a list that shrinks meanwhile',
    [{ total: 120 }, { total: 40 }, { total: 40, found: true }],
    { read: 3, hasJoined: true },
  ],
])('looks for a campaign %s', async (_, answers, expected) => {
  expect(await look(answers)).toEqual(expected);
});

test('fails where a page can’t be read: the campaign may stand there', async () => {
  await expect(look([{ total: 120 }, { code: 5 }])).rejects.toThrow();
});
