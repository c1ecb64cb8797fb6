/*
 * Tests createNoticeReading against fake server calls: how ids are batched, when the session stops
 * the sending, and what a refusal by the server does. Each test gets a fresh reading from setUp,
 * with a subscriber that counts the change signals. Calling endSession flips the answer that the
 * reading gets when it next checks the session.
 */
import type { PersonalWalletNotice } from '@/services/api/types';
import type { FinancialSession } from '@/session';

import { createNoticeReading } from './createNoticeReading';

const session = { token: 'ada' } as FinancialSession;
const accepted = { code: 0, message: 'ok', data: undefined };
const refused = { code: 1, message: 'No such notice', data: undefined };

function setUp() {
  let isCurrent = true;
  // Stands behind all three marking calls, so its count covers whichever of them a test uses.
  const marked = jest.fn(async (_ids: string[]) => accepted as { code: number; message: string });
  const listed = jest.fn();
  const reading = createNoticeReading({
    isCurrentFinancialSession: async () => isCurrent,
    listPersonalWalletNotices: listed,
    markPersonalNoticesRead: marked as never,
    markConsumerNoticesRead: marked as never,
    markAllConsumerNoticesRead: marked as never,
  });
  const heard = jest.fn();
  reading.subscribePersonalNoticeChanges(heard);
  return { ...reading, marked, listed, heard, endSession: () => (isCurrent = false) };
}
const ids = (count: number) => Array.from({ length: count }, (_, index) => `n${index}`);

describe('reading notices of the wallet', () => {
  test('goes out a hundred at a time, each notice once', async () => {
    const { readPersonalWalletNotices, marked, heard } = setUp();
    // These are 251 ids with n0 twice. The repeat is dropped before slicing, which leaves batches
    // of 100, 100 and 50, with one signal after each.
    await readPersonalWalletNotices([...ids(250), 'n0'], session);
    expect(marked.mock.calls.map(([some]) => some)).toEqual([
      ids(250).slice(0, 100),
      ids(250).slice(100, 200),
      ids(250).slice(200),
    ]);
    expect(heard).toHaveBeenCalledTimes(3);
  });

  test('ends in silence with the session', async () => {
    const { readPersonalWalletNotices, marked, heard, endSession } = setUp();
    // The session ends on the signal after the first batch, so the check before the second one
    // stops the loop, and the promise still resolves.
    heard.mockImplementation(endSession);
    await readPersonalWalletNotices(ids(250), session);
    expect(marked).toHaveBeenCalledTimes(1);
  });

  test('fails with the words of the server', async () => {
    const { readPersonalWalletNotices, marked, heard } = setUp();
    // The refusal of the second batch keeps the third from being sent, and only the first is
    // signalled.
    marked.mockResolvedValueOnce(accepted).mockResolvedValueOnce(refused);
    await expect(readPersonalWalletNotices(ids(250), session)).rejects.toThrow('No such notice');
    expect(marked).toHaveBeenCalledTimes(2);
    expect(heard).toHaveBeenCalledTimes(1);
  });
});

test('what was read counts although the session was renewed meanwhile, and nothing is read after it', async () => {
  const { readConsumerNotices, marked, heard, endSession } = setUp();
  // The session is checked before sending and not after, so an end during the request still gives
  // true and a signal.
  marked.mockImplementationOnce(async () => {
    endSession();
    return accepted;
  });
  expect(await readConsumerNotices(['a', 'a'], session)).toBe(true);
  // Unlike the personal ids, these go out as given, with the repeat.
  expect(marked).toHaveBeenCalledWith(['a', 'a'], session);
  expect(heard).toHaveBeenCalledTimes(1);
  expect(await readConsumerNotices(['b'], session)).toBe(false);
  expect(marked).toHaveBeenCalledTimes(1);
});

describe('acknowledging everything', () => {
  const page = (unread: string[], nextCursor?: string) => {
    const items = [{ id: 'old', readAt: '2026-01-01' }, ...unread.map((id) => ({ id }))];
    return { ...accepted, data: { items: items as PersonalWalletNotice[], nextCursor } };
  };

  test('reads every page, also of a server that names one cursor for ever', async () => {
    const { acknowledgePersonalActivity, listed, marked } = setUp();
    // From the second page on, the cursor is 'next' again. It has been followed once by then, so
    // the loop ends there.
    listed.mockResolvedValueOnce(page(['a'], 'next')).mockResolvedValue(page(['b'], 'next'));
    const onRead = jest.fn();
    await acknowledgePersonalActivity(session, { isActive: () => true, onRead });
    expect(marked.mock.calls.map(([some]) => some)).toEqual([['a'], ['b']]);
    expect(onRead.mock.calls).toEqual([[['a']], [['b']]]);
  });

  test('stops when the page is left', async () => {
    const { acknowledgePersonalActivity, listed, marked } = setUp();
    let isActive = true;
    // The page is left while the list is on its way, so the check after the answer must catch it
    // before 'a' is marked.
    listed.mockImplementation(async () => {
      isActive = false;
      return page(['a'], 'next');
    });
    await acknowledgePersonalActivity(session, { isActive: () => isActive });
    expect(listed).toHaveBeenCalledTimes(1);
    expect(marked).not.toHaveBeenCalled();
  });
});
