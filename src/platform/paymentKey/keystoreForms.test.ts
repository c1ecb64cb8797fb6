import { generateKeyPairSync, sign, verify } from 'node:crypto';

import { readPublicPoint, readSignature } from './keystoreForms';

const { publicKey, privateKey } = generateKeyPairSync('ec', { namedCurve: 'P-256' });

test('reads the point of a public key', () => {
  const { x, y } = publicKey.export({ format: 'jwk' });
  expect(readPublicPoint(publicKey.export({ type: 'spki', format: 'der' }))).toEqual({ x, y });
});

test('reads signatures whose numbers are long, short and negative-looking', () => {
  // One in 128 has a number that is a byte short, every other one a number with a leading zero.
  for (let count = 0; count < 1000; count += 1) {
    const data = Buffer.from([count >> 8, count & 255]);
    const signature = readSignature(sign('sha256', data, privateKey));
    const key = { key: publicKey, dsaEncoding: 'ieee-p1363' } as const;
    expect(verify('sha256', data, key, signature)).toBe(true);
  }
});
