/*
 * Runs both notice stores against a test session and mocked server functions, so that their phases
 * can be checked without a network. setUp signs a person in and builds the list and a maker of
 * open notices over the same runs. Each test sets the answers of the mocks, calls the methods of a
 * store in order and compares the snapshot. Where a restart or reload may happen only once, the
 * number of server calls is checked too.
 */
import { apiError } from '@/services/api/apiError';
import type { VuskNotice } from '@/services/api/types';
import { createTestSession, createWaits } from '@/session/session.testing';

import { createNoticeList } from './createNoticeList';
import { createOpenNotice } from './createOpenNotice';

/**
 * The cast lets a test give just the fields it looks at. A notice is unread unless readAt is
 * passed.
 */
const notice = (id: string, more: Partial<VuskNotice> = {}) =>
  ({ id, readAt: null, ...more }) as VuskNotice;
/**
 * The envelope that accepted opens; the stores work with what is in data.
 */
const ok = <T>(data: T) => ({ code: 0, message: 'ok', data });
/**
 * Without a cursor this is the last page, after which loadNextPage asks for nothing.
 */
const page = (items: VuskNotice[], nextCursor: string | null = null) =>
  ok({ available: true, items, nextCursor });
/**
 * Carries a status but no code, since the phases are chosen by status alone.
 */
const refusal = (status: number) => apiError('No', undefined, status);

/**
 * listVuskNotices and markVuskNoticesRead have no answer of their own here, so a test that reaches
 * them has to set one first.
 */
async function setUp() {
  const session = createTestSession(createWaits());
  await session.signInAs('ada');
  const listVuskNotices = jest.fn();
  const markAllVuskNoticesRead = jest.fn(async () => ok(undefined));
  const getVuskNotice = jest.fn(async () => ok(notice('a')));
  const markVuskNoticesRead = jest.fn();
  const runs = session.createFinancialRuns();
  return {
    ...session,
    listVuskNotices,
    markAllVuskNoticesRead,
    getVuskNotice,
    markVuskNoticesRead,
    list: createNoticeList(runs, { listVuskNotices, markAllVuskNoticesRead }),
    open: (id: string) => createOpenNotice(runs, { getVuskNotice, markVuskNoticesRead }, id),
  };
}

test('a list that changed under its cursor starts again, once', async () => {
  const { list, listVuskNotices } = await setUp();
  listVuskNotices.mockImplementation(async (cursor?: string) => {
    if (cursor) throw refusal(409);
    return page([notice('a')], 'next');
  });
  await list.load();
  await list.loadNextPage();
  expect(list.getSnapshot()).toMatchObject({ phase: 'ready', notices: [{ id: 'a' }] });
  await list.loadNextPage();
  expect(list.getSnapshot()).toEqual({ phase: 'error' });
  // The four calls are the first page, the refused cursor, the first page again and the cursor
  // refused again. The restart leaves its flag set, so the second refusal ends in the error phase.
  expect(listVuskNotices).toHaveBeenCalledTimes(4);
});

test('a repeated notice stays as it was', async () => {
  const { list, listVuskNotices } = await setUp();
  // The second page brings a once more under another name. The copy that is already shown wins,
  // and only b is added.
  listVuskNotices
    .mockResolvedValueOnce(page([notice('a', { tokenName: 'Tea' })], 'next'))
    .mockResolvedValueOnce(page([notice('a', { tokenName: 'Coffee' }), notice('b')]));
  await list.load();
  await list.loadNextPage();
  expect(list.getSnapshot()).toMatchObject({
    notices: [{ id: 'a', tokenName: 'Tea' }, { id: 'b' }],
  });
});

// The 409 comes without a cursor here, so nothing starts again and it counts like a lost network.
test.each([
  ['a first page that is refused as outdated', refusal(409), 'error'],
  ['a right that was taken away', refusal(403), 'revoked'],
  ['a lost network', new Error('offline'), 'error'],
])('%s shows no list', async (_case, failure, phase) => {
  const { list, listVuskNotices } = await setUp();
  listVuskNotices.mockRejectedValue(failure);
  await list.load();
  expect(list.getSnapshot()).toEqual({ phase });
});

test('reading all leaves the times of the read ones, and a revocation takes the list away', async () => {
  const { list, listVuskNotices, markAllVuskNoticesRead } = await setUp();
  listVuskNotices.mockResolvedValue(page([notice('a'), notice('b', { readAt: 'before' })]));
  await list.load();
  // A lost network leaves a unread. The next call succeeds and dates a alone, because b has a time
  // already. The 404 after that counts as a revocation.
  markAllVuskNoticesRead.mockRejectedValueOnce(new Error('offline'));
  await list.readAll();
  expect(list.getSnapshot()).toMatchObject({ notices: [{ readAt: null }, { readAt: 'before' }] });
  await list.readAll();
  expect(list.getSnapshot()).toMatchObject({
    notices: [{ readAt: expect.stringMatching(/^\d{4}-/) }, { readAt: 'before' }],
  });
  markAllVuskNoticesRead.mockRejectedValueOnce(refusal(404));
  await list.readAll();
  expect(list.getSnapshot()).toEqual({ phase: 'revoked' });
});

test('an opened notice that was not read as expected is loaded once more', async () => {
  const { open, getVuskNotice, markVuskNoticesRead } = await setUp();
  // The first marking reports 0, so the notice is loaded a second time. The second reports 1, and
  // the store sets readAt itself, since the mocked notice stays unread.
  markVuskNoticesRead.mockResolvedValueOnce(ok({ updatedCount: 0 }));
  markVuskNoticesRead.mockResolvedValueOnce(ok({ updatedCount: 1 }));
  const first = open('a');
  await first.load();
  expect(getVuskNotice).toHaveBeenCalledTimes(2);
  expect(first.getSnapshot()).toMatchObject({ notice: { readAt: expect.any(String) } });

  markVuskNoticesRead.mockResolvedValue(ok({ updatedCount: 0 }));
  const second = open('a');
  await second.load();
  // Two loads by the first object and two by the second, which has a repeat of its own.
  expect(getVuskNotice).toHaveBeenCalledTimes(4);
  expect(second.getSnapshot()).toEqual({ phase: 'error' });
});

test('without a proven wallet the person is asked to sign in again', async () => {
  const { list, open, listVuskNotices, getVuskNotice, authStore } = await setUp();
  await authStore.logout();
  await list.load();
  expect(list.getSnapshot()).toEqual({ phase: 'identity' });
  const notice = open('a');
  await notice.load();
  expect(notice.getSnapshot()).toEqual({ phase: 'identity' });
  // A run without an owner has to end before either server function is called.
  expect([listVuskNotices, getVuskNotice].flatMap(({ mock }) => mock.calls)).toEqual([]);
});

test('nobody is asked for a notice without an id', async () => {
  const { open, getVuskNotice } = await setUp();
  const nothing = open('');
  await nothing.load();
  expect(nothing.getSnapshot()).toEqual({ phase: 'revoked' });
  expect(getVuskNotice).not.toHaveBeenCalled();
});
