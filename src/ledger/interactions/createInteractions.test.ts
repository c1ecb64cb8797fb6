/*
 * Runs the real createInteractions against a small server made of an array, and checks what a
 * screen would show after each step. The cases centre on answers that come late, get lost or lack
 * parts, since there the typed text and the new comment must neither vanish nor show twice. The
 * server sends one comment per page, so two comments already make a list with an unread rest.
 */
import { apiError } from '@/services/api/apiError';
import type { LedgerComment, LedgerInteractions } from '@/services/api/types';

import { createInteractions, type ReactionRequests } from './createInteractions';

const ok = <T>(data: T) => ({ code: 0, message: 'ok', data });
const comment = (id: string, text: string, isMine = true): LedgerComment => ({
  id,
  text,
  isMine,
  user: { id: 'me', nickname: '', username: '' },
});

/** A post with the given comments, of which the server sends one at a time. */
function setUp(comments: LedgerComment[] = [], requests: Partial<ReactionRequests> = {}) {
  // The cursor is the index of the next comment as text. With two comments, page 0 holds the first
  // and names '1'; page 1 holds the second and names none, which ends the list.
  const pageAt = (index: number) => ({
    items: comments.slice(index, index + 1),
    nextCursor: index + 1 < comments.length ? String(index + 1) : undefined,
  });
  const read = (): LedgerInteractions => ({
    likedByMe: false,
    likesCount: 3,
    commentsCount: comments.length,
    comments: pageAt(0),
  });
  const target = { id: 'post', kind: 'POST', isOpen: true } as const;
  // Requests given by a test replace these. Liking and deleting have no default, hence the cast: a
  // test that uses them must bring its own.
  const interactions = createInteractions(target, {
    getLedgerInteractions: async () => ok(read()),
    listLedgerComments: async (_id, cursor) => ok(pageAt(Number(cursor))),
    createLedgerComment: async (_id, text) => {
      comments.push(comment('new', text));
      return ok(comments.at(-1)!);
    },
    ...requests,
  } as ReactionRequests);
  // Joins both lists in the order of the screen, so an id that stood in both would show up twice.
  const shown = () => {
    const { data, written, input, hasFailed } = interactions.getSnapshot();
    const ids = [...(data?.comments.items ?? []), ...written].map(({ id }) => id);
    return { ids, input, hasFailed };
  };
  return { interactions, shown };
}

test('an answer that was overtaken takes nothing away, also when it fails', async () => {
  const slow = Promise.withResolvers<never>();
  const likes = { likedByMe: false, likesCount: 3, commentsCount: 0, comments: { items: [] } };
  const getLedgerInteractions = jest
    .fn()
    .mockReturnValueOnce(slow.promise)
    .mockResolvedValue(ok(likes));
  const { interactions } = setUp([], { getLedgerInteractions });
  // Not awaited yet, as it hangs until slow is rejected. The second load overtakes it, and the
  // late failure must then leave the data alone.
  const first = interactions.load();
  await interactions.load();
  slow.reject(new Error('Timed out'));
  await first;
  expect(interactions.getSnapshot()).toMatchObject({ data: { likesCount: 3 }, hasFailed: false });
});

test('a new comment shows at once below a long list, and later in its place', async () => {
  const { interactions, shown } = setUp([comment('1', 'Hm'), comment('2', 'Ah', false)]);
  await interactions.load();
  interactions.type('Lovely ');
  await interactions.addComment();
  // '2' is still unread, so 'new' comes from written. The field is emptied although the text was
  // sent without its trailing space, because the untrimmed input is compared.
  expect(shown()).toEqual({ ids: ['1', 'new'], input: '', hasFailed: false });
  await interactions.loadMore();
  expect(shown().ids).toEqual(['1', '2', 'new']);
  await interactions.loadMore();
  // This page brings 'new' itself. It leaves written in the same step, so the ids stay as they
  // were.
  expect(shown().ids).toEqual(['1', '2', 'new']);
  expect(interactions.getSnapshot().written).toEqual([]);
});

test('people comment where the server names no list of comments yet', async () => {
  // The answer has neither comments nor a count. An empty list takes their place, without which
  // addComment would have nothing to start from.
  const getLedgerInteractions = jest.fn().mockResolvedValueOnce(ok({ likesCount: 3 }));
  const { interactions, shown } = setUp([], { getLedgerInteractions });
  await interactions.load();
  expect(shown()).toEqual({ ids: [], input: '', hasFailed: false });
  getLedgerInteractions.mockResolvedValue(ok({ comments: { items: [comment('new', 'First')] } }));
  interactions.type('First');
  await interactions.addComment();
  expect(shown()).toEqual({ ids: ['new'], input: '', hasFailed: false });
});

test.each<[string, unknown, boolean, object]>([
  ['got lost', new Error('Timed out'), true, { ids: ['1', 'new'], input: '', hasFailed: false }],
  ['never came', new Error('No network'), false, { ids: [], input: 'Lovely', hasFailed: true }],
  [
    'was no',
    apiError('Too many', undefined, 429),
    false,
    { ids: [], input: 'Lovely', hasFailed: true },
  ],
])('a comment whose answer %s', async (_case, error, arrives, expected) => {
  // The viewer said the same before, on a page that they never opened.
  const comments = [comment('1', 'Hm'), comment('2', 'Lovely')];
  // The array grows before the error is thrown: the comment is stored, but its answer is lost.
  const { interactions, shown } = setUp(comments, {
    async createLedgerComment(_id, text) {
      if (arrives) comments.push(comment('new', text));
      throw error;
    },
  });
  await interactions.load();
  interactions.type('Lovely');
  await interactions.addComment();
  // In the first case the search passes '2', which has the same text: it stands at index 1, below
  // the count of 2 from before sending. 'new' at index 2 matches.
  expect(shown()).toEqual(expected);
  await interactions.load();
  // Loading again must not mistake the old 'Lovely' for the one that failed, or the viewer's text
  // would be lost.
  expect(shown().input).toBe(arrives ? '' : 'Lovely');
});

test('a comment that arrives late, without an answer, is no longer typed', async () => {
  const comments = [comment('1', 'Hm')];
  const { interactions, shown } = setUp(comments, {
    createLedgerComment: () => Promise.reject(new Error('Timed out')),
  });
  await interactions.load();
  interactions.type('Lovely');
  await interactions.addComment();
  expect(shown()).toMatchObject({ input: 'Lovely', hasFailed: true });
  // The failed attempt is still remembered, so this later load finds the comment at index 1,
  // behind the one known before, and clears the field.
  comments.push(comment('new', 'Lovely'));
  await interactions.load();
  expect(shown()).toEqual({ ids: ['1', 'new'], input: '', hasFailed: false });
});
