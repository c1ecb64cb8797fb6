/*
 * Follows one operation through useAsyncOperation with fake timers and a mocked server call, then
 * checks which end callbacks ran and how often.
 */
import { act, renderHook } from '@testing-library/react-native';

import { getAsyncOperation } from './transactions';
import { useAsyncOperation } from './useAsyncOperation';

// Jest lifts this call above the imports, so the hook also receives the mock.
jest.mock('./transactions', () => ({ getAsyncOperation: jest.fn() }));
const getOperation = jest.mocked(getAsyncOperation);

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('an operation is followed to its end for its wallet, and each one tells its own', async () => {
  const ends = { onSuccess: jest.fn(), onFailure: jest.fn(), onNeedsReview: jest.fn() };
  const { result } = renderHook(() => useAsyncOperation({ contextId: 'merchant:7', ...ends }));
  // The async act lets state updates and settled promises run before the next expectation.
  const track = (status: string) =>
    act(async () => result.current.track({ operationId: 'one', status }, { type: 'CLAIM' }));

  getOperation.mockResolvedValue({
    code: 0,
    message: '',
    data: { id: 'one', type: 'CLAIM', status: 'FAILED' },
  } as Awaited<ReturnType<typeof getAsyncOperation>>);
  await track('QUEUED');
  expect(result.current).toMatchObject({ isPending: true, operation: { type: 'CLAIM' } });
  // Moves the clock far enough for a poll, whose FAILED answer ends the waiting.
  await act(() => jest.advanceTimersByTimeAsync(2000));
  expect(getOperation).toHaveBeenCalledWith('one', 'merchant:7');
  expect(result.current).toMatchObject({ isPending: false, operation: { status: 'FAILED' } });

  await track('SUCCEEDED');
  await track('SUCCEEDED');
  await track('RECONCILIATION_REQUIRED');
  // Two successes, one failure from the poll, one review: tracking the same finished operation
  // again reports it again.
  expect(Object.values(ends).map(({ mock }) => mock.calls.length)).toEqual([2, 1, 1]);
  act(() => result.current.reset());
  expect(result.current).toMatchObject({ isPending: false, operation: null });
});
