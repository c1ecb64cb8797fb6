import { accepted } from '@/services/api/accepted';
import { getApiErrorStatus } from '@/services/api/apiError';
import { askTwice } from '@/services/api/askTwice';
import type { ApiEnvelope } from '@/services/api/types';

/**
 * Deletes a record in the version that `ask` names. When the answer gets lost it asks once more: a
 * record that is gone by then was deleted.
 */
export const deleteForGood = (ask: () => Promise<ApiEnvelope<unknown>>) =>
  askTwice(async () => {
    await accepted(ask()).catch((error: unknown) => {
      if (getApiErrorStatus(error) !== 404) throw error;
    });
  });
