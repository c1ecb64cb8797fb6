import { environmentAsyncStorage } from '@/environment';
import { accepted } from '@/services/api/accepted';
import { getWalletAccounts } from '@/services/api/signIn';
import { authStore, type Run } from '@/session';

import { createDistributionRecords } from './createDistributionRecords';
import { distributionFault } from './distributionFaults';

/** Fails unless the app acts for this wallet. Asked anew at every step: another one may be chosen meanwhile. */
export async function checkActive(contextId: string) {
  const activeId = await authStore.getActiveContextId();
  if (activeId !== contextId) throw distributionFault('WALLET_NOT_ACTIVE');
}

/** The wallet that Tokens are distributed from, and what the device remembers of earlier distributions. */
export async function openDistribution(contextId: string, { environment }: Run) {
  await checkActive(contextId);
  const { contexts } = await accepted(getWalletAccounts());
  const shop = contexts.find((context) => context.contextId === contextId);
  const user = await authStore.getAuthUser();
  if (!user || shop?.type === 'PERSONAL' || !shop?.capabilities?.canDistribute) {
    throw distributionFault('WALLET_NOT_ACTIVE');
  }
  await checkActive(contextId);
  const { baseUrl } = environment;
  const records = createDistributionRecords(environmentAsyncStorage, {
    baseUrl,
    userId: user.id,
    contextId,
  });
  const [recent, draft] = await Promise.all([records.readRecent(), records.readDraft()]);
  return { shop, records, recent, draft };
}

export type OpenedDistribution = Awaited<ReturnType<typeof openDistribution>>;
