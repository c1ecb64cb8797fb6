import type { LedgerInteractions } from '@/services/api/types';

import { createInteractions, type ReactionRequests, type Viewer } from './createInteractions';

const likedBy = (likesCount: number): LedgerInteractions => ({
  likedByMe: false,
  likesCount,
  commentsCount: 0,
  comments: { items: [] },
});
const ok = <T>(data: T) => ({ code: 0, message: 'ok', data });

const environment = { baseUrl: 'https://server.example', revision: 1 };

function setUp(requests: Partial<ReactionRequests>) {
  const viewer: Viewer = {
    owner: { token: 'token', revision: 1 },
    isCurrent: async () => true,
    getEnvironment: () => environment,
    isCurrentEnvironment: () => true,
  };
  const target = { id: 'post', kind: 'POST', isOpen: true } as const;
  return createInteractions(target, viewer, requests as ReactionRequests);
}

test('an answer that was overtaken takes nothing away, also when it fails', async () => {
  const slow = Promise.withResolvers<never>();
  const getLedgerInteractions = jest
    .fn()
    .mockReturnValueOnce(slow.promise)
    .mockResolvedValue(ok(likedBy(3)));
  const interactions = setUp({ getLedgerInteractions });
  const first = interactions.load();
  await interactions.load();
  slow.reject(new Error('Timed out'));
  await first;
  expect(interactions.getSnapshot()).toMatchObject({ data: { likesCount: 3 }, hasFailed: false });
});

test('a comment that couldn’t be sent is still there after the next try to load', async () => {
  const interactions = setUp({
    getLedgerInteractions: async () => ok(likedBy(3)),
    createLedgerComment: () => Promise.reject(new Error('No network')),
  });
  await interactions.load();
  interactions.type('Lovely');
  await interactions.addComment();
  expect(interactions.getSnapshot()).toMatchObject({ data: null, isOpen: false, hasFailed: true });
  await interactions.load();
  expect(interactions.getSnapshot()).toMatchObject({ input: 'Lovely', hasFailed: false });
});

test('a comment that arrived although its answer got lost isn’t typed any more', async () => {
  const arrived = { id: 'new', user: { id: 'me', nickname: '', username: '' }, text: 'Lovely' };
  const comments = { items: [{ ...arrived, isMine: true }] };
  const interactions = setUp({
    getLedgerInteractions: jest
      .fn()
      .mockResolvedValueOnce(ok(likedBy(3)))
      .mockResolvedValueOnce(ok(likedBy(3))) // asked for before the comment was there
      .mockResolvedValue(ok({ ...likedBy(3), commentsCount: 1, comments })),
    createLedgerComment: () => Promise.reject(new Error('Timed out')),
  });
  await interactions.load();
  interactions.type('Lovely ');
  await interactions.addComment();
  await interactions.load();
  await interactions.load();
  expect(interactions.getSnapshot()).toMatchObject({ input: '' });
});
