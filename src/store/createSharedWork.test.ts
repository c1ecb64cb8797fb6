/*
 * Follows two holders through a log of starts and stops, where a third call after both have let go
 * starts the work afresh.
 */
import { createSharedWork } from './createSharedWork';

test('work that two want runs once, until both have let go', () => {
  const log: string[] = [];
  const want = createSharedWork(() => {
    log.push('start');
    return () => log.push('stop');
  });
  const first = want();
  const second = want();
  first();
  expect(log).toEqual(['start']);
  second();
  want();
  expect(log).toEqual(['start', 'stop', 'start']);
});
