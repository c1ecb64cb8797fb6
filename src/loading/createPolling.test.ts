/*
 * Runs a polling on a fake clock and checks what it asks, what its snapshot shows and when it
 * tells the end. setUp builds it around an `ask` that hands out the letters of a string in turn
 * and then '…', which is no end. `pass` moves the clock, so waits of minutes cost no real time.
 */
import { createPolling, type PollingRules } from './createPolling';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/**
 * The async form lets promise callbacks run between timers; the wait after an answer is set in
 * such a callback.
 */
const pass = (ms: number) => jest.advanceTimersByTimeAsync(ms);

/** Answers with one state after the other; "!" fails. */
function setUp(states: string, rules: PollingRules<string> = {}) {
  const answers = [...states];
  const ask = jest.fn(async () => {
    const state = answers.shift() ?? '…';
    if (state === '!') throw new Error('offline');
    return state;
  });
  const onEnd = jest.fn();
  const polling = createPolling(ask, { isOver: (state) => state === 'Z', ...rules });
  return { polling, ask, onEnd, start: () => polling.start(onEnd) };
}

test('asks through failures until the end, and tells it once', async () => {
  const { polling, start, ask, onEnd } = setUp('A!BZ');
  start();
  await pass(2000);
  expect(polling.getSnapshot()).toEqual({ answer: 'A', error: expect.any(Error) });
  await pass(2000);
  expect(polling.getSnapshot()).toEqual({ answer: 'B' });
  await pass(60_000);
  await polling.refresh();
  // A, the failure, B and Z, then the one by hand: it gets '…', and no timer is left after Z.
  expect(ask).toHaveBeenCalledTimes(5);
  expect(onEnd.mock.calls).toEqual([['Z']]);
});

test('what is known needs no question first, and none at all at its end', async () => {
  const open = setUp('B', { first: 'A' });
  open.start();
  await pass(1999);
  expect(open.ask).not.toHaveBeenCalled();
  await pass(1);
  expect(open.polling.getSnapshot()).toEqual({ answer: 'B' });

  const over = setUp('', { first: 'Z' });
  over.start()();
  // take('Z') runs a second time here, but hasEnded is already set, so onEnd stays at one call.
  over.start();
  await pass(60_000);
  expect(over.ask).not.toHaveBeenCalled();
  expect(over.onEnd).toHaveBeenCalledTimes(1);
});

test('a late answer never takes the place of a newer one', async () => {
  const { polling, start, ask } = setUp('', { first: 'A' });
  const answers: ((state: string) => void)[] = [];
  ask.mockImplementation(() => new Promise((resolve) => answers.push(resolve)));
  start();
  void polling.refresh();
  void polling.refresh();
  answers[1]!('Z');
  // Question 2 was answered first, so `answered` is 2 when this answer to question 1 arrives, and
  // 1 < 2 drops it.
  answers[0]!('A');
  await pass(0);
  expect(polling.getSnapshot()).toEqual({ answer: 'Z' });
});

test.each<[string, { everyMs: unknown; maxRounds?: number }, number]>([
  ['as often as the server wants', { everyMs: 500 }, 240],
  ['once a minute when it wants to wait for ever', { everyMs: 1e30 }, 2],
  ['twice a second when it wants hardly any time', { everyMs: 1e-3 }, 240],
  ['every two seconds when it wants no time at all', { everyMs: 0 }, 60],
  ['every two seconds when it wants to turn time back', { everyMs: -1 }, 60],
  ['every two seconds when it names no time', { everyMs: '1e30' }, 60],
  ['no more than so many times', { everyMs: 500, maxRounds: 3 }, 3],
])('asks %s', async (_, { everyMs, maxRounds }, times) => {
  // `first` saves the question at the start, so just the timers count: 120000 / 500 gives 240, and
  // 1e30 is cut to 60000, which gives 2.
  const { polling, start, ask } = setUp('', { first: 'A', maxRounds });
  polling.setInterval(everyMs as number);
  start();
  await pass(120_000);
  expect(ask).toHaveBeenCalledTimes(times);
});

test('a stopped one asks no more and drops the answer on its way', async () => {
  const { polling, start, ask } = setUp('AB');
  const stop = start();
  await pass(0);
  void polling.refresh();
  // The second question is already out; the state 'resting' makes refresh return before it takes
  // B.
  stop();
  await pass(60_000);
  expect(polling.getSnapshot()).toEqual({ answer: 'A' });
  expect(ask).toHaveBeenCalledTimes(2);
});
