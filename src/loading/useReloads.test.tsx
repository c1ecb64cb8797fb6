/*
 * Follows a page of `useLoaded` whose first load fails, up to the moment when `useReloads` would
 * ask again.
 */
import { act, renderHook } from '@testing-library/react-native';

import { apiError } from '@/services/api/apiError';

import { useLoaded } from './useLoaded';

// Polling rests on a covered screen, so the page has to count as focused.
jest.mock('expo-router', () => ({ useIsFocused: () => true }));

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test.each([
  ['without an answer asks again by itself', new Error('No network'), 'ready'],
  ['that was refused waits for a press', apiError('Not yours', undefined, 403), 'failed'],
])('a page %s', async (_case, error, outcome) => {
  const load = jest.fn().mockRejectedValueOnce(error).mockResolvedValue('there');
  const { result } = renderHook(() => useLoaded(load, [], { isPublic: true }));
  await act(() => jest.advanceTimersByTimeAsync(9000));
  expect(result.current).toMatchObject({ phase: 'failed', error });
  // Now 11 seconds have passed, beyond the 10 after which an unanswered page asks again.
  await act(() => jest.advanceTimersByTimeAsync(2000));
  expect(result.current.phase).toBe(outcome);
  await act(() => jest.advanceTimersByTimeAsync(60_000));
  // The further minute adds no call: an answer ends the polling.
  expect(load).toHaveBeenCalledTimes(outcome === 'ready' ? 2 : 1);
});
