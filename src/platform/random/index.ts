/*
 * Random bytes, UUIDs and SHA-256 digests, all taken from expo-crypto.
 */
import {
  CryptoDigestAlgorithm,
  CryptoEncoding,
  digestStringAsync,
  getRandomBytes,
  randomUUID,
} from 'expo-crypto';

import type { Random } from './types';

export type { Random } from './types';

// The same package serves the phone and the browser.
export const random: Random = {
  bytes: (count) => getRandomBytes(count),
  uuid: () => randomUUID(),
  async sha256Base64Url(text) {
    const encoding = CryptoEncoding.BASE64;
    const base64 = await digestStringAsync(CryptoDigestAlgorithm.SHA256, text, { encoding });
    // A digest of 32 bytes makes 44 Base64 characters that end in one "=", so 43 are left.
    return base64.replaceAll('+', '-').replaceAll('/', '_').replaceAll('=', '');
  },
};
