import { getApiErrorStatus } from '@/services/api/apiError';
import type { Accepted } from '@/services/api/types';

import type { DistributionRecords } from './createDistributionRecords';
import type { DistributionDraft } from './distributionDraft';
import { distributionFault } from './distributionFaults';

type Sending = {
  records: DistributionRecords;
  distribute: (draft: DistributionDraft) => Promise<Partial<Accepted>>;
  /** Whether the operator still looks at the page, and the app still acts for the wallet. */
  isCurrent: () => Promise<boolean>;
};

/** After these the server has sent nothing, unless an earlier attempt went through. */
const REFUSALS = [400, 401, 403, 404, 422, 429];

const underWay = new Set<string>();

/**
 * Sends a reviewed draft. It is stored before it leaves, and stays until its fate is known: a draft whose
 * answer got lost can only be sent again with its own key, for which the server distributes once. Gives null
 * when nobody waits for the answer any more.
 */
export async function sendDraft(
  draft: DistributionDraft,
  { records, distribute, isCurrent }: Sending,
) {
  if (underWay.has(records.id)) throw distributionFault('DISTRIBUTION_PENDING');
  underWay.add(records.id);
  try {
    const stored = await records.readDraft();
    if (stored && stored.idempotencyKey !== draft.idempotencyKey) {
      throw distributionFault('DISTRIBUTION_PENDING');
    }
    await records.storeDraft(draft);
    if (!(await isCurrent())) return null;

    const { operationId, status = 'QUEUED' } = await distribute(draft).catch(async (error) => {
      const isRefused = REFUSALS.includes(getApiErrorStatus(error) ?? 0);
      if (!stored && isRefused) await records.removeDraft(draft).catch(() => {});
      throw error;
    });
    if (!operationId) throw distributionFault('DISTRIBUTION_PENDING');
    if (!(await isCurrent())) return null;

    // A draft that can't be removed does no harm: sent again, it gets the same answer.
    await records.removeDraft(draft).catch(() => {});
    if (draft.recipient) await records.remember(draft.recipient).catch(() => {});
    return { operationId, status };
  } finally {
    underWay.delete(records.id);
  }
}
