/*
 * Checks the badge's text at its limits, and that messages win over requests.
 */
import { messagesBadge } from './messagesBadge';

test.each([
  [100, 0, '99+'],
  [99, 2, '99'],
  [0, 2, ''],
  [0, 0, undefined],
])('%s messages and %s requests show %j', (messages, requests, badge) => {
  expect(messagesBadge(messages, requests).tabBarBadge).toBe(badge);
});
