/*
 * Counts the calls of a fake fetch that settles only through its abort signal, so each further
 * call is a retry. Fake timers make the long waits pass at once.
 */
import { createNewsFetch } from './createNewsFetch';

const NEWS = 'https://tavrin.test/_matrix/client/v3/sync?filter=1&timeout=30000&since=s1';
const ROOMS = 'https://tavrin.test/_matrix/client/v3/sync?filter=1&timeout=0';

beforeEach(() => jest.useFakeTimers());
afterEach(() => {
  jest.useRealTimers();
  jest.restoreAllMocks();
});

/** A connection that has died: only the caller ends a request. */
function setUp() {
  const request = jest.spyOn(globalThis, 'fetch').mockImplementation(
    (_url, init) =>
      new Promise((_, reject) => {
        init!.signal?.addEventListener('abort', () => reject(new Error('aborted')));
      }),
  );
  return { request, ...createNewsFetch() };
}

test('news are asked for again after 40 seconds, and at once when somebody comes back', async () => {
  const { request, askAgain, ...news } = setUp();
  const end = new AbortController();
  const outcome = news.fetch(NEWS, { signal: end.signal }).catch(({ message }) => message);
  await jest.advanceTimersByTimeAsync(40_000);
  // At 40,000 ms the timer aborts the first attempt. The caller's own signal is still open, so the
  // loop sends a second.
  expect(request).toHaveBeenCalledTimes(2);
  askAgain();
  await jest.advanceTimersByTimeAsync(0);
  expect(request).toHaveBeenCalledTimes(3);
  // This abort is the caller's, so the error is passed on and no fourth request follows.
  end.abort();
  expect(await outcome).toBe('aborted');
});

test('the first answer may take as long as it needs', async () => {
  const { request, askAgain, ...news } = setUp();
  // With `timeout=0` the request goes straight to `fetch`, so `askAgain` has no attempt to end.
  void news.fetch(ROOMS);
  askAgain();
  await jest.advanceTimersByTimeAsync(100_000);
  expect(request).toHaveBeenCalledTimes(1);
});
