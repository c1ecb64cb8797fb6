/*
 * Drives the follower on fake timers against a scripted list of answers: each question takes the
 * next one, and moving the clock forward runs the polling rounds. The tests pin down when polling
 * goes on and when it ends, which callback hears of the end, and that an answer still on its way
 * is dropped after a reset or a stop.
 */
import { createOperationFollower } from './createOperationFollower';
import type { ApiEnvelope, AsyncOperation } from './types';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

type Answer = Partial<ApiEnvelope<Partial<AsyncOperation> | null>> | Error;

function setUp(...answers: Answer[]) {
  // An Error in the list becomes a rejected request; anything else is laid over an envelope with
  // code 0. Once the list is used up the answer carries no data, so the follower would ask again.
  const getOperation = jest.fn(async () => {
    const answer = answers.shift();
    if (answer instanceof Error) throw answer;
    return { code: 0, message: '', ...answer } as ApiEnvelope<AsyncOperation>;
  });
  const callbacks = { onSuccess: jest.fn(), onFailure: jest.fn(), onNeedsReview: jest.fn() };
  const follower = createOperationFollower(getOperation);
  follower.setOptions({ ...callbacks, contextId: 'merchant:7' });
  const stop = follower.start();
  // The async variant also lets promises settle between timers, which is needed because the
  // follower sets its next timer only after an answer has come back.
  const pass = (ms: number) => jest.advanceTimersByTimeAsync(ms);
  return { ...follower, ...callbacks, getOperation, stop, pass };
}
const accepted = { operationId: 'one', status: 'QUEUED' };
const state = (status: AsyncOperation['status']) => ({ data: { id: 'one', status } });

test('asks until the operation has ended, through failures and empty answers', async () => {
  const { track, getSnapshot, getOperation, onFailure, pass } = setUp(
    new Error('offline'),
    { code: 500 },
    { data: null },
    state('PROCESSING'),
    state('FAILED'),
  );
  track(accepted, { type: 'CAMPAIGN_CLAIM', entityId: 'campaign' });
  // With the default interval the questions go out at 2000, 4000 and 6000 ms, so the fourth is
  // still 1 ms away.
  await pass(7999);
  expect(getOperation).toHaveBeenCalledTimes(3);
  expect(getSnapshot()).toMatchObject({ type: 'CAMPAIGN_CLAIM', entityId: 'campaign' });
  await pass(20_000);
  expect(getOperation).toHaveBeenCalledTimes(5);
  expect(getOperation).toHaveBeenLastCalledWith('one', 'merchant:7');
  expect(onFailure).toHaveBeenCalledTimes(1);
});

test('an operation that has ended already is reported without a question, every time', async () => {
  const { track, getOperation, onSuccess, onNeedsReview, pass } = setUp();
  track({ operationId: 'one', status: 'SUCCEEDED' });
  expect(onSuccess).not.toHaveBeenCalled();
  await pass(5000);
  // track forgets the id that was reported last, so the same operation is reported a second time.
  track({ operationId: 'one', status: 'SUCCEEDED' });
  await pass(5000);
  expect(onSuccess).toHaveBeenCalledTimes(2);
  track({ operationId: 'one', status: 'RECONCILIATION_REQUIRED' });
  await pass(5000);
  expect(onNeedsReview).toHaveBeenCalledTimes(1);
  expect(getOperation).not.toHaveBeenCalled();
});

test.each(['reset', 'stop'] as const)('%s drops the answer on its way', async (end) => {
  const follower = setUp();
  let answer = (_: ApiEnvelope<AsyncOperation>) => {};
  follower.getOperation.mockReturnValue(new Promise((resolve) => (answer = resolve)));
  follower.track(accepted);
  await follower.pass(2000);
  follower[end]();
  answer({ code: 0, message: '', ...state('SUCCEEDED') } as ApiEnvelope<AsyncOperation>);
  await follower.pass(5000);
  // Stopping keeps the held operation as it was, while a reset empties the store.
  expect(follower.getSnapshot()?.status).toBe(end === 'reset' ? undefined : 'QUEUED');
  expect(follower.onSuccess).not.toHaveBeenCalled();
  expect(follower.getOperation).toHaveBeenCalledTimes(1);
});
