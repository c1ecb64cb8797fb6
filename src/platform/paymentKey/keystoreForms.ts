import { toBase64Url } from '../base64Url';
import type { PublicPoint } from './types';

const NUMBER_LENGTH = 32;

/** The X.509 form of a public key on P-256 ends with its point. */
export function readPublicPoint(x509: Uint8Array): PublicPoint {
  const point = x509.slice(-2 * NUMBER_LENGTH);
  return {
    x: toBase64Url(point.slice(0, NUMBER_LENGTH)),
    y: toBase64Url(point.slice(NUMBER_LENGTH)),
  };
}

/**
 * Two numbers of fixed length from a signature in DER, which writes them with a header of two bytes
 * each, as short as they are, and with a leading zero where the first bit is set.
 */
export function readSignature(der: Uint8Array): Uint8Array {
  const startOfR = 4;
  const endOfR = startOfR + der[3]!;
  const numbers = [der.slice(startOfR, endOfR), der.slice(endOfR + 2)];
  const signature = new Uint8Array(2 * NUMBER_LENGTH);
  numbers.forEach((number, index) => {
    const digits = number.slice(-NUMBER_LENGTH);
    signature.set(digits, (index + 1) * NUMBER_LENGTH - digits.length);
  });
  return signature;
}
