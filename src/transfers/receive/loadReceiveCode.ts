import type { MerchantReceiveQrPayload, UserReceiveQrPayload } from '@tavrin/shared-domain';

import { generateMerchantQR, getConsumerProfile, getReceiveQR } from '@/services/api';
import { getConsumerProfileQr } from '@/services/api/consumer';
import { dataOf } from '@/services/api/dataOf';
import { isSameAddress } from '@/services/api/isSameAddress';
import type { ApiEnvelope, AuthContext } from '@/services/api/types';
import { authStore, isMerchantContext } from '@/session';

export type ReceiveCode = {
  /** What the code says; missing where the server's answer doesn't fit the wallet. */
  payload?: UserReceiveQrPayload | MerchantReceiveQrPayload;
  // Who is paid, for a personal wallet.
  publicId?: string;
  name?: string;
  avatarUrl?: string;
};

export const isSameContext = (one: AuthContext, other: AuthContext) =>
  one.contextId === other.contextId && isSameAddress(one.walletAddress, other.walletAddress);

/** Money would go astray if the account had lost the wallet while its code was made. */
async function expectStored(wallet: AuthContext) {
  const contexts = await authStore.getAuthContexts();
  if (!contexts.some((context) => isSameContext(context, wallet))) {
    throw new Error('The wallet is gone.');
  }
}

const dataIfDone = <T>(answer: ApiEnvelope<T> | null) =>
  answer?.code === 0 ? answer.data : undefined;

async function loadMerchantCode(wallet: AuthContext): Promise<ReceiveCode> {
  const payload = await dataOf(generateMerchantQR({}, wallet.contextId));
  await expectStored(wallet);
  const isRight =
    payload?.type === 'merchant_receive' &&
    isSameAddress(payload.walletAddress, wallet.walletAddress);
  return isRight ? { payload } : {};
}

async function loadPersonalCode(wallet: AuthContext): Promise<ReceiveCode> {
  const [identity, receive, user, profile] = await Promise.all([
    getConsumerProfileQr(),
    getReceiveQR(wallet.contextId),
    authStore.getAuthUser(),
    getConsumerProfile().catch(() => null), // only for the picture
  ]);
  await expectStored(wallet);
  const publicId = dataIfDone(identity)?.id;
  const payload = dataIfDone(receive);
  const isRight =
    payload?.type === 'user_receive' && isSameAddress(payload.walletAddress, wallet.walletAddress);
  return {
    payload: publicId && isRight ? { ...payload, publicId } : undefined,
    publicId,
    name: user?.nickname,
    avatarUrl: dataIfDone(profile)?.avatarUrl,
  };
}

/** The code that others scan to pay into a wallet; an empty one without a wallet. */
export async function loadReceiveCode(wallet: AuthContext | undefined): Promise<ReceiveCode> {
  if (!wallet) return {};
  return isMerchantContext(wallet) ? loadMerchantCode(wallet) : loadPersonalCode(wallet);
}
