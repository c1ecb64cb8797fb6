/*
 * Times `decodeQrContent` on ordinary codes and on long, repetitive texts of about 8000
 * characters, and gives one row for each text.
 */
import { decodeQrContent, stringifyTavrinQr } from '@tavrin/shared-domain';

import type { Row } from './row';

const address = `0x${'ab'.repeat(20)}`;
const texts = {
  'a friend’s code': stringifyTavrinQr({ type: 'add_friend', id: 'ann', nickname: 'Ann' }),
  'a transfer link': `ethereum:${address}@1142/transfer?address=${address}&uint256=1.5e18`,
  'brackets only': '['.repeat(8192),
  'a link without end': `ethereum:pay-${'pay-'.repeat(2044)}`,
  'an amount of zeros': `ethereum:${address}/transfer?address=${address}&uint256=${'0'.repeat(8000)}`,
};

/** Microseconds to classify one scanned text. */
export function qrDecoding(): Row[] {
  return Object.entries(texts).map(([title, text]) => {
    const runs = 2000;
    // Lets the engine compile the decoder before the clock starts.
    for (let warmUp = 0; warmUp < 200; warmUp += 1) decodeQrContent(text);
    const startedAt = performance.now();
    for (let run = 0; run < runs; run += 1) decodeQrContent(text);
    // Milliseconds for all runs become microseconds for one: 30 ms over 2000 runs are 15 µs.
    const microseconds = ((performance.now() - startedAt) * 1000) / runs;
    return { title: `Scanned text: ${title}`, value: `${microseconds.toFixed(1)} µs` };
  });
}
