import type { MerchantReceiveQrPayload, UserReceiveQrPayload } from '@tavrin/shared-domain';

import { accepted } from '@/services/api/accepted';
import { isSameAddress } from '@/services/api/isSameAddress';
import { getConsumerProfile, getConsumerProfileQr } from '@/services/api/profile';
import { generateMerchantQR, getReceiveQR } from '@/services/api/transactions';
import type { AuthContext } from '@/services/api/types';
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

async function loadMerchantCode(wallet: AuthContext): Promise<ReceiveCode> {
  const payload = await accepted(generateMerchantQR({}, wallet.contextId));
  await expectStored(wallet);
  const isRight =
    payload?.type === 'merchant_receive' &&
    isSameAddress(payload.walletAddress, wallet.walletAddress);
  return isRight ? { payload } : {};
}

async function loadPersonalCode(wallet: AuthContext): Promise<ReceiveCode> {
  const [identity, payload, user, profile] = await Promise.all([
    accepted(getConsumerProfileQr()),
    accepted(getReceiveQR(wallet.contextId)),
    authStore.getAuthUser(),
    accepted(getConsumerProfile()).catch(() => null), // only for the picture
  ]);
  await expectStored(wallet);
  const publicId = identity?.id;
  const isRight =
    payload?.type === 'user_receive' && isSameAddress(payload.walletAddress, wallet.walletAddress);
  return {
    payload: publicId && isRight ? { ...payload, publicId } : undefined,
    publicId,
    name: user?.nickname,
    avatarUrl: profile?.avatarUrl,
  };
}

/** The code that others scan to pay into a wallet; an empty one without a wallet. */
export async function loadReceiveCode(wallet: AuthContext | undefined): Promise<ReceiveCode> {
  if (!wallet) return {};
  return isMerchantContext(wallet) ? loadMerchantCode(wallet) : loadPersonalCode(wallet);
}
