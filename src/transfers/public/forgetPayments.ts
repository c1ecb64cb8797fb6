import { getServerEnvironmentSnapshot } from '@/environment';

import type { Payer } from '../intents/openIntentBook';
import { directTransferIntents } from './directTransferIntents';
import { walletTransferIntents } from './walletTransferIntents';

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
  ]);
}
