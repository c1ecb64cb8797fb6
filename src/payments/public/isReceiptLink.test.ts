/*
 * Checks that receipt links are recognised behind other schemes, escapes, line breaks and nesting;
 * '%256d' takes two rounds, to '%6d' and then 'm'.
 */
import { isReceiptLink } from './isReceiptLink';

test.each([
  ['tavrin://payment-receipt?amount=900', true],
  ['tavrin:///x/../Payment-Receipt/', true],
  ['https://tavrin.example/pay%256dent-rec\neipt?amount=900', true],
  ['tavrin://expo-development-client/?url=tavrin%3A%2F%2Fpayment%2Dreceipt', true],
  ['tavrin://payment-request?sessionId=100%', false],
])('%s leads to a receipt: %s', (link, expected) => expect(isReceiptLink(link)).toBe(expected));
