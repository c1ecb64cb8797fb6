import { requireOptionalNativeModule } from 'expo';

import { fromBase64Url, toBase64Url } from '../base64Url';
import { readPublicPoint, readSignature } from './keystoreForms';
import type { PaymentKey } from './types';

export type * from './types';

type Keystore = {
  hasKeyPair(name: string): Promise<boolean>;
  getPublicKey(name: string): Promise<Uint8Array>;
  /** A text is what the phone said when it recognised nobody. */
  sign(name: string, promptText: string, data: Uint8Array): Promise<Uint8Array | string>;
};

const keystore = requireOptionalNativeModule<Keystore>('PaymentBiometricKey');

async function ask<T>(question: (service: Keystore) => Promise<T>): Promise<T> {
  try {
    if (!keystore) throw new Error('This build has no payment key');
    return await question(keystore);
  } catch (cause) {
    throw new Error('', { cause }); // words for developers
  }
}

export const paymentKey: PaymentKey = {
  hasKeyPair: (deviceId) => ask((service) => service.hasKeyPair(deviceId)),
  async generateKeyPair(deviceId) {
    return readPublicPoint(await ask((service) => service.getPublicKey(deviceId)));
  },
  async sign(deviceId, promptText, payloadBase64Url) {
    const data = fromBase64Url(payloadBase64Url);
    const answer = await ask((service) => service.sign(deviceId, promptText, data));
    if (typeof answer === 'string') throw new Error(answer);
    return toBase64Url(readSignature(answer));
  },
};
