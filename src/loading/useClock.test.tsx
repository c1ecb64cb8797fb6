/*
 * Runs `useClock` on fake time that starts at 0 and collects the time given by each render.
 */
import { act, renderHook } from '@testing-library/react-native';

import { useClock } from './useClock';

beforeEach(() => jest.useFakeTimers({ now: 0 }));
afterEach(() => jest.useRealTimers());

test('draws again at each moment, near or far, and at no other time', async () => {
  const DAY_MS = 86_400_000;
  const moments = [null, 3000, 1000, 30 * DAY_MS];
  const seen: number[] = [];
  renderHook(() => seen.push(useClock(moments)));
  // Four steps use up the timers, since 30 days outlast one timer; the fifth finds none.
  for (let step = 0; step < 5; step += 1) await act(() => jest.runOnlyPendingTimersAsync());
  expect(seen).toEqual([0, 1000, 3000, 3000 + 2_147_483_647, 30 * DAY_MS]);
});
