import {
  CryptoDigestAlgorithm,
  CryptoEncoding,
  digestStringAsync,
  getRandomBytes,
  randomUUID,
} from 'expo-crypto';

import type { Random } from './types';

export type { Random } from './types';

const sha256 = (text: string, encoding: CryptoEncoding) =>
  digestStringAsync(CryptoDigestAlgorithm.SHA256, text, { encoding });

// The same package serves the phone and the browser.
export const random: Random = {
  bytes: (count) => getRandomBytes(count),
  uuid: () => randomUUID(),
  sha256Hex: (text) => sha256(text, CryptoEncoding.HEX),
  async sha256Base64Url(text) {
    const base64 = await sha256(text, CryptoEncoding.BASE64);
    return base64.replaceAll('+', '-').replaceAll('/', '_').replaceAll('=', '');
  },
};
