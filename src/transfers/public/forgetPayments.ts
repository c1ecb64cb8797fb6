import { getServerEnvironmentSnapshot } from '@/environment';
import { plainStore } from '@/platform/plainStore';

import type { Payer } from '../intents/openIntentBook';
import { directTransferIntents } from './directTransferIntents';
import { walletTransferIntents } from './walletTransferIntents';

/** Payments outside of the engines are stored only while they are open, each with its payer in the key. */
const OPEN_PAYMENT = /^(merchant-chat-order|discount-purchase|discard-intent):/;

async function forgetOpenPayments({ userId }: Payer) {
  const isOfPayer = (key: string) => key.toLowerCase().includes(userId.toLowerCase());
  const keys = await plainStore.getAllKeys();
  await plainStore.removeItems(keys.filter((key) => OPEN_PAYMENT.test(key) && isOfPayer(key)));
}

/**
 * Removes an account's payments from this device. Those whose outcome is open stay while the account lives:
 * their keys are all that prevents a second payment.
 */
export async function forgetPayments(payer: Payer, { isAccountClosed = false } = {}) {
  const keepsOpen = !isAccountClosed;
  const environment = getServerEnvironmentSnapshot();
  await Promise.all([
    walletTransferIntents.forget({ session: payer, environment }, keepsOpen),
    directTransferIntents.forget(payer, keepsOpen),
    isAccountClosed && forgetOpenPayments(payer),
  ]);
}
