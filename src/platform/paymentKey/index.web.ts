import { fromBase64Url, toBase64Url } from '../base64Url';
import { biometrics } from '../biometrics';
import { answerOf, keepFirst, openBrowserDatabase } from '../browserDatabase';
import type { PaymentKey } from './types';

export type * from './types';

const PAIRS = 'pairs';

async function withPairs<T>(work: (database: IDBDatabase) => Promise<T>) {
  const database = await openBrowserDatabase('tavrin-payment-keys', [PAIRS]);
  try {
    return await work(database);
  } finally {
    database.close();
  }
}

/** The pair of this device. Scripts can sign with its private key, but not read it. */
async function pairOf(deviceId: string): Promise<CryptoKeyPair> {
  const algorithm = { name: 'ECDSA', namedCurve: 'P-256' };
  const made = await crypto.subtle.generateKey(algorithm, false, ['sign', 'verify']);
  return withPairs((database) => keepFirst(database, PAIRS, { name: deviceId, value: made }));
}

export const paymentKey: PaymentKey = {
  hasKeyPair: (deviceId) =>
    withPairs(async (database) => {
      const pairs = database.transaction(PAIRS).objectStore(PAIRS);
      return (await answerOf(pairs.count(deviceId))) > 0;
    }),
  async generateKeyPair(deviceId) {
    const { publicKey } = await pairOf(deviceId);
    const { x, y } = await crypto.subtle.exportKey('jwk', publicKey);
    return { x: x!, y: y! };
  },
  async sign(deviceId, promptText, payloadBase64Url) {
    const answer = await biometrics.authenticate({ promptMessage: promptText, cancelLabel: '' });
    if (!answer.success) throw new Error('', { cause: answer.error });
    const { privateKey } = await pairOf(deviceId);
    const algorithm = { name: 'ECDSA', hash: 'SHA-256' };
    const data = fromBase64Url(payloadBase64Url);
    return toBase64Url(new Uint8Array(await crypto.subtle.sign(algorithm, privateKey, data)));
  },
};
