import { accepted } from '@/services/api/accepted';
import { getApiErrorCode, getApiErrorStatus, isOutcomeUnknown } from '@/services/api/apiError';
import type { ApiEnvelope } from '@/services/api/types';

/**
 * Deletes a record in the version that `ask` names. When the answer gets lost it asks once more: a
 * record that is gone by then was deleted.
 */
export async function deleteForGood(ask: () => Promise<ApiEnvelope<unknown>>) {
  const remove = () =>
    accepted(ask()).catch((error: unknown) => {
      if (getApiErrorStatus(error) !== 404) throw error;
    });
  await remove().catch((error: unknown) => {
    // Under another account the second request would delete something of theirs.
    const isSameAccount = getApiErrorCode(error) !== 'SESSION_CHANGED';
    if (!isSameAccount || !isOutcomeUnknown(error)) throw error;
    return remove();
  });
}
