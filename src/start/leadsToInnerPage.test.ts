/*
 * Checks which links count as leading to an inner page, however they are disguised.
 */
import { leadsToInnerPage } from './leadsToInnerPage';

// `%256d` takes two rounds: first `%6d`, then `m`. The line break is removed last.
test.each([
  ['pexor://payment-receipt?amount=900', true],
  ['pexor:///x/../Payment-Receipt/', true],
  ['https://tavrin.example/pay%256dent-rec\neipt?amount=900', true],
  ['pexor://expo-development-client/?url=pexor%3A%2F%2Fpayment%2Dreceipt', true],
  ['pexor://web-login-confirm?sessionId=1&scanSecret=2', true],
  ['pexor:///account-action-confirm?sessionId=1', true],
  ['pexor://payment-request?sessionId=100%', false],
  ['pexor://social-login?state=a&socialTicket=b', false],
])('%s leads to an inner page: %s', (link, expected) =>
  expect(leadsToInnerPage(link)).toBe(expected),
);
