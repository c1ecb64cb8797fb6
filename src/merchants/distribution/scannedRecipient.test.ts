/*
 * Pins down which codes scannedRecipient turns into an address or a public id, and which it turns
 * down by throwing.
 */
import { type AppQrPayload, stringifyTavrinQr } from '@tavrin/shared-domain';

import { scannedRecipient } from './scannedRecipient';

/**
 * Forty hexadecimal digits in mixed case, so the expected values also show that the case is kept.
 */
const wallet = `0x${'aB'.repeat(20)}`;
const app = (payload: AppQrPayload) => stringifyTavrinQr(payload);

test.each([
  [wallet, wallet],
  [app({ type: 'user_receive', walletAddress: wallet }), wallet],
  [app({ type: 'add_friend', id: 'ada' }), 'ada'],
])('%s names somebody', (code, recipient) => expect(scannedRecipient(code)).toBe(recipient));

test.each([
  'ada',
  `ethereum:${wallet}/transfer?address=${wallet}&uint256=1`,
  app({ type: 'merchant_receive', merchantId: 'm', walletAddress: wallet }),
])('%s names nobody', (code) => expect(() => scannedRecipient(code)).toThrow('UNKNOWN_CODE'));
